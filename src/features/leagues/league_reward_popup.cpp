/*
 * Plays the season's end in stages. InitPopup fills in the prize and adds an extra item to the
 * local record, ShowHonorPoint counts up the medals and then enables the button, and ClaimButton
 * queues the result dialog and sends coins flying while ShowIncreaseCoin adds them to the balance
 * in pieces. Coins and items are added locally only while their counter in StockRefreshes still
 * equals the snapshot in refreshesWhenPaid, as they would otherwise be counted twice.
 */
#include "features/leagues/league_reward_popup.h"

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/game_utils.h"
#include "engine/tween.h"
#include "features/leagues/commands/league_steps.h"
#include "features/store/goods_earn_manager.h"
#include "net/network_manager.h"
#include "ui/audio_manager.h"
#include "ui/image_manager.h"
#include "ui/sound_common.h"
#include "ui/ui_image_text_pair.h"
#include "ui/widgets/push_button.h"

namespace {

constexpr float kCountStepSeconds = 0.01f;
constexpr float kBreath = 0.05f;
constexpr float kRankPopsIn = 0.5f;
constexpr int kCoinsPerPiece = 10;
constexpr int kMostPieces = 200;
constexpr float kCoinsArrive = 1.1f;

// The podium images are stored in reverse: rank 1 takes index 3 and rank 3 takes index 1. Any
// other rank, 0 included, gets the plain medal.
const char* TrophyFor(int rank) {
  constexpr int kPodium = 3;
  return rank >= 1 && rank <= kPodium ? ImageManager::TrophyImage[kPodium + 1 - rank]
                                      : "icons/medal";
}

}  // namespace

void LeagueRewardPopup::Build() {
  const Widget standing = Stack(Shining(Icon({}, 230).As(trophy), 380).At(Anchor::kCenter, {0, 30}),
                                Ribbon({}, Hue::Purple)
                                    .Named("FinalRank")
                                    .At(Anchor::kBottom, {0, 44})
                                    .As(rankText)
                                    .As(rankTransform))
                              .Size(600, 370);
  const Widget prizes = Row(Reward("icons/coin", {}, 120).As(effectStartPos).As(coinRewardText),
                            Reward({}, {}, 120).Named("ExtraReward").As(Reward2Obj));
  Panel("League_Reward_Title", Hue::Purple,
        Column(standing,
               Row(Label("League_Reward_Medals").Tint(kSoftInk),
                   Amount("icons/medal", {}, 64).Named("Medals").As(honorPointText)),
               Well(prizes.Gap(48)).As(prizeFrame),
               Button("Button_Claim", Hue::Green, &LeagueRewardPopup::ClaimButton)
                   .As(greenButton)
                   .As(claimText))
            .Gap(18),
        {.closeButton = false});
}

void LeagueRewardPopup::InitPopup() {
  LeagueSteps::MarkRewardShown();
  // The rank stays hidden and the button dead until ShowHonorPoint has run, so a claim cannot
  // overlap the counting.
  rankTransform->SetActive(false);
  greenButton->SetInteractable(false);
  rankText->text = Tr("League_Reward_Rank", userRanking);
  trophy->name = TrophyFor(userRanking);

  const bool hasExtra = extraRewardType != 0 && extraRewardNum != 0;
  // Coins alone read "x500"; beside an extra prize they read "500".
  coinRewardText->text = (hasExtra ? "" : "x") + std::to_string(coinReward);
  Reward2Obj->node->SetActive(hasExtra);
  if (hasExtra) AddExtraReward();
  // The last ranks may win nothing.
  const bool hasPrize = hasExtra || coinReward > 0;
  prizeFrame->SetActive(hasPrize);
  claimText->text = Tr(hasPrize ? "Button_Claim" : "Button_OK");
  StartRoutine(ShowHonorPoint());
}

void LeagueRewardPopup::AddExtraReward() const {
  Reward2Obj->Init(ImageManager::GetRewardImage(extraRewardType), std::to_string(extraRewardNum));
  // A reward without a goods type is only shown, not added to the player's items.
  if (Goods::TypeOfItem(extraRewardType) == Goods::Type::NONE ||
      refreshesWhenPaid.items != StockRefreshes::SoFar().items) {
    return;
  }
  if (MyItem_Json* owned = NetworkManager::userInfo()->FindItem(extraRewardType))
    owned->item_cnt += extraRewardNum;
}

Routine LeagueRewardPopup::ShowHonorPoint() {
  // Larger totals count for longer: 5 medals take 20 steps, 50 take 30 and 500 take 40. The 64-bit
  // step keeps the product below from overflowing; 250 medals show 62 at step 10 of 40, and the
  // last step gives the exact total.
  const std::int64_t steps = lastHonorPoint < 10 ? 20 : lastHonorPoint < 100 ? 30 : 40;
  honorPointText->text = "0";
  for (std::int64_t step = 1; step <= steps; ++step) {
    co_await Wait(kCountStepSeconds);
    honorPointText->text = GameUtils::SetCommaText(static_cast<int>(lastHonorPoint * step / steps));
  }
  // Shrunk before it is shown, or the rank would appear at its old size until the tween starts.
  rankTransform->SetScale(0.01f);
  rankTransform->SetActive(true);
  co_await Wait(kBreath);
  AudioManager::PlayEffect(SoundCommon::GET_MEDAL);
  TweenScale(*rankTransform, 1, kRankPopsIn).SetEase(Ease::OutBounce);
  co_await Wait(kBreath + kRankPopsIn);
  greenButton->SetInteractable(true);
}

void LeagueRewardPopup::ClaimButton() {
  // Only the first tap claims. isTween is tested first, so a tap during a tween does not use up
  // the claim; OnClosed resets it for the next season.
  if (isTween || std::exchange(isClaim, true)) return;
  Lift({.coins = true, .lives = true});
  if (!LeagueSteps::IsOnlineOrTell()) return Close();
  if (coinReward > 0) FacebookManager::SendAppEventCoinEarned(coinReward, "Legue Reward", true);
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_LEAGUERESULT);
  // Without coins there is nothing to animate. With them, ShowIncreaseCoin closes the dialog when
  // it is done.
  if (coinReward < 1) return Close();

  // Rounds up, so 25 coins make 3 pieces. Above 2000 coins the number of pieces stays at 200.
  const int pieces = std::clamp((coinReward - 1) / kCoinsPerPiece + 1, 1, kMostPieces);
  const float seconds = GoodsEarnManager::GetTotalEmmisionTime(pieces);
  GoodsEarnManager::Instance()->FlyToCounter(Goods::Type::COIN, pieces, *effectStartPos, seconds);
  StartRoutine(ShowIncreaseCoin(pieces, seconds));
}

Routine LeagueRewardPopup::ShowIncreaseCoin(int steps, float seconds) {
  co_await Wait(kCoinsArrive);
  int left = std::max(0, coinReward);
  for (int step = 1; step <= steps; ++step) {
    // The last step pays whatever is left: 25 coins go as 10, 10 and 5, and 3000 coins as 199 tens
    // and then 1010.
    const int coins = step == steps ? left : kCoinsPerPiece;
    // Asked anew at each step, since a refresh may arrive while the coins are still flying.
    if (refreshesWhenPaid.coins == StockRefreshes::SoFar().coins)
      NetworkManager::userInfo()->coin += coins;
    left -= coins;
    co_await Wait(seconds / static_cast<float>(steps));
  }
  co_await Wait(2 * kBreath);
  Close();
}

void LeagueRewardPopup::OnClosed() { isClaim = false; }
