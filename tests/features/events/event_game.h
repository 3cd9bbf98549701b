// A returning player in the real lobby, with the dialogs of other features out of the way.
#pragma once

#include "puzzle/cascade/move_manager.h"
#include "support/auto_player.h"
#include "support/feature_test.h"
#include "support/play.h"
#include "support/start.h"
#include "support/wayfinder.h"
#include "ui/popup.h"

class EventGame : public FeatureTest {
 protected:
  void Start(const ReturningPlayer& player) {
    StartAsReturningPlayer(game, player);
    Wire().isRecording = true;
  }

  void ComeBack(double hoursLater) {
    game.Restart(hoursLater).Boot().UntilScene("Lobby");
    Wire().isRecording = true;
  }

  Game& UntilScreenIsFree() {
    game.Until([] { return Globals().isCheckedGameStartUpPopup; });
    ReturnToMap(game);
    return game;
  }

  // Backs out of every other dialog on the way.
  Game& UntilDialog(int id) {
    for (int attempt = 0; !game.RunUntil([id] { return Id::POPUP_STATE() == id; }, 1); ++attempt) {
      if (attempt == 40) throw std::runtime_error(fmt::format("at dialog {}", Id::POPUP_STATE()));
      if (Id::IsDisplayed()) Dismiss(game);
    }
    return game.Run(0.8);
  }

  // From wherever the player is, into the level and to its end.
  bool PlayLevel(int level, int moves = 200) {
    GoOnTo(game, level);
    WaitForRest(game);
    while (Globals().isTutorial && PlayOneTurn(game)) {
    }
    MoveManager::Instance()->moveCount = moves;
    return PlayToTheEnd(game);
  }
};
