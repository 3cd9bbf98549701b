// Who is friends with whom, and the lives that pass between them. Whoever has signed in to the
// social network is friends with everybody else who has, and with eight computer players; a few
// more of those wait to be invited.
#pragma once

#include <string>
#include <vector>

#include "core/records/user_records.h"

class World;

// Both are empty for a guest.
std::vector<UserInfo_Jons> FriendsOf(World& world, const UserInfo_Jons& player);
std::vector<UserInfo_Jons> InvitableBy(World& world, const UserInfo_Jons& player);

// The friends as game init sends them, each with the time until they may be sent a life again.
std::vector<UserInfo_Jons> IntroduceFriends(World& world, const UserInfo_Jons& player);
// The ids of the last introduction. The game has no name for anybody who has come since.
std::vector<std::string> IntroducedFriends(World& world, const std::string& playerId);

// Beyond their limits these do nothing, so a repeat is harmless.
void Invite(World& world, const UserInfo_Jons& player, const UserInfo_Jons& invited);
void AskForLife(World& world, const UserInfo_Jons& player, const UserInfo_Jons& asked);
void GiveLife(World& world, const UserInfo_Jons& player, const UserInfo_Jons& receiver);
// Once a day one computer friend gives a life, or asks for one, without being prompted. One
// whose last request still waits asks for nothing.
void PlanSurprise(World& world, const UserInfo_Jons& player);
// To be called at each login. No computer friend asks whoever has signed out and so cannot answer.
void NoteSignIn(World& world, const std::string& playerId, bool isSignedIn);
