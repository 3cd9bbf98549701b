#include "app/scenes.h"

#include "engine/engine.h"

void DefineScenes(Engine& engine) {
  engine.DefineScene("Boot", [](Scene&) { NotBuiltYet(); });
}
