/*
 * Shows the bank from its own copies of id, capacity and count, which InitPopup takes on opening.
 * If a clear is still to be played, PlayEarning runs the piggy's clip and the count, and
 * OnAnimFinished settles both; buying or closing in the middle settles them early. UpdateUI picks
 * what is visible from displayedCoin and capacity. A purchase goes through OfferCheckout, and its
 * success empties the display, sends the coins off and closes the dialog after a pause.
 */
#include "features/store/offers/piggy_bank/piggy_bank_popup.h"

#include <cmath>

#include "core/game_utils.h"
#include "engine/animator.h"
#include "engine/clock.h"
#include "engine/timer.h"
#include "features/store/checkout.h"
#include "features/store/goods_earn_manager.h"
#include "features/store/in_app_manager.h"
#include "features/store/offers/offer_checkout.h"
#include "features/store/offers/piggy_bank/piggy_bank_manager.h"
#include "features/store/offers/piggy_bank/piggy_figure.h"
#include "features/store/products.h"
#include "features/store/shop_widgets.h"
#include "lobby/meta_contents_manager.h"
#include "net/network_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"
#include "ui/widgets/progress_bar.h"

namespace {

constexpr float kCountUpSeconds = 0.2f;
// As long as the Earn, BeFull and Refuse clips of PiggyFigure, so the display settles when the
// clip ends.
constexpr float kEarningSeconds = 1;
constexpr float kFarewellSeconds = 2;

}  // namespace

void PiggyBankPopup::Build() {
  const Widget bubble = Bubble(Heading("PiggyBank_Full").Tint(BodyOf(Hue::Red)).MaxWidth(150))
                            .Named("FullBubble")
                            .At(Anchor::kTopLeft, {-10, -40})
                            .As(goFullTalkBubble);
  const Widget savings =
      Stack(Bar(Hue::Yellow, 56).Width(440).Stretch(false).As(bar).As(txtCollectedCoins),
            Icon("icons/coin", 84).At(Anchor::kLeft, {-10, 0}));
  Panel("Popup_Title_PiggyBank", Hue::Pink,
        Column(Space(20), Shining(PiggyFigure().As(animPiggy).As(coinPivot), 440).With(bubble),
               savings.Named("Savings"), Caption().As(txtEarnCoin), Paragraph().As(txtDesc),
               Button("Button_Play", Hue::Green, &PiggyBankPopup::OnClickPlayButton).As(goBtnPlay),
               Button(Wording(), Hue::Green, &PiggyBankPopup::OnClickBuyButton)
                   .Named("Buy")
                   .As(goBtnBuy)
                   .As(txtPrice))
            .Gap(20));
}

void PiggyBankPopup::ShowPopup() {
  // Set before Open, because InitPopup reads the bank through it.
  piggyBank = MetaContentsManager::Instance()->piggyBank;
  if (piggyBank->IsAvailable()) Open();
}

void PiggyBankPopup::InitPopup() {
  bankID = piggyBank->PiggInfo().id;
  // A bank without a product is logged but still shown; UpdateUI then offers Play even when it is
  // full.
  if (Products::PiggyBank(bankID).empty()) {
    LogError("[Error] 번들 ID {0}에 해당하는 Pid를 찾을 수 없습니다. ", bankID - 1);
  }
  capacity = piggyBank->MaximumCoin();
  // Before an unplayed clear the display starts from the old count, and PlayEarning brings it up
  // to the saved one.
  displayedCoin = piggyBank->coinEarnedLocal ? piggyBank->PrevCoin() : piggyBank->SavedCoin();
  txtEarnCoin->text = Tr("PiggyBank_EachClear", piggyBank->PiggInfo().earnCoin);
  StartRoutine(ShowingPrices({this, [this] {
                                txtPrice->text = InAppManager::Instance()->GetProductMoneyString(
                                    Products::PiggyBank(bankID));
                              }}));
  // OnBuyPiggyBankSuccess takes this to 0, so it is put back for a new opening.
  goBtnPlay->alpha = 1;
  UpdateUI();
  if (piggyBank->coinEarnedLocal) {
    earning = StartRoutine(PlayEarning());
  } else {
    animPiggy->SetTrigger(IsDisplayFull() ? ANIM_KEY_IsFull : ANIM_KEY_IdleNotfull);
  }
}

void PiggyBankPopup::UpdateUI() {
  const bool isFull = IsDisplayFull();
  // Exactly one of the two buttons shows: Buy for a full bank that has a product, Play otherwise.
  const bool isForSale = isFull && !Products::PiggyBank(bankID).empty();
  goFullTalkBubble->SetActive(isFull);
  txtEarnCoin->node->SetActive(!isFull);
  goBtnBuy->SetActive(isForSale);
  goBtnPlay->SetActive(!isForSale);
  txtDesc->text = Tr(isFull ? "Popup_Description_PiggyBank2" : "Popup_Description_PiggyBank");
  ShowCoins();
}

