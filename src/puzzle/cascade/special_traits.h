// What differs between the special pieces in how they are made, scored and counted.
#pragma once

#include <string_view>

#include "core/board/hexa_object_define.h"
#include "core/quest_counters.h"

struct SpecialTraits {
  BlockType type;
  int QuestCounters::* questMade;
  int QuestCounters::* questRemoved;
  std::string_view effect;

  // Made by a swap, it hovers over its cell and then drops in.
  std::string_view delayTriggerStr;
  std::string_view downTriggerStr;
  std::string_view downSound;

  // Made by a cascade, it appears at once.
  std::string_view creationTrigger;
  std::string_view creationSound;
  int points;
  float hiddenFor;
};

// Null for a type that is no special.
const SpecialTraits* TraitsOf(BlockType type);
