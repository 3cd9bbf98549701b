// The timed events, one to a file, and what they share.
#pragma once

#include "standins/server/call.h"

// The reward of unlimited lives, counted in seconds.
inline constexpr int kLives = 10;

// While a start booster is locked, its timed form would run out unused.
bool HasUnlocked(Call& call, int iid);

void OpenGiftCardChallenge(World& world, int seconds, int cardsForEachGoal);

void AddGachaCommands(CommandTable& table);
void AddGiftCardCommands(CommandTable& table);
void AddGiftMissionCommands(CommandTable& table);
void AddNoticeCommands(CommandTable& table);
void AddOneClearCommands(CommandTable& table);
void AddWelcomeBackCommands(CommandTable& table);
