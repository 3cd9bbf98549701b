// Quests made to order, on the stand-in server and in the game alike.
#pragma once

#include <vector>

#include "core/records/quest_records.h"

// It pays 20 medals and may be cancelled.
QuestInfo_Json MedalQuest(const char* qid, int goal, int progress, int amount,
                          const char* script = "Quest_Task_Pieces");
// Nothing more is dealt today. `claims` count towards the gift.
void GiveQuests(const std::vector<QuestInfo_Json>& quests, int claims = 0);
std::vector<QuestInfo_Json> QuestsOnServer();
