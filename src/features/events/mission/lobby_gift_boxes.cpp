// The gift boxes that Dulcie's mission puts on the map.
#include "engine/log.h"
#include "lobby/lobby.h"

void Lobby::OnStageRefresh(int /*previousStage*/, int /*newStage*/) { NotBuiltYet(); }
