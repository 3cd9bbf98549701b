/*
 * Stacks the goal panel and the score bar in one card at the strip's top right, hangs the score
 * counter on its lower edge, and places the move counter beside it.
 */
#include "puzzle/dialogs/top_bar.h"

#include "puzzle/cascade/move_manager.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/score_manager.h"
#include "ui/theme.h"

namespace {

constexpr Vec2 kCardSize{548, 172};
constexpr float kContentWidth = 516;

}  // namespace

void BuildTopBar(Node& strip) {
  ScoreManager& score = *ScoreManager::Instance();
  Card(
      Column(GoalManager::Instance()->BuildPanel(kContentWidth), score.BuildBar(kContentWidth - 20))
          .Gap(8))
      .Named("GoalCard")
      .Pad(16, 8, 16, 38)
      .Size(kCardSize.x, kCardSize.y)
      .Inside(Anchor::kTopRight, {-10, -22})
      .With(score.BuildCounter().At(Anchor::kBottom, {0, -6}))
      .AddTo(strip);

  // MoveManager owns this display, so it is moved into the strip, not built here, and must exist
  // by now.
  Node& moves = *MoveManager::Instance()->display;
  moves.SetParent(strip);
  moves.position = {96, -108};
}
