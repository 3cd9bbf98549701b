// Opening, Play and closing. The boosters, their tutorial and the videos are in
// level_info_boosters.cpp.
#include "lobby/levelstart/level_info_popup.h"

#include "analytics/facebook_manager.h"
#include "analytics/initial_launch_funnel_manager.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "features/events/mission/daily_mission_popup.h"
#include "features/events/mission/stm_manger.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/social/ranking/scroll_friend_rank_view.h"
#include "features/store/lives/free_life_popup.h"
#include "features/store/lives/life_manager.h"
#include "lobby/levelstart/loading_popup.h"
#include "lobby/levelstart/ui_level_info.h"
#include "lobby/levelstart/ui_level_info_booster.h"
#include "lobby/lobby.h"
#include "lobby/meta_contents_manager.h"
#include "net/network_manager.h"
#include "puzzle/board/data_parsing_manager.h"
#include "puzzle/dialogs/in_game_loading_popup.h"
#include "puzzle/level/hard_level_manager.h"

namespace {

constexpr float kLiftOverFriends = 36;

using CrystalAccess = GameGlobalData::CrystalAccess;
using GameUtils::IsLobbyScene;

// Reports only during a first run, and only for levels 5 to 20, both included.
void ReportFirstRunPlay() {
  constexpr int kFirstLevel = 5, kLastLevel = 20;
  const int level = Globals().NowPlayLevel;
  if (!FacebookManager::Instance()->isFirstAppEvent || level < kFirstLevel || level > kLastLevel) {
    return;
  }
  InitialLaunchFunnelManager::SendAppEvent(
      fmt::format("{}-0. Level {} : Play Button Clicked",
                  InitialLaunchFunnelManager::StepPrefix(level), level));
}

void ReportSpentBoosters() {
  const GameGlobalData& state = Globals();
  // Relies on isChallenge, which both play buttons set before they call StartLevel.
  const char* when = state.isChallenge ? "CRYSTAL_TROPHY_CHALLENGE" : "GOLD_TROPHY_CHALLENGE";
  for (const int iid : {ItemId::kUfo, ItemId::kTurtle, ItemId::kThreeMoves}) {
    if (StartBooster::Find(iid)->Chosen())
      FacebookManager::SendAppEventItemSpend(state.NowPlayLevel, when, iid);
  }
}

}  // namespace

void LevelInfoPopup::Build() {
  // Comes first, because the content, the hat, the tutorial layer and the slots are all reached
  // through it.
  uiLevelInfo = node->Add<UILevelInfo>();
  Panel({}, Hue::Blue,
        uiLevelInfo->Content({.onPlay = &LevelInfoPopup::OnPlayClick,
                              .onPlayChallenge = &LevelInfoPopup::OnChallengeClick,
                              .onWatchVideo = &LevelInfoPopup::OnShowAdButtonClick}),
        {.onClose = &LevelInfoPopup::OnCloseClick})
      .With(uiLevelInfo->Hat());
  friendRankView = ScrollFriendRankView::AddTo(*this, kLiftOverFriends);
  uiLevelInfo->AddTutorialLayer(*Switch);
  ConnectSlots();
}

// The queue passes no level, so the dialog returns with the one in NowPlayLevel.
void LevelInfoPopup::ShowFromQueue(int /*popupID*/) { ShowPopup(Globals().NowPlayLevel); }

void LevelInfoPopup::ShowPopup(int level) {
  // isTween is tested first: YieldToGiftMission uses up its flags, and a call that is turned away
  // anyway must not cost the player the gift.
  if (isTween || YieldToGiftMission()) return;
  GameGlobalData& state = Globals();
  state.autoLevelStartPopup = false;
  // With a GameMaxLevel of 500, asking for 501 opens 500, and NowPlayLevel follows so that both
  // agree. In the play scene the level is taken as it comes.
  if (IsLobbyScene() && level > state.GameMaxLevel) level = state.NowPlayLevel = state.GameMaxLevel;
  // InitPopup works from nowLevel, so it is set before Open.
  nowLevel = level;
  Open();
}

