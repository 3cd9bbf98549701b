#include "core/game_global_data.h"
#include "gallery.h"
#include "puzzle/level/tutorial_play_popup.h"
#include "support/auto_player.h"
#include "support/play.h"

namespace {

constexpr int kLevel = 14;
const std::string kBoard =
    "moves 18 / stars 200 900 1600 / drops R Y G B P / board /"
    "- . . . - . . . - / . . . . . . . . . / . . . . . . . . . / . . . R G R . . . /"
    ". . . B R Y . . . / . . . . . . . . . / . . . o . o . . . / . . . w w w . . . /"
    "- . t w w w t . - / ";
const std::string kGoals = "goals red 12 wood 6 teddy 2 / ";

void Begin(Game& game, const std::string& rest) {
  const LevelSource level = Board(kBoard + rest, kLevel);
  InstallLevel(level, false);
  game.Load("GamePlay");
}

void Rest(Game& game, const std::string& rest) {
  Begin(game, rest);
  WaitForRest(game);
}

template <int Page>
void ShowHelp(Game& game) {
  Rest(game, kGoals);
  TutorialPlayPopup::Instance()->tutoIDX = Page;
  TutorialPlayPopup::Instance()->isShowButton = true;
  TutorialPlayPopup::Instance()->ShowPopup();
}

void ShowMidLevel(Game& game) {
  Rest(game, kGoals);
  PlayOneTurn(game);
  PlayOneTurn(game);
}

void ShowChallenge(Game& game) {
  Globals().isChallenge = true;
  Begin(game, kGoals);
}

const GalleryRoom kRoom{
    {"InGameStartPopup", [](Game& game) { Begin(game, kGoals); }, 1.5},
    {"Hud", ShowMidLevel, 2},
    {"HudFourGoals", [](Game& game) { Rest(game, "goals red 120 blue 45 bubble 2 pocket"); }},
    {"CrystalChallenge", ShowChallenge, 4.5},
    {"TutorialSwap",
     [](Game& game) {
       Rest(game, kGoals + "say Help_Paint_Description / lift 3,3 5,3 / swap 4,4 4,3");
     },
     0.4},
    {"TutorialGoals",
     [](Game& game) { Rest(game, kGoals + "say Help_Toys_Description / show goals / speaker 3"); },
     2},
    {"TutorialItem",
     [](Game& game) {
       Rest(game, kGoals + "say Help_Shield_Description / item shovel / speaker 1");
     }},
    {"HelpJack", ShowHelp<1>, 2},
    {"HelpToys", ShowHelp<2>, 0.6},
    {"HelpBoats", ShowHelp<3>, 2.3},
    {"HelpShields", ShowHelp<4>, 0.6},
    {"HelpPaint", ShowHelp<6>, 2},
};

}  // namespace
