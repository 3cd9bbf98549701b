// Where the Play buttons of the events lead.
#pragma once

#include <algorithm>

#include "core/game_global_data.h"
#include "core/player_state.h"
#include "ui/popup_define.h"

// Queues the level-start dialog of the player's own level, or of the last one if they are past it.
inline void QueueNewestLevel() {
  Globals().NowPlayLevel = std::min(PlayerState::userInfo()->game_level, Globals().GameMaxLevel);
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_LEVELINFO);
}
