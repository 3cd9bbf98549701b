/*
 * Reads one team's chat into `entries` when the room is made, and writes the whole list back in
 * Save. Save also raises world.teamRevision, by which chat sessions notice that there is something
 * new. Each ChatRoom is a copy of its own, so of two for the same team the later Save wins.
 */
#include "standins/server/teams/chat_room.h"

#include <fmt/format.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/clock.h"
#include "engine/strings.h"
#include "standins/server/world.h"

namespace {

constexpr const char* kKind = "team chats";
constexpr std::size_t kLongestHistory = 60;

}  // namespace

bool ChatEntry::IsHelpedBy(std::string_view playerId) const {
  return std::ranges::count(helpers, playerId, &Helper::id) > 0;
}

Json ChatEntry::AsSeenAt(std::int64_t now) const {
  const DateTime time = DateTime::FromUnixMilliseconds(at * 1000);
  // A sender that reads as a number travels as one; any other id stays text.
  const auto number = ParseInt64(sender);
  Json record = {{"chat_id", id},
                 {"br_uid", number ? Json(*number) : Json(sender)},
                 {"message_type", std::to_string(static_cast<int>(type))},
                 {"message", message},
                 {"wdate", std::int64_t{at}},
                 {"converted_time", fmt::format("{:02}:{:02}", time.hour, time.minute)},
                 {"past_time", now - at}};
  if (!textKey.empty()) record["text_key"] = textKey;
  if (type == TEAM_CHAT_MSG_TYPE::HELP) {
    std::vector<std::string> ids;
    for (const Helper& helper : helpers) ids.push_back(helper.id);
    record["helpers"] = Join(ids, ",");
  }
  return record;
}

ChatRoom::ChatRoom(World& world, int teamId) : world(world), name(std::to_string(teamId)) {
  entries = world.LoadShared<std::vector<ChatEntry>>(kKind, name);
}

void ChatRoom::Post(ChatEntry entry) {
  // Counted on from the newest entry, so dropping the oldest never frees an id.
  entry.id = LastId() + 1;
  if (entry.at == 0) entry.at = world.Now();
  entries.push_back(std::move(entry));
  if (entries.size() > kLongestHistory) entries.erase(entries.begin());
  Save();
}

// The pointer leads into `entries`: a later Post or Erase can invalidate it, and changes made
// through it need a Save.
ChatEntry* ChatRoom::Find(int chatId) {
  const auto found = std::ranges::find(entries, chatId, &ChatEntry::id);
  return found == entries.end() ? nullptr : &*found;
}

void ChatRoom::Save() {
  world.SaveShared(kKind, name, entries);
  ++world.teamRevision;
}

void ChatRoom::Erase() {
  entries.clear();
  Save();
}
