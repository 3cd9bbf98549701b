// The quests that the stand-in server hands out. It deals only what the player can do with the
// levels and items that they have reached.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/records/quest_records.h"

class Call;

// What the server keeps of a player's quests.
struct QuestBoard {
  static constexpr const char* kRecordName = "quests";

  std::vector<QuestInfo_Json> quests;
  int dealt = 0;
  int claimsTowardsGift = 0;
  std::string lastClaimed;
  // The day of the last deal, and what has been used up on it.
  std::int64_t day = 0;
  int cancels = 0;
  int videos = 0;
  RECORD_FIELDS(quests, dealt, claimsTowardsGift, lastClaimed, day, cancels, videos)
};

// Both count the quest as dealt, and leave it to the caller to put it on the board.

// Ten levels, for coins. Nothing for a player who has fewer left.
std::optional<QuestInfo_Json> FirstQuest(Call& call, QuestBoard& board);
// For medals, and of a type that the board does not hold.
QuestInfo_Json DealQuest(Call& call, QuestBoard& board);
