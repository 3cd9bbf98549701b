/*
 * Moves a numbered ball between a grey, fixed state and a coloured, playable one, and gives it its
 * score, goal count and flight when it goes. SetActive is the way in: it settles the colour and
 * passes it to SetColor, which picks ShowWaiting or ShowAwake by `isActive`. That flag must
 * therefore be set before SetActive is called to wake a ball. `nowColor` carries the real colour
 * across the wait, while the piece's own attribute is blank.
 */
#include "puzzle/obstacles/pocket_block.h"

#include <fmt/format.h>

#include <array>

#include "core/game_global_data.h"
#include "engine/draw/sprite.h"
#include "engine/draw/text.h"
#include "puzzle/cascade/board_effects.h"
#include "puzzle/cascade/piece_sprites.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/match/match_manager.h"
#include "puzzle/obstacles/flight_to_goal.h"

namespace {

constexpr int kPoints = 40;
constexpr float kWakeSeconds = 0.5f;
constexpr float kLiftSeconds = 0.3f;
constexpr float kLiftedScale = 1.2f;
constexpr char kGreyBall[] = "obstacles/pocket_ball@grey";

constexpr Color kWaitingTint = Color::Hex(0x5d6582);
// By colour, from red.
constexpr std::array<Color, 7> kNumberTints{{{0.663f, 0.082f, 0.082f, 1},
                                             {0.875f, 0.286f, 0.055f, 1},
                                             {0.831f, 0.541f, 0, 1},
                                             {0.396f, 0.58f, 0.008f, 1},
                                             {0.118f, 0.459f, 0.824f, 1},
                                             {0.576f, 0.161f, 0.749f, 1},
                                             {0.784f, 0.333f, 0.576f, 1}}};

Text& AddNumber(Node& look) {
  Node& number = look.AddChild("Number");
  number.size = {0.4f, 0.5f};
  number.position.y = 0.025f;
  return number.Add<Text>("", TextStyle{.size = 0.36f, .wrap = false});
}

}  // namespace

void Pocket_Block::Build() {
  IdleEffect = Instantiate("PocketballGlow", *piece->IdleObj);
  IdleEffect->position.z = 0.5f;
  // The piece can show any of these three looks, so each gets a number of its own and ShowNumber
  // writes to them all.
  for (Node* look :
       {piece->objImg->node, piece->BlockFXObject.Get(), piece->BubbleBlockImg->node}) {
    indexText.emplace_back(AddNumber(*look));
  }
}

void Pocket_Block::OnEnable() {
  // The flags are cleared only when the node's generation differs from the one last seen. An
  // enable within the same generation leaves an awake ball awake.
  if (std::exchange(generation, node->Generation()) != node->Generation()) {
    isActive = isDelete = false;
  }
}

void Pocket_Block::SetActive() {
  // Its colour is drawn when its board comes into play, and arrives through SetColor.
  if (Attribute().colorType == ColorType::Random) {
    IdleEffect->SetActive(false);
    ShowPicture(kGreyBall);
    return ShowNumber({0, 0, 0, 1});
  }
  // A waiting ball's attribute has been set to None by ShowWaiting, so on waking the colour has to
  // come from `nowColor`.
  SetColor(isActive ? nowColor : Attribute().colorType);
  // Balls numbered 1 and packed balls wake without the flash, and their cell is not reported as
  // changed.
  if (isActive && Attribute().modeIndex != 1 && !IsPack(Attribute().obstacleLayerType)) {
    MatchManager::Instance()->AddChangedPosition(piece->Cell().x, piece->Cell().y);
    PlayActivation();
  }
}

void Pocket_Block::SetColor(ColorType color) {
  // This has to come first, because ShowWaiting overwrites the attribute's colour and ShowAwake
  // reads it back from here.
  nowColor = color;
  isActive ? ShowAwake() : ShowWaiting();
}

void Pocket_Block::ShowWaiting() {
  HexaObjectAttribute& ball = Attribute();
  ball.colorType = ColorType::None;
  ball.isSwapAble = ball.isDropAble = ball.isRemoveAble = false;
  IdleEffect->SetActive(false);
  ShowPicture(kGreyBall);
  ShowNumber(kWaitingTint);
}

void Pocket_Block::ShowAwake() {
  HexaObjectAttribute& ball = Attribute();
  const bool isPacked = IsPack(ball.obstacleLayerType);
  ball.colorType = nowColor;
  // A pack blocks swapping, dropping and removal alike. Clay blocks only the first two, so a ball
  // in clay can still be removed.
  ball.isSwapAble = ball.isDropAble = !isPacked && !IsClay(ball.obstacleLayerType);
  ball.isRemoveAble = !isPacked;
  IdleEffect->SetActive(!isPacked);
  ShowPicture(fmt::format("obstacles/pocket_ball@{}", HueOf(nowColor)));
  // Real colours count from 1 and the tints from 0, so colour 3 takes tint 2. Without the check,
  // None would ask for index -1 and `at` would throw.
  if (IsRealColor(nowColor)) ShowNumber(kNumberTints.at(static_cast<int>(nowColor) - 1));
}

void Pocket_Block::ShowNumber(Color tint) {
  for (const Ref<Text>& label : indexText) {
    label->text = std::to_string(Attribute().modeIndex);
    label->style.color = tint;
  }
}

void Pocket_Block::PlayActivation() {
  Node& flash = CollectEffectPool().Spawn("FX_Pocketball", *node);
  flash.position.z = -1;
  flash.Get<Effect>()->Play(fmt::format("Pocketball{}", LetterOf(nowColor)));
  Pool::DespawnAfter(flash, kWakeSeconds);
  Wobble();
}

void Pocket_Block::DeleteEffectPocketBall() {
  // A second call for the same ball stops here, so it scores and counts once. OnEnable clears the
  // flag for the next generation.
  if (std::exchange(isDelete, true)) return;
  Score(kPoints);
  ++Globals().quest_pocketball_remove;
  // With no destination on screen the ball still scores and counts for the quest, but not for the
  // goal, and nothing flies.
  if (!Globals().PocketBallDestinationPosition) return;
  CountForGoal(ObstacleType::PocketBall);

  Effect& ball = ShowEffect(CollectEffectPool(), "FX_PocketballCollect", EffectPlace(piece->Cell()),
                            "PocketballCollectA");
  ball.SetPicture("Ball", piece->objImg->name);
  ball.node->SetScale(kLiftedScale);
  // The wait hangs on the effect and not on this obstacle, whose piece the caller removes. The
  // ball stays lifted for 0.3 seconds before it flies.
  After(&ball, kLiftSeconds, [&ball] {
    const FlightToGoal flight{.icon = Globals().PocketBallDestinationPosition,
                              .endScale = 0.6f,
                              .countDown = &GoalManager::ChangeGoalTextForPockeBall};
    flight.Start(*ball.Play("PocketballCollectB").node);
  });
}
