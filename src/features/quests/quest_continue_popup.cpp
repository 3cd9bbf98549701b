/*
 * Warns the player what a level still in play would cost them, and carries out what they decide.
 * QueueFor notes in continueIndex why the question is asked, Admit checks whether it still
 * applies, and InitPopup fills the panel. Coins and the video both end in CloseAndPlayOn,
 * ContinueButton leads back to where the player was, and Close gives the level up. The level may
 * be decided while the popup is up, so IsOvertaken is asked again on each frame and on closing.
 */
#include "features/quests/quest_continue_popup.h"

#include <algorithm>
#include <utility>

#include "analytics/event_params.h"
#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "features/ads/ad_manager.h"
#include "features/events/one_clear/hats.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/quests/quest_icon.h"
#include "features/quests/quest_stakes.h"
#include "features/store/package_coin_shop.h"
#include "net/network_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/dialogs/comtinue_popup.h"
#include "puzzle/dialogs/in_game_loading_popup.h"
#include "puzzle/dialogs/in_game_option_popup.h"
#include "puzzle/dialogs/move_purchase.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/timeline_manager.h"
#include "ui/audio_manager.h"

namespace {

using Id = POPUP_DEFINE;

constexpr float kPrizeSize = 92;

void Report(CLICK_INFO click) { FacebookManager::SendAppEventQuestProcessSlide_B(click); }

bool QualifiesForVideo() {
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  const GameGlobalData& globals = Globals();
  // Meant for players who have never paid, registered long enough ago and have no moves left. The
  // limits themselves still qualify: with 3 plays per level allowed, the third gets the video and
  // the fourth doesn't.
  return player.pay_count == 0 && player.reg_since_ago >= globals.outofmoveAD_req_since_ago &&
         MoveManager::Instance()->moveCount < 1 &&
         globals.nowLevelPlayCount <= globals.outofmoveAD_view_per_level;
}

bool HasRunOutOfMoves() { return TimelineManager::Instance()->Is(EventType::GameFailEnd); }

Widget PrizeCell(Widget picture, Widget count) {
  return Card(Column(picture, count).Gap(0)).Pad(6, 10, 6, 16).Stretch(false).Width(130);
}

}  // namespace

void QuestContinuePopup::Build() {
  const Widget buttons = Column(
      IconButton("icons/video", "Quest_Warning_Video", Hue::Purple,
                 &QuestContinuePopup::ClickAndShowAd)
          .Width(460)
          .As(AdContinueButton),
      Button(PlayOnLabel(txtContinueCoin), Hue::Green, &QuestContinuePopup::ContinueGamePlay)
          .Named("Continue_PlayOn")
          .MinSize(460, 0)
          .As(goContinueButton),
      Button("Quest_Warning_Keep", Hue::Green, &QuestContinuePopup::ContinueButton)
          .Width(460)
          .As(goKeepButton),
      SmallButton("Quest_Warning_GiveUp", Hue::Red, &QuestContinuePopup::Close).MinSize(260, 0));
  Panel("Quest_Warning_Title", Hue::Orange,
        Column(Row(Portrait(Mascot::Surprised, 190),
                   Bubble(Paragraph("Quest_Warning_Description"), Anchor::kLeft).Grow()),
               Stakes(), buttons.Gap(16))
            .Gap(20),
        {.onClose = &QuestContinuePopup::ContinueButton});
}

Widget QuestContinuePopup::Stakes() {
  const Widget buff = Tag({}, Hue::Green).As(goQuestNumBuff).As(txtQuestNumBuff);
  const Widget prizes = Row(PrizeCell(Icon("icons/medal", kPrizeSize), Heading().As(txtQuestReard))
                                .With(buff.Scaled(0.8f).At(Anchor::kTopRight, {-24, -4}))
                                .Named("Medals")
                                .As(medalCell));
  int number = 0;
  // The cells are built once for every slot; ShowStakes later switches on as many as there are
  // quests.
  for (Cell& cell : aryQuestSlot) {
    prizes.With(PrizeCell(QuestIcon::Make(kPrizeSize).As(cell.icon), Heading().As(cell.count))
                    .Named(fmt::format("Quest{}", ++number))
                    .As(cell.node));
  }
  const Widget streak =
      Card(Row(Icon("events/hat", kPrizeSize).As(hat), Paragraph().Lines(2).As(hatText)));
  return Well(Column(prizes.Gap(12).As(prizeRow), streak.Named("Hat").As(hatRow)).Gap(12));
}

bool QuestContinuePopup::IsNeedToShow() { return !QuestStakes::OfThisPlay().IsEmpty(); }

