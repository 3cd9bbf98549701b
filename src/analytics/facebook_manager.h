// The game's front to the social network, and the catalogue of its analytics events.
//
// The events are static, so that reporting one is a single line. None of them disturbs its caller:
// what an event cannot find it reports as 0, an empty text or "N/A", and until the social network
// has been initialised events are dropped. Their bodies are in analytics/catalogue/.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "analytics/event_params.h"
#include "analytics/time_spent.h"
#include "core/event_types.h"
#include "core/singleton.h"
#include "engine/callback.h"

struct CollectObject;
struct CostumeInfo;
struct FB_Friends;
struct GachRewardList;
struct SocialResult;
enum class LOCALE_CODE;
namespace GameConstant {
enum class QuestADType;
}

class FacebookManager : public Singleton<FacebookManager> {
 public:
  using Text = std::string_view;
  using Goals = const std::vector<CollectObject>&;

  // Start-up. It also sets a returning player's login going.
  void Init();
  void OnFBInitCompleted();
  static void OnHideNimbus(bool isGameShown);

  // Signing in and out: social_login.cpp.
  void CallFBLoginByTitle(Action loginCallback);
  // `onLoginFinished` runs whatever the outcome, before the server has been asked.
  void CallFBLogin(Action onLoginFinished = {});
  // No answer comes when the permissions cannot be read. `scene` is for the analytics.
  void FBLogInWithFriendsPermissions(std::string scene, Callback<bool> onAnswer);
  void GetPermission_UserFriends();
  void LoginWithPublishAction();
  // The caller lifts the network blocker.
  void CallFBLogout();
  void FBLogOut();
  // An error, or cancelled by the player.
  static bool IsFailure(const SocialResult& result);

  // Friends and requests: app_requests.cpp. A list that cannot be fetched calls nothing back, and
  // of two calls of a kind that overlap only the later caller is answered.
  void CallAPI_game_friends(Callback<const FB_Friends&> onList);
  void CallAPI_invitable_friends(Callback<const FB_Friends&> onList);
  // Without `friends` the player picks them. What is sent is reported to the server by `sendType`.
  void CallAPI_AppRequest(std::vector<std::string> friends, std::string title, std::string msg,
                          std::string sendType, Callback<bool> onSent = {});
  // For developers.
  void RequestHeartAppRequest();
  void SendHeartAppRequest();

  std::string fbAccessToken;
  bool Permission_Publish_Actions = false;
  bool Permission_User_Friends = false;
  bool isFBLogin = false;
  bool isFirstAppEvent = false;  // This is the first run on the device.
  bool isLaunchFunnel = false;   // The SDK is ready, and the title has yet to report itself.

  // The hub, through which every event passes, and the developers' messenger behind it.
  static void SendAppEvent(Text appEventName, ValueToSum valueToSum, const EventParams& parameters);
  static void SendAppEventToJandi(Text eventName, ValueToSum valueToSum,
                                  const EventParams& dicParam);
  static void InitSendToJandi();

  static std::string GetStringGoal(const CollectObject& obj);
  static const CollectObject* GetLargestCollectItem(Goals collectList);
  // 0 on the day of the install, then the days since it plus one.
  static int GetDurationAfterAccountCreated();

  // Levels.
  static void SendAppEventLevelStart(Goals collectLists);
  static void SendAppEventLevelClear(Goals collectLists, int leftMove, int score, int starPoint);
  static void SendAppEventLevelClearedUsingMove();
  static void SendAppEventLevelFail(Goals collectLists, int leftMove, int score, int quitIdx);

  // Moments within a level.
  static void SendAppEventFinalFreezing(Text state);
  static void SendAppEventMissmatchShow(Text show);
  static void SendAppEventScoringUnsatisfied(int bronzeScore, int counting, int currentScore);
  static void SendAppEventFinaleTime(int time);
  static void SendAppEventSKIP(bool isSkip, int time);
  static void SendAppEventSkipButton();
  static void SendAppEventFailSkip(Text clickinfo);
  static void SendAppEventFreeMove(bool isClick, bool isFree);
  static void SendAppEventQuestProcessSlide(Text clickinfo);
  static void SendAppEventQuestProcessSlide_B(CLICK_INFO clickInfo);

