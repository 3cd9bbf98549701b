// One goal of the gift-card challenge: its card, what it takes and whether any cards are left. In
// the progress dialog it also shows how far the player has come, and a button that leads on.
#pragma once

#include "features/events/challenge/aws_challenge_info.h"
#include "ui/theme.h"

class ProgressBar;
class PushButton;

// A card with its value on it. As(Ref<Text>) for the value.
Widget GiftCard(float width);

class UIAwsChallengeProgressRow final : public Component {
 public:
  // Without `onGo` it only describes the goal.
  static Widget Make(AWSChallenge::MOMENT_TYPE moment, const Handler<>& onGo = {});

  // Hides the row if the goal is not for this player.
  void Refresh();

 private:
  AWSChallenge::MOMENT_TYPE moment{};
  Ref<Node> imgGiftCard, goRewardIcon, goSoldOutIcon;
  Ref<Text> txtValue, txtGoal, txtProgress;
  Ref<ProgressBar> slider;
  Ref<PushButton> btnGo;
};
