/*
 * Gates the counters of wins and losses by the player's level and passes the switch and the
 * targets on to them. Increase and IsNoMoreMoveClear test the level at the moment of the call,
 * whereas activation and new targets reach the counters whatever the level.
 */
#include "features/social/share/hw_share_condition_manager.h"

#include "core/game_global_data.h"
#include "core/player_state.h"
#include "engine/log.h"

namespace {

bool IsFarEnough() {
  const UserInfo_Jons* player = PlayerState::userInfo();
  // The comparison is strict: with a setting of 20, level 20 doesn't count and level 21 does.
  // Missing player info means not far enough.
  return player && player->game_level > Globals().share_function_popup_level;
}

}  // namespace

void HWShareConditionManager::Increase(ConditionCounter& counter) {
  if (IsFarEnough()) counter.IncreaseCount();
}

bool HWShareConditionManager::IsNoMoreMoveClear() const {
  return isNoMoreMoveClear && IsFarEnough();
}

void HWShareConditionManager::SetActivated(bool on) {
  LogInfo("[HW] SetActivated : {0}", on);
  isActivated = on;
  for (ConditionCounter* counter :
       {&NormalSuccess, &TreasureSuccess, &ChampSuccess, &NormalFail, &TreasureFail, &ChampFail}) {
    counter->SetActivate(on);
  }
}

void HWShareConditionManager::ChangeSuccessConditionCount(int count) {
  LogInfo("[HW] ChangeSuccessCount : {0}", count);
  successTargetCount = count;
  for (ConditionCounter* counter : {&NormalSuccess, &TreasureSuccess, &ChampSuccess})
    counter->SetCondition(count);
}

void HWShareConditionManager::ChangeFailConditionCount(int count) {
  LogInfo("[HW] ChangeFailCount : {0}", count);
  failTargetCOunt = count;
  for (ConditionCounter* counter : {&NormalFail, &TreasureFail, &ChampFail})
    counter->SetCondition(count);
}
