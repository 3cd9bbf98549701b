/*
 * Keeps the level's score and passes every gain on to the counter, the bar and the trophies.
 * `AddScore` is the path with a show: it applies the combo, raises a number from the board, starts
 * the counter, fills the bar and holds a ceremony when a higher tier is reached. `AddScoreOnly`
 * adds to the same total but sets the counter at once and leaves out numbers and ceremony.
 * `OnCreate` has to define the number and the medal before either can be spawned by name.
 */
#include "puzzle/level/score_manager.h"

#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "engine/draw/text.h"
#include "engine/scene.h"
#include "puzzle/board/board_pools.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/level/game_manager.h"

namespace {

constexpr float kNumberDepth = -1300;
constexpr float kNumberRises = 0.3f;
constexpr float kNumberSeconds = 0.8f;
// Ten steps of 0.05 seconds take half a second, as long as the bar takes to fill.
constexpr int kCountingSteps = 10;
constexpr float kCountingPause = 0.05f;
constexpr float kFillAtGoldWhenSkipped = 0.875f;

// By ColorType; the first is for points of no colour.
constexpr Color kOutlines[] = {{0.545f, 0.603f, 0.65f, 1}, {0.909f, 0.25f, 0.2f, 1},
                               {1, 0.529f, 0, 1},          {0.894f, 0.694f, 0, 1},
                               {0.478f, 0.678f, 0, 1},     {0, 0.568f, 1, 1},
                               {0.835f, 0.141f, 1, 1},     {1, 0.329f, 0.913f, 1}};
constexpr Vec2 kRoundTheCell[] = {{0, 0},     {0, 0.3f},      {0.3f, 0.2f}, {0.3f, -0.2f},
                                  {0, -0.3f}, {-0.3f, -0.2f}, {-0.3f, 0.2f}};

// The limits are inclusive: 999 points keep scale 1, and 1000 get 1.1.
float ScaleFor(int points) {
  if (points >= 10000) return 1.3f;
  if (points >= 5000) return 1.2f;
  return points >= 1000 ? 1.1f : 1;
}

void ShowNumber(int points, Vec2 place, ColorType color, float scale) {
  Node& number = BoardInterfacePool().Spawn("Num_Score_Easy", Vec3{place, kNumberDepth});
  Text& text = *number.Get<Text>();
  text.text = std::to_string(points);
  // A colour that isn't real takes the first outline, which also keeps its value from being used
  // as an index.
  text.style.outlineColor = kOutlines[IsRealColor(color) ? static_cast<int>(color) : 0];
  number.SetScale(scale);
  TweenFade(number, 0, kNumberSeconds).SetEase(Ease::InQuint);
  // The rise and the fade take equally long, so the number goes back to the pool just as it has
  // faded out.
  TweenMoveY(number, place.y + kNumberRises, kNumberSeconds).OnComplete(number, [&number] {
    Pool::Despawn(number);
  });
}

}  // namespace

void ScoreManager::OnCreate() {
  DefineTemplate("Num_Score_Easy", [](Node& number) {
    number.Add<Text>("", TextStyle{.size = 0.44f, .outline = 0.055f, .lip = 0.025f});
  });
  DefineMedal();
}

void ScoreManager::Init() {
  TrophyIndex = PrevTrophyIndex = 0;
  scoreText->text = std::to_string(currentScore);
  ResetBar();
}

void ScoreManager::AddScore(int score, Ref<HexaObject> dest, bool isCollect, Ref<TileObject> tile,
                            bool isFake, int tileIndex) {
  if (Globals().isOnSkip || score == 0) return;
  const int combo = GameManager::Instance()->ComboCount;
  // A combo of 0 leaves the points as they are instead of wiping them out. With a combo of 3, 100
  // points become 300, and the size of the number is chosen from that.
  if (!isCollect && combo != 0) score *= combo;

  const float scale = isCollect ? 1 : ScaleFor(score);
  if (dest) {
    ShowNumber(score, dest->node->WorldPosition().XY(), dest->hexaObjectAttribute.colorType, scale);
  } else if (tile && !isFake) {
    // An index outside 1 to 6 falls back to the centre of the cell.
    const bool isShifted = tileIndex > 0 && tileIndex < std::ssize(kRoundTheCell);
    ShowNumber(score, tile->node->WorldPosition().XY() + kRoundTheCell[isShifted ? tileIndex : 0],
               ColorType::None, scale);
  }

  // Must come before the total changes, as the counter starts from the old one.
  StartRoutine(ShowScore(currentScore, score));
  currentScore += score;
  FillBar(kFillAtGold);
  UpdateTrophy();
  // `PrevTrophyIndex` is the last tier that had a ceremony. A jump from 0 to 2 holds a single
  // ceremony, for tier 2, and `HoldCeremony` lights the star below it as well.
  if (TrophyIndex <= PrevTrophyIndex) return;
  PrevTrophyIndex = TrophyIndex;
  HoldCeremony(TrophyIndex);
}

void ScoreManager::AddScoreOnly(int score) {
  currentScore += score;
  UpdateTrophy();
  scoreText->text = GameUtils::GetCurrencyNumberString(currentScore);
  FillBar(kFillAtGoldWhenSkipped);
}

// Reaching a threshold exactly is enough for its tier. Below the first one `TrophyIndex` stays as
// it is.
void ScoreManager::UpdateTrophy() {
  const GameGlobalData& level = Globals();
  if (currentScore < level.star_point_1) return;
  TrophyIndex = currentScore < level.star_point_2 ? 1 : currentScore < level.star_point_3 ? 2 : 3;
}

// Several may run at once. All take equally long, so the last one leaves the true total.
Routine ScoreManager::ShowScore(int tmpScore, int score) {
  for (int step = 1; step <= kCountingSteps; ++step) {
    co_await Wait(kCountingPause);
    // Ends the count on a skip, so that a late step can't write over the total set by
    // `AddScoreOnly`.
    if (Globals().isOnSkip) co_return;
    // Going from 1000 with 50 points, the first step shows 1005 and the tenth exactly 1050, since
    // the multiplication comes before the integer division.
    scoreText->text = GameUtils::GetCurrencyNumberString(tmpScore + score * step / kCountingSteps);
  }
}
