/*
 * Builds batches of JSON commands for the server and reads the replies to them. A Command begins
 * with one entry and Then adds more; the setters work on the entry added last, so their place in
 * the chain matters. A Reply is read by position, and its checks differ in how they treat a
 * missing success field. JSONObjectExtend holds the helpers for plain JSON objects that both sides
 * use.
 */
#include "net/command.h"

#include <algorithm>

#include "core/local_data_manager.h"
#include "net/network_manager.h"

namespace {

// Beside those that answer with the player's figures.
constexpr std::string_view kJudgedByPlay[] = {
    "league_check",
    "league_join",
    "league_rank",
    "league_check_reward",
    "quest_process",
    "get_piggy_info",
    "set_dulcie_happiness_start",
    "set_dulcie_happiness_reward",
    "set_ev_amazon_reward",
    "set_team_join",
};

}  // namespace

Command::Command(std::string_view name, Identity identity, int id) { Append(name, identity, id); }

Command& Command::Set(const std::string& key, Json value) {
  commands.back()["params"][key] = std::move(value);
  return *this;
}

Command& Command::SetOutsideParams(const std::string& key, Json value) {
  commands.back()[key] = std::move(value);
  return *this;
}

Command& Command::Sandboxed() {
  // The params are set aside and put back so that sandbox is inserted ahead of them. They are
  // moved, not copied, and Set can still be used afterwards.
  Json params = std::move(commands.back()["params"]);
  commands.back().erase("params");
  return SetOutsideParams("sandbox", true).SetOutsideParams("params", std::move(params));
}

Command& Command::AsList() {
  isList = true;
  return *this;
}

Command& Command::Then(std::string_view name, Identity identity) {
  // Taken before the entry is added, so the id equals the position: the second command gets 1.
  // Reply::Result depends on this match.
  Append(name, identity, static_cast<int>(commands.size()));
  return *this;
}

Command& Command::Once() {
  isSentOnce = true;
  return *this;
}

Command& Command::Again(bool isAgain) {
  isRepeat = isAgain;
  return *this;
}

std::string Command::NameAt(std::size_t position) const {
  // A position past the end gives an empty name instead of reading outside the list.
  return position < commands.size() ? commands[position]["cmd"].get<std::string>() : std::string();
}

bool Command::AsksForPlayer() const {
  return std::any_of(commands.begin(), commands.end(), [](const Json& command) {
    return command["cmd"] == "user_info" || command["cmd"] == "user_item";
  });
}

bool Command::DependsOnPlay() const {
  return AsksForPlayer() || std::ranges::any_of(commands, [](const Json& command) {
           return std::ranges::count(kJudgedByPlay, command["cmd"].get<std::string_view>()) > 0;
         });
}

void Command::Append(std::string_view name, Identity identity, int id) {
  Json command = Json::object();
  JSONObjectExtend::SetCMD(command, name, id);
  // A reference into the command, so the identity has to be filled in before the command is moved
  // into the list.
  Json& params = command["params"] = Json::object();
  // WhenKnown and Always add the device, the version and the id, the first only if there is a user
  // id. PlainId and IdWhenKnown add the id alone, again with the second depending on there being
  // one.
  if (identity == Identity::WhenKnown) JSONObjectExtend::SetBRUID(params);
  if (identity == Identity::Always) NetworkManager::AddDeviceAndVersionAndBRUID(params);
  if (identity == Identity::PlainId ||
      (identity == Identity::IdWhenKnown && NetworkManager::HasUserId())) {
    params["br_uid"] = LocalDataManager::GetBRUID();
  }
  commands.push_back(std::move(command));
}

const Json& Reply::operator[](std::size_t position) const {
  // Static, so the reference returned for a position past the end stays valid. Find and the checks
  // built on it then see a null value and no keys.
  static const Json kNothing;
  return position < Size() ? document[position] : kNothing;
}

const Json* Reply::Find(std::size_t position, std::string_view key) const {
  return FindMember((*this)[position], key);
}

const Json* Reply::ElementWith(std::string_view key) const {
  for (std::size_t position = 0; position < Size(); ++position) {
    if (Find(position, key)) return &document[position];
  }
  return nullptr;
}

bool Reply::Succeeded(std::size_t position) const {
  const Json* success = Find(position, "success");
  // A missing field counts as failure here, and so does anything but a JSON true, such as the
  // number 1.
  return success && *success == true;
}

bool Reply::IsRefused(std::size_t position) const {
  const Json* success = Find(position, "success");
  // Needs an explicit false and an id. A reply without a success field is therefore neither
  // succeeded nor refused.
  return !isToRepeat && success && *success == false && Find(position, "id");
}

bool Reply::AllSucceeded() const {
  // The look at the first element rules out an empty reply, which HasSuccess alone would pass.
  return (*this)[0].is_object() && JSONObjectExtend::HasSuccess(document);
}

const Json* Reply::Result(std::size_t position) const {
  const Json* result = Find(position, "result");
  // A missing id reads as -1, which matches no position. An element at position 1 with id 0 gives
  // null, so a result is not credited to the wrong command.
  const bool isInPlace = Get(position, "id", -1) == static_cast<int>(position);
  return isInPlace && result && !result->is_null() ? result : nullptr;
}

namespace JSONObjectExtend {

void SetCMD(Json& command, std::string_view name, int id) {
  command["cmd"] = name;
  command["id"] = id;
}

void SetBRUID(Json& params) {
  if (NetworkManager::HasUserId()) NetworkManager::AddDeviceAndVersionAndBRUID(params);
}

void SetAWSChallengeGroupID(Json& params) {
  params["RewardGroupId"] = LocalDataManager::GetCountryCode();
}

// More lenient than Reply::Succeeded: an element without a success field passes, and so does an
// empty array. Anything that is not an array fails.
bool HasSuccess(const Json& reply) {
  return reply.is_array() && std::all_of(reply.begin(), reply.end(), [](const Json& element) {
           const Json* success = FindMember(element, "success");
           return !success || *success == true;
         });
}

}  // namespace JSONObjectExtend
