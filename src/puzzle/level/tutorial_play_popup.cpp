/*
 * Shows an obstacle's film with its text and holds the button that closes it back until there was
 * time to read. The caller sets `tutoIDX` and `isShowButton` before ShowPopup; Build makes a slide
 * for every film, and InitPopup picks one and clears what an earlier showing left. `tutoIDX` must
 * stay unchanged while the popup is open, because closing reads it again: below 4 the tutorial
 * goes on, and from 4 on a first view ends with the help button's animation.
 */
#include "puzzle/level/tutorial_play_popup.h"

#include <utility>

#include "analytics/facebook_manager.h"
#include "analytics/initial_launch_funnel_manager.h"
#include "core/local_data_manager.h"
#include "engine/draw/clip.h"
#include "engine/tween.h"
#include "puzzle/dialogs/ui_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/obstacle_demos.h"
#include "puzzle/level/tutorial_manager.h"

namespace {

constexpr int kJackPage = 1;
constexpr int kShieldPage = 4;
constexpr int kPaintPage = 5;
constexpr int kTwoSlidesPage = 6;
constexpr float kSlideDistance = 450;
constexpr float kSlideSeconds = 1;
constexpr float kHelpFliesSeconds = 1.9f;

struct Page {
  ObstacleDemo film;
  const char* title;
  const char* description;
  float readingSeconds;
};
// Page n is entry n - 1 here and in `films`. Build reads an entry for each film, so both need the
// same length.
constexpr Page kPages[] = {
    {ObstacleDemo::Jack, "Help_Jack_Title", "Help_Jack_Description", 2.5f},
    {ObstacleDemo::HiddenToy, "Help_Toys_Title", "Help_Toys_Description", 1.5f},
    {ObstacleDemo::Boat, "Help_Boat_Title", "Help_Boat_Description", 3},
    {ObstacleDemo::Shield, "Help_Shield_Title", "Help_Shield_Description", 3},
    {ObstacleDemo::Paint, "Help_Paint_Title", "Help_Paint_Description", 3}};

// From the shield's page on.
struct Help {
  const char* reportedAs;
  int (*wasSeen)();
  void (*markSeen)();
};
// In the order of `tutoIDX` from 4 to 6. Each help has its own mark, so seeing the double page
// does not mark the two single ones.
constexpr Help kHelps[] = {
    {"Shield", LocalDataManager::GetShowSheildTutorial, LocalDataManager::SetShowSheildTutorial},
    {"ColorPaper", LocalDataManager::GetShowColorPaperTutorial,
     LocalDataManager::SetShowColorPaperTutorial},
    {"ColorPaper&Shield", LocalDataManager::GetShowSheildColorPaperTutorial,
     LocalDataManager::SetShowSheildColorPaperTutorial}};

}  // namespace

void TutorialPlayPopup::Build() {
  // The clip hides a film once it has slid out of the frame.
  const Widget screen = Stack().Size(460, 450).Having<Clip>();
  for (std::size_t i = 0; i < films.size(); ++i) {
    films[i] = screen.GetNode().AddChild("Slide");
    DemoOf(kPages[i].film).AddTo(*films[i]);
  }
  Panel({}, Hue::Blue,
        Column(Stack(screen,
                     RoundButton("glyphs/left", Hue::Blue, &TutorialPlayPopup::ClickPrevTutoButton)
                         .Inside(Anchor::kLeft)
                         .As(LeftButton),
                     RoundButton("glyphs/right", Hue::Blue, &TutorialPlayPopup::CLickNextTutoButton)
                         .Inside(Anchor::kRight)
                         .As(RightButton))
                   .Stretch(),
               Paragraph().Height(112).As(descriptionText),
               Stack(Button("Button_OK", Hue::Green, &TutorialPlayPopup::Close)
                         .Named("TutorialNext")
                         .As(NextButton))
                   .Height(116))
            .Gap(4),
        {.closeButton = false});
}

