// The league's button in the lobby.
#include "core/game_global_data.h"
#include "engine/log.h"
#include "lobby/lobby.h"

void Lobby::InitLeague() {
  NotBuiltYet();
  Globals().isCompleteLeagueNetwork = true;
}

void Lobby::SetLeagueUI() { NotBuiltYet(); }

void Lobby::LeagueButton() { NotBuiltYet(); }

void Lobby::CheckLeagueAfterClear() { NotBuiltYet(); }

void Lobby::ShowMedalsArriving(int /*medals*/) { NotBuiltYet(); }
