/*
 * Shows how a level ends or is interrupted: won, lost, paused, or with an item in hand, along with
 * the loading screens around it. Most openers call EnterLevel for a plain board at rest, then
 * overwrite the score, goals or league state, and show the dialog last so that it reads those
 * values. The loading screens need no level and are added straight to the current scene.
 */
#include "core/game_global_data.h"
#include "engine/scene.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/quests/clear_quest_strip.h"
#include "features/store/lives/life_manager.h"
#include "gallery.h"
#include "net/network_manager.h"
#include "puzzle/dialogs/comtinue_popup.h"
#include "puzzle/dialogs/in_game_item_recommed_popup.h"
#include "puzzle/dialogs/in_game_option_popup.h"
#include "puzzle/dialogs/item_un_lock_popup.h"
#include "puzzle/dialogs/level_clear_popup.h"
#include "puzzle/dialogs/level_fail_popup.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/score_manager.h"
#include "support/play.h"
#include "support/quests.h"
#include "ui/loading_screen.h"

namespace {

constexpr int kLevel = 12;

// As a replay by a player who has come this far.
void EnterLevel(Game& game, int playerLevel = 20) {
  std::string level = "board / ";
  for (int row = 0; row < 8; ++row) level += ". . . . . . . . / ";
  InstallLevel(Board(level + "goals red 20 blue 12 / stars 1000 3000 5000", kLevel), false);
  NetworkManager::userInfo()->game_level = playerLevel;
  WaitForRest(game.Load("GamePlay"));
}

template <class Dialog>
void InLevel(Game& game) {
  EnterLevel(game);
  Show<Dialog>(game);
}

void Clear(Game& game) {
  EnterLevel(game);
  // Just past the second star: 3000 + 40 = 3040, still short of the 5000 for the third. The star
  // points are those of the installed level, so this has to follow EnterLevel.
  ScoreManager::Instance()->currentScore = Globals().star_point_2 + 40;
  Show<LevelClearPopup>(game);
}

void ClearWithGold(Game& game) {
  EnterLevel(game, 50);
  ScoreManager::Instance()->currentScore = 128'460;
  Show<LevelClearPopup>(game);
}

// Switches on the parts that a plain win leaves hidden and writes sample text into them. The
// dialog has to be open already, or what it sets on opening could replace this.
void ClearWithEverything(Game& game) {
  ClearWithGold(game);
  Node& panel = *LevelClearPopup::Instance()->Main;
  for (const char* part : {"Quests", "Medals", "Tag"}) panel.Find(part)->SetActive(true);
  panel.Find("Medals")->GetInChildren<Text>()->text = "16";
  panel.Find("Tag")->GetInChildren<Text>()->text = "(+8)";
  panel.GetInChildren<ClearQuestStrip>()->Show({MedalQuest("blue", 6, 48, 120)});
}

void FailInLeague(Game& game) {
  EnterLevel(game);
  // The scene keeps running with the first board, while the level data is swapped for level 20.
  // That is the player's own level, so the failure no longer counts as a replay.
  InstallLevel(Board("R G / goals red 20 / stars 1000 3000 5000", 20), false);
  Globals().oneClearInfo->boosterFailedStep = 3;
  NetworkManager::Instance()->noLeague = false;
  NetworkManager::leagueHonorPointInfo() = {{.clear_type = 0, .honor_point = 3}};
  LifeManager::Instance()->isMedalBuff = 1;
  Show<LevelFailPopup>(game);
}

void ContinueOnHardLevel(Game& game) {
  EnterLevel(game, 60);
  NetworkManager::Instance()->SetEarnFreeMoveForFirstFail();
  Globals().SetHardLevelLoaderType(HardLevelLoaderType::FAILED);
  // Four goals of 120 pieces each, in colors 1 to 4. colCount below needs one entry for each of
  // them, in the same order.
  Globals().collectList.clear();
  for (int color = 1; color <= 4; ++color)
    Globals().collectList.push_back({{BlockType::Normal, static_cast<ColorType>(color)}, 120});
  GoalManager::Instance()->colCount = {0, 4, 0, 12};
  Show<ComtinuePopup>(game);
}

void PauseOnTreasureLevel(Game& game) {
  EnterLevel(game);
  Globals().isTreauseLevel = true;
  Globals().NowPlayTreasureLevel = 3;
  Show<InGameOptionPopup>(game);
}

void Aim(Game& game) {
  EnterLevel(game, 50);
  // The darts are handed out before the tap, so that the player has some to aim with.
  NetworkManager::userInfo()->AddItem(ItemId::kCrossDart, 2);
  game.Tap("Item4");
}

void Unlock(Game& game) {
  Globals().isNetGunTutorial = true;
  Show<ItemUnLockPopup>(game);
}

// Each call adds another loading screen, so call it once per exhibit.
LoadingScreen& Loading() { return LoadingScreen::AddTo(CurrentScene().interface); }

// Counts from 0, while the exhibit names count from 1: LoadingScreen-7 shows tip 6.
template <int kIndex>
void LoadingTip(Game& /*game*/) {
  Loading().ShowPreview(kIndex);
}

// The state has to be set first, because the picture is chosen afterwards.
template <HardLevelLoaderType kState>
void LoadingHardLevel(Game& /*game*/) {
  Globals().SetHardLevelLoaderType(kState);
  Loading().ShowPictureFor(false);
}

// ClearWithGold is pictured at 1.7 seconds, while the other two wins get 4.5 to play out.
const GalleryRoom kRoom{
    {"LevelClearPopup", Clear, 4.5},
    {"LevelClearPopup-Gold", ClearWithGold, 1.7},
    {"LevelClearPopup-Full", ClearWithEverything, 4.5},
    {"LevelFailPopup", InLevel<LevelFailPopup>},
    {"LevelFailPopup-League", FailInLeague, 0.75},
    {"ComtinuePopup", InLevel<ComtinuePopup>},
    {"ComtinuePopup-Hard", ContinueOnHardLevel, 1.5},
    {"InGameOptionPopup", InLevel<InGameOptionPopup>},
    {"InGameOptionPopup-Treasure", PauseOnTreasureLevel},
    {"ItemUsePopup", Aim},
    {"ItemUnLockPopup", Unlock, 2},
    {"InGameItemRecommedPopup", InLevel<InGameItemRecommedPopup>, 2},
    {"LoadingScreen-1", LoadingTip<0>},
    {"LoadingScreen-2", LoadingTip<1>},
    {"LoadingScreen-3", LoadingTip<2>},
    {"LoadingScreen-4", LoadingTip<3>},
    {"LoadingScreen-5", LoadingTip<4>},
    {"LoadingScreen-6", LoadingTip<5>},
    {"LoadingScreen-7", LoadingTip<6>},
    {"LoadingScreen-HardAhead", LoadingHardLevel<HardLevelLoaderType::ENTERING>},
    {"LoadingScreen-HardWon", LoadingHardLevel<HardLevelLoaderType::SUCCESSED>},
    {"LoadingScreen-HardLost", LoadingHardLevel<HardLevelLoaderType::FAILED>},
    {"LoadingScreen-Champion", [](Game&) { Loading().ShowPictureFor(false, true); }},
    {"LoadingScreen-MapSwitch", [](Game&) { Loading().ShowMapSwitch(); }},
};

}  // namespace
