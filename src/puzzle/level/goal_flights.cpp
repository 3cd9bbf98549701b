/*
 * Shows collected pieces flying from their cell to a goal slot, and lowers the slot's number when
 * they land. AnimateCollect copies what it needs into a Flight and picks a show by kind. The
 * special kinds play a short scene on the board first; all of them end in Fly, which moves the
 * flyer and hands over to Arrive. A piece with nothing to show counts down at once, so the number
 * falls either way. DefineGoalFlights must run before the first flight, since the effects are
 * spawned by name.
 */
#include "puzzle/level/goal_flights.h"

#include <cmath>
#include <numbers>

#include "engine/animator.h"
#include "engine/draw/sprite.h"
#include "engine/random.h"
#include "engine/timer.h"
#include "engine/tween.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/board_effects.h"
#include "puzzle/cascade/effects/flourishes.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/goal_slot.h"
#include "ui/audio_manager.h"
#include "ui/image_manager.h"
#include "ui/sound_common.h"

namespace {

// Flight time grows with distance on top of a fixed minimum: a goal 4 units away takes 4 * 0.125 +
// 0.3 = 0.8 seconds.
constexpr float kSecondsPerUnit = 0.125f;
constexpr float kShortestFlight = 0.3f;
constexpr float kArrivalSeconds = 0.6f;
constexpr float kFigureScale = 1.5f;
constexpr float kTeddyWaits = 0.7f;
constexpr float kNibsWaits = 0.833f;
// Also the length of the freed animation in BuildToy. Change both together, or the toy leaves too
// early or stands still.
constexpr float kToyWaits = 0.5f;
constexpr float kBringDownWaits = 1.3f;
constexpr float kBallWaits = 0.48f;
constexpr float kBallScale = 1.3f;
constexpr float kPlaneSeconds = 1;

struct ToyFlight {
  const char* freed;
  const char* flying;
  // The scale reached on landing, smaller for the larger toys so that they fit the goal's icon.
  float endScale;
};

// By the toy's type, from 1.
constexpr ToyFlight kToys[] = {
    {"Sand1x1A", "Sand1x1B", 0.8f},     {"Sand2x2A", "Sand2x2B", 0.5f},
    {"Sand3x3A", "Sand3x3B", 0.5f},     {"Sand1x2H_A", "Sand1x2H_B", 0.8f},
    {"Sand1x2H_A", "Sand1x2H_B", 0.8f}, {"Sand2x4H_A", "Sand2x4H_B", 0.5f},
    {"Sand2x4H_A", "Sand2x4H_B", 0.5f}, {"Sand3x6H_A", "Sand3x6H_B", 0.5f},
    {"Sand3x6H_A", "Sand3x6H_B", 0.5f}};

// From the yarn box's first cell: where each ball lies, and where it takes off.
struct BallPlace {
  Vec2 inBox;
  // Roughly one unit above the resting place, for example 1.206 for a ball lying at 0.121, because
  // the ball has risen out of the box by then.
  float takeOffY;
};
constexpr BallPlace kBalls[] = {{{0.02f, 0.121f}, 1.206f},  {{0.55f, 0.121f}, 1.206f},
                                {{1.06f, 0.121f}, 1.206f},  {{0.23f, -0.199f}, 0.886f},
                                {{0.8f, -0.199f}, 0.886f},  {{0.02f, -0.569f}, 0.516f},
                                {{0.55f, -0.569f}, 0.516f}, {{1.06f, -0.569f}, 0.516f},
                                {{0.23f, -0.979f}, 0.006f}, {{0.8f, -0.979f}, 0.006f}};

// The piece goes back to its pool at once, so a flight notes all that it needs at the start.
struct Flight {
  Ref<GoalSlot> slot;
  Vec3 target;
  float seconds = 0;
  DataPos cell;
  // Looked up before the piece is pooled, since its own image may be another one by the time the
  // flyer appears.
  std::string picture;

