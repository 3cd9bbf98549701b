// What the stand-in server's purchases and draws need to know of a player's offers.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/record.h"

class Call;

// The event sale and the targeted offers take turns, with a few quiet days between them.
struct OfferRota {
  static constexpr const char* kRecord = "offers";

  int turn = -1;  // The one that is running or ran last.
  std::int64_t endsAt = 0;
  std::int64_t nextAt = 0;
  bool isViewed = false;
  bool isRewardDrawn = false;
  bool hasWaitedForReward = false;
  // Packages that have been bought or claimed since their turn last began.
  std::vector<int> taken;
  RECORD_FIELDS(turn, endsAt, nextAt, isViewed, isRewardDrawn, hasWaitedForReward, taken)
};

bool IsTaken(Call& call, int pid);
// Strikes a package off the offers; after a piggy bank comes the next.
void NoteTaken(Call& call, int pid);
// Refuses unless the whole sale has been taken. False when its draw has been made before.
bool TakeSaleReward(Call& call);
