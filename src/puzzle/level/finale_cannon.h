// The cannon that rolls in for the finale and fires the moves that are left.
#pragma once

class Animator;
class Node;

// Its triggers are "MoveIn", "Shoot" and "MoveOut", and it rests in "IDLE_SHOOT" and, out of sight,
// in "IDLE". Its shots, the template "FX_ClrearBonus", leave from the child "Muzzle".
Animator& BuildFinaleCannon(Node& cannon);
