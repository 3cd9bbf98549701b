/*
 * Puts two kinds of promotion into one poster layout and opens the store from it.
 * CrossPromotionPopup takes picture and address from the fetched banner and logs to the banner's
 * service. AmbermothCrossPromotionPopup checks its conditions in ShowPopup before it opens, and
 * reports its steps through FacebookManager.
 */
#include "features/ads/cross_promotion/cross_promotion_popup.h"

#include "analytics/facebook_manager.h"
#include "features/ads/cross_promotion/cross_promotion_manager.h"
#include "features/services/review/store_page.h"
#include "net/network_manager.h"

namespace {

// The steps are passed on as 0, 1 and 2, so reordering them would change what is reported.
enum StudioStep { kShown, kFollowed, kClosed };

CrossPromotionManager& Promotion() { return *CrossPromotionManager::Instance(); }

}  // namespace

void PosterPopup::Build() {
  Panel("Popup_Title_CrossPromotion", Hue::Blue,
        Column(Icon({}, 580).Named("Poster").As(MainImage),
               Paragraph("Popup_Description_CrossPromotion"),
               Button("Button_GetGame", Hue::Green, &PosterPopup::ClickAppStore)));
}

void CrossPromotionPopup::InitPopup() {
  NetworkManager::Instance()->SendCrossPromotionImpression("impression");
  MainImage->picture = Promotion().CM_LageIconIcon;
}

void CrossPromotionPopup::ClickAppStore() {
  NetworkManager::Instance()->SendCrossPromotionImpression("hit");
  OpenStorePage(Promotion().TargetAppUrl);
}

void AmbermothCrossPromotionPopup::ShowPopup() {
  const StudioCrossPromotionInfo& studio = Promotion().ambermothCrossPromotion;
  const UserInfo_Jons* player = NetworkManager::userInfo();
  // The level is inclusive: with a level of 50, a player at 50 sees the poster. `player` is tested
  // before its level is read.
  if (studio.enabled && Promotion().texStudioCrossPromotionImage &&
      !Promotion().GetStudioPromotionURL().empty() && player &&
      player->game_level >= studio.level) {
    Open();
  }
}

void AmbermothCrossPromotionPopup::InitPopup() {
  FacebookManager::SendAppEventCrossPromotionFWK(kShown);
  MainImage->picture = Promotion().texStudioCrossPromotionImage;
}

void AmbermothCrossPromotionPopup::ClickAppStore() {
  // Offline, the notice is queued and the poster closes. kFollowed is not reported, as the store
  // was not opened.
  if (NetworkManager::IsOffLine()) {
    POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_CONNECTION);
    return Close();
  }
  FacebookManager::SendAppEventCrossPromotionFWK(kFollowed);
  OpenStorePage(Promotion().GetStudioPromotionURL());
}

void AmbermothCrossPromotionPopup::Close() {
  // Reported only when the close is accepted, so a refused tap is not counted.
  if (CloseThen({})) FacebookManager::SendAppEventCrossPromotionFWK(kClosed);
}