  // The treasure hunt.
  static void SendAppEventTreasureLevelStart(int level, bool isRestry, bool is3move, bool isUfo,
                                             bool isTurtle);
  static void SendAppEventTreasureLevelClear(int level, int moves);
  static void SendAppEventTreasureLevelFail(int level, int moves, int resultReason, bool isQuit);
  static void SendAppeventTreasureTutorial(Text tutoInfoStr, int id, bool isFirst);

  // Items and boosters.
  static void SendAppEventItemUSED(Text itemString, int itemId);
  static void SendAppEventBoosterUSED(Text itemString, int itemId);
  static void SendAppEventItemSpend(Text itemString);
  static void SendAppEventItemSpend(int currentLevel, Text when, int itemID);
  static void SendAppEventItemBuy(Text itemString);
  static void SendAppEventBuyCoinForFacebook(Text itemString);
  static void SendAppEventMovePurchase();
  static void SendAppEventStartItem(Text useC, Text buyC, Text useCh, Text buyCh, Text useETC,
                                    Text buyETC);
  static void SendAppeventBoosterUseHistory(int level);
  static void SendAppeventInGameItemUseHistory(int level);
  static void SendAppeventInGameItemPurchaseHistory(int level);

  // Purchases and coins.
  static void SendAppEventPurchaseStep(IAP_PURCHASE_STEP step, int receiptID = -1,
                                       Text restoreError = {});
  static void SendAppEventIAPFail(Text reason);
  static void SendAppEventPlayerCoinPurchase(bool isStartPack);
  static void SendAppEventPlayerFirstPurchase(int coin, Text dolorStr, int location, bool isSale,
                                              bool isStartPack);
  static void SendAppEventPurchaseFunnel(int type, bool isStartPack);
  static void SendAppEventStarterPack(int popupInfo, int popupLocation, float price = 0);
  static void SendAppEventSpecialPackOpen();
  static void SendAppEventSpecialPackPurchased(int position, int purchaseCount);
  static void SendAppEventCoinEarned(int pluseCoin, Text byString, bool isLeagueQuest = false,
                                     bool isRealMoney = false);
  static void SendAppEventConsumeCoin(int pluseCoin, Text categoryStr, Text categoryStr2,
                                      COIN_CONSUME_SUBCATEGORY subCategory);

  // The player and the session.
  static void SendAppEventPlayerState();
  static void SendAppEventPlayerSessionState();
  static void SendAppEventFirsteSessonTime(float time);
  static void SendAppEventTimeSpent(TimeSpent::WHERE where, int sec, Text level, Text stage,
                                    Text playType, int isUnlimitLife);
  static void SendAppEventFreeLife(int location, Text startLevel, Text endLevel);
  static void SendAppEventFirstZeroLife();
  static void SendAppEventInitialLaunchFunnel(
      Text stepIndex, InitialLaunchFunnelParameter param = InitialLaunchFunnelParameter::Null,
      int level = 0);
  // Goes to the attribution service instead of the hub, once for each name and device.
  static void AppsFlyerRetentionEvent(Text retentionString);

  // Friends, sharing and teams.
  static void SendAppEventFBLOGIN(Text locationString, int clicked);
  static void SendAppEvent_AddFriendsInited(Text scene);
  static void SendAppEvent_AddFriendsAccepted(Text scene);
  static void SendAppEvent_AddFriendsRejected(Text scene);
  static void SendAppEventShareStatus(Text status);
  static void SendAppEventShareLogin();
  static void SendAppEventShareButton(Text inpressionStr);
  static void FanPageAppEvent(Text step);
  static void HardwareShareAppEvent(Text step);
  static void SendAppEventTeamChatTalk();
  static void SendAppEventTeamChatLoadError();
  static void SendAppEventTeamAskLife();
  static void SendAppEventTeamHelpLife(int count);

