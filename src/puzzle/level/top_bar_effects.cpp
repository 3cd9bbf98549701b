// How the top bar answers what lands on it.
#include <utility>

#include "core/game_variables.h"
#include "core/local_data_manager.h"
#include "engine/timer.h"
#include "engine/tween.h"
#include "puzzle/level/game_play.h"

namespace {

constexpr float kShakeSeconds = 0.25f;
constexpr Vec2 kShakeStrength{3, 5};

}  // namespace

void GamePlay::AlphaInEffect(Glow& glow, float toAlpha) {
  if (std::exchange(glow.isShown, true)) return;
  KillTweens(glow.image);
  glow.image->alpha = 0;
  glow.image->SetActive(true);
  TweenFade(*glow.image, toAlpha, LocalDataManager::var.EarnAlphaInTime);
}

// Each landing puts the fade off again, so a shower of coins lights the counter once.
void GamePlay::AlphaOutEffect(Glow& glow) {
  glow.fadeOut.Cancel();
  glow.fadeOut = After(this, LocalDataManager::var.EarnAlphaWaitTime, [this, &glow] {
    glow.isShown = false;
    TweenFade(*glow.image, 0, LocalDataManager::var.EarnAlphaOutTime).OnComplete(this, [&glow] {
      glow.image->SetActive(false);
    });
  });
}

void GamePlay::ShakeTopUI() {
  tweenTopUI.Complete();
  tweenTopUI = TweenShake(*TopUIObject, kShakeStrength, kShakeSeconds);
}
