// What a player has that both the device and the server keep count of.
#pragma once

#include <array>
#include <string>

#include "core/records/user_records.h"

struct Holdings {
  explicit Holdings(const UserInfo_Jons& player);

  int ItemCount() const;
  // Of coins, of medals or of any one item.
  bool HasMoreThan(const Holdings& before) const;
  std::string Describe() const;
  bool operator==(const Holdings&) const = default;

  int level;
  int coins;
  int medals;
  std::array<int, ItemId::kThreeMoves - ItemId::kPunchGun + 1> items{};
};
