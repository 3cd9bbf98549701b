/*
 * Builds the whole prize in its unwon state and later switches parts of it on. Make hides the
 * rays, the trophy, the won stars and the confetti, and binds each to a reference of the
 * component; Play works only through those references, so the widget must come from Make. Slam
 * then brings in one won star at a time over its empty one.
 */
#include "puzzle/dialogs/trophy_show.h"

#include "engine/draw/particles.h"
#include "engine/timer.h"
#include "engine/tween.h"
#include "ui/audio_manager.h"
#include "ui/image_manager.h"
#include "ui/sound_common.h"
#include "ui/theme.h"

namespace {

struct StarPlace {
  Vec2 place;
  float size;
  float degrees;
};
// Left, middle and right, in the order in which stars are won. The index is shared with wonStars,
// so the two must keep the same length.
constexpr StarPlace kStarPlaces[] = {
    {{-165, 125}, 140, 16}, {{0, 160}, 170, 0}, {{165, 125}, 140, -16}};
constexpr Vec2 kTrophyPlace{0, -85};
constexpr float kTrophySize = 270;
// Longer than a slam, so that one star has landed before the next sets off: three stars start at
// 0, 0.25 and 0.5 seconds and land at 0.2, 0.45 and 0.7.
constexpr float kSecondsPerStar = 0.25f;
constexpr float kSlamSeconds = 0.2f;

ParticleRecipe Sparks() {
  return {.sprite = "fx/star@yellow",
          .burst = 10,
          .life = {0.4f, 0.7f},
          .speed = {250, 520},
          .drag = 3,
          .size = {22, 42},
          .endScale = 0.3f,
          .spin = {-300, 300}};
}

Widget Twinkles() {
  return Widget("Twinkles")
      .Having<Particles>(ParticleRecipe{.sprite = "icons/sparkle",
                                        .rate = 5,
                                        .area = {300, 260},
                                        .life = {0.5f, 0.9f},
                                        .size = {24, 48},
                                        .endScale = 0.1f,
                                        .spin = {-60, 60}});
}

}  // namespace

Widget TrophyShow::Confetti() {
  const Widget shower("Confetti");
  // A recipe names a single sprite, so each hue gets an emitter of its own: six bursts of 16 make
  // 96 pieces.
  for (const Hue hue : {Hue::Red, Hue::Yellow, Hue::Green, Hue::Blue, Hue::Purple, Hue::Pink}) {
    shower.Having<Particles>(ParticleRecipe{.sprite = InHue("fx/confetti", hue),
                                            .burst = 16,
                                            .life = {2, 3.2f},
                                            .direction = {35, 145},
                                            .speed = {600, 1700},
                                            .gravity = 750,
                                            .drag = 2,
                                            .size = {20, 32},
                                            .rotation = {0, 360},
                                            .spin = {-420, 420},
                                            .fadeFrom = 0.8f});
  }
  return shower;
}

Widget TrophyShow::Make() {
  // The component sits on the stage's own node and is fetched first, so that its references can be
  // filled while the children are built.
  const Widget stage = Stack().Named("starFx").Size(600, 460).Having<TrophyShow>();
  TrophyShow& show = *stage.GetNode().Get<TrophyShow>();
  stage.With(Shining(Space(0), 480).At(Anchor::kCenter, kTrophyPlace).As(show.rays).Hidden(),
             Portrait(Mascot::Cheer, 210).At(Anchor::kBottomLeft, {85, 105}).Rotated(6),
             Icon("icons/trophy_silver", kTrophySize * 0.85f)
                 .Tint(DarkOf(Hue::Cream).WithAlpha(0.25f))
                 .At(Anchor::kCenter, kTrophyPlace)
                 .As(show.shadow),
             Icon({}, kTrophySize)
                 .With(Twinkles())
                 .Named("Trophy")
                 .At(Anchor::kCenter, kTrophyPlace)
                 .As(show.trophy)
                 .Hidden());
  for (std::size_t i = 0; i < show.wonStars.size(); ++i) {
    const auto& [place, size, degrees] = kStarPlaces[i];
    const Widget won = Icon("icons/star", size).Named("Star" + std::to_string(i + 1));
    // The empty star stays in place under the won one, and the stack tilts both together.
    stage.With(Stack(Icon("icons/star_empty", size * 0.92f), won.As(show.wonStars[i]).Hidden())
                   .Rotated(degrees)
                   .At(Anchor::kCenter, place));
  }
  return stage.With(Confetti().At(Anchor::kCenter, kTrophyPlace).As(show.confetti).Hidden());
}

// Takes 0 to 3 stars, since at() throws beyond the array; with 0 the trophy still appears and the
// stars stay empty.
void TrophyShow::Play(int stars, int grade) {
  shadow->SetActive(false);
  confetti->SetActive(true);
  // The trophy was built without a picture, so it gets one before it is switched on.
  trophy->name = ImageManager::TrophyImage.at(grade);
  for (Node* part : {rays.Get(), trophy->node}) {
    part->SetActive(true);
    part->SetScale(0);
    TweenScale(*part, 1, 0.5f).SetEase(Ease::OutBack);
  }
  for (int i = 0; i < stars; ++i) Slam(*wonStars.at(i), static_cast<float>(i) * kSecondsPerStar);
}

void TrophyShow::Slam(Node& star, float delay) {
  star.SetActive(true);
  star.SetScale(3);
  // Every won star is switched on at once, so it has to stay invisible until its own delay has
  // passed. It then fades in during the first half of the slam, while it shrinks from three times
  // its size.
  star.alpha = 0;
  TweenFade(star, 1, kSlamSeconds / 2).SetDelay(delay);
  TweenScale(star, 1, kSlamSeconds).SetEase(Ease::InQuad).SetDelay(delay).OnComplete(star, [&star] {
    AudioManager::PlayEffect(SoundCommon::GET_STAR);
    star.AddChild("Sparks").Add<Particles>(Sparks());
    TweenPunchScale(star, 0.25f, 0.35f);
  });
}
