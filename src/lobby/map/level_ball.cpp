/*
 * Builds one ball from layered pictures and switches it between looks. OnCreate makes the children
 * once; after that the setters just toggle, rename or recolour them, so the same ball can be
 * relabelled for another level. SetLevel comes first on such a change, because it stops the
 * routine that may still be landing stars. SetLevelBallImage then settles colour and stars, and
 * either shows the stars at once or leaves them to SetFxGetStars. The star count of the last call
 * is kept in starCount to tell those two cases apart.
 */
#include "lobby/map/level_ball.h"

#include <algorithm>

#include "engine/draw/particles.h"
#include "engine/pool.h"
#include "engine/tween.h"
#include "lobby/map/stage_manager.h"
#include "ui/add_picture.h"
#include "ui/theme.h"
#include "ui/widgets/pulse.h"
#include "ui/widgets/push_button.h"

namespace {

constexpr float kDiameter = 84;
constexpr std::array<Vec2, LevelBall::kMaxStars> kStarPlaces{{{-31, -36}, {0, -45}, {31, -36}}};
constexpr float kStarFlight = 0.2f;

Hue HueOf(LevelBallType type) {
  if (type == LevelBallType::LOCKED) return Hue::Grey;
  return type == LevelBallType::CURRENT ? Hue::Pink : Hue::Blue;
}

// A golden ball that shines in the place of one whose stars are about to land.
Node& AddWindUp(Node& face) {
  // Stays hidden until SetActiveLevelBallImage(false) swaps it with the normal picture.
  Node& windUp = face.AddChild("WindUp");
  windUp.SetActive(false);
  Shining(Icon(InHue("ui/round", Hue::Yellow), kDiameter), 250).Having<Pulse>().AddTo(windUp);
  windUp.AddChild("Sparkles")
      .Add<Particles>(ParticleRecipe{.sprite = "icons/sparkle",
                                     .rate = 16,
                                     .life = {0.4f, 0.7f},
                                     .speed = {110, 190},
                                     .size = {18, 34},
                                     .endScale = 0.2f});
  return windUp;
}

}  // namespace

void LevelBall::OnCreate() {
  node->size = {kDiameter, kDiameter};
  AddPicture(*node, "map/ball_pad", {104, 80}, {0, -14}).name = "Pad";
  goImgBottom = AddPicture(*node, "map/ball_hard", {124, 124});
  Node& face = node->AddChild("Face");
  windUp = AddWindUp(face);
  img = AddPicture(face, "ui/round", node->size).Get<Sprite>();
  Node& number = face.AddChild("Number");
  number.size = {kDiameter - 14, kDiameter};
  number.position.y = 3;
  txt = number.Add<Text>("", OutlinedStyle(34));
  txt->style.wrap = false;
  starSockets = node->AddChild("StarSockets");
  for (int i = 0; i < kMaxStars; ++i) {
    AddPicture(*starSockets, "icons/star_empty", {35, 35}, kStarPlaces[i]);
    stars[i] = AddPicture(*node, "icons/star", {37, 37}, kStarPlaces[i]);
  }
  crystal = AddPicture(*node, "icons/trophy_crystal", {46, 46}, {38, 32});
  btnLevelBall = node->Add<PushButton>();
  // Just the Face child, with picture, wind-up and number, goes to the button; the pad, sockets,
  // stars and crystal are its siblings.
  btnLevelBall->face = face;
}

void LevelBall::SetLevel(int level) {
  // A star flight begun for the earlier level would otherwise go on switching stars on under the
  // new number.
  StopAllRoutines();
  node->name = fmt::format("Level{}", level);
  txt->text = std::to_string(level);
}

void LevelBall::SetActiveLevelBallImage(bool active) {
  img->node->SetActive(active);
  windUp->SetActive(!active);
}

void LevelBall::SetActiveHardLevelBottom(bool active) { goImgBottom->SetActive(active); }

void LevelBall::SetLevelBallImage(LevelBallType type, int earnedStars, bool isBeforeLeague) {
  img->name = InHue("ui/round", HueOf(type));
  txt->style.outlineColor = DarkOf(HueOf(type));
  btnLevelBall->isSilent = type == LevelBallType::LOCKED;
  // Grades run past the stars in both directions: a crystal grade of 4 shows 3 stars, and the -1
  // of a level not won shows none.
  const int count = std::clamp(earnedStars, 0, kMaxStars);
  // Compared before starCount is overwritten. Going from 0 to 2 hides both stars here and lets the
  // routine bring them in; a repeated call with 2 shows them at once.
  const bool flyIn = isBeforeLeague && count > starCount;
  starCount = count;
  starSockets->SetActive(count > 0);
  for (int i = 0; i < kMaxStars; ++i) stars[i]->SetActive(i < count && !flyIn);
  if (flyIn) StartRoutine(SetFxGetStars(count));
}

// Lands stars 0 to count - 1 in turn, each starting when the one before has arrived, so three
// stars take about 0.6 seconds.
Routine LevelBall::SetFxGetStars(int count) {
  for (int i = 0; i < count; ++i) {
    Node& star = *stars[i];
    star.SetActive(true);
    star.SetScale(3.2f);
    star.rotation = 120;
    // Starts three times as far from the middle, on the same line: the star for (-31, -36) sets
    // out from (-93, -108).
    star.position = kStarPlaces[i] * 3;
    TweenScale(star, 1, kStarFlight).SetEase(Ease::InQuad);
    TweenRotation(star, 0, kStarFlight);
    TweenAnchorPos(star, kStarPlaces[i], kStarFlight).SetEase(Ease::InQuad);
    co_await Wait(kStarFlight);
    // The burst's particles live 0.5 seconds at most, so 0.6 lets them fade before the effect
    // returns to the pool.
    Pool::DespawnAfter(Pool::Named(StageManager::kPool).Spawn("FX_LevelBallStar", star), 0.6f);
  }
}
