/*
 * Keeps the step and remaining time of the one-clear event. UpdateValues takes both from the
 * server and hooks OnTick to the life manager's ticks, which count the time down and finally end
 * the event. A level's result moves the step at once through UpdateOnGameResult, and
 * UpdateOnGameEnd can then replace it with the server's step.
 */
#include "features/events/one_clear/one_clear_booster_info.h"

#include <algorithm>

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/player_state.h"
#include "engine/strings.h"
#include "features/store/lives/life_manager.h"

namespace {

// The step indexes hats and rewards, so the server's word is not taken beyond them.
int SoundStep(int step) { return std::clamp(step, 0, OneClearBoosterInfo::kMaxStep); }

// So that a start without a network goes on from here, and not from the last login.
void NoteInGameData(const OneClearBoosterInfo& event) {
  // Only a record that already exists is overwritten; none is created here.
  UserGameDataContainer* data = GameDataManager::GameData();
  if (data && data->oneClearInfo) data->oneClearInfo = {event.step.Get(), event.remainTime.Get()};
}

}  // namespace

bool OneClearBoosterInfo::IsLocked() const {
  const UserInfo_Jons* player = PlayerState::userInfo();
  // A level just cleared counts as reached: at game_level 40 with isClearLevel set, 40 + 1 meets a
  // startLevel of 41 and the event is open.
  return !player || player->game_level + (Globals().isClearLevel ? 1 : 0) < startLevel.Get();
}

bool OneClearBoosterInfo::IsVaildLevel() const {
  const UserInfo_Jons* player = PlayerState::userInfo();
  return player && Globals().NowPlayLevel == player->game_level;
}

void OneClearBoosterInfo::UpdateValues(const OneClearInfo_Json& values) {
  remainTime.Set(std::max(values.oneClearReainTime, 0));
  step.Set(SoundStep(values.oneClearStep));
  prevStep = std::max(step.Get() - 1, 0);
  // Values can arrive repeatedly, but the tick is hooked once; a second hook would count the time
  // down twice as fast.
  if (initalized.Get()) return;
  LifeManager::Instance()->OnTicking.Add(this, &OneClearBoosterInfo::OnTick);
  initalized.Set(true);
}

void OneClearBoosterInfo::UpdateRewards(const std::vector<OneClearStepReward_Json>& rewards) {
  rewardInfo.clear();
  for (const OneClearStepReward_Json& reward : rewards) {
    OneClearBoosterRewardInfo& info = rewardInfo.emplace_back();
    info.step = reward.step;
    const auto ids = Split(reward.reward_ids, GameConstant::SEPARATOR_COMMA);
    const auto counts = Split(reward.reward_values, GameConstant::SEPARATOR_COMMA);
    // Ids and counts pair up by position, and a surplus on either side is dropped. A pair with an
    // unreadable half is skipped whole, so listID and listCount stay equally long, which
    // UIOneClearSlot::Initialize relies on.
    for (std::size_t i = 0; i < std::min(ids.size(), counts.size()); ++i) {
      const auto id = ParseInt(ids[i]);
      const auto count = ParseInt(counts[i]);
      if (!id || !count) continue;
      info.listID.push_back(*id);
      info.listCount.push_back(*count);
    }
  }
}

void OneClearBoosterInfo::UpdateOnGameResult(bool isSuccess) {
  // The level check compares with game_level, so this has to run before a win raises that number.
  if (!IsAvailable() || !IsVaildLevel()) return;
  // A win at step 2 gives prevStep 2, step 3 and the hat effects. The next win gives prevStep 3,
  // isStayMax and no effects, and the step is clamped from 4 back to 3. A failure sets both steps
  // to 0.
  prevStep = isSuccess ? step.Get() : 0;
  isStayMax = isSuccess && prevStep == kMaxStep;
  showHatFX = isSuccess && !isStayMax;
  stepUp.Toggle(showHatFX);
  step.Set(isSuccess ? SoundStep(prevStep + 1) : 0);
  NoteInGameData(*this);
  if (isSuccess)
    LogInfo("[ONE CLEAR] step:{} prev:{} StepUP:{} MaxStay:{}", step.Get(), prevStep,
            stepUp.isStepUp, isStayMax);
}

void OneClearBoosterInfo::UpdateOnGameEnd(const JsonOneClearResult& result) {
  if (result.ev_oneclear_result && IsEventOn() && IsVaildLevel() && initalized.Get())
    step.Set(SoundStep(result.ev_oneclear_result->step));
}

void OneClearBoosterInfo::OnTick(int seconds) {
  remainTime.Set(remainTime.Get() - seconds);
  NoteInGameData(*this);
  if (remainTime.Get() >= 0) return;
  // Listeners still see the old step here, since it is cleared afterwards.
  OnEventFinish();
  step.Set(0);
  LifeManager::Instance()->OnTicking.Remove(this);
  // Lets a later UpdateValues hook the tick again for a new event.
  initalized.Set(false);
}
