/*
 * Looks up a shake's settings by type and runs them as a routine, which moves the targets to
 * random offsets at a fixed interval and then puts them back at their origin. Only x and y change,
 * so the targets keep their depth.
 */
#include "puzzle/cascade/board_shaker.h"

#include <algorithm>

#include "engine/clock.h"
#include "engine/random.h"
#include "puzzle/level/game_play.h"

ShakeBoardData ShakeBoardData::Standard() {
  using enum ShakeType;
  return {.shakeFrequency = 0.03f,
          .shakeInfos = {
              {CREATE_SPECIAL, 0, 0.12f, {0.02f, 0.06f}},
              {HROCKET, 0, 0.25f, {0.02f, 0.08f}},
              {VROCKET, 0, 0.25f, {0.08f, 0.02f}},
              {TNT, 0, 0.3f, {0.12f, 0.12f}},
              {UFO, 0.2f, 0.8f, {0.025f, 0.025f}},
              {ROCKET_X_ROCKET, 0, 0.35f, {0.11f, 0.11f}},
              {TNT_X_ROCKET_1, 0, 0.35f, {0.16f, 0.05f}},
              {TNT_X_ROCKET_2, 0, 0.35f, {0.05f, 0.16f}},
              {TNT_X_TNT_1, 1, 0.45f, {0.2f, 0.2f}},
              {TNT_X_TNT_2, 0, 0.45f, {0.2f, 0.2f}},
              {UFO_X_UFO, 3.2f, 0.9f, {0.2f, 0.2f}},
          }};
}

void BoardShaker::Shake(ShakeType type) {
  running.Stop();
  // A stopped routine does not reach its own return to rest, so the board is put back here. A type
  // without an entry then just leaves it at rest.
  SetPosition(0, 0);
  const auto info = std::ranges::find(shakeData.shakeInfos, type, &ShakeInfo::target);
  if (info != shakeData.shakeInfos.end()) running = StartRoutine(Run(*info));
}

void BoardShaker::SetPosition(float x, float y) {
  for (const Ref<Node>& target : listShakeTargets) target->position = {x, y, target->position.z};
}

Routine BoardShaker::Run(ShakeInfo info) {
  if (info.delay > 0) co_await Wait(info.delay);
  // Starts at the full interval, so the first jolt comes on the first frame. At 60 frames a
  // second, 0.03 s then means a jolt on every second frame.
  float sinceLastJolt = shakeData.shakeFrequency;
  for (float elapsed = 0; elapsed <= info.duration; elapsed += DeltaTime()) {
    if (sinceLastJolt >= shakeData.shakeFrequency) {
      // x is drawn in its own statement because C++ does not fix the order in which arguments are
      // evaluated; this way the stream gives x first, then y.
      const float x = jolts.Float(-info.shakeFactor.x, info.shakeFactor.x);
      SetPosition(x, jolts.Float(-info.shakeFactor.y, info.shakeFactor.y));
      sinceLastJolt = 0;
    }
    co_await NextFrame();
    sinceLastJolt += DeltaTime();
  }
  SetPosition(0, 0);
}

void ShakeBoard(ShakeType type) { GamePlay::Instance()->boardShaker->Shake(type); }
