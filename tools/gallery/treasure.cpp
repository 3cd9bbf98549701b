/*
 * Shows the treasure hunt: its map, its levels and the dialogs for winning, losing and rewards.
 * Map rooms set the player's progress in a quiet lobby and then press the treasure button. Level
 * rooms load a plain board, wait until it is still, and open a dialog over it or queue one.
 */
#include "core/game_global_data.h"
#include "features/quests/treasure/level_treasure_clear_popup.h"
#include "features/quests/treasure/level_treasure_fail_popup.h"
#include "features/quests/treasure/treasure_continue_popup.h"
#include "features/quests/treasure/treasure_end_popup.h"
#include "features/quests/treasure/treasure_open_popup.h"
#include "features/quests/treasure/treasure_reward_info_popup.h"
#include "features/quests/treasure/treasure_reward_popup.h"
#include "gallery.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "puzzle/level/score_manager.h"
#include "support/play.h"
#include "support/quiet_lobby.h"

namespace {

constexpr int kPlayerLevel = 50;

void EnterMap(Game& game, int level) {
  OpenQuietLobby(game, kPlayerLevel);
  // The progress has to be set before the button is pressed, because the map that opens is drawn
  // from it.
  NetworkManager::userInfo()->game_level_tbox = level;
  Lobby::Instance()->CilckTreasureBoxButton();
  game.Run(2);
}

template <int kLevel>
void Map(Game& game) {
  EnterMap(game, kLevel);
}

template <class Dialog>
void InLobby(Game& game) {
  Show<Dialog>(OpenQuietLobby(game, kPlayerLevel));
}

void FinishedMap(Game& game) {
  // The hunt's last level is 5, so a progress of 6 means that all are done.
  EnterMap(game, 6);
  // The qualified name calls the base class's Close and passes by any override in
  // TreasureEndPopup. With that dialog gone, the finished map is in view.
  TreasureEndPopup::Instance()->Popup::Close();
}

void Preview(Game& game) {
  EnterMap(game, 2);
  game.Tap("Island/Chest");
}

void LevelStart(Game& game) {
  EnterMap(game, 3);
  // Recorded before the tap, so that the dialog for level 3 finds it when it opens.
  Globals().dicFailedBoosterID_Treasure[3] = 2;
  game.Tap("TreasureLevel3");
}

void EnterLevel(Game& game, int level) {
  std::string board = "board / ";
  // Eight rounds add eight rows of eight cells. Each ends with a separator, so the goals can
  // follow directly.
  for (int row = 0; row < 8; ++row) board += ". . . . . . . . / ";
  InstallLevel(Board(board + "goals red 20 blue 12", level), true);
  WaitForRest(game.Load("GamePlay"));
  // The score is set once the level has loaded and settled, so that starting the level cannot
  // replace it.
  ScoreManager::Instance()->currentScore = 24'680;
}

template <class Dialog, int kLevel>
void InLevel(Game& game) {
  EnterLevel(game, kLevel);
  Show<Dialog>(game);
}

template <TreasureContinuePopup::Occasion kOccasion>
void Warning(Game& game) {
  EnterLevel(game, 3);
  // The warning is queued for its occasion and not shown directly, unlike the dialogs of InLevel.
  TreasureContinuePopup::QueueFor(kOccasion);
}

void Box(Game& game) {
  EnterLevel(game, 5);
  NetworkManager::Instance()->SetLocalReward(5);
  Show<TreasureRewardPopup>(game);
}

void RoyalBox(Game& game) {
  EnterLevel(game, 5);
  Globals().NowPlayTreasureLevel = 10;
  // Filled in by hand in place of the server's answer, and before Show, so that the dialog finds
  // its rewards ready.
  NetworkManager::Instance()->treasureResult = {{{1, "40"}, {11, "7200"}, {13, "3600"}}};
  Show<TreasureRewardPopup>(game);
}

// TreasureConnectionPopup opens the reward dialog without any reward set, unlike Box and RoyalBox;
// the missing answer is what brings up the connection dialog.
const GalleryRoom kRoom{
    {"TreasureOpenPopup", InLobby<TreasureOpenPopup>},
    {"TreasureMap-Intro", Map<1>, 1.3},
    {"TreasureMap", Map<3>},
    {"TreasureMap-Finished", FinishedMap},
    {"TreasureRewardInfoPopup", Preview},
    {"TreasureBoxLevelInfoPopup", LevelStart},
    {"TreasureContinuePopup", Warning<TreasureContinuePopup::kQuitting>, 1.5},
    {"TreasureContinuePopup-Moves", Warning<TreasureContinuePopup::kOutOfMoves>, 1.5},
    {"LevelTreasureClearPopup", InLevel<LevelTreasureClearPopup, 3>, 4},
    {"LevelTreasureClearPopup-Last", InLevel<LevelTreasureClearPopup, 5>, 4},
    {"LevelTreasureFailPopup", InLevel<LevelTreasureFailPopup, 3>, 1.5},
    {"TreasureRewardPopup", Box, 4.5},
    {"TreasureRewardPopup-Royal", RoyalBox, 1.9},
    {"TreasureConnectionPopup", InLevel<TreasureRewardPopup, 5>, 2},
    {"TreasureEndPopup", InLobby<TreasureEndPopup>},
};

}  // namespace
