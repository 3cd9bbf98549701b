// Who the player is, and all that the game needs at its start.
#include <algorithm>
#include <cstdint>
#include <iterator>

#include "core/game_constant.h"
#include "standins/server/call.h"
#include "standins/server/friends.h"
#include "standins/server/languages.h"
#include "standins/server/social_host.h"
#include "standins/server/stable_hash.h"

namespace {

constexpr int kFirstSocialLoginCoins = 30;
// Being 64 bits wide, it keeps the product in RebuildLinks from overflowing an int.
constexpr std::int64_t kSecondsPerDay = GameConstant::ONE_DAY;

// The shared records that lead from a device to a player's id.
constexpr const char* kDevices = "devices";
// Stands for the device of a rebuilt player, until that device asks.
constexpr const char* kUnknownDevice = "";

// A first of 0 means that no visit has been counted yet.
struct Visits {
  Moment<> first;
  Moment<> last;
  RECORD_FIELDS(first, last)
};

// A device keeps the id it was given before. Otherwise it takes over the rebuilt player who is
// waiting for a device, if there is one, and only then gets a new id.
std::string IdOfDevice(World& world, const std::string& device) {
  auto id = world.LoadShared<std::string>(kDevices, device);
  if (!id.empty()) return id;
  id = world.LoadShared<std::string>(kDevices, kUnknownDevice);
  if (id.empty()) {
    // The id is derived from the device, then from the id itself for as long as a player already
    // has it.
    id = IdFrom(device);
    while (world.LoadPlayer(id)) id = IdFrom(id);
  }
  // The rebuilt player goes to one device only. Without this reset, the next unknown device would
  // be led to the same player.
  world.SaveShared(kDevices, kUnknownDevice, std::string());
  world.SaveShared(kDevices, device, id);
  return id;
}

// The two reserved ids count as no id at all, so a game that sends one of them is recognised by
// its device instead.
std::string IdOfGuest(Call& call) {
  const std::string& id = call.playerId;
  if (!id.empty() && id != GameConstant::EMPTY_BR_UID && id != GameConstant::OFF_BR_UID) return id;
  const auto device = call.Param<std::string>("device_id");
  if (device.empty()) throw Refusal("neither a player nor a device");
  return IdOfDevice(call.world, device);
}

void CheckAuth(Call& call) {
  World& world = call.world;
  const auto account = SocialAccount::FromToken(call.Param<std::string>("access_token", ""));
  // A linked account outranks both the id in the request and the device, so signing in on a second
  // device leads to the same player.
  const auto linkedId = PlayerOfSocialAccount(world, account.id);
  const std::string id = linkedId.empty() ? IdOfGuest(call) : linkedId;

  const auto known = world.LoadPlayer(id);
  UserInfo_Jons player = known ? *known : world.StartAfresh(id);
  // An empty fb_uid marks a player without an account. The coins depend on it, so signing in again
  // with the same account renews the link but pays nothing. A player linked to a different account
  // keeps that link.
  const bool isFirstSocialLogin = player.fb_uid.empty();
  // Later ones may bring a new name.
  if (!account.id.empty() && (isFirstSocialLogin || player.fb_uid == account.id)) {
    // The player is a local copy, so the coins must be in it before it is handed on for linking.
    if (isFirstSocialLogin) player.coin += kFirstSocialLoginCoins;
    LinkSocialAccount(world, player, account);
  }
  NoteSignIn(world, id, !account.id.empty());
  // "exist" tells whether the player was there before this call, even if StartAfresh has just made
  // one.
  call.answer["result"] = {{"exist", known ? "1" : "0"}, {"br_uid", id}};
  call.answer["valid"] = true;
  call.answer["user_group"] = world.Catalogue().user_group;
}

void CheckVersion(Call& call) {
  // The stand-in ships with the game, so the asker's version is always the newest.
  call.answer["result"] = {{"version", call.Param<int>("version")}, {"force_update", 0}};
  call.answer["lang"] = LanguageVersions();
}

void CheckLanguage(Call& call) { call.answer["lang"] = LanguageVersions(); }

// Only whole days count: after 3 days and 23 hours the player has been away for 3, one short of
// the welcome-back gift. Both differences are taken before the new visit replaces the last one.
void CountVisit(Call& call) {
  const std::int64_t now = call.world.Now();
  const auto daysSince = [now](std::int64_t then) {
    return static_cast<int>((now - then) / kSecondsPerDay);
  };
  auto visits = call.Load<Visits>("visits");
  if (visits.first == 0) visits = {now, now};
  UserInfo_Jons& player = call.Player();
  player.reg_since_ago = daysSince(visits.first);
  player.last_login_since_ago = daysSince(visits.last);
  // This must be read before the count goes up, or nobody would ever be new.
  player.is_new = player.connect_count == 0;
  ++player.connect_count;
  call.Save("visits", Visits{visits.first, now});
}

void RebuildLinks(Call& call, const UserGameDataToSave& /*copy*/) {
  const UserInfo_Jons& player = call.Player();
  const std::int64_t now = call.world.Now();
  // A player registered 10 days ago gets a first visit 10 days before now, so CountVisit finds 10
  // again. The last visit is set to now, so the time before the rebuild does not count as an
  // absence.
  call.Save("visits", Visits{now - player.reg_since_ago * kSecondsPerDay, now});
  call.world.SaveShared(kDevices, kUnknownDevice, player.br_uid);
  // Only the account's id is given here. The next sign-in with that account links it again with
  // its full details.
  if (!player.fb_uid.empty()) LinkSocialAccount(call.world, call.Player(), {.id = player.fb_uid});
}

// If the game knows 100 levels and there are 120, it gets 101 to 120. Once it knows as many as
// LevelCount, it gets nothing, sub-games included.
NewGameLevelDataContainer LevelsBeyond(World& world, int known) {
  NewGameLevelDataContainer missing;
  if (known >= world.LevelCount()) return missing;
  const auto isMissing = [known](const GameInfoBase_Json& level) { return level.gid > known; };
  std::ranges::copy_if(world.Levels().gameRankList, std::back_inserter(missing.game), isMissing);
  std::ranges::copy_if(world.Levels().subGameList, std::back_inserter(missing.game_sub), isMissing);
  return missing;
}

void GameInit(Call& call) {
  // This runs directly and not as a hook, so the hooks find the days away up to date in whatever
  // order they were added.
  CountVisit(call);
  // The hooks fill and clear lists in this copy, and the shared catalogue stays as it is.
  UserGameDataContainer data = call.world.Catalogue();
  data.newLevelsInfo = LevelsBeyond(call.world, call.Param<int>("MAX_LEVEL"));
  for (const auto addShare : call.world.commands.onGameInit) addShare(call, data);
  // The player is copied last, so that the reply includes what the hooks have changed in it.
  data.userInfo = call.Player();
  call.answer["result"] = ToJson(data);
}

// Here, unlike in the game-init reply, the game expects every number as a text.
Json WithNumbersAsTexts(Json record) {
  // Only the top level is converted: 30 becomes "30", while numbers inside a nested list or object
  // stay numbers.
  for (Json& value : record) {
    if (value.is_number()) value = value.dump();
  }
  return record;
}

void GetUserInfo(Call& call) { call.answer["result"] = WithNumbersAsTexts(ToJson(call.Player())); }

void GetUserItems(Call& call) {
  Json items = Json::array();
  for (const MyItem_Json& item : call.Player().myItemList) {
    // Each item is converted by itself, since converting the array as a whole would not reach the
    // numbers inside its items.
    items.push_back(WithNumbersAsTexts(ToJson(item)));
  }
  call.answer["result"] = std::move(items);
}

}  // namespace

void AddLoginCommands(CommandTable& table) {
  table.handlers.insert({
      {"check_version", CheckVersion},
      {"check_language", CheckLanguage},
      {"check_auth", CheckAuth},
      {"game_init_v2", GameInit},
      {"user_info", GetUserInfo},
      {"user_item", GetUserItems},
  });
  table.onRebuild.push_back(RebuildLinks);
}
