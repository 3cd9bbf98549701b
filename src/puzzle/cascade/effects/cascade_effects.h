// The effects of matches and special pieces.
#pragma once

#include <string_view>

#include "core/board/hexa_object_define.h"
#include "engine/geometry.h"

class Node;

void DefineCascadeEffects();
void DefineSpecialEffects();
void DefineUfoEffects();

// The template in which a piece of that colour bursts.
std::string_view CrushEffectOf(ColorType color);
// Keeps a UFO's ray stretched from `origin`, in its parent's space, to wherever its tip is moved.
void AnchorRay(Node& ray, Vec2 origin, ColorType color);
