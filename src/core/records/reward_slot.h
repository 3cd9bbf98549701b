// One of the numbered id and count pairs in which the server lists rewards and package contents.
#pragma once

#include <vector>

struct RewardSlot {
  int id = 0;  // 0 is an empty slot
  int count = 0;

  bool operator==(const RewardSlot&) const = default;
};

inline std::vector<RewardSlot> FilledSlots(std::vector<RewardSlot> slots) {
  std::erase_if(slots, [](RewardSlot slot) { return slot.id == 0; });
  return slots;
}
