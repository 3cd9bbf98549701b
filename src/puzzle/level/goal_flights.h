// What is collected flies from the board to its goal, and counts the goal's number down on arrival.
#pragma once

#include "core/board/hexa_object_define.h"
#include "engine/geometry.h"
#include "puzzle/board/board_fwd.h"

class GoalSlot;

void DefineGoalFlights();

// A toy has a `tile` and no `block`. `type` is a toy's type or a yarn ball's place.
void AnimateCollect(const Ref<GoalSlot>& slot, ObstacleType kind, const Ref<HexaObject>& block,
                    const Ref<TileObject>& tile, int type);
// The sparkle at a goal's icon, which puts itself away.
void ShowGoalArrival(Vec3 worldPosition);
// Sails up from the cell and fades.
void ShowPaperPlane(const TileObject& from);
