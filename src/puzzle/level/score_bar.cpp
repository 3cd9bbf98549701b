// The score on the top bar, the medals that it wins, and the opening of a crystal challenge.
#include <algorithm>

#include "core/game_global_data.h"
#include "engine/scene.h"
#include "engine/timer.h"
#include "puzzle/board/board_pools.h"
#include "puzzle/cascade/effects/flourishes.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/score_manager.h"
#include "ui/audio_manager.h"
#include "ui/image_manager.h"
#include "ui/popup_layer.h"
#include "ui/sound_common.h"
#include "ui/theme.h"
#include "ui/widgets/progress_bar.h"

namespace {

constexpr float kBarHeight = 26;
constexpr float kStarSize = 48;
constexpr float kFillSeconds = 0.5f;
constexpr float kMedalSize = 70;
constexpr float kMedalAboveStar = 30;
constexpr float kCeremonySeconds = 0.75f;
constexpr float kStarLandsSeconds = 0.35f;
constexpr float kChallengeOpening = 3.25f;
constexpr float kChallengeFades = 0.4f;

// Not limited to 1, so a score beyond gold gives more and the callers clamp it. A level whose
// `star_point_3` is 0 gives 0 instead of dividing by it.
float ShareOfGold(int points) {
  const int gold = Globals().star_point_3;
  return gold == 0 ? 0 : static_cast<float>(points) / static_cast<float>(gold);
}

// Starts hidden and is six units larger than the empty star that it lies over. `HoldCeremony`
// shows it and `ResetBar` hides it again.
Widget LitStar() {
  return Icon("icons/star", kStarSize + 6)
      .Named("Lit")
      .At(Anchor::kCenter)
      .Hidden()
      .Having<Particles>(ParticleRecipe{.sprite = "icons/sparkle",
                                        .burst = 9,
                                        .speed = {90, 190},
                                        .drag = 3,
                                        .size = {16, 30},
                                        .colors = {LightOf(Hue::Yellow), BodyOf(Hue::Yellow)}});
}

// Ice glitters over the top of the screen for as long as the challenge lasts.
void ShowChallengeModeFX() {
  Node& challengeModeFX = GamePlay::Instance()->GameUITop->AddChild("CrystalGlitter");
  challengeModeFX.Add<Particles>(ParticleRecipe{.sprite = "icons/sparkle",
                                                .rate = 7,
                                                .area = {730, 220},
                                                .life = {0.8f, 1.4f},
                                                .direction = 270,
                                                .speed = {10, 40},
                                                .size = {14, 32},
                                                .endScale = 0.3f,
                                                .colors = {LightOf(Hue::Blue), {1, 1, 1, 1}}});
}

// The banner grows for half a second. The whole node begins to fade at 3.25 - 0.4 = 2.85 seconds
// and destroys itself at 3.25, when `ShowChallengeFX` goes on to the music.
void ShowChallengeIntroFX() {
  Node& challengeIntroFX = CurrentScene().interface.AddChild("CrystalOpening");
  challengeIntroFX.fillsParent = true;
  challengeIntroFX.sortingOrder = Layer::kAboveInterface;
  PopupLayer::AddShade(challengeIntroFX).SetActive(true);
  Node& banner = Column(Shining(Icon(ImageManager::TrophyImage.back(), 280), 460),
                        Headline("Ingame_CrystalChallenge", Hue::Blue).MaxWidth(700))
                     .AddTo(challengeIntroFX);
  banner.SetScale(0);
  TweenScale(banner, 1, 0.5f).SetEase(Ease::OutBack);
  TweenFade(challengeIntroFX, 0, kChallengeFades)
      .SetDelay(kChallengeOpening - kChallengeFades)
      .OnComplete(&challengeIntroFX, &Node::Destroy);
}

}  // namespace

// Builds the bar and fills `stars`, `starFx` and `fillImage`, which `ResetBar`, `FillBar` and
// `HoldCeremony` rely on, so it must run before them.
Widget ScoreManager::BuildBar(float width) {
  const Widget bar = Bar(Hue::Green, kBarHeight).Named("ScoreBar").Width(width).Stretch(false);
  for (std::size_t i = 0; i < stars.size(); ++i) {
    bar.With(Stack(Icon("icons/star_empty", kStarSize), LitStar().As(starFx[i]))
                 .Named(fmt::format("Star{}", i + 1))
                 .At({kFillAtGold, 0.5f}, {0, 2})
                 .As(stars[i]));
  }
  return bar.As(fillImage);
}