  Vec3 Start(Vec2 offset = {}) const {
    return ObjectUtils::GetPosFXForGoal_2(cell.x, cell.y, offset.x, offset.y);
  }
};

// Leaves out depth, so a goal drawn on another layer does not lengthen the flight.
float CalculateDistanceDestination(Vec3 from, Vec3 to) { return Distance(from.XY(), to.XY()); }

std::string PictureOf(ObstacleType kind, const Ref<HexaObject>& block) {
  using enum ObstacleType;
  // The listed kinds fly as their goal's icon and others as the piece looked on the board. The
  // null test precedes the name test, so a toy, which has no block, also gets the goal's image
  // here; FlyToy then uses the tile's sprite instead.
  const bool looksLikeItsGoal = kind == Nibs || kind == Popcorn || kind == Bubble || kind == Yarn ||
                                kind == Pumpkin || !block || block->objImg->name.empty();
  return looksLikeItsGoal ? ImageManager::GetImageName(BlockType::None, ColorType::None, kind)
                          : block->objImg->name;
}

Node& ShowPicture(const Flight& flight, Vec3 place, float scale) {
  Node& flyer = *ShowEffect(CollectEffectPool(), "FX_BlockCollect", place)
                     .SetPicture("Block", flight.picture)
                     .node;
  flyer.SetScale(scale);
  return flyer;
}

void Arrive(const Flight& flight) {
  ShowGoalArrival(flight.target);
  AudioManager::PlayEffect(SoundCommon::COLLECT_UI);
  GamePlay::Instance()->ShakeTopUI();
  // Only the number on the panel waits for the landing. GoalManager lowers its own count when the
  // piece is removed.
  if (flight.slot) flight.slot->CountDown();
}

// Sideways and upward motion are separate tweens with different easing, which bends the path. Both
// last flight.seconds, so finishing the vertical one marks the landing. The callback holds its own
// copy of the flight, as the caller's is gone by then.
void Fly(const Flight& flight, Node& flyer, float endScale = 1, Ease sideways = Ease::InSine) {
  const Ref<GoalManager> goals = GoalManager::Instance();
  TweenMoveX(flyer, flight.target.x, flight.seconds).SetEase(sideways);
  TweenScale(flyer, endScale, flight.seconds);
  TweenMoveY(flyer, flight.target.y, flight.seconds)
      .SetEase(goals->anim1)
      .OnComplete(goals, [flight, flyer = Spawned<Node>(flyer)] {
        Pool::Despawn(flyer.ToRef());
        Arrive(flight);
      });
}

// A figure that has been set free takes a bow before it leaves.
Routine FlyFigure(Flight flight, float wait) {
  AudioManager::PlayEffect(SoundCommon::BLOCK_COLLECT);
  Node& flyer = ShowPicture(flight, flight.Start(), 1);
  // The growth takes half of the wait and the figure holds its size for the rest: a teddy swells
  // for 0.35 seconds and stays for another 0.35.
  TweenScale(flyer, kFigureScale, wait / 2).SetEase(Ease::OutBack);
  co_await Wait(wait);
  Fly(flight, flyer, kFigureScale);
}

// The flight and the tile reference are taken by value because the routine outlives the call that
// started it. The type counts from 1 and must lie within kToys. Everything needed from the tile is
// read before the first wait.
Routine FlyToy(Flight flight, int type, Ref<TileObject> tile) {
  const ToyFlight& toy = kToys[type - 1];
  const Vec2 size = tile->MiddleObj->size;
  Node& flyer = CollectEffectPool().Spawn("FX_Toy", *GameManager::Instance()->specialBlockPool);
  // Shifts from the toy's first cell to its middle. A toy 2 wide and 4 high moves by 0.5 sideways
  // and -1.5 in height.
  flyer.position = flight.Start({(size.x - 1) / 2, (1 - size.y) / 2});
  Sprite& picture = *flyer.GetInChildren<Sprite>();
  picture.name = tile->MiddleObj->Get<Sprite>()->name;
  picture.node->size = size;
  flyer.Get<Animator>()->SetTrigger(toy.freed);
  co_await Wait(kToyWaits);
  flyer.Get<Animator>()->SetTrigger(toy.flying);
  Fly(flight, flyer, toy.endScale);
}

Routine FlyBringDown(Flight flight) {
  AudioManager::PlayEffect(SoundCommon::BRINGDOWN_DUCK);
  Effect& flyer = ShowEffect(BlockPool(), "FX_BringdownFlight", flight.Start(), "Bringdown02");
  flyer.SetPicture("Block", flight.picture);
  co_await Wait(kBringDownWaits);
  // The second trigger replaces the hop with a still picture, leaving the movement to Fly.
  Fly(flight, *flyer.Play("Bringdown03").node, 0.7f);
}

Routine FlyBall(Flight flight, int place) {
  // A place outside 0 to 9 falls back to zero offsets, so the ball starts from the cell itself.
  const BallPlace ball = place >= 0 && place < std::ssize(kBalls) ? kBalls[place] : BallPlace{};
  Effect& rising = ShowEffect(BlockPool(), "FX_Wool", flight.Start(ball.inBox), "WoolCollet");
  co_await Wait(kBallWaits);
  // The rising ball is an effect of its own, swapped here for a plain picture at the take-off
  // height.
  Pool::Despawn(rising.node);
  Fly(flight, ShowPicture(flight, flight.Start({ball.inBox.x, ball.takeOffY}), kBallScale), 1,
      RandomInt(0, 2) == 0 ? Ease::InSine : Ease::OutSine);
}

void BuildToy(Node& toy) {
  DrawOverInterface(toy);
  // The poses scale and turn this child, while Fly scales the root. On a single node the two would
  // overwrite each other.
  Node* body = toy.AddChild("Toy").Add<Sprite>().node;
  const auto wiggle = [body](float t) {
    // Is 0 at t = 0, 1 at 0.5 and 0 again at 1, so the body swells to 1.15 and returns to its
    // normal size and angle.
    const float swell = std::sin(t * std::numbers::pi_v<float>);
    body->SetScale(1 + 0.15f * swell);
    body->rotation = 7 * swell * std::sin(t * 18);
  };
  const auto tilt = [body](float t) {
    body->SetScale(1 - 0.3f * t);
    body->rotation = -12 * t;
  };
  Animator& animator = toy.Add<Animator>();
  for (const ToyFlight& kind : kToys) {
    // Several toy types share their trigger names, such as the fourth and fifth, and each name is
    // defined once.
    if (animator.Has(kind.freed)) continue;
    animator.Define(kind.freed, {.length = kToyWaits, .pose = wiggle});
    animator.Define(kind.flying, {.length = 1, .pose = tilt});
  }
}

}  // namespace

