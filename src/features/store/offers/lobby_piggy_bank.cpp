// The piggy bank's button in the lobby.
#include "engine/log.h"
#include "lobby/lobby.h"

void Lobby::UpdatePiggBankUI() { NotBuiltYet(); }

void Lobby::OnPiggyInfoUpdated() { NotBuiltYet(); }
