// The timed buffs. Each is a flag, a length and a start, stored under their own names.
#include <iterator>

#include "core/local_data_manager.h"
#include "features/store/lives/life_manager.h"
#include "platform/settings_store.h"

namespace {

using Lives = LifeManager;

// A settings key and the LifeManager member stored under it, so that loading and saving can run
// over all the buffs in one loop.
struct Field {
  const char* key;
  int Lives::* value;
};

// No end time is stored: what remains is worked out from the start and the length.
struct BuffClock {
  Field isOn;
  Field length;
  Field start;
};

// clang-format off
// In the order of LifeManager::Buff.
constexpr BuffClock kClocks[] = {
    {{"isMedalBuff", &Lives::isMedalBuff}, {"medalBuffTime", &Lives::medalBuffTime},
     {"lastMedalTick", &Lives::lastMedalTick}},
    {{"isTurtleBuff", &Lives::isTurtleBuff}, {"TurtleBuffTime", &Lives::TurtleBuffTime},
     {"lastTurtleTick", &Lives::lastTurtleTick}},
    {{"isRocketBuff", &Lives::isRocketBuff}, {"RocketBuffTime", &Lives::RocketBuffTime},
     {"lastRocketTick", &Lives::lastRocketTick}},
    {{"isUFOBuff", &Lives::isUFOBuff}, {"UFOBuffTime", &Lives::UFOBuffTime},
     {"lastUFOTick", &Lives::lastUFOTick}},
    {{"isOneMoveBuff", &Lives::isOneMoveBuff}, {"OneMoveBuffTime", &Lives::OneMoveBuffTime},
     {"lastOneMoveTick", &Lives::lastOneMoveTick}},
};
// clang-format on

const BuffClock& ClockOf(Lives::Buff buff) { return kClocks[static_cast<int>(buff)]; }

}  // namespace

// A running buff is prolonged and keeps its start. With a length of 1800 begun 1200 seconds ago,
// 900 more make 2700, so 1500 are left. One that is off starts now from a length of zero.
void LifeManager::GrantBuff(Buff buff, int seconds) {
  // One that ran out while the game was closed must not swallow the new one.
  UpdateBuff(buff);
  const auto& [isOn, length, start] = ClockOf(buff);
  if (this->*isOn.value != 1) {
    this->*isOn.value = 1;
    this->*length.value = 0;
    this->*start.value = Now();
  }
  this->*length.value += seconds;
  SaveBuff(buff);
}

// The length stays as it was; GrantBuff sets it to zero before the next use.
void LifeManager::EndBuff(Buff buff) {
  this->*ClockOf(buff).isOn.value = 0;
  this->*ClockOf(buff).start.value = Now();
  SaveBuff(buff);
}

int LifeManager::GetBuffRemainTimeSec(Buff buff) const {
  const auto& [isOn, length, start] = ClockOf(buff);
  return this->*isOn.value == 1 ? SecondsLeft(this->*start.value, this->*length.value) : 0;
}

// Updates first, so a buff that has just run out is ended and gives an empty text.
std::string LifeManager::RefreshBuffTime(Buff buff) {
  UpdateBuff(buff);
  const int left = GetBuffRemainTimeSec(buff);
  return isPure || left == 0 ? "" : MakeTimeString(left);
}

void LifeManager::UpdateBuffs() {
  for (int buff = 0; buff < std::ssize(kClocks); ++buff) UpdateBuff(static_cast<Buff>(buff));
}

// Saves a buff that still runs and ends one whose time is up. While `isPure` is set it does
// neither.
void LifeManager::UpdateBuff(Buff buff) {
  if (isPure || this->*ClockOf(buff).isOn.value != 1) return;
  if (GetBuffRemainTimeSec(buff) > 0) return SaveBuff(buff);
  EndBuff(buff);
  // The costume item goes with this buff's time. EndBuff alone does not reset it, so a direct call
  // leaves it on.
  if (buff == Buff::OneMove) LocalDataManager::SetCostumeWearItem(0);
}

// Now() is the fallback for a start that was never stored; the flag and the length fall back to
// the values they hold. The start must therefore be set before the inner loop reads it.
void LifeManager::LoadBuffs() {
  for (const auto& [isOn, length, start] : kClocks) {
    this->*start.value = Now();
    for (const auto& [key, value] : {isOn, length, start}) {
      this->*value = Service<SettingsStore>().GetInt(key, this->*value);
    }
  }
}

void LifeManager::SaveBuff(Buff buff) {
  const auto& [isOn, length, start] = ClockOf(buff);
  for (const auto& [key, value] : {isOn, length, start}) {
    Service<SettingsStore>().SetInt(key, this->*value);
  }
}
