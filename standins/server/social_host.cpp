/*
 * Answers for the social network out of the server's own records. An access token becomes an
 * account id and a name, and the id leads to a person: a computer player or the real player linked
 * to it. LinkSocialAccount makes that link, on which friend lists and faces for real players then
 * depend. Both lookups by path report a path that isn't theirs by returning nothing or an empty
 * text.
 */
#include "standins/server/social_host.h"

#include <algorithm>
#include <array>
#include <nlohmann/json.hpp>

#include "engine/strings.h"
#include "platform/http_client.h"
#include "standins/server/computer_players.h"
#include "standins/server/friends.h"
#include "standins/server/stable_hash.h"
#include "standins/server/world.h"
#include "ui/image_manager.h"

namespace {

// Maps a social id to the `br_uid` of the player who holds it.
constexpr const char* kSocialAccounts = "social accounts";

// Computer players have no link to look up, so they are tried first.
std::optional<UserInfo_Jons> OwnerOf(World& world, const std::string& socialId) {
  if (const ComputerPlayer* computer = FindComputerPlayer(world, socialId))
    return computer->Profile(world);
  return world.LoadPlayer(PlayerOfSocialAccount(world, socialId));
}

Json Listed(const World& world, const UserInfo_Jons& person) {
  const std::string url = world.PictureAddress(ImageManager::GetProfileImage(person.user_pic));
  return {{"id", person.fb_uid},
          {"name", person.name},
          {"first_name", person.fname},
          {"picture", {{"data", {{"is_silhouette", false}, {"url", url}}}}}};
}

// The one that the fewest accounts have. The first of all pictures is for those without one.
int LeastSeenPicture(World& world) {
  // Counts only players with a social account and a picture within the list. The search starts at
  // index 1, and a tie goes to the lowest: counts of 5, 2, 1, 1 give picture 2.
  std::array<int, ImageManager::ProfileImage.size()> accounts{};
  for (const std::string& id : world.PlayerIds()) {
    const auto player = world.LoadPlayer(id);
    if (player && !player->fb_uid.empty() && player->user_pic < std::ssize(accounts))
      ++accounts[player->user_pic];
  }
  return static_cast<int>(std::min_element(accounts.begin() + 1, accounts.end()) -
                          accounts.begin());
}

}  // namespace

SocialAccount SocialAccount::FromToken(std::string_view token) {
  if (token.empty()) return {};
  // Both limits cover a token without a colon. "77:Ann" gives the id made from "77" and the name
  // "Ann"; "77" alone gives the same id and an empty name.
  const std::size_t end = std::min(token.find(':'), token.size());
  const std::string_view name = token.substr(std::min(end + 1, token.size()));
  // Trimmed before it is cut, so that leading blanks don't use up the length allowed.
  return {IdFrom(token.substr(0, end)), FirstCharacters(Trim(name), kLongestPlayerName)};
}

std::string PlayerOfSocialAccount(World& world, const std::string& socialId) {
  return world.LoadShared<std::string>(kSocialAccounts, socialId);
}

// Changes the caller's player as well as the saved one.
void LinkSocialAccount(World& world, UserInfo_Jons& player, const SocialAccount& account) {
  constexpr std::size_t kDigitsInName = 4;
  player.fb_uid = account.id;
  if (player.user_pic == 0) player.user_pic = LeastSeenPicture(world);
  if (!account.name.empty()) {
    player.name = player.fname = account.name;
  } else if (player.fname.empty()) {
    // Reached only when neither the account nor the player has a name. It takes `user_name`, or
    // else makes one from the id: "482913570" becomes "Bear4829".
    player.name = player.fname = player.user_name.empty()
                                     ? "Bear" + player.br_uid.substr(0, kDigitsInName)
                                     : player.user_name;
  }
  // The link is kept both ways, here from account to player and in `fb_uid` from player to
  // account, so the two have to be saved together.
  world.SaveShared(kSocialAccounts, account.id, player.br_uid);
  world.SavePlayer(player);
}

std::optional<std::string> FriendListAt(World& world, std::string_view path,
                                        std::string_view form) {
  if (path != kFriendsPath && path != kInvitableFriendsPath) return std::nullopt;
  std::optional<UserInfo_Jons> asker;
  for (const auto& [field, token] : DecodeForm(form)) {
    // Should the field come more than once, the last one counts.
    if (field == "access_token") asker = OwnerOf(world, SocialAccount::FromToken(token).id);
  }
  // The path was right, so an unknown asker gets an error as the answer instead of nothing, which
  // would mean that the path belongs to somebody else.
  if (!asker) return DumpJson({{"error", "unknown account"}});
  const auto people = path == kFriendsPath ? FriendsOf : InvitableBy;
  Json data = Json::array();
  for (const UserInfo_Jons& person : people(world, *asker)) data.push_back(Listed(world, person));
  return DumpJson({{"data", data}});
}

std::string FaceAt(World& world, std::string_view path) {
  constexpr std::string_view kFolder = "/faces/";
  if (!path.starts_with(kFolder) || !path.ends_with("/picture")) return {};
  path.remove_prefix(kFolder.size());
  // "/faces/123/picture" leaves "123" as the id.
  const auto owner = OwnerOf(world, std::string(path.substr(0, path.find('/'))));
  return owner ? ImageManager::GetProfileImage(owner->user_pic) : "";
}
