// The lobby's button for a sibling game.
#include "core/game_global_data.h"
#include "features/ads/cross_promotion/cross_promotion_manager.h"
#include "lobby/feature_button.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "ui/popup_define.h"

// FetchImage calls this after each picture, so the button stays hidden after the first and can
// appear after the second.
void Lobby::InitCrossPromotion() {
  const CrossPromotionManager& promotion = *CrossPromotionManager::Instance();
  const bool isOn = Globals().isShowCrossPromotion == 1 && promotion.isCrossPromotionSuceess;
  // Must come before CheckCrossObj, which reads the picture back from the button.
  CrossButtonObj->SetPicture(isOn ? promotion.CM_SmallIcon : nullptr);
  CheckCrossObj(isOn);
}

void Lobby::CheckCrossObj(bool isActive) {
  CrossButtonObj->SetShown(isActive && !NetworkManager::IsOffLine() &&
                           CrossButtonObj->image->picture);
}

void Lobby::ClickCrossPromotion() {
  // A tap while a dialog is displayed is dropped, not queued.
  if (POPUP_DEFINE::IsDisplayed()) return;
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_CROSSPROMOTION);
}
