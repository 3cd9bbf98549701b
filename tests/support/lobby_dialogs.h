// A signed-in player in an empty scene that opens queued dialogs as the lobby does.
#pragma once

#include "engine/input/input.h"
#include "engine/timer.h"
#include "features/store/lives/life_manager.h"
#include "support/online_game.h"
#include "ui/popup.h"
#include "ui/popup_layer.h"
#include "ui/popup_manager.h"

class LobbyDialogs : public OnlineGame {
 protected:
  using Id = POPUP_DEFINE;

  LobbyDialogs() {
    LifeManager::Instance()->StartLifeManager();
    EveryFrame(WholeRun(), [] {
      // A queued dialog opens only while none is displayed, so they come one at a time.
      if (!Id::IsDisplayed() && !Id::IsEmpty())
        PopupManager::Instance()->Showpopup(Id::GetNextPopup());
      if (Input::Get().BackPressed()) PopupManager::Instance()->ClosePopup(Id::GetNowPopupState());
    });
  }

  Game& Open(int id) {
    Id::Add(id);
    return UntilOpen(id);
  }
  Game& UntilOpen(int id) {
    // After the state has changed, 48 more frames run before the test goes on. The wait itself
    // throws after 10 seconds.
    return game.Until([id] { return Id::GetNowPopupState() == id; }, 10).Run(0.8);
  }
  void ExpectScreenIsFree() {
    game.Run(1);
    EXPECT_FALSE(Id::IsDisplayed());
    EXPECT_FALSE(PopupLayer::IsBlockerShown());
  }
};
