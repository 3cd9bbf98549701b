// What the analytics and the server's log of advertisements hear about a quest.
#pragma once

#include "core/game_constant.h"

struct QuestInfo_Json;

void ReportClaim(const QuestInfo_Json& quest);
void ReportCancel(const QuestInfo_Json& quest);
void ReportVideoStarted(GameConstant::QuestADType purpose, const QuestInfo_Json& quest);
void ReportVideoFinished(GameConstant::QuestADType purpose, const QuestInfo_Json& quest);
