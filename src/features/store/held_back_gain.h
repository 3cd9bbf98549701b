// Coins or medals that the server has paid and that are still on their way to their counter. The
// player's total, and so the counter, leaves them out until they have landed.
#pragma once

#include <limits>

struct UserInfo_Jons;

class HeldBackGain {
 public:
  using Total = int UserInfo_Jons::*;

  HeldBackGain() = default;
  HeldBackGain(const HeldBackGain&) = delete;
  // A dialog may go with its scene while the gain is in the air.
  ~HeldBackGain();

  // The total holds the gain already. One that is still held back is released first.
  void HoldBack(Total total, int gain);
  // Adds that much of it to the total again. A total that has changed meanwhile came from the
  // server and holds all of it, so it is left alone.
  void Release(int amount = std::numeric_limits<int>::max());

 private:
  Total total = nullptr;
  int shown = 0;
  int left = 0;
};