// True means that something else was shown and this dialog must not open. Each flag is cleared as
// it is used, so the next attempt gets past it.
bool LevelInfoPopup::YieldToGiftMission() {
  const Ref<STMManger> mission = MetaContentsManager::Instance()->stmManager;
  if (!mission) return false;
  // Its boxes land on the main map, so they wait while the treasure map is shown.
  const bool isOnMainMap = Lobby::Existing() && !Globals().isTreasureMap;
  // On the treasure map the && stops before the exchange, and the flag keeps for later.
  if (isOnMainMap && std::exchange(mission->isShowFX, false)) {
    Lobby::Existing()->ShowSTMFX();
    return true;
  }
  if (!std::exchange(mission->isShowOneDaySTMPopup, false)) return false;
  // Queues this dialog again, since the mission popup takes its turn.
  POPUP_DEFINE::Add(popupID);
  DailyMissionPopup::Instance()->ShowPopup();
  return true;
}

void LevelInfoPopup::InitPopup() {
  // Kept for LoadLevel, which picks the loader by it after the dialog has closed.
  isHardLevel = HardLevelManager::Instance()->IsHardLevel(nowLevel);
  taughtItem = 0;
  titleText->text = Tr("Popup_Title_Level_Info", nowLevel);
  SetPanelHue(isHardLevel ? Hue::Red : Hue::Blue);
  Lift({.coins = true, .lives = true});
  uiLevelInfo->SetActiveTutorial(false);
  uiLevelInfo->StopPlayButtonAnim();
  uiLevelInfo->SetChallengeMode(false, isHardLevel);
  InitAdSlot();
  for (const auto& slot : uiLevelInfo->slots) slot->Reset();
  InitGoal(nowLevel);
  friendRankView->SetLevel(nowLevel);
  // Must stay last: a tutorial sets taughtItem, its slot, the lift and the layer, all of which the
  // lines above reset.
  IsLobbyScene() ? CheckTutorial() : uiLevelInfo->DropLostHat();
}

void LevelInfoPopup::InitGoal(int level) {
  // Fresh goals may still be on their way for a level that the player has looked at before.
  if (level != nowLevel) return;
  // Emptied first, so a level without a record shows no goals instead of those of the level
  // before.
  uiLevelInfo->SetGoals({});
  if (const GameInfo_Json* record = GameDataManager::FindLevel(level)) {
    uiLevelInfo->SetGoals(DataParsingManager::ConvertCollectObjectString(record->collect_data));
  }
}

void LevelInfoPopup::OnOpened() {
  if (IsLobbyScene()) {
    const OneClearBoosterInfo& event = *Globals().oneClearInfo;
    // The hat needs a step of at least 1 as well as a valid level and a running event. If one is
    // missing, the Play button is animated instead.
    const bool wearsHat = event.step.Get() >= 1 && event.IsVaildLevel() && event.IsAvailable();
    wearsHat ? uiLevelInfo->SetOneClearBooster() : uiLevelInfo->PlayPlayButtonAnim();
  }
  if (const HardLevelInfo* hardLevel = HardLevelManager::Instance()->GetHardLevelInfo(nowLevel)) {
    // Marks nothing if the dialog has no slot for the recommended item.
    if (UILevelInfoBooster* slot = uiLevelInfo->SlotOf(hardLevel->best_iid)) slot->ShowAsBestItem();
  }
}

// Clears what an earlier challenge left in the globals. This has to precede StartLevel, whose
// report reads isChallenge.
void LevelInfoPopup::OnPlayClick() {
  GameGlobalData& state = Globals();
  state.isChallenge = false;
  state.showCrystalEarn = false;
  state.crystalAccess = CrystalAccess::NONE;
  StartLevel();
}

// Settles by which way the player came to the challenge. access is a reference, so each assignment
// goes straight into the globals.
void LevelInfoPopup::OnChallengeClick() {
  GameGlobalData& state = Globals();
  CrystalAccess& access = state.crystalAccess;
  if (!IsLobbyScene()) {
    // Reads isChallenge as the last game left it, so it must run before the flag is set below.
    // After a plain game the access becomes CHALLENGE; after a challenge it is kept, and NONE
    // turns into ETC.
    if (!state.isChallenge) access = CrystalAccess::CHALLENGE;
    if (access == CrystalAccess::NONE) access = CrystalAccess::ETC;
  } else if (access == CrystalAccess::NONE) {
    access = CrystalAccess::LOBBY;
  } else if (access == CrystalAccess::CONTEST) {
    // The stage is good for one tap, as the exchange resets it to -1. If the contest pointed to
    // stage 7 and the level lies in stage 8, the access becomes LOBBY.
    const int contestStage = std::exchange(state.crystalMiniMapStage, -1);
    if (contestStage != GameUtils::LevelToStage(state.NowPlayLevel)) access = CrystalAccess::LOBBY;
  }
  state.isChallenge = true;
  state.showCrystalEarn = false;
  StartLevel();
}