  // Leagues, medals and trophies.
  static void SendAppEventChampLeagueJoined();
  static void SendAppEventLeagueIconClick();
  static void SendAppeventLeagueFinished();
  static void SendAppLeagueTimeFailed();
  static void SendMedalPointEarned(int earned, Text location);
  static void SendAppEventCrystalComplete(int currentLevel, int totalBronze, int totalSilver,
                                          int totalGold, int totalCrystal, Text rewardType,
                                          Text rewardSpecific, Text accessedBy);

  // Quests.
  static void SendAppEventQuestIconClick();
  static void SendAppEventQuestInfo(Text qid, int orderId, int goalType, int progressNum,
                                    int goalNum, int reward, int rewardNum, bool isClickReward,
                                    bool isCancel);
  static void SendAppEventQuestClearLevelSuccess(Text qid, int order);
  static void SendAppEventQuestCMReward(Text stausStr, Text qid, int order);
  static void SendAppEventQuestAdStarted(GameConstant::QuestADType adType, Text qid, int qtype,
                                         int qgoal);
  static void SendAppEventQuestAdFinished(GameConstant::QuestADType adType, Text qid, int qtype,
                                          int qgoal);
  static void SendAppEventQuestInucement(Text clickStr, int reward);
  static void SendAppEventBUNNYTUTO(Text state);

  // Missions.
  static void SendAppEventSTMStart(bool startBy);
  static void SendAppEventSTMBoxOpen(int boxID);
  static void SendAppEventDulcieMissionStart();
  static void SendAppEventDulcieMissionClearedSingle(int missionType, Text toyType);
  static void SendAppEventDulcieMissionClearedAll(Text rewardType, bool isReward);

  // The gacha and costumes.
  static void SendAppEventGachaPopup(Text step, float value, bool isFree);
  static void SendAppEventGachaRewardFree(const std::vector<GachRewardList>& rewardList);
  static void SendAppEventGachaReward(int coinN, Text whichStr,
                                      const std::vector<GachRewardList>& rewardList);
  static void SendAppEventCostumeFirstMax(int costumeType, const CostumeInfo* costumeInfo);
  static void SendAppEventCostumeEffect(int costumeType);

  // Advertisements.
  static void SendAppEventADRewardComplete(Text acessStr, Text rewardType, int amount,
                                           Text location);
  static void SendAppEventInterstitialWatchingComplete(Text adType);
  static void SendAppEventInterstitialConversionRate(int step);
  static void SendAppEventCrossPromotionFWK(int step);

  // Settings, consent and other dialogs.
  static void SendAppEventOptionPopup(Text hints, Text bgms, Text sfxs, Text fbs, Text menus);
  static void SendAppEventClickOptionLanguage(LOCALE_CODE language);
  static void SendAppEventMiniMap(Text playerStage, Text action, Text moveTo);
  static void SendAppEventUpdatePopup(Text type, Text clicked);
  static void SendAppEventReviewPopup(Text inpressionStr);
  static void SendAppEventIosPush(const AppEvtInfo& info);
  static void SendAppEventIosPushSystem() {}
  static void SendAppEventGDPR(Text country, bool isNew, int actionType);
  static void SendAppEventPolicyUpdate(Text status);
  static void SendAppEventCoppa(int popupState);

  // Diagnostics.
  static void SendAppEventSerVerCall(Text desString, float valtoSum);
  static void SendAppEventLocaleNotExist(Text key);
  static void SendAppEventBackgoundBRUID(float time);
  static void SendAppEventOFFBRUID();

 protected:
  void OnCreate() override;
  void OnStart() override { Init(); }

 private:
  void ResumeSession();
  bool ReadLoginResult(const SocialResult& result);
  void CheckPermissions(Action then = {});
  void LoginCallbackWithTitle(const SocialResult& result);
  void LoginCallback(const SocialResult& result);
  void Login_All_OK();

  bool isLoginAction = false;
  Callback<const FB_Friends&> CallAPI_invitable_friends_CallBack;
  Callback<const FB_Friends&> CallAPI_game_friends_CallBack;
  Callback<bool> CallAPI_AppRequest_CallBack;
  Action _LoginCallBack;
  Action OnLoginFinishCallback;
};