// False means that nothing is at stake and no popup was queued, so the caller has to go on by
// itself.
bool QuestContinuePopup::QueueFor(int continueIndex) {
  if (!IsNeedToShow()) return false;
  // Set before the popup is queued, since Admit and InitPopup both depend on it.
  Instance()->continueIndex = continueIndex;
  Id::Add(Id::POPUP_QUESTCONINUE);
  return true;
}

bool QuestContinuePopup::Admit() {
  // The level has been decided in the meantime, so there is nothing left to give up.
  if (Instance()->IsOvertaken()) return false;
  if (IsNeedToShow()) return true;
  // With nothing to lose there is no question to ask, so the player's wish is carried out straight
  // away instead of being dropped with the popup.
  Instance()->GiveUp();
  return false;
}

bool QuestContinuePopup::IsOfferingMoves() {
  // No popup at all counts as no offer. The button's state stands for the offer, so InitPopup has
  // to switch it off first.
  const Ref<QuestContinuePopup> warning = Existing();
  return warning && warning->AdContinueButton->IsActive();
}

bool QuestContinuePopup::HoldsUpUsualOffer() {
  // Counts a warning that is still waiting in the queue too.
  return IsOfferingMoves() || Id::IsContain(Id::POPUP_QUESTCONINUE);
}

void QuestContinuePopup::InitPopup() {
  isContinueButtonClick = false;
  GameManager::Instance()->CheckQuest();
  Lift({.coins = true});
  ShowStakes();
  txtContinueCoin->text = std::to_string(MovePackPrice());
  // Buying moves makes sense only when they have run out. Someone about to restart or quit gets
  // the plain button to keep playing.
  goContinueButton->SetActive(continueIndex == kOutOfMoves);
  goKeepButton->SetActive(continueIndex != kOutOfMoves);
  Report(CLICK_INFO::Show_Slide);
  GameManager::ReportOutOfMoves("OutOfMoves_Reconfirm");

  // The video may be offered at once, later or not at all, so its button starts hidden even if the
  // last showing left it on.
  AdContinueButton->SetActive(false);
  if (!QualifiesForVideo()) return;
  const Ref<AdManager> ads = AdManager::Instance();
  if (ads->IsAdLoaded()) return OfferVideo();
  // Subscribed before the request, so that a video that loads at once isn't missed.
  loadWait = ads->OnAdLoaded.Add(this, &QuestContinuePopup::OfferVideo);
  ads->RequestRewardBasedVideo();
}

void QuestContinuePopup::ShowStakes() {
  const QuestStakes stakes = QuestStakes::OfThisPlay();
  prizeRow->SetActive(stakes.medals > 0 || !stakes.quests.empty());
  medalCell->SetActive(stakes.medals > 0);
  txtQuestReard->text = std::to_string(stakes.medals);
  goQuestNumBuff->SetActive(stakes.buffMedals > 0);
  txtQuestNumBuff->text = fmt::format("(+{})", stakes.buffMedals);
  // Slots beyond the list are hidden and skipped, as there is no quest to read for them.
  for (std::size_t i = 0; i < aryQuestSlot.size(); ++i) {
    aryQuestSlot[i].node->SetActive(i < stakes.quests.size());
    if (i >= stakes.quests.size()) continue;
    aryQuestSlot[i].icon->CheckGoalImage(stakes.quests[i].goal);
    aryQuestSlot[i].count->text = std::to_string(stakes.quests[i].count);
  }
  hatRow->SetActive(stakes.hatStep > 0);
  // Runs even when the row is hidden, so step 0 has to be lifted to 1 to give a valid index. Step
  // 2 takes the second hue, and steps beyond the last hue keep the last.
  SetHue(*hat, kHatHues[std::clamp<int>(stakes.hatStep, 1, kHatHues.size()) - 1]);
  hatText->text = Tr("Quest_Warning_Hat", stakes.hatStep);
}

void QuestContinuePopup::OnClosed() {
  // A video that loads after closing would otherwise use up the one offer on a popup nobody sees.
  // Stopping the routines likewise ends a PayForVideo that is still waiting.
  loadWait.Cancel();
  StopAllRoutines();
}

// Being out of moves is itself the reason for the warning, so it can't be overtaken. A restart or
// quit is, once the level is decided, unless the level has failed while the video is on offer: its
// moves could still carry the play on.
bool QuestContinuePopup::IsOvertaken() const {
  return continueIndex != kOutOfMoves && GamePlay::IsLevelDecided() &&
         !(IsOfferingMoves() && HasRunOutOfMoves());
}

void QuestContinuePopup::OnFrame() {
  if (IsOpen() && IsOvertaken()) Close2();
}