void LevelInfoPopup::StartLevel() {
  // Stops a second tap while the dialog moves or once it has closed.
  if (isTween || !IsOpen()) return;
  // Leaves before any report, so a tap without a life is not counted as a start.
  if (!LifeManager::Instance()->HasLifeToPlay()) return OfferLives();
  // Has to run before the loop below, as it skips boosters whose Recommended is false.
  ReportRecommendation();
  for (const StartBooster& booster : StartBooster::kAll) booster.Recommended() = false;
  if (IsLobbyScene()) ReportFirstRunPlay();
  ReportSpentBoosters();
  // CloseThen and not Close, which would drop the boosters just chosen for this level.
  CloseThen({this, &LevelInfoPopup::LoadLevel}, {.blocker = Blocker::Keep});
}

// A player who has had the free refill is sent to the life shop, any other to the free life popup.
// This dialog is queued as well, so that it can come back.
void LevelInfoPopup::OfferLives() {
  const bool hasHadRefill = NetworkManager::Instance()->IsEarnFreeLifeForFirstZeroLife();
  if (hasHadRefill) {
    Globals().lifeshopBecauseNoLife = true;
  } else if (!IsLobbyScene()) {
    FreeLifePopup::Instance()->lifeLocation = FreeLifePopup::kAtLevelStart;
  }
  POPUP_DEFINE::Add(popupID);
  POPUP_DEFINE::Add(hasHadRefill ? POPUP_DEFINE::POPUP_LIFESHOP : POPUP_DEFINE::POPUP_FREELIFE);
  FacebookManager::SendAppEventFirstZeroLife();
  // In the play scene Close would bring up the loading popup that leads out, so Close2 is used. In
  // the lobby the chosen boosters are dropped.
  IsLobbyScene() ? Close() : Close2();
}

void LevelInfoPopup::LoadLevel() {
  Globals().SetHardLevelLoaderType(isHardLevel ? HardLevelLoaderType::ENTERING
                                               : HardLevelLoaderType::NONE);
  // Taken only here, once the dialog has closed, so a start that was turned away costs no life.
  LifeManager::Instance()->RemoveOneLife();
  if (IsLobbyScene()) {
    Globals().isTreauseLevel = false;
    LoadingPopup::Instance()->ShowPopup(false, false);
  } else {
    // The first flag asks for a restart; Close passes false there to leave the scene.
    InGameLoadingPopup::Instance()->ShowPopup(true, false, false);
  }
}

void LevelInfoPopup::OnCloseClick() {
  CrystalAccess& access = Globals().crystalAccess;
  // OnChallengeClick replaces only NONE and CONTEST in the lobby, so a QUEST left standing would
  // be credited to a later challenge.
  if (IsLobbyScene() && access == CrystalAccess::QUEST) access = CrystalAccess::NONE;
  Close();
}

void LevelInfoPopup::OnBackKey() {
  // While the tutorial layer is up the key does nothing; tapping the taught booster takes the
  // layer away.
  if (!uiLevelInfo->IsActiveTutorial()) Close();
}

void LevelInfoPopup::Close() {
  const auto leave = [] {
    if (!IsLobbyScene()) InGameLoadingPopup::Instance()->ShowPopup(false, false, false);
  };
  // If the dialog does not close now, the chosen boosters must stay.
  if (!CloseThen({this, leave})) return;
  for (const StartBooster& booster : StartBooster::kAll) {
    // Recommended goes too, or the next start would report a recommendation from this visit.
    booster.Chosen() = booster.Recommended() = false;
  }
}

void LevelInfoPopup::OnClosed() { friendRankView->OnClose(); }
