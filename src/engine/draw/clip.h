// A window onto the node's children: whatever lies outside the node's rectangle is neither drawn
// nor touchable. Clips nest, and stay upright on the screen even when their node is rotated.
#pragma once

#include "engine/component.h"

class Clip : public Component {};
