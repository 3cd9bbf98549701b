// One goal of a level.
#pragma once

#include <cstdint>

#include "board/object_type.h"

struct CollectObject {
  ObjectType collectObjectType;
  std::int16_t collectCount = 0;
};
