#include "app/scenes.h"

#include "engine/engine.h"
#include "play/game_play.h"

void DefineScenes(Engine& engine) {
  engine.DefineScene("Boot", [](Scene&) { NotBuiltYet(); });
  engine.DefineScene("GamePlay", BuildGamePlayScene);
}
