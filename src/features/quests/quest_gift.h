// The present for three claimed quests. It covers the board, bursts open and shows the item inside,
// which the player has been given already.
#pragma once

#include "engine/callback.h"
#include "ui/theme.h"

class QuestGift final : public Component {
 public:
  static Widget Make(const Handler<>& onClaim);

  // `onOpened` runs when the claim button appears.
  void Show(int itemID, Action onOpened);
  // Hides, and the item flies off.
  void Collect(const Node& to);

 private:
  Routine Unwrap(Action onOpened);

  Ref<Node> box;
  Ref<Node> lid;
  Ref<Node> confetti;
  Ref<Node> prize;
  Ref<Sprite> Complete3QuestRewardImage;
  Ref<Text> Complete3QuestRewardText;
  Ref<Node> ExtraCaimButtonObj;
};
