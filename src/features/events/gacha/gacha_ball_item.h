// One drawn capsule. It wobbles until the player taps it, then bursts open on its prize.
#pragma once

#include "ui/theme.h"

class Effect;
class UIImageTextPair;

// How precious a capsule looks.
enum class BallImageType { ITEM, CARD_B_A, CARD_S };

class GachaBallItem final : public Component {
 public:
  static Widget Make(const Handler<>& onTap);
  static BallImageType TypeOf(int rewardID);
  static Hue HueOf(BallImageType type);

  // Shows it closed.
  void SetBallItem(int rewardID, int amount, BallImageType type);
  void Open();
  bool IsWaiting() const { return node->IsActive() && !isOpen; }

 private:
  Ref<Effect> shell;
  Ref<UIImageTextPair> prize;
  bool isOpen = false;
};