void DefineGoalFlights() {
  DefineTemplate("FX_Toy", BuildToy);
  DefineEffect("FX_BlockCollect", {{.layers = {{.sprite = "$Block"}}}}, DrawOverInterface);
  const EffectLayer sails{.sprite = "play/paper_plane",
                          .x = {{0, 0}, {kPlaneSeconds, 3}},
                          .y = {{0, 0}, {kPlaneSeconds, 5, Ease::InQuad}},
                          .rotation = {{0, -25}, {kPlaneSeconds, 45}},
                          .alpha = {{0.7f, 1}, {kPlaneSeconds, 0}}};
  DefineEffect("FX_PaperPlane", {{.length = kPlaneSeconds, .layers = {sails}}}, DrawOverInterface);
  const EffectLayer hops{.sprite = "$Block",
                         .y = {{0, 0},
                               {0.3f, -0.7f, Ease::InQuad},
                               {0.6f, 0.3f},
                               {0.85f, -0.3f, Ease::InQuad},
                               {1.2f, 0}},
                         .scale = {{0.3f, 1}, {0.6f, 1.35f}, {1.2f, 1.15f}},
                         .rotation = {{0.3f, 0}, {0.6f, 14}, {0.9f, -12}, {1.2f, 0}}};
  // The hop ends at scale 1.15 after 1.2 seconds, within the 1.3 of the wait. The flying picture
  // has the same 1.15, so the change of trigger causes no jump in size.
  DefineEffect("FX_BringdownFlight",
               {{.trigger = "Bringdown02",
                 .length = kBringDownWaits,
                 .layers = Flash(0.4f, 2.2f) + Sparkles(0.45f, 8, 1.2f) + EffectLayers{hops}},
                {.trigger = "Bringdown03", .layers = {{.sprite = "$Block", .scale = 1.15f}}}},
               DrawOverInterface);
}

void AnimateCollect(const Ref<GoalSlot>& slot, ObstacleType kind, const Ref<HexaObject>& block,
                    const Ref<TileObject>& tile, int type) {
  const bool isToy =
      kind == ObstacleType::MiddleLayerObstacle && tile && SizeOfToy(type).columns > 0;
  // Nothing marks a starting place, so the number drops without a flight.
  if (!isToy && !block) return slot->CountDown();

  const Vec3 target = slot->icon->node->WorldPosition();
  const Vec3 origin = (isToy ? tile->node : block->node)->WorldPosition();
  const Flight flight{
      .slot = slot,
      .target = target,
      .seconds = CalculateDistanceDestination(origin, target) * kSecondsPerUnit + kShortestFlight,
      .cell = isToy ? tile->Cell() : block->Cell(),
      .picture = PictureOf(kind, block)};

  // The routines run on GoalManager and not on the piece, which returns to its pool before they
  // finish.
  GoalManager& goals = *GoalManager::Instance();
  if (isToy) {
    goals.StartRoutine(FlyToy(flight, type, tile));
  } else if (kind == ObstacleType::TeddyBear) {
    goals.StartRoutine(FlyFigure(flight, kTeddyWaits));
  } else if (kind == ObstacleType::Nibs) {
    goals.StartRoutine(FlyFigure(flight, kNibsWaits));
  } else if (kind == ObstacleType::BringDown_1) {
    goals.StartRoutine(FlyBringDown(flight));
  } else if (kind == ObstacleType::Yarn) {
    goals.StartRoutine(FlyBall(flight, type));
  } else {
    AudioManager::PlayEffect(SoundCommon::BLOCK_COLLECT);
    Node& flyer = ShowPicture(flight, flight.Start(), 1);
    // A big pumpkin has a show of its own.
    if (kind == ObstacleType::Pumpkin && block->hexaObjectAttribute.modeIndex != 0) flyer.alpha = 0;
    // A flyer made invisible above still travels, because its landing is what lowers the number.
    Fly(flight, flyer);
  }
}

void ShowGoalArrival(Vec3 worldPosition) {
  Pool::DespawnAfter(CollectEffectPool().Spawn("FX_JackInTheBoxCollet", worldPosition),
                     kArrivalSeconds);
}

void ShowPaperPlane(const TileObject& from) {
  Pool::DespawnAfter(
      ShowEffect(CollectEffectPool(), "FX_PaperPlane", EffectPlace(from.Cell())).node,
      kPlaneSeconds);
}
