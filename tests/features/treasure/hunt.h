// A returning player who has reached the treasure hunt, played from the boot scene on with fingers.
#pragma once

#include <fmt/format.h>

#include "engine/scene.h"
#include "features/quests/treasure/treasurebox_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "support/auto_player.h"
#include "support/feature_test.h"
#include "support/play.h"
#include "support/start.h"
#include "support/wayfinder.h"
#include "ui/popup.h"

// A test that calls Begin gets Arrive, MakeLevels, OpenStartDialog and PressPlay in that order,
// and then ends the match with Win or DeclineMoves. Arrive has to come first, because
// OpenStartDialog builds the name of the button it taps from the level that Arrive stored.
class Hunt : public FeatureTest {
 protected:
  static constexpr int kCoins = 100;
  static constexpr int kPrizeCoins = 50;

  // In the lobby, with the hunt at that level.
  void Arrive(int level) {
    StartAsReturningPlayer(game, {.level = 46, .coins = kCoins});
    ReturnToMap(game.Run(3));
    ChangePlayer([level](UserInfo_Jons& player) { player.game_level_tbox = level; });
  }

  // Puts in levels that the first match wins, or that nothing wins.
  static void MakeLevels(bool winnable) {
    // In the top row "R R B R", swapping the last two pieces lines up three reds, which meets a
    // goal of 3 at once.
    const LevelSource small =
        Board(fmt::format("R R B R / G Y R G / B G Y B / goals red {}", winnable ? 3 : 900));
    for (tBoxGameInfo_Json& level : NetworkManager::tBoxlevelInfoList()) {
      // The assignment below replaces the whole record, so the number is kept aside and put back.
      const int number = level.gid;
      level = {small.record, "", 10, 1, small.record.is_drop};
      level.gid = number;
    }
  }

  Game& UntilOpen(int id, std::source_location where = std::source_location::current()) {
    // The id alone is not enough, since a tap needs the dialog itself on display. Passing on the
    // caller's location makes a timeout point at the test's line.
    const auto isOpen = [id] { return Id::POPUP_STATE() == id && Popup::Displayed(); };
    return game.Until(isOpen, Game::kPatience, where).Run(1.2);
  }

  void OpenStartDialog() {
    game.Tap("Treasure").Run(2);
    // When the flag is set, the dialog comes without a tap on the level. Otherwise level 2, for
    // example, is opened through "TreasureLevel2".
    if (!TreasureboxManager::Instance()->isMoveTreasureLevel) {
      game.Tap(fmt::format("TreasureLevel{}", Player().game_level_tbox));
    }
    UntilOpen(Id::POPUP_TREASURELEVELINFO);
  }

  void PressPlay() {
    UntilOpen(Id::POPUP_TREASURELEVELINFO).Tap("TreasureBoxLevelInfoPopup/Button_Play");
    WaitForRest(game.UntilScene("GamePlay"));
  }

  void Begin(int level, bool winnable) {
    Arrive(level);
    MakeLevels(winnable);
    OpenStartDialog();
    PressPlay();
  }

  void Win() {
    ASSERT_TRUE(PlayToTheEnd(game));
    // The wait for the server lets a test read PlayerOnServer right after a win.
    UntilServerIsIdle(UntilOpen(Id::POPUP_TREASURELEVELCLEAR));
  }

  // Also past an invitation to share.
  void UntilLobby() {
    // A dialog must be open whenever this wait runs out, because its node's name tells which Close
    // button to tap.
    while (!game.RunUntil([] { return CurrentScene().name == "Lobby"; }, 3)) {
      game.Tap(Popup::Displayed()->node->name + "/Close");
    }
  }

  void Next() {
    game.Tap("LevelTreasureClearPopup/Button_Next");
    UntilLobby();
  }

  void DeclineMoves() {
    ASSERT_FALSE(PlayToTheEnd(game));
    UntilOpen(Id::POPUP_CONTINUE).Tap("ComtinuePopup/Close");
  }
};
