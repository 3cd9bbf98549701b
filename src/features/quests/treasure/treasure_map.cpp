/*
 * Draws the island and carries out single display commands on it. OnCreate builds everything once,
 * with the box and its labels hidden; after that, ShowBall sets one ball at a time and the box
 * methods move between shut, described and complete. Taps go out through the two callbacks and
 * change nothing here. The prize bubble and the ribbon share one place, so ShowBox should come
 * before ShowPrizes, and ShowComplete takes the bubble away.
 */
#include "features/quests/treasure/treasure_map.h"

#include <fmt/format.h>

#include "engine/effect.h"
#include "engine/tween.h"
#include "features/quests/treasure/treasure_chest.h"
#include "features/store/shop_widgets.h"
#include "lobby/map/scenery.h"
#include "ui/theme.h"

namespace {

constexpr float kBallSize = 112;
// Along the trail that is painted on the island.
constexpr Vec2 kBallPlaces[] = {{-170, -440}, {90, -400}, {205, -210}, {-10, -130}, {-190, -20}};
constexpr Vec2 kBoxPlace{0, 285};
constexpr Vec2 kBubblePlace{0, 462};
constexpr float kAboveTheScreen = 1100;
// Entry 0 is for open and cleared balls, entry 1 for locked ones.
constexpr std::array TreasureLevelBallImage{"ui/round@yellow", "ui/round@grey"};
constexpr Color kOpenNumber = Color::Hex(0x21690f);

EffectLayer Spray(const char* sprite, int count) {
  return {.particles = {{.sprite = sprite,
                         .burst = count,
                         .life = {0.5f, 0.8f},
                         .speed = {220, 460},
                         .drag = 3,
                         .size = {24, 40},
                         .spin = {-200, 200}}}};
}

void DefineBallEffects() {
  // The ring grows from half to double size and has faded out by 0.5 seconds, well within the
  // one-second effects that use it.
  const EffectLayer ring{.sprite = "fx/ring",
                         .size = {150, 150},
                         .scale = {{0, 0.5f}, {0.5f, 2}},
                         .alpha = {{0.15f, 1}, {0.5f, 0}}};
  // The rays make one full turn in 12 seconds, which is also the length of the looping effect, so
  // the loop shows no seam.
  const EffectLayer rays{.sprite = "ui/rays",
                         .size = {270, 270},
                         .rotation = {{0, 0}, {12, -360, Ease::Linear}},
                         .color = Color::Hex(0xff9d1e)};
  DefineEffect("FX_TRSLvBallIdle", {{.length = 12, .loops = true, .layers = {rays}}});
  DefineEffect("FX_TRSLvBallOpen", {{.length = 1, .layers = {ring, Spray("fx/star@yellow", 16)}}});
  DefineEffect("FX_TRSLvballClear", {{.length = 1, .layers = {ring, Spray("icons/coin", 12)}}});
}

// A node that is already showing is left alone, so repeated calls do not replay the animation. A
// new one is activated at scale 0 and then grows, which keeps it from flashing at full size.
void PopUp(Node& node) {
  if (node.IsActiveSelf()) return;
  node.SetActive(true);
  node.SetScale(0);
  TweenScale(node, 1, 0.35f).SetEase(Ease::OutBack);
}

}  // namespace

void TreasureMap::OnCreate() {
  DefineBallEffects();
  // The node takes the island picture's own size, and the scenery is then laid over the same area.
  node->size = Sprite::NaturalSize(node->Add<Sprite>("treasure/island").name);
  Node& scenery = node->AddChild("Scenery");
  scenery.anchor = scenery.pivot = Anchor::kBottom;
  scenery.size = node->size;
  scenery.Add<Scenery>().Show("treasure");

  for (int level = 1; level <= TreasureHunt::kLevels; ++level) AddBall(level);
  box = node->AddChild("Box");
  TreasureChest::Make(230).As(chest).OnTap(onBox).Silent().AddTo(*box);
  prizeBubble = Bubble(Row().Gap(14).As(prizeRow))
                    .Pad(28, 12, 28, 22)
                    .OnTap(onBox)
                    .Silent()
                    .Named("Prizes")
                    .At(Anchor::kCenter, kBubblePlace)
                    .AddTo(*node);
  CompleteObject = Ribbon("Treasure_End_Headline", Hue::Red)
                       .Named("Complete")
                       .At(Anchor::kCenter, kBubblePlace)
                       .AddTo(*node);
  // Has to come last, as it switches off the box, the bubble and the ribbon, which must all exist
  // by then.
  HideBox();
}

