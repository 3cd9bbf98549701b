// Warns a player who is about to give up a treasure level that the hunt would start over.
#pragma once

class TreasureContinuePopup {
 public:
  static constexpr int kQuitting = 0;
  static constexpr int kOutOfMoves = 1;

  // Sets `index_` and queues the dialog. False if there will be none.
  static bool QueueFor(int index);
};
