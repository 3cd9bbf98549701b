// Turns popup ids into dialogs for the lobby: which one opens for an id and on what condition, and
// which of them the back key may close. Its tables name dialogs by class, so that it depends on
// none.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/singleton.h"

enum class USE_POPUP_TYPE { ALL, LOBBY_ONLY, INGAME_ONLY };

// A dialog that is to be shown before the coin shop.
struct PopupInfo {
  int popupID = 0;
  USE_POPUP_TYPE type = USE_POPUP_TYPE::ALL;
};

// How to open and close a dialog that is known only by name. Every PopupSingleton has one under its
// class name; any other screen in the tables defines its own as a constant in its source file.
class PopupRoute {
 public:
  using Step = void (*)(int popupID);

  PopupRoute(std::string name, Step show, Step back);
  PopupRoute(const PopupRoute&) = delete;
  PopupRoute& operator=(const PopupRoute&) = delete;

  static const PopupRoute* Find(std::string_view name);

  const std::string name;
  const Step show;
  const Step back;
};

class PopupManager final : public Singleton<PopupManager> {
 public:
  // An id that the lobby has no dialog for does nothing.
  void Showpopup(int popupID);
  void ClosePopup(int popupID);

  // Opens the dialog of that class as the queue would, or passes it the back key.
  static void ShowDialog(std::string_view dialog, int popupID);
  static void CloseDialog(std::string_view dialog, int popupID);

  // Every dialog that the lobby's table names.
  static std::vector<std::string_view> DialogNames();
  // True when the coin shop may open now. Otherwise its offers have been queued, with the shop
  // behind them.
  static bool PassCoinShopGate();

  // An empty, screen-sized node for a dialog, under the scene's popup root.
  static Node& MakePopupObject(std::string popup);
};
