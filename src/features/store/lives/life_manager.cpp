/*
 * Works out the player's lives from a stored start time and the device clock, not from a running
 * counter. UpdateLives is the hub: the fixed step, the time label, a grant and the loading of data
 * all go through it, and it credits due lives or ends the unlimited period. Both modes share
 * lastLifeTick, so isFreeLife decides whether it marks the start of a refill or of unlimited
 * lives. ReadLifeData and SaveLifeData carry the same four values from and to the settings, so a
 * change to one needs the other.
 */
#include "features/store/lives/life_manager.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdint>
#include <limits>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "engine/scene.h"
#include "platform/settings_store.h"
#include "ui/locale_manager.h"

namespace {

using GameConstant::ONE_HOUR;

constexpr const char* strID_Full = "Common_LivesFull";

// The costumes that come with unlimited lives, and go with them.
constexpr int kFirstLifeCostume = 10;
constexpr int kLastLifeCostume = 12;

// As a count of 100 ns since the year 1.
void SetLastHeartTime(std::int64_t unixMilliseconds) {
  constexpr std::int64_t kMillisecondsBeforeUnix = 62'135'596'800'000;
  // One millisecond is 10'000 steps of 100 ns, so Unix time 0 becomes 621'355'968'000'000'000,
  // which still fits in 64 bits.
  const std::int64_t ticks = (unixMilliseconds + kMillisecondsBeforeUnix) * 10'000;
  Service<SettingsStore>().SetString("LastHeartTime", std::to_string(ticks));
}

}  // namespace

// Read at once, so that a grant which comes before the start adds to what the player has.
void LifeManager::OnCreate() {
  KeepAcrossScenes(*node);
  LoadCoinADWaiting();
  ReadLifeData();
  LoadBuffs();
}

void LifeManager::StartLifeManager() {
  UpdateLives();
  isTicking = true;
}

void LifeManager::OnFixedStep() {
  // Until StartLifeManager has run, no countdown moves and no listener is told of a second.
  if (!isTicking) return;
  CountDownChallenge();
  UpdateLives();
  TickingEvt();
  CountDownServerTimes();
  UpdateBuffs();
  UpdateCoinADWaiting();
}

int LifeManager::Now() { return static_cast<int>(UnixSeconds()); }

int LifeManager::SecondsLeft(int start, int length) {
  // Added in 64 bits, since a long period on top of a Unix time could overflow an int. With start
  // 1000, length 1200 and the clock at 1900, 300 seconds are left; at 2500 the answer is 0, not
  // -300.
  const std::int64_t left = std::int64_t{start} + length - Now();
  return static_cast<int>(std::clamp<std::int64_t>(left, 0, std::numeric_limits<int>::max()));
}

std::string LifeManager::MakeTimeString(int seconds) {
  // For 3725 seconds the rest is 125, so the text is "1:02:05".
  const std::string rest = GameUtils::SecToMinSec(seconds % ONE_HOUR);
  return seconds < ONE_HOUR ? rest : fmt::format("{}:{}", seconds / ONE_HOUR, rest);
}

std::string LifeManager::RefreshLifeTime() {
  if (isPure) return {};
  UpdateLives();
  if (isFreeLife == 1) return MakeTimeString(GetFreeLifeRemainTimeSec());
  return IsLifeFull() ? Tr(strID_Full) : MakeTimeString(GetLifeRemainTimeSec());
}

void LifeManager::UpdateLives() {
  if (isPure) return;
  // Tested before the refill, because during an unlimited period lastLifeTick says nothing about
  // the next life.
  if (isFreeLife == 1) {
    if (GetFreeLifeRemainTimeSec() == 0) EndUnlimitedLives();
  } else if (IsLifeFull()) {
    return;
  } else if (GetLifeRemainTimeSec() == 0) {
    // At least one life is due here, as the wait has run out. With 1 life and 3000 seconds gone,
    // 3000 / 1200 gives 2 and the player has 3; after a day away the clamp stops at 5.
    const std::int64_t due = (std::int64_t{Now()} - lastLifeTick) / feedHeartTimeSec;
    life = static_cast<int>(std::clamp<std::int64_t>(life + due, 0, maxLifeCount));
    // What was waited beyond the last whole life does not count towards the next.
    lastLifeTick = Now();
  }
  SaveLifeData();
}