void QuestContinuePopup::Close() {
  if (AdManager::Instance()->IsBeingWatched()) return;
  // Noted before closing, because it depends on the button and the level's state, and both may be
  // different when the callback runs.
  const bool waitsAtRest = IsOfferingMoves() && HasRunOutOfMoves();
  const Action closed(this, [this, waitsAtRest] {
    // If the level was decided on its own during the closing, giving up would end it twice. A
    // failure held back by the video offer still needs it.
    if (waitsAtRest || !IsOvertaken()) GiveUp();
  });
  // CloseThen can refuse, and then nothing is reported.
  if (CloseThen(closed)) Report(CLICK_INFO::Click_Exit_Button);
}

void QuestContinuePopup::GiveUp() const {
  const bool isByChoice = continueIndex == kRestarting || continueIndex == kQuitting;
  // Leaving by choice costs the whole hat streak, while other losses note the step they happened
  // at. With step 3, quitting sets both values to 0; running out of moves sets boosterFailedStep
  // to 3 and leaves the streak's step alone here.
  if (const int step = QuestStakes::OfThisPlay().hatStep; step > 0) {
    OneClearBoosterInfo& streak = *Globals().oneClearInfo;
    streak.boosterFailedStep = isByChoice ? 0 : step;
    if (isByChoice) streak.step.Set(0);
  }
  if (continueIndex == kOutOfMoves) ComtinuePopup::gotoFail();
  // The level is given up before the next screen is asked for. The argument tells quitting from
  // restarting.
  if (isByChoice) GameManager::Instance()->GiveUp(continueIndex == kQuitting);
  if (continueIndex == kRestarting) Id::Add(Id::POPUP_LEVELINFO);
  if (continueIndex == kQuitting) InGameLoadingPopup::Instance()->ShowPopup(false, false, false);
}

void QuestContinuePopup::ContinueButton() {
  const Action goBack(this, [this] {
    // Back to the offer the warning came from. In the other cases the options return, but not over
    // a level that has been decided by then.
    if (continueIndex == kOutOfMoves) return ComtinuePopup::Instance()->ShowPopup();
    if (!GamePlay::IsLevelDecided()) InGameOptionPopup::Instance()->ShowPopup();
  });
  if (AdManager::Instance()->IsBeingWatched() || !CloseThen(goBack)) return;
  isContinueButtonClick = true;
  Report(CLICK_INFO::Click_Continue_Button);
}

void QuestContinuePopup::ContinueGamePlay() {
  // A tap while the popup is still moving must not spend coins.
  if (isTween) return;
  Report(CLICK_INFO::Click_Continue_Button);
  const Action goShopping(this, [this] {
    // The shop's facts are set before the popup makes way for it, so that they are there when it
    // opens.
    PackageCoinShop::Instance()->setAppEventPayload(
        GamePlay::ShoppingFacts("Quest Continue Popup"));
    StepAsideFor(Id::POPUP_COINSHOP);
  });
  // Both outcomes are handed over: Close1 closes the popup and plays on, while goShopping leads to
  // the coin shop.
  BuyMovePack(*this, {this, &QuestContinuePopup::Close1}, goShopping);
}

void QuestContinuePopup::Close1() {
  CloseAndPlayOn({MoveManager::Instance(), &MoveManager::Add5MoveCount});
}

void QuestContinuePopup::CloseAndPlayOn(const Action& addMoves) {
  // Captures a copy of addMoves, since the callback runs after this call has returned. The moves
  // are added only once the popup has closed and the level's music is back.
  const Action closed(this, [addMoves] {
    Report(CLICK_INFO::Success_Use_Coin);
    AudioManager::PlayBGM(GamePlay::LevelMusic(), true);
    addMoves();
  });
  CloseThen(closed, {.blocker = Blocker::Hide});
}

void QuestContinuePopup::OfferVideo() {
  loadWait.Cancel();
  // The exchange sets the flag and returns what it was, so only the first offer switches the
  // button on; while the flag stays set, a later warning gets no video.
  if (!std::exchange(GamePlay::Instance()->isShow3AdB, true)) AdContinueButton->SetActive(true);
}

void QuestContinuePopup::ClickAndShowAd() {
  AdManager::Instance()->Watch({}, {this, [this](bool isWatched) {
                                      // The popup may have been overtaken and closed during the
                                      // video, and then there is nothing to add moves to.
                                      if (isWatched && IsOpen()) StartRoutine(PayForVideo());
                                    }});
}

// Moves can be added only to a board that has come to rest.
Routine QuestContinuePopup::PayForVideo() {
  while (!HasRunOutOfMoves()) co_await NextFrame();
  CloseAndPlayOn({MoveManager::Instance(), &MoveManager::Add3MoveCount});
}
