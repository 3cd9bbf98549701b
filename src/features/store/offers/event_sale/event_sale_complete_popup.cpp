/*
 * Offers a single button and no close button, so that button leads to the draw. It asks the server
 * for the free premium draw, and success settles the reward with EventSaleManager before the gacha
 * popup opens on its free page. A failure just closes the popup and leaves the reward setting as
 * it was.
 */
#include "features/store/offers/event_sale/event_sale_complete_popup.h"

#include "features/events/gacha/gacha_popup.h"
#include "features/store/offers/event_sale/event_sale_manager.h"
#include "features/store/shop_widgets.h"
#include "net/network_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

void EventSaleCompletePopup::Build() {
  Panel("Popup_Title_EventSale_Complete", Hue::Purple,
        Column(Shining(Glittering(Icon("offers/premium_draw", 320), 320, 6), 440),
               Paragraph("Popup_Description_EventSale_Complete"),
               Button("Button_OK", Hue::Green, &EventSaleCompletePopup::FreePremiumGachaForReward)),
        {.closeButton = false});
}

void EventSaleCompletePopup::InitPopup() {
  isRequested = false;
  AudioManager::PlayEffect(SoundCommon::NEW_ITEM);
}

void EventSaleCompletePopup::FreePremiumGachaForReward() {
  // The flag goes up before the request, so a second tap sends nothing until InitPopup lowers it
  // for the next showing.
  if (std::exchange(isRequested, true)) return;
  NetworkManager::Instance()->SetGatchStatus(GachaType::REWARD_FREE_PREMIUM,
                                             {this, &EventSaleCompletePopup::OnSuccessGacha},
                                             {this, &EventSaleCompletePopup::OnFailGacha});
}

void EventSaleCompletePopup::OnSuccessGacha() {
  EventSaleManager::Instance()->RewardComplete();
  CloseThen({}, {.animated = false});
  GachaPopup::Instance()->ShowPopup();
  GachaPopup::Instance()->InitFreePremiumGachaPage();
}
