// Which items a tutorial has introduced. The lobby announces them afterwards.
#pragma once

#include "core/game_global_data.h"
#include "core/records/user_records.h"

struct ItemLesson {
  int itemID;
  bool GameGlobalData::* isGiven;
};

inline constexpr ItemLesson kItemLessons[] = {
    {ItemId::kPunchGun, &GameGlobalData::isPunchGunTutorial},
    {ItemId::kSandShovel, &GameGlobalData::isSandShovelGunTutorial},
    {ItemId::kCrossDart, &GameGlobalData::isCrossDartTutorial},
    {ItemId::kNetGun, &GameGlobalData::isNetGunTutorial},
    {ItemId::kScissors, &GameGlobalData::isScissorsTutorial},
};
