/*
 * Writes the bank's count on the lobby button and plays a clear's coins flying to it.
 * ShowCoinsArriving raises a flag and starts the flight; each landing then adds a share of the
 * coins, or the first one sets off the rebound if the bank was full before. While the flag is up,
 * Lobby::UpdatePiggBankUI leaves the count alone. A timer lowers it at the end and has the lobby
 * paint the final state.
 */
#include "features/store/offers/piggy_bank/ui_piggy_bank.h"

#include "engine/draw/particles.h"
#include "engine/scene.h"
#include "engine/timer.h"
#include "engine/tween.h"
#include "features/store/goods_earn_manager.h"
#include "lobby/feature_button.h"
#include "lobby/lobby.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr int kFlyingCoins = 5;
constexpr float kCoinScale = 0.6f;
constexpr float kEmissionSeconds = 0.5f;
constexpr float piggyAroundTime = 0.15f;
constexpr float piggyMoveTime = 0.6f;
// Emission, the way round and the move add up to 1.25 seconds, so 0.65 are left to see the result
// before the lobby repaints the button.
constexpr float kWholeFlight = 1.9f;

}  // namespace

void UIPiggyBank::OnCreate() {
  button = node->Get<FeatureButton>();
  txtPiggyCoin = button->caption;
  goFullFX = Shining(Space(1), 170).Named("FullFX").At(Anchor::kCenter).Hidden().AddTo(*node);
  goFullFX->SetAsFirstSibling();
  rebound = node->AddChild("Rebound").Add<Particles>(ParticleRecipe{.sprite = "icons/coin",
                                                                    .life = 0.5f,
                                                                    .direction = {110, 160},
                                                                    .speed = {200, 320},
                                                                    .gravity = 900,
                                                                    .size = 44});
  rebound->playsOnEnable = false;
  // 5 coins in 0.5 seconds make a rate of 10 a second, so as many bounce off as flew in.
  rebound->recipe.rate = kFlyingCoins / kEmissionSeconds;
  rebound->recipe.duration = kEmissionSeconds;
}

void UIPiggyBank::SetPiggyCoin(int current, int max) {
  // A capacity of 0 counts as full as well.
  const bool isFull = current >= max;
  txtPiggyCoin->text = fmt::format("{0}/{1}", current, max);
  button->image->name = isFull ? "offers/piggy_full" : "offers/piggy";
  button->SetMarked(isFull);
  goFullFX->SetActive(isFull);
}

void UIPiggyBank::ShowCoinsArriving(const Node& from, int before, int after, int max) {
  showingPiggyCoinEarn = true;
  // The coins fly over everything but what the button says.
  txtPiggyCoin->node->sortingOrder = Layer::kOverlay - 1;
  // By then the last coin has had time to land, and the caption goes back to its usual layer.
  After(this, kEmissionSeconds + piggyAroundTime + piggyMoveTime,
        [this] { txtPiggyCoin->node->sortingOrder.reset(); });
  // The count lives inside the callback, so each flight starts again from zero.
  const auto landed = [=, this, count = 0]() mutable {
    ++count;
    if (before < max) {
      // Multiplied before it is divided, so the fifth coin lands exactly on `after`: from 40 to 50
      // it shows 42, 44, 46, 48 and 50.
      TakeCoin(before + (after - before) * count / kFlyingCoins, max);
    } else if (count == 1) {
      // One burst stands for the whole flight, so the later landings do nothing.
      RejectCoins();
    }
  };
  GoodsEarnManager::Instance()->ShowEarnEffect(
      CurrentScene().interface, "icons/coin", kFlyingCoins, kCoinScale, from.WorldPosition(),
      button->image->node->WorldPosition(), kEmissionSeconds, piggyAroundTime, piggyMoveTime,
      {this, landed});
  After(this, kWholeFlight, [this] {
    // Lowered first, because UpdatePiggBankUI returns early while it is up. The repaint also
    // replaces the text that RejectCoins left.
    showingPiggyCoinEarn = false;
    Lobby::Instance()->UpdatePiggBankUI();
  });
}

void UIPiggyBank::TakeCoin(int shown, int max) {
  SetPiggyCoin(shown, max);
  AudioManager::PlayEffect(SoundCommon::GET_COIN_UI);
  Node& pig = *button->image->node;
  // Jumps to a larger size and shrinks back, so each landing gives the pig a small bump.
  pig.SetScale(1.25f);
  TweenScale(pig, 1, 0.2f);
}

void UIPiggyBank::RejectCoins() {
  txtPiggyCoin->text = Tr("PiggyBank_Full");
  rebound->Play();
  AudioManager::PlayEffect(SoundCommon::PIGGY_COIN_REJECT);
}
