// The far side of the stand-in social network: its accounts, their friend lists and their pictures.
// It lives in the server because only the server knows the other players.
#pragma once

#include <optional>
#include <string>
#include <string_view>

struct UserInfo_Jons;
class World;

// Both take the form field `access_token`.
inline constexpr std::string_view kFriendsPath = "/social/friends";
inline constexpr std::string_view kInvitableFriendsPath = "/social/invitable_friends";

// The player whose account that is; empty when it is nobody's yet.
std::string PlayerOfSocialAccount(World& world, const std::string& socialId);
// The account goes by the name and the picture that the player had as a guest.
void LinkSocialAccount(World& world, UserInfo_Jons& player, const std::string& socialId);

// Nothing for any path but the two above.
std::optional<std::string> FriendListAt(World& world, std::string_view path, std::string_view form);
// The drawing for "/faces/<social id>/picture"; empty for any other path.
std::string FaceAt(World& world, std::string_view path);
