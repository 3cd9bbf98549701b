// What the stand-in server's purchases and draws need to know of a player's offers.
#pragma once

#include <cstdint>
#include <vector>

#include "core/game_constant.h"
#include "engine/record.h"
#include "standins/server/moment.h"

class Call;

// The event sale and the targeted offers take turns, with a few quiet days between them.
struct OfferRota {
  static constexpr const char* kRecord = "offers";
  static constexpr std::int64_t kLongestTurn = std::int64_t{3} * GameConstant::ONE_DAY;
  static constexpr std::int64_t kBetweenTwo = std::int64_t{3} * GameConstant::ONE_DAY;
  static constexpr std::int64_t kLongestWait = kLongestTurn + kBetweenTwo;

  int turn = -1;  // The one that is running or ran last.
  Moment<kLongestTurn> endsAt;
  Moment<kLongestWait> nextAt;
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
