// The way on from a cleared level, on which the player may be invited to share the moment.
#pragma once

// Shows the invitation if a run of clears, a run of failures or a last-move clear has earned one,
// and then the loading dialog with these arguments.
void CheckSuccessShare(bool isRestart, bool isTreasure, bool isChampLeague);
