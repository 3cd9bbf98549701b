/*
 * Keeps one table row for each start booster and reaches the booster's state through it. A row
 * holds pointers to members of the global state and of the life manager, and the methods apply
 * them to the single instance, so no method needs a branch per booster.
 */
#include "lobby/levelstart/start_booster.h"

#include <algorithm>

#include "core/game_global_data.h"
#include "core/records/user_records.h"
#include "features/store/lives/life_manager.h"

const std::array<StartBooster, StartBooster::kCount> StartBooster::kAll{{
    {ItemId::kThreeMoves, "Rocket", 15, &GameGlobalData::useRocket,
     &GameGlobalData::is_use_move_item, &LifeManager::isRocketBuff,
     &LifeManager::RefreshRocketTime},
    {ItemId::kUfo, "UFO", 20, &GameGlobalData::useUFO, &GameGlobalData::is_use_ufo_item,
     &LifeManager::isUFOBuff, &LifeManager::RefreshUFOTime},
    {ItemId::kTurtle, "TNT", 20, &GameGlobalData::useTNT, &GameGlobalData::is_use_turtle_item,
     &LifeManager::isTurtleBuff, &LifeManager::RefreshTurtleTime},
}};

// The result points into the static table, so it may be kept.
const StartBooster* StartBooster::Find(int iid) {
  const auto found = std::ranges::find(kAll, iid, &StartBooster::iid);
  return found == kAll.end() ? nullptr : &*found;
}

bool& StartBooster::Chosen() const { return Globals().*chosen; }

bool& StartBooster::Recommended() const { return Globals().*recommended; }

// Only a value of exactly 1 counts as a running buff.
bool StartBooster::IsBuffed() const { return LifeManager::Instance().Get()->*buff == 1; }

std::string StartBooster::BuffTimeLeft() const {
  return (LifeManager::Instance().Get()->*buffTime)();
}
