#include "engine/log.h"
#include "lobby/lobby.h"

void Lobby::ShowSTMFX() { NotBuiltYet(); }
