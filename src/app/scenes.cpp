#include "app/scenes.h"

#include "engine/engine.h"
#include "lobby/lobby.h"
#include "net/title/game_start.h"
#include "net/title/login.h"
#include "play/game_play.h"

void DefineScenes(Engine& engine) {
  engine.DefineScene("Boot", BuildBootScene);
  engine.DefineScene("Login", BuildLoginScene);
  engine.DefineScene("Lobby", BuildLobbyScene);
  engine.DefineScene("GamePlay", BuildGamePlayScene);
}
