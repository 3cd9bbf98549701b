// The far side of the stand-in social network: its accounts, their friend lists and their pictures.
// It lives in the server because only the server knows the other players.
#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

struct UserInfo_Jons;
class World;

// Both take the form field `access_token`.
inline constexpr std::string_view kFriendsPath = "/social/friends";
inline constexpr std::string_view kInvitableFriendsPath = "/social/invitable_friends";

// Others have to read it.
inline constexpr std::size_t kLongestPlayerName = 20;

struct SocialAccount {
  // What an access token says: "<account>:<name>", in which the name may be missing.
  static SocialAccount FromToken(std::string_view token);

  std::string id;
  std::string name;
};

// The player whose account that is; empty when it is nobody's yet.
std::string PlayerOfSocialAccount(World& world, const std::string& socialId);
// The account keeps the picture that the player chose as a guest, or gets one that tells it from
// the others. Without a name of its own it goes by the player's.
void LinkSocialAccount(World& world, UserInfo_Jons& player, const SocialAccount& account);

// Nothing for any path but the two above.
std::optional<std::string> FriendListAt(World& world, std::string_view path, std::string_view form);
// The drawing for "/faces/<social id>/picture"; empty for any other path.
std::string FaceAt(World& world, std::string_view path);
