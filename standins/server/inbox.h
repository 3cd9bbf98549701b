// The players' inboxes, into which friends and team mates put lives and requests for one.
//
//   PutInInbox(call.world, asker, LifeFrom(helper), call.world.Now() + 90);
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/game_constant.h"
#include "core/records/user_records.h"
#include "features/social/life_message.h"

class World;

// A message may be written that long before it is to be seen.
inline constexpr int kLongestDelivery = GameConstant::ONE_HOUR;

// Accepting a life whose `fb_uid` is not empty offers to send one back over the social network.
MessageInfo_Json LifeFrom(const UserInfo_Jons& sender);
MessageInfo_Json RequestFrom(const UserInfo_Jons& sender);

// The message gets its `mid` here, and stays unseen until `dueAt`. A computer player has no inbox,
// and a full one takes nothing more.
void PutInInbox(World& world, const std::string& playerId, MessageInfo_Json message,
                std::int64_t dueAt = 0);
// What is due, oldest first.
std::vector<MessageInfo_Json> ReadInbox(World& world, const std::string& playerId);
void RemoveFromInbox(World& world, const std::string& playerId, int mid);
// Of lives, by computer players.
void RemoveComputerRequests(World& world, const std::string& playerId);
