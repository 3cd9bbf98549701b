// The in-level items, under the ids that they have in the catalogue and on the server.
#pragma once

struct ItemId {
  static constexpr int kPunchGun = 2;
  static constexpr int kSandShovel = 3;
  static constexpr int kCrossDart = 4;
  static constexpr int kNetGun = 5;
  static constexpr int kScissors = 15;
};