void PiggyBankPopup::ShowCoins() {
  txtCollectedCoins->text = fmt::format("{0}/{1}", displayedCoin, capacity);
  bar->Set(displayedCoin, capacity);
}

Routine PiggyBankPopup::PlayEarning() {
  // displayedCoin is still the count before the clear, so full here means that there was no room
  // for any of its coins.
  if (IsDisplayFull()) {
    animPiggy->SetTrigger(ANIM_KEY_Refuse);
    piggyBank->SetCoinRefused();
    AudioManager::PlayEffect(SoundCommon::PIGGY_COIN_REJECT);
  } else {
    // Compares with the room left: at 90 of 100, a clear worth 10 fills the bank and one worth 9
    // doesn't.
    const bool fillsUp = piggyBank->PiggInfo().earnCoin >= capacity - displayedCoin;
    animPiggy->SetTrigger(fillsUp ? ANIM_KEY_BeFull : ANIM_KEY_Earn);
    AudioManager::PlayEffect(SoundCommon::GET_COIN_UI);
    StartRoutine(coinIncrease());
  }
  co_await Wait(kEarningSeconds);
  OnAnimFinished();
}

Routine PiggyBankPopup::coinIncrease() {
  const int start = displayedCoin;
  // The cap may have cut the clear's coins: from 95 to 100 with 10 a clear, only 5 are counted up.
  const int earned = std::min(piggyBank->PiggInfo().earnCoin, piggyBank->SavedCoin() - start);
  for (float elapsed = 0; elapsed < kCountUpSeconds;) {
    co_await NextFrame();
    elapsed += DeltaTime();
    // Halfway through, 95 plus 5 shows 97, as the fraction is dropped. Clamp01 makes the last step
    // land exactly on start plus earned, even when a frame overshoots the time.
    displayedCoin = start + static_cast<int>(earned * Clamp01(elapsed / kCountUpSeconds));
    ShowCoins();
  }
}

void PiggyBankPopup::OnAnimFinished() {
  // Stopped first, or after an early call from buying or closing the routine would get here a
  // second time.
  earning.Stop();
  // Must be down before the notification: the lobby's button then shows the saved count, and the
  // next opening doesn't play the same clear again.
  piggyBank->coinEarnedLocal = false;
  displayedCoin = piggyBank->SavedCoin();
  piggyBank->NotifierInfoUpdated();
  UpdateUI();
}

void PiggyBankPopup::OnClickPlayButton() {
  const int level = NetworkManager::userInfo()->game_level;
  // At the top level the one before it is played: a game_level of 100 gives 99.
  Globals().NowPlayLevel = GameUtils::IsUserReachedMaxLevel() ? level - 1 : level;
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_LEVELINFO);
  Close();
}

void PiggyBankPopup::OnClickBuyButton() {
  // Settles the clear before the sale, so its coins count as played and the display matches the
  // bank.
  if (earning.IsRunning()) OnAnimFinished();
  // A payment of an earlier run may have come through since the dialog opened.
  if (piggyBank->PiggInfo().id != bankID || !piggyBank->IsFull()) return Close();
  const int pid = bankID + Products::kPiggyBankIdOffset;
  // Without a package nothing is bought; the dialog stays open.
  const PackageList_Json* packageInfo = Products::FindPackage(pid);
  if (!packageInfo)
    return LogError("[Error] PID {0}에 해당하는 패키지 정보를 찾을 수 없습니다. ", pid);
  // The callback copies the coin amount, so it needs neither the package pointer nor the bank,
  // which may have moved on by then.
  OfferCheckout::Buy(
      *packageInfo,
      {.productID = Products::PiggyBank(bankID),
       .type = GameGlobalData::eProductType::PIGGY_BANK,
       .isSale = false,
       .onGranted = {this, [this, coins = packageInfo->coin] { OnBuyPiggyBankSuccess(coins); }}});
}

void PiggyBankPopup::OnBuyPiggyBankSuccess(int coins) {
  isTween = true;
  Lift({.coins = true});
  GoodsEarnManager::Instance()->FlyToCounter(Goods::Type::COIN,
                                             GoodsEarnManager::PiecesForCoins(coins), *coinPivot);
  animPiggy->SetTrigger(ANIM_KEY_IdleNotfull);
  // Zero makes IsDisplayFull false for a bank with a capacity, so UpdateUI hides the bubble and
  // the Buy button.
  displayedCoin = 0;
  UpdateUI();
  // The dialog is about to leave by itself, and until then the button would be deaf.
  goBtnPlay->alpha = 0;
  After(this, kFarewellSeconds, [this] {
    isTween = false;
    Close();
  });
}

void PiggyBankPopup::OnBackKey() {
  // The checkout has first claim on the key; the dialog closes only if it wasn't taken.
  if (!Checkout::TakeBackKey()) Close();
}

void PiggyBankPopup::OnClosed() {
  // Closing in the middle still marks the clear as played.
  if (earning.IsRunning()) OnAnimFinished();
}
