/*
 * Fills a strip with the goal card, made of parts that GoalManager and ScoreManager build, and
 * brings in the display of MoveManager beside it.
 */
#include "ingame/top_bar.h"

#include "cascade/move_manager.h"
#include "play/goal_manager.h"
#include "play/score_manager.h"
#include "ui/theme.h"

namespace {

constexpr Vec2 kCardSize{590, 168};
constexpr float kContentWidth = 516;
// The card reaches in under the moves.
constexpr float kTuckedIn = 56;

}  // namespace

void BuildTopBar(Node& strip) {
  ScoreManager& score = *ScoreManager::Instance();
  Card(
      Column(GoalManager::Instance()->BuildPanel(kContentWidth), score.BuildBar(kContentWidth - 20))
          .Gap(8))
      .Named("GoalCard")
      .Pad(kTuckedIn, 6, 14, 34)
      .Size(kCardSize.x, kCardSize.y)
      .Inside(Anchor::kTopRight, {-14, -24})
      .With(score.BuildCounter().Scaled(0.9f).At(Anchor::kBottom, {kTuckedIn / 2 - 7, -6}))
      .AddTo(strip);

  // The display is not built here but only moved to a new parent, so it must exist before the bar
  // does.
  Node& moves = *MoveManager::Instance()->display;
  moves.SetParent(strip);
  moves.position = {100, -108};
}
