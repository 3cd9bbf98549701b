// What the screens need to know about a quest. The server owns the list, and any answer of its may
// replace the records, so whatever has to wait keeps a quest's `qid` and looks it up again.
#pragma once

#include <string>
#include <string_view>

#include "core/records/quest_records.h"

// So many quests are counted and shown, however many the server sends.
inline constexpr int kQuestSlots = 3;
inline constexpr int kClaimsForGift = 3;

// Null when the player no longer has it.
const QuestInfo_Json* FindQuest(std::string_view qid);

bool IsComplete(const QuestInfo_Json& quest);
bool PaysCoins(const QuestInfo_Json& quest);
// From 0 to 1.
float GaugeOf(const QuestInfo_Json& quest);
// "4/10".
std::string ProgressTextOf(const QuestInfo_Json& quest);
std::string DescriptionOf(const QuestInfo_Json& quest);
// Empty for anything but medals and coins.
std::string CheckRewardImage(int rewardID);
