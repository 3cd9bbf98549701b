/*
 * Turns one chat record from the server into a TeamChatMessage and words its age. Read takes the
 * kind first, then the plain fields, and from both ReadNameAndText works out who speaks and what
 * is said. Sender and helpers are read apart, since their JSON type matters.
 */
#include "features/teams/chat/team_chat_message.h"

#include <nlohmann/json.hpp>

#include "core/game_constant.h"
#include "engine/strings.h"
#include "ui/locale_manager.h"

namespace {

using Type = TEAM_CHAT_MSG_TYPE;

// More than any row shows, and little enough to lay out within a frame.
constexpr std::size_t kLongestMessage = 400;

struct Record {
  std::string chat_id;
  std::string message;
  // A computer player's line comes as a key, so that everybody reads it in their own language.
  std::string text_key;
  std::optional<int> past_time;
  RECORD_FIELDS(chat_id, message, text_key, past_time)
};

void ReadNameAndText(const Record& record, TeamChatMessage& message) {
  using TeamStaticVariables::TEAM_CHAT_MESSAGE_SEPARATOR;
  // The cut comes before the split, so the limit covers name, separators and text together. A
  // request is all name; a normal line is split at the first separator, and its text ends at the
  // next one. A normal line without a separator leaves both fields empty.
  const std::string whole = ReplaceAll(FirstCharacters(record.message, kLongestMessage), "\n", " ");
  if (message.type == Type::HELP) message.name = whole;
  const std::size_t endOfName = whole.find(TEAM_CHAT_MESSAGE_SEPARATOR);
  if (message.type != Type::NORMAL || endOfName == std::string::npos) return;
  const std::string rest = whole.substr(endOfName + TEAM_CHAT_MESSAGE_SEPARATOR.size());
  message.name = whole.substr(0, endOfName);
  message.text = rest.substr(0, rest.find(TEAM_CHAT_MESSAGE_SEPARATOR));
  if (record.text_key.starts_with("Team_Line_")) message.text = Tr(record.text_key);
}

}  // namespace

std::optional<TeamChatMessage> TeamChatMessage::Read(const Json& record, bool isSingle) {
  const Json* kind = FindMember(record, "message_type");
  if (!kind) return std::nullopt;
  const auto fields = FromJson<Record>(record);
  TeamChatMessage message{.type = getMsgType(*kind),
                          .chat_id = fields.chat_id,
                          .past_time = isSingle ? 0 : fields.past_time};
  ReadNameAndText(fields, message);
  if (const Json* sender = FindMember(record, "br_uid")) {
    message.br_uid = FirstCharacters(DumpJson(*sender), kLongestMessage);
  }
  // The app sends its own request with an object here, which leaves the list empty.
  if (const Json* helpers = FindMember(record, "helpers"); helpers && helpers->is_string()) {
    message.helpers = SplitNonEmpty(helpers->get<std::string>(), ',');
  }
  return message;
}

Type TeamChatMessage::getMsgType(const Json& value) {
  const auto type = FromJson<Type>(value);
  return type >= Type::CREATE && type < Type::HELP ? type : Type::HELP;
}

std::string TeamChatMessage::RelativeTime() const {
  constexpr std::pair<int, const char*> kUnits[] = {
      {GameConstant::ONE_DAY, "Popup_Description_Team_Chat_Timeline_4"},
      {GameConstant::ONE_HOUR, "Popup_Description_Team_Chat_Timeline_3"},
      {GameConstant::ONE_MINUTE, "Popup_Description_Team_Chat_Timeline_2"}};
  if (!past_time) return {};
  // The largest unit that fits wins, and the division drops the rest: 7300 seconds are less than a
  // day, so they read as 2 hours.
  for (const auto& [seconds, key] : kUnits) {
    if (*past_time >= seconds) return Tr(key, *past_time / seconds);
  }
  return Tr("Popup_Description_Team_Chat_Timeline_1");
}
