#include "standins/server/social_host.h"

#include <nlohmann/json.hpp>

#include "platform/http_client.h"
#include "standins/server/computer_players.h"
#include "standins/server/friends.h"
#include "standins/server/stable_hash.h"
#include "standins/server/world.h"
#include "ui/image_manager.h"

namespace {

constexpr const char* kSocialAccounts = "social accounts";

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

}  // namespace

std::string PlayerOfSocialAccount(World& world, const std::string& socialId) {
  return world.LoadShared<std::string>(kSocialAccounts, socialId);
}

void LinkSocialAccount(World& world, UserInfo_Jons& player, const std::string& socialId) {
  constexpr std::size_t kDigitsInName = 4;
  player.fb_uid = socialId;
  if (player.fname.empty()) {
    player.name = player.fname = player.user_name.empty()
                                     ? "Bear" + player.br_uid.substr(0, kDigitsInName)
                                     : player.user_name;
  }
  world.SaveShared(kSocialAccounts, socialId, player.br_uid);
  world.SavePlayer(player);
}

std::optional<std::string> FriendListAt(World& world, std::string_view path,
                                        std::string_view form) {
  if (path != kFriendsPath && path != kInvitableFriendsPath) return std::nullopt;
  std::optional<UserInfo_Jons> asker;
  for (const auto& [field, token] : DecodeForm(form)) {
    if (field == "access_token") asker = OwnerOf(world, IdFrom(token));
  }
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
  const auto owner = OwnerOf(world, std::string(path.substr(0, path.find('/'))));
  return owner ? ImageManager::GetProfileImage(owner->user_pic) : "";
}
