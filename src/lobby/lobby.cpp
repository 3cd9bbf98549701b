/*
 * Builds the lobby scene and runs its start-up. OnCreate makes the layout and listens for counters
 * being lifted above popups. OnStart then goes once through a fixed order: it clears what the last
 * level left, starts the features, queues the dialogs that are due, shows the right map and
 * finally marks the start as complete. Much of the state passes through the global data, so
 * several steps depend on flags that an earlier one has set or deliberately left alone.
 */
#include "lobby/lobby.h"

#include "analytics/app_event_info.h"
#include "analytics/facebook_manager.h"
#include "analytics/initial_launch_funnel_manager.h"
#include "analytics/performance_checker.h"
#include "core/do_sequencer.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "core/version_qf.h"
#include "engine/draw/text.h"
#include "engine/draw/upcoming.h"
#include "engine/scene.h"
#include "engine/timer.h"
#include "features/ads/ad_manager.h"
#include "features/ads/cross_promotion/cross_promotion_manager.h"
#include "features/quests/treasure/treasurebox_manager.h"
#include "features/services/coppa_gdpr_checker.h"
#include "features/social/inbox/message_fetcher.h"
#include "features/store/in_app_manager.h"
#include "features/store/offers/event_sale/event_sale_complete_popup.h"
#include "features/store/offers/event_sale/event_sale_manager.h"
#include "lobby/map/map_layout.h"
#include "lobby/map/stage_manager.h"
#include "lobby/meta_contents_manager.h"
#include "lobby/mini_map.h"
#include "net/network_manager.h"
#include "net/server_wait.h"
#include "ui/audio_manager.h"
#include "ui/popup_define.h"
#include "ui/popup_layer.h"
#include "ui/popup_manager.h"
#include "ui/sound_common.h"

namespace {

// This level still counts as a newcomer's.
constexpr int kLastLevelOfANewcomer = 4;
constexpr float kSecondsBeforeQuit = 3;

// Each of these happens once; whichever side has not heard of it yet is told.
void SyncLocalFlagData() {
  NetworkManager& network = *NetworkManager::Instance();

  // Both sides are read before either is written. If only this device knows of the gift, just the
  // server is told, and the other way round; if they agree, nothing is written.
  const bool lifeHere = LocalDataManager::GetFirstZeroLifeEarned();
  const bool lifeThere = network.IsEarnFreeLifeForFirstZeroLife();
  if (lifeThere && !lifeHere) LocalDataManager::SetFirstZeroLifeEarned();
  if (lifeHere && !lifeThere) network.SetEarnFreeLifeForFirstZeroLife();

  const bool moveHere = LocalDataManager::GetFirstFreeMoveEarned();
  const bool moveThere = network.IsEarnFreeMoveForFirstFail();
  LogInfo("[ONCE_MOVE] Local :{}  Server:{}", moveHere, moveThere);
  if (moveThere && !moveHere) LocalDataManager::SetFirstFreeMoveEarned();
  if (moveHere && !moveThere) network.SetEarnFreeMoveForFirstFail();

  const int tutorialHere = LocalDataManager::GetDailyTutorial();
  const bool tutorialThere = network.IsShowDulcieDailyMissionTutorial();
  LogInfo("[DULCIE_DAILY] Local :{}  Server:{}", tutorialHere, tutorialThere);
  // The local mark is a number, and only 1 counts as seen. Any other value gives way to a yes from
  // the server.
  if (tutorialThere && tutorialHere != 1) LocalDataManager::SetDailyTutorial();
  if (tutorialHere == 1 && !tutorialThere) network.SetShowDulcieDailyMissionTutorial();
}

// Counts which of the day's runs this is.
void InitPopupManagement() {
  // The flag lives in the global state, so coming back to the lobby during the same run does not
  // count again.
  if (std::exchange(Globals().popupSessionChecked, true)) return;
  const int day = LocalDataManager::GetRegSinceAgo();
  const bool isNewDay = day != LocalDataManager::GetLastPlayDay();
  if (isNewDay) LocalDataManager::SetLastPlayDay(day);
  // After a run numbered 2, the next run on the same day is 3, and the first one on another day is
  // 1 again.
  Globals().popupSession = isNewDay ? 1 : LocalDataManager::GetTodayLastSessionNumber() + 1;
  LocalDataManager::SetTodayLastSessionNumber(Globals().popupSession);
}

void ReportArrival() {
  // Reading the flag also clears it, so the event is not sent again on a later visit in this run.
  if (std::exchange(InitialLaunchFunnelManager::isFirstLobby(), false)) {
    InitialLaunchFunnelManager::SendAppEvent("08. First Time Player Entered Lobby");
  }
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  if (player.game_level <= kLastLevelOfANewcomer) FacebookManager::SendAppEventOFFBRUID();

  const FacebookManager& social = *FacebookManager::Instance();
  const int day = player.reg_since_ago;
  if (day == 0 && !social.isFirstAppEvent) social.AppsFlyerRetentionEvent("br_retention_d0");
  if (day == 1) social.AppsFlyerRetentionEvent("br_retention_d1");
  if (day == 2) social.AppsFlyerRetentionEvent("br_retention_d2");
  // Reaches one day further than the retention events above: on day 3 a logged-in player still
  // sends this one.
  if (day <= 3 && social.isFBLogin) social.AppsFlyerRetentionEvent("af_login");
}

// Leaves isClearLevel and isTreauseLevel alone, because ReachedLevel and ShowStartingMap still
// need them later in the start-up.
void ForgetLastLevel() {
  GameGlobalData& globals = Globals();
  globals.SetHardLevelLoaderType(HardLevelLoaderType::NONE);
  globals.ShowQuitInterstitial = globals.ShowCloseInterstitial = false;
  globals.crystalAccess = GameGlobalData::CrystalAccess::NONE;
  globals.leagueJoinComplete = false;
}

void RequestGachaState() {
  if (Lobby::ReachedLevel() < Globals().gacha_start_level) {
    // Below the starting level no request goes out, so the completion flag is set here and not by
    // an answer.
    Globals().isCompleteGachaNetwork = true;
  } else if (!Globals().isSuccessGachaNetwork) {
    NetworkManager::Instance()->GetGatchStatus();
  }
}

}  // namespace

