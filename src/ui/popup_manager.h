// Turns popup ids into dialogs for the lobby: which one opens for an id and on what condition, and
// which of them the back key may close. The table is in lobby/lobby_dialogs.cpp.
#pragma once

#include <string>

#include "core/singleton.h"

enum class USE_POPUP_TYPE { ALL, LOBBY_ONLY, INGAME_ONLY };

// A dialog that is to be shown before the coin shop.
struct PopupInfo {
  int popupID = 0;
  USE_POPUP_TYPE type = USE_POPUP_TYPE::ALL;
};

class PopupManager final : public Singleton<PopupManager> {
 public:
  // An id that the lobby has no dialog for does nothing.
  void Showpopup(int popupID);
  void ClosePopup(int popupID);

  // True when the coin shop may open now. Otherwise its offers have been queued, with the shop
  // behind them.
  static bool PassCoinShopGate();

  // An empty, screen-sized node for a dialog, under the scene's popup root.
  static Node& MakePopupObject(std::string popup);
};
