// The lobby: each land of the map, the buttons of the features and the overview of the stages.
#include "core/game_data_manager.h"
#include "gallery.h"
#include "lobby/feature_button.h"
#include "lobby/lobby.h"
#include "lobby/map/stage_manager.h"
#include "lobby/spotlight.h"
#include "support/game.h"
#include "support/quiet_lobby.h"

namespace {

constexpr int kLevelCount = 150;

// Gives each level below the player's a star record, so level 1 gets none. The values run 1, 4, 3,
// 2 and repeat: index 1 gives 1 + 7 % 4 = 4. SetStageAll comes last, so that the map is set up
// with these records.
void OpenAt(Game& game, int level) {
  OpenQuietLobby(game, level, kLevelCount);
  for (int index = 0; index < level - 1; ++index) {
    GameDataManager::Instance()->ADdStarPointToList(index, 1 + index * 7 % 4);
  }
  StageManager::Instance()->SetStageAll();
}

// Turns the level into a template argument, since an exhibit's opener takes nothing but the game.
template <int kLevel>
void At(Game& game) {
  OpenAt(game, kLevel);
}

// Turns on buttons that would not normally be seen together, and gives their timers fixed values.
void EveryButton(Game& game) {
  OpenAt(game, 22);
  game.Run(1);
  ShowEveryButton();
  Lobby& lobby = *Lobby::Instance();
  lobby.HonorUI->SetActive(true);
  lobby.QuestButton->SetMarked(true);
  lobby.RemainLeagueTimeCal(200'000);
  lobby.RemainDailyTimeCal(3725);
  for (const auto& timed : {lobby.uiOneTry, lobby.uiSaleBtn, lobby.challengeButton})
    timed->ShowTime(90'061);
}

void TeamTutorial(Game& game) {
  EveryButton(game);
  Lobby::Instance()->teamSpotlight->Show();
}

void Overview(Game& game) {
  OpenAt(game, 70);
  // Moves the map without waiting for a ride, then lets one frame pass before the overview is
  // opened.
  StageManager::Instance()->JumpToStage(2, false);
  game.Step().Tap("Stages");
}

// MapEnd stands at level 151, one past the last of the 150.
const GalleryRoom kRoom{{"MapStart", At<1>},           {"MapMeadow", At<9>},
                        {"MapOrchard", At<22>},        {"MapDesert", At<38>},
                        {"MapSnow", At<53>},           {"MapCandy", At<68>},
                        {"MapTwilight", At<83>},       {"MapEnd", At<kLevelCount + 1>},
                        {"LobbyButtons", EveryButton}, {"TeamTutorial", TeamTutorial},
                        {"MiniMap", Overview}};

}  // namespace
