// A returning player who meets the leagues through the real lobby, on small boards that one move
// decides.
#pragma once

#include <fmt/format.h>

#include "core/game_data_manager.h"
#include "core/local_data_manager.h"
#include "engine/scene.h"
#include "lobby/lobby.h"
#include "puzzle/level/score_manager.h"
#include "support/feature_test.h"
#include "support/league_seasons.h"
#include "support/play.h"
#include "support/small_level.h"
#include "support/start.h"
#include "support/wayfinder.h"
#include "ui/popup.h"

class LeaguePlayer : public FeatureTest {
 protected:
  static constexpr int kCoins = 100;

  // Without a tier, in no league yet.
  void Start(int level, std::optional<int> tier = {}, int medals = 0) {
    PrepareReturningPlayer({.level = level, .coins = kCoins, .knowsLeagues = false});
    LocalDataManager::SetTeamTutorialDone();
    if (tier) JoinLeagueOnServer(*tier, medals);
    Boot();
  }
  void Boot() {
    Wire().isRecording = true;
    game.Boot().UntilScene("Lobby");
  }
  // Past the day's greetings, with the league's button to hand.
  void StartOnMap(int level, std::optional<int> tier = {}, int medals = 0) {
    Start(level, tier, medals);
    UntilServerIsIdle(game.Run(1));
    ReturnToMap(game);
  }

  // Backs out of the dialogs of other features on the way.
  Game& UntilOpen(int id) {
    for (int second = 0; second < 30 && Id::POPUP_STATE() != id; ++second) {
      if (game.RunUntil([id] { return Id::POPUP_STATE() == id; }, 1)) break;
      const Popup* other = Popup::Displayed();
      if (other && !other->node->name.starts_with("League")) Dismiss(game);
    }
    if (Id::POPUP_STATE() != id)
      throw std::runtime_error(fmt::format("dialog {} shows, not {}", Id::POPUP_STATE(), id));
    return game.Run(0.8);
  }

  // With the level's own star scores, which the server grades by too. No stars lose it.
  void PlayLevel(int level, int stars) {
    const GameInfo_Json& record = NetworkManager::levelInfoList().at(level - 1);
    const std::array scores{0, record.star_point_1, record.star_point_2, record.star_point_3};
    EnterSmallLevel(game, level, stars > 0 ? kWins : kRunsOut, {scores[1], scores[2], scores[3]});
    Globals().isPossibleGet3MoveAd = false;
    ScoreManager::Instance()->currentScore = scores.at(stars);
    MakeSmallLevelMove(game);
    if (stars == 0) game.UntilShown("ComtinuePopup/Switch").Run(0.8).Tap("ComtinuePopup/Close");
    game.UntilShown(stars > 0 ? "LevelClearPopup/Switch" : "LevelFailPopup/Switch").Run(0.8);
  }

  // From the reward to the table of the next season. Answers what the result dialog said.
  std::string GoThroughSeasonEnd() {
    UntilOpen(Id::POPUP_LEAGUEREWARD).Run(1.5).Tap("Button_Claim").Tap("Button_Claim");
    const std::string verdict = UntilOpen(Id::POPUP_LEAGUERESULT).TextOf("Verdict");
    game.Tap("LeagueResultPopup/Button_OK");
    UntilOpen(Id::POPUP_LEAGUEREJOIN).Tap("League_Button_Join");
    UntilOpen(Id::POPUP_LEAGUERANKING);
    return verdict;
  }

  void ExpectFreeLobby() {
    game.Until([] { return Wire().IsIdle(); }, 300).Run(1);
    ReturnToMap(game);
    EXPECT_TRUE(Globals().isCompleteLeagueNetwork);
    EXPECT_FALSE(Globals().isLeagueNetworking);
    EXPECT_TRUE(game.Run(0.5).CanTap("Settings"));
  }
};
