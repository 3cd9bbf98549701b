// The base of a view that is made while the game runs, rather than as part of its scene.
#pragma once

#include "engine/component.h"

class UIBase : public Component {};
