// The effects of what lies over a piece and under it.
#pragma once

void DefineCoverEffects();
void DefineFloorEffects();
