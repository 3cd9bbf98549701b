// The league's button in the lobby: the tier's emblem, the player's rank, and under them how long
// the season still runs.
#pragma once

#include "engine/component.h"
#include "ui/theme.h"

class FeatureButton;

class LeaguePanel final : public Component {
 public:
  // What stands under the button.
  enum class Frame { Unjoined, Beginner, Countdown, ContestOver };

  // A FeatureButton with a LeaguePanel on the same node.
  static Widget Make(const Handler<>& onTap);

  // A rank below 1 is not shown.
  void ShowStanding(int tier, int rank);
  void ShowFrame(Frame newFrame) { frame = newFrame; }
  // Only the countdown's frame shows it.
  void ShowTime(int seconds);

 private:
  void OnFrame() override;

  Ref<FeatureButton> button;
  Ref<Node> rankTag;
  Ref<Text> leagueRankingText;
  Frame frame = Frame::Unjoined;
};
