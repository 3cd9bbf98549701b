#include "lobby/lobby.h"

#include "engine/log.h"

void Lobby::CheckTbox() { NotBuiltYet(); }

void Lobby::Set3QuestsComplete() { NotBuiltYet(); }
