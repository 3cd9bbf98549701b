/*
 * Signs in a player, sets the data and start levels that decide which dialogs appear, loads the
 * lobby, and closes the greeting that still comes up. ShowEveryButton and OpenLevelStart work on
 * the loaded lobby, so OpenQuietLobby has to run before them.
 */
#include "support/quiet_lobby.h"

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "features/events/mission/stm_manger.h"
#include "features/store/lives/life_manager.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "puzzle/board/level_text.h"
#include "puzzle/level/hard_level_manager.h"
#include "support/game.h"
#include "support/league_seasons.h"
#include "support/offers.h"
#include "support/play.h"
#include "support/sign_in.h"
#include "ui/popup.h"

namespace {

void InstallPlainLevels(int levelCount) {
  GameLevelDataContainer levels;
  const GameInfo_Json plain =
      Board("R R B R / G Y R G / B G Y w2 / goals red 30 blue 12 yellow 8").record;
  for (int number = 1; number <= levelCount; ++number) {
    // Each entry copies the plain record and then takes its own number, from 1 up, so that number
    // and place in the list agree.
    levels.gameRankList.emplace_back(plain).gid = number;
  }
  GameDataManager::SetLevelData(std::move(levels));
  Globals().SetMaxLevel(levelCount);
  HardLevelManager::Instance()->Initialize({});
}

}  // namespace

Game& OpenQuietLobby(Game& game, int level, int levelCount) {
  SignIn(game);
  ChangePlayer([level](UserInfo_Jons& player) { player.game_level = level; });
  SettleIntoLeague();
  MeetPiggyBank();
  InstallPlainLevels(levelCount);
  LifeManager::Instance()->StartLifeManager();
  // These levels lie beyond the end of the map: with 60 levels they are 61 and, below, 62.
  Globals().share_function_popup_level = Globals().firstSessionLoginLevel = levelCount + 1;
  RunState<STMSettings>().StartLevel = levelCount + 2;
  LocalDataManager::SetTeamTutorialDone();
  game.Load("Lobby");
  // The flag stays up while the server's answers come in and the popups are cleared, and is
  // lowered last.
  Lobby::Instance()->waitUpdatePopups = true;
  UntilServerIsIdle(game.Step(2));
  game.Run(0.5);
  POPUP_DEFINE::Clear();
  if (Popup* greeting = Popup::Displayed()) greeting->Close();
  Lobby::Instance()->waitUpdatePopups = false;
  return game.Run(0.3);
}

void ShowEveryButton() {
  Lobby& lobby = *Lobby::Instance();
  lobby.SetEnabled(false);
  for (const auto& bar : {lobby.leftButtons, lobby.rightButtons, lobby.botUI}) {
    for (const auto& button : bar->Children()) button->SetActive(true);
  }
}

Game& OpenLevelStart(Game& game, int level) {
  Lobby::Instance()->GameStart(level, false, false);
  return game.UntilShown("LevelInfoPopup/Main").Run(0.8);
}

void SetStock(int iid, int count) {
  // The difference is what gets added: a stock of 5 set to 2 adds -3.
  ChangePlayer([=](UserInfo_Jons& player) { player.AddItem(iid, count - player.ItemCount(iid)); });
}