void BuildLobbyScene(Scene& scene) {
  Node& lobby = scene.interface.AddChild("Lobby");
  lobby.fillsParent = true;
  // MainMapObject has to exist as soon as Add returns. The level map becomes its child, so hiding
  // that object in ActiveTreasureMap hides the level map too.
  Node& mainMap = lobby.Add<Lobby>().MainMapObject->AddChild("LevelMap");
  mainMap.fillsParent = true;
  mainMap.Add<StageManager>();
  // What fills the screen on the way into a level.
  for (const char* sprite :
       {"loading/wallpaper@blue", "loading/wallpaper@purple", "IngameBG/Bg_Stage001"}) {
    Upcoming::AddTo(scene.backdrop, sprite);
  }
}

int Lobby::ReachedLevel() {
  // A level just won counts even if the player's record has not caught up: with 20 in the record,
  // 20 on the map and isClearLevel set, the answer is 21. Once the record says 21, the larger
  // value is still 21.
  return std::max(NetworkManager::userInfo()->game_level,
                  LevelOnMap() + (Globals().isClearLevel ? 1 : 0));
}

void Lobby::OnCreate() {
  doSequencer = node->GetOrAdd<DoSequencer>();
  Globals().CURRENT_SCENE = GameGlobalData::LOBBY_SCENE;
  Globals().CheckingLeagueReward = false;
  PerformanceChecker::SendAppEvent(PerformanceChecker::EnterBy());
  BuildLayout();
  node->Add<MessageFetcher>();
  PopupLayer::Instance()->OnLiftChange.Add(this, [this](LiftedCounters lifted) {
    // Each change starts from the lowered state, so nothing stays raised from the change before.
    // Lives are raised only together with the coins; lifted lives alone raise nothing. The medals
    // are set independently.
    SetTopUIDepth(kLowerCoins);
    if (lifted.coins) SetTopUIDepth(lifted.lives ? kRaiseCoins : kRaiseCoinsOnly);
    SetTopUIDepth(lifted.medals ? kRaiseMedals : kLowerMedals);
  });
}

// One pass that waits for nothing: the answers of the server open the start-up gate later.
void Lobby::OnStart() {
  // The steps below read the player's record. Without it the component switches itself off and
  // LobbyStartComplete is not set here.
  if (!NetworkManager::userInfo()) return SetEnabled(false);
  const GameGlobalData& globals = Globals();
  ForgetLastLevel();
  InitPopupManagement();
  StartFeatures();
  ReportArrival();

  const bool isDevelopment = Version_QF::Instance()->isDevVersion;
  devLabel->node->SetActive(isDevelopment && globals.isCheat);
  cheatPanel->SetActive(isDevelopment && globals.isCheat);
  devLabel->text = "Dev Version : " + NetworkManager::Instance()->mapVersionStr;
  SetTopUI();

  ShowSendHeartPopup();
  ShowFBInducementPopup();
  Set3QuestsComplete();
  CheckReviewPopup();
  ShowFacebookLoginSuccessPopup();
  map->Initialize();
  ShowStartingMap();
  CheckTresureButton();
  CheckOffers();
  // Covers an update that is ready. One that exists but is not yet prepared leads to a version
  // request in StartFeatures instead, and a cancelled one brings no dialog.
  if (globals.updateExist && globals.updatePrepared && !globals.updateUserCanceled) {
    POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_FORCEUPDATE);
  }
  CheckTeamTutorial();
  CheckNotice();
  // Set last, so that true means the whole pass has run.
  LobbyStartComplete = true;
}

