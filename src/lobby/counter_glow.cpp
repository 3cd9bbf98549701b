/*
 * Fades a light in once for a whole run of calls and out after the last, with isUp telling whether
 * it is lit.
 */
#include "lobby/counter_glow.h"

#include "core/game_variables.h"
#include "core/local_data_manager.h"
#include "engine/timer.h"
#include "engine/tween.h"

void CounterGlow::AlphaInEffect(float toAlpha) {
  if (std::exchange(isUp, true)) return;
  // A fade-out may still be running and would work against the new tween.
  KillTweens(*node);
  node->alpha = 0;
  TweenFade(*node, toAlpha, LocalDataManager::var.EarnAlphaInTime);
}

void CounterGlow::AlphaOutEffect() {
  // A new call restarts the wait, so only the last one of a run dims the light.
  fadeOut.Cancel();
  fadeOut = After(this, LocalDataManager::var.EarnAlphaWaitTime, [this] {
    isUp = false;
    TweenFade(*node, 0, LocalDataManager::var.EarnAlphaOutTime);
  });
}
