// The rounded rim and the darker lip that make the game's letters look solid.
#pragma once

#include "engine/draw/picture.h"

// Paints `color` behind the picture's shapes, `radius` pixels around them and `lip` more below.
void AddOutline(Picture& picture, float radius, float lip, Pixel color);