// Builds both frames, and `ResetBar` decides which one shows. `defaultFrame` and `scoreText` are
// bound to the same tag, so in a challenge the number is hidden along with its frame.
Widget ScoreManager::BuildCounter() {
  return Stack(Tag({}, Hue::Orange)
                   .FontSize(36)
                   .Height(60)
                   .MinSize(190, 0)
                   .Named("Score")
                   .As(defaultFrame)
                   .As(scoreText),
               Tag("Ingame_CrystalChallenge", Hue::Blue).MaxWidth(400).As(crystalFrame).Hidden());
}

// The trophy swells over its star and then dives into it.
void ScoreManager::DefineMedal() {
  // Lengths are in medal sizes, as the effect is scaled by `kMedalSize`. The node sits 30 above
  // the star and the last y is -30/70 of a medal, so the trophy ends exactly on the star.
  const EffectLayer medal{
      .sprite = "$Icon_Score",
      .y = {{0.5f, 0}, {kCeremonySeconds, -kMedalAboveStar / kMedalSize, Ease::InQuad}},
      .scale = {{0, 0},
                {0.25f, 1.3f, Ease::OutBack},
                {0.5f, 1.3f},
                {kCeremonySeconds, 0.4f, Ease::InBack}},
      .rotation = {{0.2f, 0}, {0.3f, 10}, {0.42f, -10}, {0.55f, 0}}};
  DefineEffect(
      "FX_Score",
      {{.length = kCeremonySeconds, .layers = Flash(0, 2.4f, kFire, 0.6f) + EffectLayers{medal}}},
      [](Node& effect) {
        effect.position.y = kMedalAboveStar;
        effect.SetScale(kMedalSize);
        DrawOverInterface(effect);
      });
}

// Prepares the counter and the bar for a level; `Init` calls it, and the widgets must have been
// built by then.
void ScoreManager::ResetBar() {
  defaultFrame->SetActive(!Globals().isChallenge);
  crystalFrame->SetActive(Globals().isChallenge);
  for (const Ref<Node>& lit : starFx) lit->SetActive(false);
  // Uses the same 0.9 as `FillBar`, so the fill reaches a star just as its points are reached.
  // With 1000 points for the first star and 4000 for gold, the star stands at 0.25 * 0.9 = 0.225.
  stars[0]->anchor.x = Clamp01(ShareOfGold(Globals().star_point_1)) * kFillAtGold;
  stars[1]->anchor.x = Clamp01(ShareOfGold(Globals().star_point_2)) * kFillAtGold;
  fillImage->value = 0;
}

// `fillAtGold` is how full the bar is at the gold score. Beyond gold the bar goes on filling until
// it is full: at 0.9 and a gold of 4000, 4400 points give 0.99, and 4500 would give 1.0125 and are
// held at 1.
void ScoreManager::FillBar(float fillAtGold) {
  // The running tween must stop first, or two would write `value` at once. The new one starts from
  // wherever the fill has got to, so quick gains don't make it jump.
  filling.Kill();
  filling =
      TweenValue(fillImage, fillImage->value, std::min(1.f, ShareOfGold(currentScore) * fillAtGold),
                 kFillSeconds, [this](float fill) { fillImage->value = fill; });
}

// `tier` must be 1 to 3: it picks the star at `tier - 1`, while `TrophyImage` is indexed by the
// tier itself.
void ScoreManager::HoldCeremony(int tier) {
  Node& medal = BoardInterfacePool().Spawn("FX_Score", *stars[tier - 1]);
  medal.Get<Effect>()->SetPicture("Icon_Score", ImageManager::TrophyImage[tier]);
  Pool::DespawnAfter(medal, kCeremonySeconds);
  // The same 0.75 seconds rule the medal's animation, its return to the pool and this timer, so
  // the star lights up as the trophy lands in it.
  After(this, kCeremonySeconds, [this, tier] {
    // Asked when the timer fires, so a skip that began during the ceremony leaves the star dark
    // and silent.
    if (Globals().isOnSkip) return;
    AudioManager::PlayEffect(SoundCommon::GET_STAR);
    // One great move may pass several stars.
    for (const Ref<Node>& lit : std::span(starFx).first(tier)) {
      // Stars that are already lit don't land again. Going from tier 1 to tier 3 lights the second
      // and third together.
      if (lit->IsActiveSelf()) continue;
      lit->SetActive(true);
      lit->SetScale(1.8f);
      TweenScale(*lit, 1, kStarLandsSeconds).SetEase(Ease::OutBack);
    }
  });
}

void ScoreManager::ShowChallengeFX(Action OnFinish) {
  if (!Globals().isChallenge) return;
  AudioManager::PlayEffect(SoundCommon::INGAME_CRYSTAL_MODE_START);
  ShowChallengeIntroFX();
  ShowChallengeModeFX();
  // The level music and `OnFinish` wait until the opening has faded out.
  After(this, kChallengeOpening, [OnFinish] {
    AudioManager::PlayBGM(GamePlay::LevelMusic());
    OnFinish();
  });
}
