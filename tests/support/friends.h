// A player among the stand-in's computer friends.
#pragma once

#include <string_view>

class Game;
struct UserInfo_Jons;

// Answers the social network's sheet, which must be about to open and know no name yet.
Game& SignInAs(Game& game, std::string_view name);

// For a game that has not signed in to its server yet: it will do so with a social account.
void SignInToSocialNetwork(Game& game);
// The same for one that has, on the server alone.
void LinkSocialAccountOnServer();

// The first eight are friends from the start, and the next four can be invited.
UserInfo_Jons ComputerFriend(int index);
// Puts a life, or a request for one, into the player's inbox on the server. Answers its id. A
// computer friend's request goes under if an earlier one has yet to arrive.
int PostLife(const UserInfo_Jons& sender);
int PostRequest(const UserInfo_Jons& sender);
// How many of the messages that are due there come from that sender.
int MessagesFrom(const UserInfo_Jons& sender);
