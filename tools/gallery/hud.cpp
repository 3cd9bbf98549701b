/*
 * Shows the puzzle screen on one small board that is written out as text. Begin installs the board
 * and loads the scene, Rest also waits until the pieces lie still, and the openers add turns, help
 * pages or speech on top. Text handed to Begin is appended to the board, so goals and tutorial
 * steps are part of the level itself.
 */
#include <ranges>

#include "core/game_global_data.h"
#include "engine/scene.h"
#include "gallery.h"
#include "net/network_manager.h"
#include "puzzle/level/tutorial_overlay.h"
#include "puzzle/level/tutorial_play_popup.h"
#include "support/auto_player.h"
#include "support/play.h"

namespace {

constexpr int kLevel = 14;
// Nine rows of nine cells. The six w and two t cells match the goals wood 6 and teddy 2 in kGoals,
// so change them together. The closing slash lets more text follow.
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

// The flag has to be set before the scene loads. Begin does not wait for rest, so the settling
// time alone decides which moment is shown.
void ShowChallenge(Game& game) {
  Globals().isChallenge = true;
  Begin(game, kGoals);
}

// What the speakers of all levels say, shared among this many pictures.
constexpr std::size_t kLessonPages = 12;

template <std::size_t kPage>
void ShowLessons(Game& game) {
  // A copy, so that erasing steps leaves the manager's list whole.
  std::vector<TutorialInfo_Json> lessons = NetworkManager::tutorialList();
  std::erase_if(lessons, [](const TutorialInfo_Json& step) {
    return step.location != 0 || step.coordination.starts_with("play_");
  });
  Rest(game, kGoals);
  Globals().isTutorial = true;  // So that no hint shines through.
  // Rounded up, so that no lesson is left over: 100 lessons give (100 + 11) / 12 = 9 a picture,
  // where 8 would drop four. Page 12 then skips 99 and shows the last one.
  const std::size_t each = (lessons.size() + kLessonPages - 1) / kLessonPages;
  const float room = ScreenSize().y / static_cast<float>(each);
  // The speakers stand taller than their bubbles.
  float y = ScreenSize().y / 2 - room * 0.75f;
  for (const auto& step : lessons | std::views::drop((kPage - 1) * each) | std::views::take(each)) {
    auto& overlay = CurrentScene().interface.AddChild("Lesson").Add<TutorialOverlay>();
    overlay.SetSpeaker(step.character_index);
    overlay.Say(step.text_key);
    overlay.OfferNext(false);
    overlay.Show();
    // Hidden and moved after Show, so that nothing Show sets can undo it.
    overlay.node->Find("TutorialSkip")->SetActive(false);
    overlay.node->Find("Speech")->position.y = y;
    y -= room;
  }
}

const GalleryRoom kRoom{
    {"InGameStartPopup", [](Game& game) { Begin(game, kGoals); }, 1.5},
    {"Hud", ShowMidLevel, 2},
    {"HudFourGoals", [](Game& game) { Rest(game, "goals red 120 blue 45 bubble 2 pocket"); }},
    {"CrystalChallenge", ShowChallenge, 4.5},
    {"TutorialSwap",
     [](Game& game) {
       // Cells are column, row, counted from zero. The swap moves the R at 4,4 up to 4,3, between
       // the lifted Rs at 3,3 and 5,3, which makes three in a row.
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
    {"Lessons-1", ShowLessons<1>},
    {"Lessons-2", ShowLessons<2>},
    {"Lessons-3", ShowLessons<3>},
    {"Lessons-4", ShowLessons<4>},
    {"Lessons-5", ShowLessons<5>},
    {"Lessons-6", ShowLessons<6>},
    {"Lessons-7", ShowLessons<7>},
    {"Lessons-8", ShowLessons<8>},
    {"Lessons-9", ShowLessons<9>},
    {"Lessons-10", ShowLessons<10>},
    {"Lessons-11", ShowLessons<11>},
    {"Lessons-12", ShowLessons<12>},
    {"HelpJack", ShowHelp<1>, 2},
    {"HelpToys", ShowHelp<2>, 0.6},
    {"HelpBoats", ShowHelp<3>, 2.3},
    {"HelpShields", ShowHelp<4>, 0.6},
    {"HelpPaint", ShowHelp<6>, 2},
};

}  // namespace
