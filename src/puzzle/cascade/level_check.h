// Looks a level over before anything is built from it. Levels also come from the server, and the
// board trusts its data: stages and colours index sprite lists, warps need their other end, and
// every entry cell needs something to drop.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/records/level_record.h"

// What is wrong with the level, if anything. `subBoards` may hold other levels' boards too.
std::optional<std::string> FindLevelFault(const GameInfoBase_Json& level,
                                          const std::vector<SubGameInfo_Json>& subBoards);
