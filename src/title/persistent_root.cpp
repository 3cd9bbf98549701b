/*
 * Keeps its node across scenes and, while the stored id is the empty one, reports the running time
 * every five seconds.
 */
#include "title/persistent_root.h"

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "engine/scene.h"
#include "engine/strings.h"

namespace {

constexpr float kReportSeconds = 5;
// Width by height, in thousandths.
constexpr int kLongScreenRatio = 510;

}  // namespace

bool PersistentRoot::IsLongScreen(Vec2 size) {
  // 1080 by 1920 gives 562, not long; 1125 by 2436 gives 462, long. Exactly 510 is not long.
  return RoundHalfToEven(1000.0 * size.x / size.y) < kLongScreenRatio;
}

void PersistentRoot::OnCreate() {
  KeepAcrossScenes(*node);
  if (LocalDataManager::GetBRUID() == GameConstant::EMPTY_BR_UID) StartRoutine(SessionCheck());
  Globals().isLongResolution = IsLongScreen(ScreenSize());
}

Routine PersistentRoot::SessionCheck() {
  while (true) {
    co_await Wait(kReportSeconds);
    time += kReportSeconds;
    FacebookManager::SendAppEventFirsteSessonTime(time);
  }
}