void TutorialPlayPopup::InitPopup() {
  const int page = tutoIDX == kTwoSlidesPage ? kPaintPage : tutoIDX;
  // Any other number, such as the initial 0, shows no film and keeps the old text; the button then
  // comes after one second.
  const bool isKnown = page >= 1 && page <= std::ssize(kPages);
  for (const Ref<Node>& film : films) {
    // A slide cut short by closing would go on moving its film. Its end may never come either,
    // which is why `isTutoMove` is cleared below.
    KillTweens(film);
    film->position = {};
    film->SetActive(isKnown && film == films[page - 1]);
  }
  isShowButtonAni = isTutoMove = false;
  LeftButton->SetActive(false);
  RightButton->SetActive(tutoIDX == kTwoSlidesPage);
  if (isKnown) Explain(page);
  // `isKnown` also guards the table of helps: 7 would lie behind its last entry, but is not a
  // known page.
  if (isKnown && tutoIDX >= kShieldPage) RecordHelpView();

  // The wish counts for one showing only, so it is used up here.
  NextButton->SetActive(std::exchange(isShowButton, false));
  buttonAppears.Cancel();
  buttonAppears = After(this, isKnown ? kPages[page - 1].readingSeconds : 1, [this] {
    if (NextButton->IsActiveSelf()) return;
    NextButton->SetActive(true);
    NextButton->SetScale(0.5f);
    TweenScale(*NextButton, 1, 0.3f).SetEase(Ease::OutBack);
  });
}

void TutorialPlayPopup::Explain(int page) {
  titleText->text = Tr(kPages[page - 1].title);
  descriptionText->text = Tr(kPages[page - 1].description);
}

void TutorialPlayPopup::RecordHelpView() {
  const Help& help = kHelps[tutoIDX - kShieldPage];
  // This has to be read before markSeen, as the report and the closing both depend on whether this
  // was the first view.
  isShowButtonAni = help.wasSeen() == 0;
  FacebookManager::SendAppeventTreasureTutorial(help.reportedAs, tutoIDX, isShowButtonAni);
  if (!isShowButtonAni) return;
  help.markSeen();
  // The button stays hidden until CloseTutoAni brings it back, which OnClosed starts only if
  // `isShowButtonAni` is set.
  GamePlay::Instance()->ObstacleTutorialButtonObject->SetActive(false);
}

void TutorialPlayPopup::Close() {
  if (CloseThen({}) && tutoIDX == kJackPage)
    InitialLaunchFunnelManager::SendAppEvent("11-2. Level 6 : Jack in the Box Play Button Clicked");
}

void TutorialPlayPopup::OnClosed() {
  if (tutoIDX < kShieldPage) {
    TutorialManager::Instance()->CLoseNextStep();
  } else if (isShowButtonAni) {
    StartRoutine(CloseTutoAni());
  }
}

Routine TutorialPlayPopup::CloseTutoAni() {
  UIManager::Instance()->TutoButtonAin->SetActive(true);
  co_await Wait(kHelpFliesSeconds);
  UIManager::Instance()->TutoButtonAin->SetActive(false);
  GamePlay::Instance()->ObstacleTutorialButtonObject->SetActive(true);
}

// These serve page 6 alone, which starts with paint (5) and goes on to shields (4), so the higher
// number comes first.
void TutorialPlayPopup::CLickNextTutoButton() { Slide(kPaintPage, kShieldPage, -1); }
void TutorialPlayPopup::ClickPrevTutoButton() { Slide(kShieldPage, kPaintPage, 1); }

void TutorialPlayPopup::Slide(int fromPage, int toPage, float direction) {
  // Taps during a slide are dropped. Two slides at once would pull the same films in opposite
  // directions.
  if (std::exchange(isTutoMove, true)) return;
  Node& leaving = *films[fromPage - 1];
  Node& coming = *films[toPage - 1];
  coming.SetActive(true);
  // With direction -1 the new film starts at 450 and moves to 0, while the old one leaves for
  // -450.
  coming.position.x = -direction * kSlideDistance;
  TweenAnchorPosX(coming, 0, kSlideSeconds);
  TweenAnchorPosX(leaving, direction * kSlideDistance, kSlideSeconds)
      .OnComplete(this, [this, &leaving, toPage] {
        leaving.SetActive(false);
        LeftButton->SetActive(toPage == kShieldPage);
        RightButton->SetActive(toPage == kPaintPage);
        isTutoMove = false;
        Explain(toPage);
      });
}
