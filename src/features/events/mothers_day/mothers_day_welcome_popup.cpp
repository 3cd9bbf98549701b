/*
 * Shows the coins of the welcome-back gift and pays them out on a claim. The click takes the gift
 * off the record and sends coin sprites to the counter; after closeDelay the coins are credited
 * and the dialog closes. isTween stays true from the click until that credit.
 */
#include "features/events/mothers_day/mothers_day_welcome_popup.h"

#include "core/player_state.h"
#include "engine/timer.h"
#include "features/events/welcome_back/ui_welcomeback_popup.h"
#include "features/events/welcome_back/welcome_back_gift.h"
#include "features/store/goods_earn_manager.h"

namespace {

constexpr float closeDelay = 2;
constexpr float kEmissionSeconds = 0.1f;
// The server names the amount, and each coin that flies is a sprite.
constexpr int kMostFlyingCoins = 50;

}  // namespace

void MothersDayWelcomePopup::Build() {
  Panel("Popup_Title_MothersDay", Hue::Pink,
        UIWelcomebackPopup::Make(Row(Portrait(Mascot::Cheer), Icon("events/bouquet", 240)).Gap(0),
                                 "MothersDay_Greeting", &MothersDayWelcomePopup::OnClickClaim)
            .As(ui),
        {.closeButton = false});
}

void MothersDayWelcomePopup::InitPopup() {
  Lift({.coins = true});
  ui->SetReward(0, "icons/coins", std::to_string(WelcomeBackGift::Record().reward_1_num));
}

void MothersDayWelcomePopup::OnClickClaim() {
  isTween = true;
  // Take empties the record, so the amount is held in a local for the credit that follows later.
  const int coins = WelcomeBackGift::Take().reward_1_num;
  // The cap touches only the sprites: a gift of 200 sends 50 flying and still credits 200.
  GoodsEarnManager::Instance()->FlyToCounter(Goods::Type::COIN, std::min(coins, kMostFlyingCoins),
                                             ui->RewardPosition(), kEmissionSeconds);
  After(this, closeDelay, [this, coins] {
    PlayerState::userInfo()->coin += coins;
    isTween = false;
    Close();
  });
}
