// The timed events, one to a file, and what they share.
#pragma once

#include <cstdint>
#include <vector>

#include "core/records/reward_slot.h"
#include "standins/server/call.h"

// The reward of unlimited lives, counted in seconds.
inline constexpr int kLives = 10;

// Adds the rewards that are items to the player's stock. The timed ones are the device's to keep.
void GrantItems(Call& call, const std::vector<RewardSlot>& rewards);
// 0 once the moment has passed.
int SecondsUntil(const Call& call, std::int64_t moment);

void OpenGiftCardChallenge(World& world, int seconds, int cardsForEachGoal);

void AddGachaCommands(CommandTable& table);
void AddGiftCardCommands(CommandTable& table);
void AddGiftMissionCommands(CommandTable& table);
void AddNoticeCommands(CommandTable& table);
void AddOneClearCommands(CommandTable& table);
void AddWelcomeBackCommands(CommandTable& table);
