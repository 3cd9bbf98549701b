/*
 * Follows dialogs from the queue of popup ids to the screen and back. Opening a dialog makes its
 * id the displayed state and raises the blocker; closing it animates, then either hands the screen
 * back to a dialog beneath or leaves the blocker to a queued one. The tests step the clock by
 * hand, because calls made during an animation are ignored and a tap counts only once the dialog
 * has settled.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/game_global_data.h"
#include "features/store/iap_fail_popup.h"
#include "puzzle/dialogs/in_game_connection_lost_popup.h"
#include "puzzle/dialogs/quit_popup.h"
#include "support/game.h"
#include "ui/dialog_route.h"
#include "ui/popup_layer.h"
#include "ui/popup_tween.h"

namespace {

using Queue = POPUP_DEFINE;
using testing::ElementsAre;

// Seconds to run after a tap that closes a dialog, enough for it to be gone.
constexpr double kAnimation = 0.25;
// Seconds to run after opening, enough for the buttons to take taps.
constexpr double kSettled = 0.8;

// Empties the queue, so the next block of a test starts from nothing.
std::vector<int> Drain() {
  std::vector<int> order;
  while (!Queue::IsEmpty()) order.push_back(Queue::GetNextPopup());
  return order;
}

TEST(PopupQueue, ShowsTheLastFirstAndKeepsThePlaceOfAQueuedId) {
  Game game;
  EXPECT_EQ(Queue::GetNextPopup(), Queue::POPUP_NONE);
  // The second 1 changes nothing because that id is already queued, and moving the absent 9 does
  // not add it.
  for (const int id : {1, 2, 3, 1}) Queue::Add(id);
  Queue::MoveLast(9);
  EXPECT_THAT(Drain(), ElementsAre(3, 2, 1));

  for (const int id : {1, 2, 3}) Queue::Add(id);
  // Written with the next to show on the right, 1 2 3 becomes 2 3 1 and then 3 1 2. Insert does
  // not look for duplicates, which gives 7 2 3 1 2, and Remove takes only the leftmost 2, leaving
  // 7 3 1 2.
  Queue::AddFirst(1);
  Queue::MoveLast(2);
  Queue::Insert(0, 2);
  Queue::Insert(0, 7);
  Queue::Remove(2);
  EXPECT_THAT(Drain(), ElementsAre(2, 1, 3, 7));
}

TEST(Popup, IsMadeHiddenOncePerScene) {
  Game game;
  const Ref<QuitPopup> dialog = QuitPopup::Instance();
  EXPECT_EQ(dialog, QuitPopup::Instance());
  EXPECT_EQ(dialog->node->name, "QuitPopup");
  EXPECT_FALSE(dialog->IsOpen() || Queue::IsDisplayed() || PopupLayer::IsBlockerShown());

  Engine::Current().DefineScene("Other", [](Scene&) {});
  game.Load("Other");
  // The dialog died with its scene and the reference turned empty by itself. The next Instance()
  // call builds a new one in the current scene.
  EXPECT_FALSE(dialog);
  QuitPopup::Instance()->ShowPopup();
  EXPECT_TRUE(game.Run(kSettled).CanTap("Button_Stay"));
}

TEST(Popup, IgnoresCallsWhileItAnimatesAndCountsAsDisplayedUntilItHasGone) {
  Game game;
  const Ref<QuitPopup> dialog = QuitPopup::Instance();
  dialog->ShowPopup();
  EXPECT_EQ(Queue::GetNowPopupState(), Queue::POPUP_QUIT);
  // Comes while the dialog is still opening and is ignored, which the later tap on Button_Stay
  // relies on.
  dialog->Close();
  game.Run(kSettled).Tap("Button_Stay");
  // Comes while the dialog is closing; if it were heard, quitRequested would be set at the end.
  dialog->OKBUTTON();
  EXPECT_TRUE(Queue::IsDisplayed() && PopupLayer::IsBlockerShown());

  game.Run(kAnimation);
  EXPECT_FALSE(dialog->IsOpen() || Queue::IsDisplayed() || PopupLayer::IsBlockerShown());
  EXPECT_FALSE(Engine::Current().quitRequested);
}

TEST(Popup, WorksWhileGameTimeStandsStill) {
  Game game;
  // Dialogs must animate on real time, or one opened in a paused game would never settle or close.
  SetTimeScale(0);
  QuitPopup::Instance()->ShowPopup();
  game.Run(kSettled).Tap("Button_Quit").Run(kAnimation);
  EXPECT_TRUE(Engine::Current().quitRequested);
}

TEST(Popup, KeepsTheBlockerForTheNextAndLiftsItWhenThatOpensNothing) {
  Game game;
  QuitPopup::Instance()->ShowPopup();
  Queue::Add(Queue::POPUP_LEVELINFO);
  game.Run(kSettled).Tap("QuitPopup/Close").Run(kAnimation);
  // A queued id is waiting, so the blocker stays up to cover the gap between the two dialogs.
  EXPECT_TRUE(PopupLayer::IsBlockerShown());

  // With level 0 the level dialog does not open, so showing it has to lift the blocker that was
  // kept for it.
  Globals().NowPlayLevel = 0;
  PopupManager::Instance()->Showpopup(Queue::GetNextPopup());
  EXPECT_FALSE(Queue::IsDisplayed() || PopupLayer::IsBlockerShown());
}

TEST(Popup, NoLightFlashesBetweenOneAndTheNext) {
  Game game;
  const Ref<QuitPopup> dialog = QuitPopup::Instance();
  dialog->ShowPopup();
  game.Run(kSettled).Tap("Button_Stay").Until([&] { return !dialog->IsOpen(); });
  // At the moment the dialog is gone the shade is still fully dark; it starts to clear only when
  // nothing follows.
  EXPECT_EQ(game.Get("Shade").alpha, 1);
  game.Step(2);
  EXPECT_FALSE(PopupLayer::IsBlockerShown());
  dialog->ShowPopup();
  // One frame after reopening the shade is still more than half dark, so it carries on from where
  // it was and does not start from clear.
  EXPECT_GT(game.Step().Get("Shade").alpha, 0.5f);
}

TEST(Popup, OneOverAnotherShieldsItAndHandsTheScreenBack) {
  Game game;
  QuitPopup::Instance()->ShowPopup();
  game.Run(kSettled);
  InGameConnectionLostPopup::Instance()->ShowPopup();
  EXPECT_FALSE(game.Run(kSettled).CanTap("Button_Stay"));

  // The upper dialog has a blocker of its own, which covers the buttons of the one below.
  const Node& shade = game.Get("InGameConnectionLostPopup/Blocker");
  EXPECT_EQ(shade.alpha, 1);
  game.Tap("Button_OK").Run(0.16);
  // This shade has cleared by 0.16 seconds, before the dialog itself has finished closing.
  EXPECT_EQ(shade.alpha, 0);
  game.Run(kAnimation);
  EXPECT_EQ(Queue::GetNowPopupState(), Queue::POPUP_QUIT);
  EXPECT_TRUE(PopupLayer::IsBlockerShown() && game.CanTap("Button_Stay"));
}

TEST(Popup, TheBlockerAndTheCountersFollowTheOpenDialogsInWhateverOrderTheyClose) {
  Game game;
  bool areCoinsLifted = false;
  PopupLayer::Instance()->OnLiftChange.Add(
      WholeRun(), [&](LiftedCounters lifted) { areCoinsLifted = lifted.coins; });
  QuitPopup::Instance()->ShowPopup();
  QuitPopup::Instance()->Lift({.coins = true});
  IAPFailPopup::Instance()->ShowPopup(IAPFailPopup::IAP);
  // The dialog on top lifts nothing, so the counters go down even though the one below still asks
  // for the coins.
  EXPECT_FALSE(areCoinsLifted);
  game.Run(kSettled).Tap("Button_OK").Run(kAnimation);
  EXPECT_TRUE(areCoinsLifted);

  IAPFailPopup::Instance()->ShowPopup(IAPFailPopup::IAP);
  // The lower dialog closes first here. When the upper one goes too, nothing may fall back to the
  // closed one.
  QuitPopup::Instance()->Close();
  game.Run(kSettled).Tap("Button_OK").Run(kAnimation);
  EXPECT_FALSE(areCoinsLifted || Queue::IsDisplayed() || PopupLayer::IsBlockerShown());
}

TEST(Popup, TheCloseActionBelongsToOneOpening) {
  Game game;
  std::vector<int> displayedAtClose;
  InGameConnectionLostPopup::Instance()->ShowPopup(
      {WholeRun(), [&] { displayedAtClose.push_back(Queue::GetNowPopupState()); }});
  game.Run(kSettled).Tap("Button_OK").Run(kAnimation);
  ShowById<InGameConnectionLostPopup>(Queue::POPUP_CONNECTION);
  game.Run(kSettled).Tap("Button_OK").Run(kAnimation);
  // The action runs when nothing is displayed any more, hence the 0. A single entry shows that the
  // second opening did not inherit it.
  EXPECT_THAT(displayedAtClose, ElementsAre(0));
}

TEST(PopupTween, ASlideLengthensTheClose) {
  Game game;
  auto& tween = CurrentScene().interface.AddChild().Add<PopupTween>();
  tween.slide1 = tween.node->AddChild();
  int calls = 0;
  tween.ShowPopupimmediate({tween, [&] { ++calls; }});
  tween.ClosePopup({tween, [&] { ++calls; }});
  game.Run(0.45);
  // Only the call for showing has come by now. The one for closing follows between 0.45 and 0.55
  // seconds, well after the kAnimation that suffices for the dialogs above.
  EXPECT_EQ(calls, 1);
  game.Run(0.1);
  EXPECT_EQ(calls, 2);
}

TEST(PopupManager, TheBackKeyClosesTheQuitDialogButTheQueueCannotOpenIt) {
  Game game;
  PopupManager::Instance()->Showpopup(Queue::POPUP_QUIT);
  EXPECT_FALSE(Queue::IsDisplayed());
  QuitPopup::Instance()->ShowPopup();
  game.Run(kSettled);
  PopupManager::Instance()->ClosePopup(Queue::POPUP_QUIT);
  game.Run(kAnimation);
  EXPECT_FALSE(Queue::IsDisplayed());
}

TEST(PopupManager, AnInvitationWaitsBehindTheConnectionNoticeWhileOffline) {
  Game game;
  game.GoOffline();
  Globals().NowPlayLevel = 12;
  PopupManager::Instance()->Showpopup(Queue::POPUP_INVITE);
  // The invitation itself is not queued: the notice comes first and the level dialog after it.
  EXPECT_THAT(Drain(), ElementsAre(Queue::POPUP_CONNECTION, Queue::POPUP_LEVELINFO));
}

}  // namespace