void LifeManager::EndUnlimitedLives() {
  life = maxLifeCount;
  isFreeLife = 0;
  lastLifeTick = Now();
  const int costume = LocalDataManager::GetCostumeWearItem();
  // Any costume outside 10 to 12 stays on.
  if (costume >= kFirstLifeCostume && costume <= kLastLifeCostume) {
    LocalDataManager::SetCostumeWearItem(0);
  }

  const bool isInLevel = Globals().CURRENT_SCENE == GameGlobalData::INGAME_SCENE;
  if (!isInLevel && !GameUtils::IsLobbyScene()) return;
  if (const int level = LocalDataManager::GetGameLevel(); level != 0) {
    FacebookManager::SendAppEventFreeLife(isInLevel ? 1 : 0, "NULL", std::to_string(level));
  }
  LocalDataManager::SetFreeLifeUp(0);
}

int LifeManager::GetLifeRemainTimeSec() const {
  return SecondsLeft(lastLifeTick, feedHeartTimeSec);
}

int LifeManager::GetFreeLifeRemainTimeSec() const {
  return SecondsLeft(lastLifeTick, freeFeedTime);
}

void LifeManager::AddLife1() {
  if (isFreeLife == 1) return;
  if (IsLifeFull()) return AddLifeMax();
  ++life;
  SaveLifeData();
}

void LifeManager::AddLifeMax() {
  life = maxLifeCount;
  SetLastHeartTime(UnixMilliseconds());
  SaveLifeData();
}

void LifeManager::RemoveOneLife() {
  if (isFreeLife == 1 || life < 1) return;
  DecreaseLife();
  if (life == 0) FacebookManager::SendAppEventInitialLaunchFunnel("81. No More Lives");
}

void LifeManager::DecreaseLife() {
  if (life < 1) return;
  // Only the step down from full starts the refill clock. Below that a refill is already running,
  // and a restart would cost the player the time waited so far. It must come before the decrement,
  // which ends the full state.
  if (IsLifeFull()) lastLifeTick = Now();
  --life;
  SaveLifeData();
}

void LifeManager::GrantUnlimitedLives(int seconds) {
  // A period that ran out while the game was closed must not swallow the new one.
  UpdateLives();
  // A running period keeps its start and only grows in length: 1800 seconds and then 3600 more end
  // 5400 seconds after the first grant. A new period first clears the old length, which would
  // otherwise be added to it.
  if (isFreeLife != 1) InitLifeTick();
  isFreeLife = 1;
  freeFeedTime += seconds;
  SaveLifeData();
}

void LifeManager::InitLifeTick() {
  freeFeedTime = 0;
  lastLifeTick = Now();
  SaveLifeData();
}

void LifeManager::LoadLifeData() {
  ReadLifeData();
  UpdateLives();
}

void LifeManager::ReadLifeData() {
  const auto& store = Service<SettingsStore>();
  life = store.GetInt("HeartCount", maxLifeCount);
  lastLifeTick = store.GetInt("HeartTick", Now());
  isFreeLife = store.GetInt("FreeLifeAble");
  freeFeedTime = store.GetInt("FreeFeedTime");
}

void LifeManager::SaveLifeData() {
  auto& store = Service<SettingsStore>();
  store.SetInt("HeartCount", life);
  store.SetInt("HeartTick", lastLifeTick);
  store.SetInt("FreeLifeAble", isFreeLife);
  store.SetInt("FreeFeedTime", freeFeedTime);
}
