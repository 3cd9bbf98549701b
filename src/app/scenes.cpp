/*
 * Ties each scene name to its builder; FadingIn wraps a builder at compile time into a function
 * that also sets the fade speed afterwards, which Boot, built directly, does without.
 */
#include "app/scenes.h"

#include "engine/engine.h"
#include "lobby/lobby.h"
#include "puzzle/level/game_play.h"
#include "title/game_start.h"
#include "title/login.h"
#include "ui/auto_fade.h"

namespace {

constexpr float kFadeSeconds = 0.3f;

template <void (*build)(Scene&)>
void FadingIn(Scene& scene) {
  build(scene);
  AutoFade::Instance()->fadeSpeed = kFadeSeconds;
}

}  // namespace

void DefineScenes(Engine& engine) {
  engine.DefineScene("Boot", BuildBootScene);
  engine.DefineScene("Login", FadingIn<BuildLoginScene>);
  engine.DefineScene("Lobby", FadingIn<BuildLobbyScene>);
  engine.DefineScene("GamePlay", FadingIn<BuildGamePlayScene>);
}
