// The scene between levels: the map, the top bar and the buttons of every feature. It decides which
// dialogs greet the player and in which order, and opens the queued ones one at a time.
//
// The declarations are grouped by topic, and each topic has one source file.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/singleton.h"
#include "engine/callback.h"
#include "ui/widgets/tap_guard.h"

class CounterGlow;
class DoSequencer;
class FeatureButton;
class MiniMap;
class PiggyBankManager;
class Scene;
class Spotlight;
class STMManger;
class Text;
class UIPiggyBank;
class Widget;

namespace AWSChallenge {
enum class MOMENT_TYPE;
}

void BuildLobbyScene(Scene& scene);

class Lobby final : public Singleton<Lobby>, public TapGuard {
 public:
  // ---- A visit: lobby.cpp ----

  // The player's level, counting the one that the map is about to open after a clear.
  static int ReachedLevel();
  // The one of the two tracks that was drawn for this run.
  static const char* MainMusic();
  void ActiveTreasureMap(bool bActive);
  static void StartQuit();

  bool LobbyStartComplete = false;
  int toDoChatMsg = 7;  // A TEAM_CHAT_MSG_TYPE; 7 is none.
  Ref<STMManger> stmManager;
  Ref<PiggyBankManager> piggyBank;
  Ref<DoSequencer> doSequencer;

  // ---- What is on the screen: lobby_layout.cpp ----

  Ref<Node> MainMapObject, TreasureMapObject;  // Screen-sized; one of them shows.
  Ref<Node> botUI, tBoxUIObject;               // The bottom bars of the two maps.
  Ref<Node> leftButtons, rightButtons;
  Ref<MiniMap> map;

  Ref<Node> LifeUI, CoinUI, HonorUI;
  Ref<Node> heartIcon, coinIcon, medalIcon;  // Where earned goods fly to.
  Ref<Text> textLifeCount, textLifeTime, textCoin, textHonor;
  Ref<Node> infiniteLifeObj, medalBuffObj, SaleTimeObj;
  Ref<Text> medalBufftimeText, SaleTimeText, TboxUITimeText;

  Ref<FeatureButton> QuestButton, TreasureButtonObject, leagueButton, dailyButton, piggyButton;
  Ref<FeatureButton> gachaButton, closetButton, uiSaleBtn, uiOneTry, challengeButton;
  Ref<FeatureButton> noticeButton, FanPageButtonObject, CrossButtonObj;
  Ref<FeatureButton> mapButton, messageButton, rankingButton, teamButton;
  Ref<Spotlight> gachaSpotlight, teamSpotlight;
  Ref<Node> BunnyAniObject;
  Ref<Text> devLabel;
  Ref<Node> cheatPanel;

  // ---- The order of dialogs: lobby_popup_order.cpp ----

  // Queues a dialog, or keeps it for the start-up order while that is still to come.
  void RoutePopup(int popupID);
  void CheckLeaguePopup(int popupID, bool isImediatlyShow);
  bool IsReadyForStartUpPopupSequence() const;
  void StartLevelEndPopupSequence();
  bool CanProceedEndPopupSequence() const;

  std::vector<int> FirstShowPopupList;
  // Either one holds the queue.
  bool waitUpdatePopups = false;
  bool isTutorialTeam = false;

  // ---- Which dialogs are due: lobby_checks.cpp ----

  void CheckQuestPopup();
  bool IsQuestActive() const;
  void Set3QuestsComplete();
  void ShowBunnyQuestPopup();
  void CheckReviewPopup();
  void CheckSharePopup();
  void CheckTbox();
  void CheckCoinSaleForLobby();
  void CheckGachaTutorial();
  void OnGetWelcomebackOver7DaysInfo();
  void FailGetWelcombackOver7DaysInfo();

  // ---- The top bar: lobby_top_bar.cpp ----

  void SetTopUI();
  void UpdateCoinUI();
  void UpdateMessageCount();
  static bool IsAcceptedGDPR();
  static void SaveAceptedPP();
  void RemainSaleTimeCal(int seconds);
  void RemainTBoxTimeCal(int seconds);
  void RemainLeagueTimeCal(int seconds);
  void RemainDailyTimeCal(int seconds);

  // What SetTopUIDepth takes: a dialog lifts a counter above itself and puts it back.
  static constexpr int kRaiseCoins = 0, kLowerCoins = 1, kRaiseMedals = 3, kLowerMedals = 4,
                       kRaiseCoinsForLeague = 5, kRaiseCoinsOnly = 6;
  void SetTopUIDepth(int idx);

  void HeartAlphaInEffect(float toAlpha);
  void CoinAlphaInEffect(float toAlpha);
  void MedalAlphaInEffect(float toAlpha);
  void HeartAlphaOutEffect();
  void CoinAlphaOutEffect();
  void MedalAlphaOutEffect();

  // ---- The buttons that open a dialog: lobby_openers.cpp ----

  // True while the map or a dialog is in motion, when the lobby's buttons ignore taps.
  static bool IsBusy();
  // Not while a spotlight shows: the button that it points at is all that can be tapped.
  bool IgnoresTaps() const override;
  void ShowLifeShop();
  void ShowCoinShopPopup();
  void ShowOption();
  void ShowMessage();
  void ShowRanking();
  void ShowQuest();
  void OnMapShowButtonClick();

  // ---- The buttons of the features: lobby_features.cpp ----

  static constexpr int kQuestUnlockLevel = 7;

