// What shows, locks or marks the button of each feature, and what a tap on it does.
#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "engine/timer.h"
#include "features/events/mission/stm_manger.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "lobby/feature_button.h"
#include "lobby/lobby.h"
#include "lobby/meta_contents_manager.h"
#include "lobby/spotlight.h"
#include "net/network_manager.h"
#include "platform/configuration.h"
#include "platform/device.h"
#include "ui/popup_define.h"
#include "ui/popup_layer.h"
#include "ui/popup_manager.h"

namespace {

using Id = POPUP_DEFINE;

constexpr float kBunnySeconds = 5;

// The pointer is dereferenced unchecked, so the player's data must have arrived before this is
// called.
UserInfo_Jons& Player() { return *NetworkManager::userInfo(); }

}  // namespace

// The argument is the reverse of the button's own flag: true opens the button, false locks it and
// passes the unlock level along.
void Lobby::SetQuestButton(bool isActive) { QuestButton->SetLocked(!isActive, kQuestUnlockLevel); }

void Lobby::BunnyAniMation() {
  BunnyAniObject->SetActive(true);
  After(this, kBunnySeconds, [this] { BunnyAniObject->SetActive(false); });
}

// ---- Offers ----

void Lobby::InitOptimoveTargeting() {
  OptimoveTargeting::Manager& offer = MetaContentsManager::Instance()->optimoveManager;
  // The exchange sets the session flag and returns its old value, so the first call goes on to
  // show the offer and later calls stop here while the flag stays set. If the offer has already
  // been shown, the left side ends the test and the session flag is not touched.
  if (offer.IsPopupShowed() || std::exchange(offer.IsPopupShowedOnSessionStart, true)) return;
  offer.ShowPopup();
}

// ---- Timed events ----

void Lobby::InitSTM() {
  stmManager = MetaContentsManager::Instance()->stmManager;
  LogInfo("[STM] INIT");
  stmManager->Init();
  stmManager->OnRemainTimeChange.Add(this, &Lobby::RemainDailyTimeCal);
  // The subscription only reports changes, so the button gets its first time by hand, after Init.
  RemainDailyTimeCal(stmManager->RemainTime());
  // The mission rests while the treasure map is shown.
  Watch(
      this, [] { return Globals().isTreasureMap; },
      [this](bool isTreasureMap) {
        // Only the way back from the treasure map needs work: the manager is initialised again
        // when the flag is false.
        if (!isTreasureMap) stmManager->Init();
      });
}

void Lobby::InitOneClear() {
  OneClearBoosterInfo& event = *Globals().oneClearInfo;
  // The event is captured by reference, so it has to outlive these subscriptions. A value of false
  // leaves the button as it is, which is hidden after the layout is built.
  event.initalized.Subscribe(this, [this, &event](bool isReady) {
    if (isReady) uiOneTry->SetShown(event.IsEventOn());
  });
  event.OnEventFinish.Add(this, &Lobby::OnOneClearEventFinished);
  event.remainTime.Subscribe(uiOneTry, &FeatureButton::ShowTime);
  // The new level is not taken from the notice. The lock is asked of the event again, and
  // SetOncClearButtonLock reads the level itself.
  event.startLevel.Subscribe(this, [this, &event] { SetOncClearButtonLock(event.IsLocked()); });
}

void Lobby::SetOncClearButtonLock(bool bLocked) {
  uiOneTry->SetLocked(bLocked, Globals().oneClearInfo->startLevel.Get());
}

void Lobby::OnOneClearEventFinished() { uiOneTry->SetShown(false); }

// ---- The gacha and costumes ----

void Lobby::CheckGachaStatus() {
  // OnFrame calls this every frame, so the button appears by itself once both answers are in, and
  // goes if either flag drops.
  gachaButton->SetShown(Globals().isSuccessGachaNetwork && Globals().isResonseWelcomebackOver7days);
  // A remaining time of 1 leaves the button unmarked, 0 or less marks it.
  gachaButton->SetMarked(NetworkManager::Instance()->freeGachaRemaintime < 1);
}

void Lobby::SetActiveGachaTutorial(bool bActive) {
  if (!bActive) return gachaSpotlight->Hide();
  // Only a tap on the button ends the tutorial, so it cannot start without the button.
  CheckGachaStatus();
  // Leaving here changes neither the lesson count nor the popup state, so a later call can still
  // start the tutorial.
  if (!gachaButton->node->IsActive()) return;
  gachaSpotlight->Show();
  LocalDataManager::SetGachaLessonCount();
  PopupLayer::ShowBlocker(false);
  // ClickGachButton looks for this state to tell the tutorial's tap from an ordinary one.
  Id::POPUP_STATE() = Id::POPUP_GACHA_TUTORIAL;
}

bool Lobby::IsActiveGachaTutorial() const { return gachaSpotlight->IsShown(); }

void Lobby::ClickGachButton() {
  if (Id::POPUP_STATE() == Id::POPUP_GACHA_TUTORIAL) {
    // The tutorial's state is cleared before the dialog is queued, and AddFirst puts it ahead of
    // those already waiting. An ordinary tap uses Add instead.
    Id::POPUP_STATE() = 0;
    Id::AddFirst(Id::POPUP_GACHA);
  } else {
    Globals().isFirstSessionShowGachaPopup = false;
    Id::Add(Id::POPUP_GACHA);
  }
}

void Lobby::CheckClosetStatus() { closetButton->SetMarked(Globals().isNewCloseGet); }
void Lobby::ClickCostumeButton() { Id::Add(Id::POPUP_COSTUME); }

// ---- The fan page ----

void Lobby::CheckFanPage() {
  // The tests run from left to right, so the player's data is read only when there is a page to
  // open and a connection. A level equal to the limit is enough.
  const bool isOffered = !Service<Configuration>().socialPageUrl.empty() &&
                         !NetworkManager::IsOffLine() &&
                         Player().game_level >= Globals().fanPageButtonLevel &&
                         LocalDataManager::GetFanPageClickInfo() == 0;
  FanPageButtonObject->SetShown(isOffered);
  // Each call that offers the button sends a report, so this does not belong among the checks made
  // every frame.
  if (isOffered) FacebookManager::FanPageAppEvent("0. Lobby Opened Like Button Actived");
}

void Lobby::OnClickFanPageButton() {
  FacebookManager::FanPageAppEvent("1. Like Button Click");
  LocalDataManager::SetFanPageClickInfo();
  FanPageButtonObject->SetShown(false);
  Service<Device>().OpenURL(Service<Configuration>().socialPageUrl);
}
