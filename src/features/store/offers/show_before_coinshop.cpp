/*
 * Keeps popup ids without duplicates and, when asked, queues the coin shop first and then each
 * stored popup that fits the scene. A push leaves the list as it is and sets a flag that stays up
 * until it is reset.
 */
#include "features/store/offers/show_before_coinshop.h"

#include <algorithm>

#include "core/game_utils.h"
#include "ui/popup_define.h"

void ShowBeforeCoinshop::AddPopup(int popupID, USE_POPUP_TYPE type) {
  if (!IsExist(popupID)) listPopupID.push_back({popupID, type});
}

void ShowBeforeCoinshop::RemovePopup(int popupID) {
  std::erase_if(listPopupID,
                [popupID](const PopupInfo& offer) { return offer.popupID == popupID; });
}

bool ShowBeforeCoinshop::IsExist(int popupID) const {
  return std::ranges::count(listPopupID, popupID, &PopupInfo::popupID) > 0;
}

void ShowBeforeCoinshop::PushBeforePopups() {
  // This is the one type to leave out, so an entry of type ALL passes in both scenes.
  const auto elsewhere =
      GameUtils::IsLobbyScene() ? USE_POPUP_TYPE::INGAME_ONLY : USE_POPUP_TYPE::LOBBY_ONLY;
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_COINSHOP);
  for (const PopupInfo& offer : listPopupID) {
    if (offer.type != elsewhere) POPUP_DEFINE::Add(offer.popupID);
  }
  isPushBeforePopups = true;
}