  void SetQuestButton(bool isActive);
  void SetLeagueButton(bool isActive);
  void SetTreasureButtonLock(bool isLocked);
  // Not while either map moves, nor before the dialogs that are due at the start.
  static bool CanSwitchMaps();
  void CilckTreasureBoxButton();
  void SetUITreasure(bool isShowTreasure);
  void SetActiveGachaTutorial(bool bActive);
  bool IsActiveGachaTutorial() const;
  void ClickGachButton();
  void ClickTeamButton();
  void BunnyAniMation();

  // ---- Starting a level: levelstart/lobby_game_start.cpp ----

  void GameStart(int level, bool isShowFBLogin, bool moveOnNextLevel);

  // ---- The league panel: features/leagues/lobby_league_panel.cpp ----

  void InitLeague();
  void SetLeagueUI();
  void LeagueButton();
  // Asks the server what the level just cleared means for the league.
  void CheckLeagueAfterClear();
  void ShowMedalsArriving(int medals);
  // Queues the dialog that an answer has left for the end of the map's move.
  void AnnounceLeagueNews();
  // Chooses what stands under the button, and acts on the end of the season.
  void LeagueTimeAndTextShow();

  int remainTime = 0;  // Seconds left in the season.
  // The end of the season has just been seen, and has been acted on.
  bool contestOverFlag = false;
  bool repeatStop = false;

  // ---- The piggy bank: features/store/offers/piggy_bank/lobby_piggy_bank.cpp ----

  void InitPiggyBank();
  void UpdatePiggBankUI();
  void OnPiggyInfoUpdated();
  void ShowCoinToPiggyBank();
  // After a clear: queues the dialog, once for each installation.
  void IntroducePiggyBank();
  void ShowPiggyPopup(bool addFirst);
  void OnClickPiggyBankButton();

  Ref<UIPiggyBank> uiPiggyBank;

  // ---- The event sale: features/store/offers/event_sale/lobby_event_sale.cpp ----

  void CheckEventSale();
  void OnEventSaleRemainTimeChange(int seconds);
  void OnClickEventSaleButton();

  // ---- Sibling games: features/ads/cross_promotion/lobby_cross_promotion.cpp ----

  void InitCrossPromotion();
  void CheckCrossObj(bool isActive);
  void ClickCrossPromotion();

  // ---- Gift boxes on the map: features/events/mission/lobby_gift_boxes.cpp ----

  void SpawnGiftIdleBoxes();
  void SpawnBox(int level, int index, bool isIdle);
  void DespawnBox(int index);
  void RemoveAllGiftBoxes();
  // A page of the map shows another stage now; it showed none if `previousStage` is 0.
  void OnStageRefresh(int previousStage, int newStage);
  void SetActiveDulcieHappinessButton(bool bActive);
  void SetDulcieButtonImage();
  void OnClickDulcieHappinessButton();

  std::array<Ref<Node>, 3> aryGiftBoxes;

  // ---- The start of a gift mission: features/events/mission/lobby_mission_effect.cpp ----

  void ShowSTMFX();

  // ---- The gift-card challenge: features/events/challenge/lobby_challenge.cpp ----

  // Both wait for the server's description of the challenge. Nothing starts a challenge yet.
  void AwsChallengeOnStart();
  void CheckAWSChallenge();
  void SetupShowChallengePopup() const;
  void SetupChallengeButton();
  void OnAWSChallengeClick();
  static bool IsAWSChallengeON();
  static void GetChallengeRewardURL(AWSChallenge::MOMENT_TYPE moment);

 private:
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  // lobby.cpp
  void StartFeatures();
  void ShowStartingMap();
  void CheckOffers();
  void PlayMapMusic() const;

  // lobby_layout.cpp
  void BuildLayout();
  Widget TopBar();
  Widget LeftButtons();
  Widget RightButtons();
  Widget BottomBar();
  Widget TreasureBar();

  // lobby_popup_order.cpp
  void CheckStartUpPopupList();
  void OrderingStartUpPopups();
  void PushLastPopup(int popupID) const;
  Routine WaitForLobbyStartComplete(Action onCompleted);
  void PumpPopups() const;
  void OnBackKey();

  // lobby_checks.cpp
  static void CatchUpReviewState();
  void CheckOneDayQuestPopup();
  void CheckCompleteQuestForLobby();
  void RouteQuestPopup();
  void CheckOneClearOneDay();
  void CheckWelcomebackEvent();
  void CheckWelcomeBackOver7Days();
  void ShowSendHeartPopup();
  void ShowFBInducementPopup();
  void ShowFacebookLoginSuccessPopup();
  void ShowStarterPackPopup();
  void CheckTeamTutorial();

  // features/services/notices/lobby_notices.cpp
  void InitNotice();
  void OnClickNoticeButton();
  void CheckNotice();

  // lobby_features.cpp
  static bool IsTreasureHuntOn();
  void InitOptimoveTargeting();
  void InitSTM();
  void InitOneClear();
  void CheckTresureButton();
  void CheckFanPage();
  void CheckGachaStatus();
  void CheckClosetStatus();
  void SetOncClearButtonLock(bool bLocked);
  void OnOneClearEventFinished();
  void ClickCostumeButton();
  void OnClickFanPageButton();
  void GetMyClubInfoSuccess();
  void GetMyClubInfoFail();
  void EnterTreasureMap();
  void LeaveTreasureMap();

  Ref<CounterGlow> imgHeartAlpha, imgCoinAlpha, imgMedalAlpha;
  bool isAlreadyShowQuestPopup = false;
  bool isCheckLeagueForTrasure = false;
};
