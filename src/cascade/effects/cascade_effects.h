// The effects of matches and special pieces.
#pragma once

// Defines their templates; the play scene calls it before it builds a board.
void DefineCascadeEffects();

void DefineCrushEffects();
void DefineRocketEffects();
void DefineTntEffects();
void DefineBoomerangEffects();
void DefineUfoEffects();
