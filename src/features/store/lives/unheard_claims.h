// Unlimited lives and buffs are kept only on the device, which grants them when the server has
// agreed to a claim. That answer may never be heard, and the server agrees only once. So a claim is
// written down before it is sent, and settled when the server next says what is still due. A
// refusal of its first try forgets it. After silence a refusal may only mean that it has been paid.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/records/reward_slot.h"

class UnheardClaims {
 public:
  // The current player's, of one feature.
  explicit UnheardClaims(std::string_view feature);

  // On the disk when it returns. Answers whether an earlier try is still open.
  bool Note(int id, const std::vector<RewardSlot>& rewards) const;
  // On a refusal, or in the frame that grants the rewards, so that no crash parts the two.
  void Forget(int id) const;
  // Forgets the claims that are no longer due, and answers their rewards.
  std::vector<RewardSlot> TakePaid(const std::function<bool(int id)>& isStillDue) const;

 private:
  std::string key;
};
