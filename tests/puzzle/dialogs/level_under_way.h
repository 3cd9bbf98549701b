// A small level played by a player whom the stand-in server knows.
#pragma once

#include <gmock/gmock.h>

#include "core/game_data_manager.h"
#include "features/store/lives/life_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "support/online_game.h"
#include "support/play.h"
#include "support/reports.h"
#include "support/small_level.h"
#include "ui/popup_define.h"

class LevelUnderWay : public OnlineGame {
 protected:
  static constexpr int kLevel = 2;

  LevelUnderWay() {
    ChangePlayer([](UserInfo_Jons& player) { player.game_level = kLevel; });
    NetworkManager::tutorialList().clear();
    Globals().share_function_popup_level = Globals().GameMaxLevel + 1;
    std::erase_if(NetworkManager::gameOptionList(),
                  [](const auto& option) { return option.option_id.starts_with("skip_"); });
    LifeManager::Instance()->StartLifeManager();
  }

  void Enter(const std::string& rules) {
    LifeManager::Instance()->RemoveOneLife();
    EnterSmallLevel(game, kLevel, rules);
    Globals().isPossibleGet3MoveAd = false;
  }

  void MakeMove() { MakeSmallLevelMove(game); }

  Game& UntilOpen(const std::string& dialog) {
    return game.UntilShown(dialog + "/Switch").Run(0.8);
  }

  void PlayUntil(const std::string& rules, const std::string& dialog) {
    Enter(rules);
    MakeMove();
    UntilOpen(dialog);
  }

  // An impatient player: the same spot again and again, and the back key in between.
  void Hammer(std::string_view button) {
    const Vec2 spot = game.Get(button).ScreenRect().Center();
    game.Tap(button).TapAt(spot).PressBack().TapAt(spot);
  }

  // Each result that has reached the server or waits to be sent, as "success 0" or "fail 3".
  std::vector<std::string> Results() {
    Settle();
    std::vector<std::string> results;
    const auto add = [&](const Json& params) {
      results.push_back(params["result"].get<std::string>() + " " + params["resultreason"].dump());
    };
    for (const Json& params : Queued("game_end")) add(params);
    if (results.empty()) {
      for (const Json& command : Wire().Sent("game_end")) add(command["params"]);
    }
    // A second report may hide behind the retries of the first, but not from these.
    EXPECT_EQ(Globals().sessionCleartCount + Globals().sessionFailCount, std::ssize(results));
    return results;
  }

  static int Lives() { return LifeManager::Instance()->life; }
  static int MovesLeft() { return MoveManager::Instance()->moveCount; }
};
