// Enough of pieces and cells to hold and pass them.
#pragma once

#include <vector>

#include "engine/object.h"

class HexaObject;
class TileObject;

using BlockList = std::vector<Ref<HexaObject>>;
