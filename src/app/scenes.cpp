#include "app/scenes.h"

#include "engine/engine.h"
#include "lobby/lobby.h"
#include "puzzle/level/game_play.h"
#include "title/game_start.h"
#include "title/login.h"

void DefineScenes(Engine& engine) {
  engine.DefineScene("Boot", BuildBootScene);
  engine.DefineScene("Login", BuildLoginScene);
  engine.DefineScene("Lobby", BuildLobbyScene);
  engine.DefineScene("GamePlay", BuildGamePlayScene);
}