// Level 3 uses entry 2 of both arrays and so stands at (205, -210). The tap handler keeps its own
// copy of the level, so each ball reports its own number.
void TreasureMap::AddBall(int level) {
  LevelBall& ball = balls[level - 1];
  ball.node = node->AddChild("Step");
  ball.node->position = kBallPlaces[level - 1];
  Icon("map/ball_pad").Size(142, 108).At(Anchor::kCenter, {0, -20}).AddTo(*ball.node);
  Stack(Outlined(Verbatim(std::to_string(level)), 56).Named("Number").As(ball.number))
      .On("ui/round")
      .As(ball.image)
      .Pad(0, 0, 0, 8)
      .Size(kBallSize, kBallSize)
      .With(Image("treasure/flag").Named("Flag").At(Anchor::kCenter, {20, 44}).As(ball.flag))
      .OnTap([this, level] { onBall(level); })
      .Silent()
      .Named(fmt::format("TreasureLevel{}", level))
      .AddTo(*ball.node);
}

void TreasureMap::ShowBall(int level, BallState state) {
  // The checked access throws for a level outside 1 to 5 instead of touching other memory.
  const LevelBall& ball = balls.at(level - 1);
  const bool isLocked = state == BallState::Locked;
  ball.image->name = TreasureLevelBallImage[isLocked ? 1 : 0];
  // The style is replaced as a whole, so the text colour has to be set after it.
  ball.number->style = OutlinedStyle(56, isLocked ? DarkOf(Hue::Grey) : kWhite);
  ball.number->style.color = isLocked ? kWhite : kOpenNumber;
  ball.number->node->SetActive(state != BallState::Cleared);
  // A cleared ball swaps its number for the flag, which pops up only if it was hidden. Any other
  // state takes the flag down, so that a later win can raise it with the animation again.
  state == BallState::Cleared ? PopUp(*ball.flag) : ball.flag->SetActive(false);
}

void TreasureMap::HideBox() {
  for (const Ref<Node>& part : {box, prizeBubble, CompleteObject}) part->SetActive(false);
}

void TreasureMap::ShowBox() {
  box->SetActive(true);
  // The place is set each time because DropBox moves the box off the screen.
  box->position = kBoxPlace;
  CompleteObject->SetActive(false);
  chest->ShowShut(TreasureHunt::kLevels);
}

void TreasureMap::DropBox() {
  // ShowBox activates and resets the box first; only then is it lifted to the start of its fall.
  // In the other order the reset would put it straight at its resting place.
  ShowBox();
  box->position.y = kAboveTheScreen;
  // The fall from 1100 to 285 takes kBoxFallSeconds, and a bounce of 50 units adds 0.33 seconds.
  // The box is therefore at rest about 1.95 seconds after the call, later than the constant alone
  // suggests.
  Sequence(*box)
      .Append(TweenAnchorPosY(*box, kBoxPlace.y, kBoxFallSeconds).SetEase(Ease::InQuad))
      .Append(TweenAnchorPosY(*box, kBoxPlace.y + 50, 0.17f))
      .Append(TweenAnchorPosY(*box, kBoxPlace.y, 0.16f).SetEase(Ease::InQuad));
}

void TreasureMap::ShowPrizes(const std::vector<RewardSlot>& prizes) {
  // The old prizes are cleared first, or a second call would add to the row.
  ClearRows(*prizeRow);
  for (const RewardSlot prize : prizes) {
    Reward(TreasureHunt::getIconImage(prize.id), TreasureHunt::AmountText(prize), 78)
        .AddTo(*prizeRow);
  }
  // An empty list hides the bubble, so no blank one hangs over the box.
  prizes.empty() ? prizeBubble->SetActive(false) : PopUp(*prizeBubble);
}

void TreasureMap::ShowComplete() {
  chest->ShowOpen();
  prizeBubble->SetActive(false);
  CompleteObject->SetActive(true);
}