void Lobby::StartFeatures() {
  const GameGlobalData& globals = Globals();
  if (!InAppManager::Instance()->IsReady() && !NetworkManager::IsOffLine()) {
    InAppManager::Instance()->Initialize();
  }
  // Loading gives up after a few failures, and the network may be back by now.
  if (!AdManager::Instance()->IsAdLoaded()) AdManager::Instance()->RequestRewardBasedVideo();
  CrossPromotionManager::Instance()->CheckStudioCrossPromotion();
  // Emptied ahead of the Init and Check calls below, so that clearing it cannot drop anything they
  // put in.
  FirstShowPopupList.clear();
  SyncLocalFlagData();
  CoppaGDPRChecker::Instance()->SyncToServer();
  InitOptimoveTargeting();
  InitSTM();
  InitPiggyBank();
  EventSaleManager::Instance()->StartUp();
  CheckEventSale();
  CheckWelcomebackEvent();
  CheckWelcomeBackOver7Days();
  RequestGachaState();
  InitOneClear();
  InitNotice();
  CheckFanPage();
  if (globals.updateExist && !globals.updatePrepared) {
    NetworkManager::Instance()->SendCheckVersionOnly();
  }
  InitCrossPromotion();
  CatchUpReviewState();
  InitLeague();
  CheckOneClearOneDay();
  SetQuestButton(IsQuestActive());
}

void Lobby::ShowStartingMap() {
  const bool isTreasure = Globals().isTreauseLevel;
  AppEventInfo::timeSpent().SetWhere(TimeSpent::WHERE::Lobby);
  // Has to be set before PlayMapMusic, which picks the music by this flag and not by the map that
  // is visible.
  Globals().isTreasureMap = isTreasure;
  UpdatePiggBankUI();
  ActiveTreasureMap(isTreasure);
  if (isTreasure) TreasureboxManager::Instance()->SetTreasureStage();
  SetUITreasure(isTreasure);
  PlayMapMusic();
  // A level just cleared, or a start on the treasure map, skips this check.
  if (!isTreasure && !Globals().isClearLevel) CheckCompleteQuestForLobby();
}

void Lobby::CheckOffers() {
  OptimoveTargeting::Manager& targeting = MetaContentsManager::Instance()->optimoveManager;
  if (targeting.IsPlayCountReachToShowPopup()) {
    targeting.ResetPlayCount();
    RoutePopup(POPUP_DEFINE::POPUP_OPTIMOVE_TARGETING);
  }

  EventSaleManager& sale = *EventSaleManager::Instance();
  // The first case that holds wins: a reward still owed, then no running sale, which leaves room
  // for the starter pack, then the sale's first showing, then its play count. The targeting offer
  // above is separate and can come in addition.
  if (sale.NeedToReward()) {
    EventSaleCompletePopup::Instance()->ShowPopup();
  } else if (!sale.IsEventOn()) {
    // Testing the flag also sets it. The first pass during a sale finds false and routes the
    // dialog; later passes find true and fall through to the play count.
    ShowStarterPackPopup();
  } else if (!std::exchange(sale.isShowThisSession, true)) {
    RoutePopup(POPUP_DEFINE::POPUP_EVENT_SALE);
  } else if (sale.IsPlayCountReachToShowPopup()) {
    // Counting begins anew, or the following visit would find the count still reached.
    sale.ResetPlayCount();
    RoutePopup(POPUP_DEFINE::POPUP_EVENT_SALE);
  }
}

const char* Lobby::MainMusic() {
  // Any index other than 0 gives the second tune.
  return Globals().lobbyBGMIDX == 0 ? SoundCommon::LOBBY_BGM : SoundCommon::LOBBY_BGM_2;
}

void Lobby::PlayMapMusic() const {
  AudioManager::PlayBGM(Globals().isTreasureMap ? SoundCommon::LOBBY_BGM_TREASURE : MainMusic(),
                        true);
}

void Lobby::ActiveTreasureMap(bool bActive) {
  // The two objects always get opposite states, so one map is shown at a time. LoadingPopup reads
  // the state of this one to decide which way to switch.
  TreasureMapObject->SetActive(bActive);
  MainMapObject->SetActive(!bActive);
}

// Not even a level that was about to load keeps the game from ending.
void Lobby::StartQuit() {
  // The lambda captures the wait by value, so a copy lives on with the timer after this method has
  // returned. The delay runs in real time, so it does not depend on the game's own clock.
  const ServerWait untilTheEnd = ServerWait::BehindDialogs();
  AfterRealTime(WholeRun(), kSecondsBeforeQuit, [untilTheEnd] { RequestQuit(); });
}
