// The game-server client. Every feature talks to the server through it, and reads the player's
// state through it. It lasts for the run.
//
// The declarations are grouped by topic, and each topic has one source file. net/command.h shows
// how to write a command.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/game_constant.h"
#include "core/player_state.h"
#include "core/singleton.h"
#include "engine/callback.h"
#include "engine/event.h"
#include "engine/record.h"
#include "net/network_types.h"
#include "net/server_proxy.h"

class Command;
class IAPSuccessResult;
class Picture;
class Reply;
enum class EnumOfflineDataType;
enum class GachaType;
enum class RestoreErrorType;
struct HttpResponse;
struct Receipt;

namespace AWSChallenge {
enum class MOMENT_TYPE;
}

class NetworkManager final : public Singleton<NetworkManager>, public PlayerState {
 public:
  using ReplyCallback = Callback<const Reply&>;

  // ---- Transport: network_manager.cpp ----

  // The device reports no network.
  static bool IsOffLine();
  // The server has given this device a user id.
  static bool HasUserId();
  // The device is online and the player has an id, so play need not be queued.
  static bool CanSendPlay() { return !IsOffLine() && HasUserId(); }
  static bool IsLobbyScene();
  static bool IsPlayScene();
  static void AddDeviceAndVersionAndBRUID(Json& params);
  const std::string& ServerURL() const { return serverURL; }

  // The way to send a command. Exactly one callback runs, in a later frame: `onReply` for a JSON
  // array, refusals included; `onFailure` for anything else, once the retries are used up.
  // A command that depends on play first waits for UnansweredPlay, and fails if that cannot be
  // sent. `label` only marks the diagnostic log.
  void Send(const Command& command, ReplyCallback onReply, Callback<int> onFailure = {},
            std::string_view label = {});
  // The same behind the full network blocker, which is gone again before either callback runs.
  void SendAndWait(const Command& command, ReplyCallback onReply, Callback<int> onFailure,
                   std::string_view label = {});
  // These three try once.
  void CallforAppEventByCourier(const std::string& message);
  void CallforAppEventByCourier_Reset(const std::string& message, Action onComplete);
  void RequestSend(const Command& command, Callback<const HttpResponse&> onComplete = {});
  void RequestSend(const std::map<std::string, std::optional<std::string>>& fields,
                   Callback<const HttpResponse&> onComplete = {});
  void SendOurServerCount(std::string_view step, std::string_view value);

  // Applies the `user_info` and `user_item` riders at positions 1 and 2, where they are there.
  void ApplyRiders(const Reply& reply);
  bool UserInfoHandler(const Json* result);
  bool UserItemHandler(const Json* result);
  static bool NoticeHandler(const Json& element);

  ServerProxy proxy;
  int retry = GameConstant::NETWORK_DEFAULT_RETRY_COUNT;
  double connectionTimeout = GameConstant::NETWORK_DEFAULT_CONNECTION_TIMEOUT;
  double timeout = GameConstant::NETWORK_DEFAULT_TIMEOUT;
  std::string AdvertisingID;
  bool includeLeague = true;
  std::map<std::string, std::shared_ptr<const Picture>> userPictureDictionary;
  std::map<std::string, std::shared_ptr<const Picture>> leagueMemberPictureDictionary;

  // ---- Document requests: document_requests.cpp ----

  static constexpr double kClientTimeout = -1;
  // Always answers: with the reply, or with GenerateErrorJson() when there is none to read.
  void Post(const Command& command, ReplyCallback onReply, double seconds = kClientTimeout,
            std::string address = {});
  // Like Post, but a reply of JSON null goes to `onError`.
  void Request(const Command& command, ReplyCallback onReply, Callback<std::string> onError,
               double seconds = kClientTimeout);
  // Posts the form field `commands`, up to `attempts` times while the web request fails.
  // `onResponse` also hears how many of them were left.
  void PostWWW(std::string message, std::string address, double seconds, int attempts,
               Callback<const HttpResponse&, int> onResponse);
  static Json GenerateErrorJson();

  // ---- The blocker: network_blocker.cpp ----

  // For NetworkBlocker alone; whoever waits begins a ServerWait. Shows only in the lobby and in a
  // level. Hiding leaves the dialogs' own blocker alone.
  void ShowLoadingAnimation(bool show, bool fullBlocker = false);

  bool isNetWorking = false;

  // ---- Error reports: error_reporting.cpp ----

  void OnFailed(int code);
  bool IsConnectedNetworkWithConnectionPopUp();
  static void SendNetworkLog(const std::string& name, const std::string& value);
  static bool IsResponseNull(std::string_view text);
  void SendJsonError(const std::string& cmd, int retryCount);
  void SendJsonListError(const std::string& cmd, int retryCount);
  bool ValidateResJson(const Json* reply, const std::string& cmd, int retryCount);
  void SendErrorLogToJandi(const std::string& cmd, const Json* reply);
  void AlertErrorExceptionCode(const std::string& code);
  bool CheckServerException(const Reply& reply) { return CheckBanFromTeam(reply); }

  // ---- The version check: title/typed_requests.cpp ----

  // The check runs once, at the first frame; asking again sends nothing.
  void SendCheckVersionOnly() {}

  std::optional<ForceUpdate> forceUpdate;
  bool InitialVersionCheckSuccessed = false;
  bool checkAuthFinished = false;
  Event<> authFinishNotification;

  // ---- Profile pictures: portraits.cpp ----

  // A picture that is null stands for the default one. A load that fails calls nothing.
  using ResponseImgDelegate = Callback<std::shared_ptr<const Picture>>;
  // From the user's file, or else downloaded into it. Leaves the cache alone.
  void GetImage(const std::string& userId, ResponseImgDelegate onLoaded);
  bool GetPortraitFromCache(const std::string& userId, const ResponseImgDelegate& setter) const;
  static bool IsPortraitExistInStorage(const std::string& userId);
  // Empty without a picture host, or for an id that is not a plain token.
  static std::string GetPictureURL(const std::string& userId);
  // Both fill the cache. `onReady` hears of every user's picture until its owner unsubscribes.
  void GetPortraitFromStorage(const std::string& userId, Callback<const std::string&> onReady);
  void RequestDownLoadPortrait(const std::string& userId, Callback<const std::string&> onReady);
  void UnsubPortraitReady(const Owner& owner) { NotifierPortraitReady.Remove(owner); }
  Event<const std::string&> NotifierPortraitReady;

  // ---- Country lookup: title/country_lookup.cpp ----

  // Calls back exactly once, with empty text when the country is not known.
  void GetCountryCode(Callback<const std::string&> onAnswer);
  void GetCountryCodeBackGround();

  // ---- Login and game init: title/game_init.cpp ----

  // After a social login outside the title. Ends in a new lobby, or signed out again.
  void SendCheckAuthWithFB(bool isShowConnectPopup);
  void OnFailedWithFBLogin();
  // After a sign-in that failed: lowers the dialogs' blocker, unless a dialog needs it.
  void EndLoginWait();
  void SendGameInit(std::string token, bool isLobbyLogin, int mapId,
                    Callback<bool> onComplete = {});
  void CallforGameInitByCourier(const std::string& message, Callback<bool> onComplete);
  void OnFailedInitGameData(int errorCode);
  void PostPopupProcess();

  bool CheckAuthSuccessed = false;
  bool isShowSuccessLogin = false;
  bool downloadGameInitCompleted = false;
  // The map that the last game init asked for, "a" or "b"; empty leaves the choice to the server.
  std::string mapVersionStr;
  bool isSendStatusAppEvent = false;

  // ---- Offline queue: offline_sync.cpp ----

  void SyncLocalData(Callback<bool> onComplete, Action onFail);
  // The server's stock as it is, unheard play or not: for the queue's own use.
  void AskForStock(ReplyCallback onReply, Callback<int> onFailure);

  // ---- Consent: features/services/consent/commands.cpp ----

  // Keeps trying until the server has it, if need be in a later run.
  void UploadGDPRStatus(int status);
  void SetGDPR(int status, Callback<bool> onAnswer);
  void BackgroundSave(int status);

  // ---- The account and its once-only flags: title/account_commands.cpp ----

  bool IsEarnFreeLifeForFirstZeroLife();
  void SetEarnFreeLifeForFirstZeroLife();
  bool IsEarnFreeMoveForFirstFail();
  void SetEarnFreeMoveForFirstFail(Action onFinished = {});
  std::optional<int> GetTutorialFlag(GameConstant::FlagType type);
  void SendSetTutorialFlag(GameConstant::FlagType type, int flag,
                           Callback<const HttpResponse&> onComplete = {});
  bool IsShowDulcieDailyMissionTutorial();
  void SetShowDulcieDailyMissionTutorial();
  void SendSetCoppa(int year, int month, Callback<bool> onFinished);
  void GetServerLangVerserion(Callback<const std::string&> onSuccessed, Action onFailed);
  void ChangeUserProfileName(const std::string& userName, Callback<const UserChangeName&> onSuccess,
                             Action onFail);
  void ChangeUserPhoto(int pic, Action onSuccess, Action onFail);
  void SendMakePureUser(Action action);

  // ---- Starting a level: puzzle/level/commands/level_start.cpp ----

  // `boosters` holds an item id or 0 for each slot. The level starts whatever the server says:
  // `onStart` always runs, at once when the start is queued.
  void SendGameStart(int gid, const std::vector<int>& boosters, Action onStart);
  void SendGameStarttBox(int gid, const std::vector<int>& boosters, Action onStart);

  // ---- Level results: puzzle/level/commands/level_results.cpp ----

  void GameResult(const LevelResult& result, int isQuestTest = 0);
  void GameResulttBox(const LevelResult& result, bool isQuit = false);
  void SetLocalReward(int level);

  // A won treasure level is on its way to the server.
  bool isSuceesTreasureResult = false;

  // ---- The local ranking after a clear: puzzle/level/commands/local_ranking.cpp ----

  void RefreshRankData(int level, int score, int starPoint);
  void RefreshRankDataTbox(int level, int score, int starPoint);

  // ---- Item use and play reports: puzzle/level/commands/play_reports.cpp ----

  void ItemUse(int iid);
  void SendGoalRate(float goalRate, int result);
  void GetLevelCollectData(int gid);
  void SendGameSuccess(int level);

  // ---- Spending coins: features/store/commands/coin_spending.cpp ----

  // The dialog that asks says what follows. Exactly one of the two runs, after the blocker has
  // gone; by `onBought` the coins, the items and the lives are up to date.
  void ItemBuy(int iid, int bundleId, std::string_view buyType, Action onBought, Action onFailed);
  void SendLifeBuy(Action onBought, Action onFailed);
  void SaveIngameItemPurchase(int index, int bundleID);
  // For when only the server's figures can tell what has been paid.
  void RenewStock();

  // Not empty exactly while that purchase is pending.
  std::string itemBuyHash;
  std::string heartBuyHash;

  // ---- Advertisements: features/ads/commands.cpp ----

  // Each claims what a watched video pays, and spends one of the day's views whatever the answer.
  void WatchingAdForLife(Action onSuccessed = {}, Action onFailed = {});
  void WatchingAdForBooster(int rewardID, Action onSuccessed = {}, Action onFailed = {});
  void WatchingAdForBooster_Treasure(int rewardID, Action onSuccessed = {}, Action onFailed = {});
  void WatchingAdForCOIN(Action onSuccessed = {}, Action onFailed = {});
  // `flag` is 0 for a video and 1 for coins.
  void SendEarnIngameBoosterByAD(int rewardID, int flag, Callback<bool> onFinished);
  void WatchingInterstitialPlay();
  void WatchingInterstitialQuit();
  // To the promotion service, in features/ads/cross_promotion/: "impression" or "hit".
  void SendCrossPromotionImpression(const std::string& action);
  void Statistics_WatchingAD(GameConstant::ADType adType, GameConstant::ADActionType act,
                             int level);
  void SetAdLog(GameConstant::ADType adType, bool isAdStart, std::string_view log1,
                std::string_view log2, std::string_view log3);

  // ---- The inbox and gifts of lives: features/social/commands.cpp ----

  // `onDone` runs whatever the outcome. A failure leaves the list as it was.
  void GetMessageList(Action onDone);
  void GetLifeByMessageForNetwork(int mid, Action onSuccess, Action onFail = {});
  // These two report what the social network has answered to a request.
  void FaceBookAppRequestServer(const std::string& recvURL, int messageType, int messageForm);
  void FaceBookInviteAppRequestServer(const std::string& recvURL);
  // `to` is the friend's `br_uid`.
  void LifeSendNetwork(const std::string& to, Action onSuccess, Action onFail = {});

  // ---- The reward for sharing: features/social/share/commands.cpp ----

  void ClaimShareReward(Callback<int> onSuccess, Callback<int> onFail);

  // ---- Teams: features/teams/commands.cpp ----

  // Tells the player, and answers true, when the reply says that they are no longer in their team.
  bool CheckBanFromTeam(const Reply& reply);
  // Answers go to TeamDataStorage, and a refusal's code to `onFail`. When there is no answer the
  // connection notice is queued, and only `onUnanswered` runs.
  using TeamFailure = Callback<std::string>;
  void RequestMyTeamInfo(Action onSuccess, TeamFailure onFail, Action onUnanswered = {});
  void RequestSearchTeam(const std::string& name, Action onSuccess, Action onFail);
  void ReqRecommendTeams(Action onSuccess, Action onFail);
  void RequestTeamInfoDetail(int teamId, Action onSuccess, TeamFailure onFail,
                             Action onUnanswered = {});
  void RequestCreateTeam(const Json& fields, Action onSuccess, TeamFailure onFail,
                         Action onUnanswered = {});
  void RequestTeamEdit(const Json& fields, Action onSuccess, TeamFailure onFail,
                       Action onUnanswered = {});
  void RequestTeamJoin(const std::string& teamId, Action onSuccess, TeamFailure onFail);
  void RequestTeamLeave(Action onSuccess, TeamFailure onFail);
  void RequestTeamBanish(const std::string& memberId, Action onSuccess, TeamFailure onFail,
                         Action onUnanswered = {});
  void RequestTeamChatHelpLife(const std::string& chatId, Action onSuccess, TeamFailure onFail,
                               Action onUnanswered = {});
  // `onSuccess` gets the seconds until the player may ask again.
  void RequestTeamChatAskLife(Callback<int> onSuccess, TeamFailure onFail);
  void RequestTeamRanking(Action onSuccess);

  // ---- The starter pack: features/store/commands/starter_pack.cpp ----

  // Null when the server offers none.
  static const PackageList_Json* GetStarterPackageInfo();
  // Both queue the offer if the player qualifies.
  void CheckStarterPack(int location);
  void CheckOneDayStarterPack();

  // What led to the offer, as the analytics count it; 0 is the daily check.
  int popupLocation = 0;

  // ---- Purchases for money: features/store/commands/store_purchases.cpp ----

  // Exactly one of the two runs. After a failure the receipt waits in the stash.
  void SendBuyCoin(std::shared_ptr<IAPSuccessResult> result, int cid, Action onSuccess,
                   Action onFail);
  void SendBuyCoinSale(std::shared_ptr<IAPSuccessResult> result, int cid, Action onSuccess,
                       Action onFail);
  void SendBuyPacakge(std::shared_ptr<IAPSuccessResult> result, int pid, Action onSuccess,
                      Action onFail);
  void SendBuyFreePacakge(int pid, Action onSuccess, Action onFail, bool isRepeat = false);
  void SendCostumePackage(const std::string& receiptText, int pid, Action onFinishedSuccess,
                          Action onFinished);
  // For an earlier purchase that stood in the way of a new one.
  void SendConsumeCoin(const std::string& consumeTrackingID, int cid, const std::string& coinID,
                       Action onFinished);
  void SendConsumePackage(const std::string& consumeTrackingID, int pid, Action onFinished);
  void SendRestoreCoin(const Receipt& receipt, Action onSuccess, Callback<RestoreErrorType> onFail);
  void SendRestorePackage(const Receipt& receipt, Action onSuccess,
                          Callback<RestoreErrorType> onFail);
  static bool IsTestPurchase(const Json& result);

  // ---- Offers: features/store/commands/offers.cpp ----

  void CheckSaleData();
  void RequestPiggyBankInfo(Callback<const PiggyBankInfoResult&> onSuccess, Action onFail = {});
  void SendOptivmovePopupShow();
  // Coins and items have arrived when it completes.
  void SendOptivmoveBonusEarn(int pid, Action onComplete, Action onFail = {},
                              bool isRepeat = false);

  // ---- Quests: features/quests/commands.cpp ----

  void AskNewQuestForServer();
  // Each waits behind the blocker and brings the quest records up to date, also when it is refused.
  // Exactly one of its two callbacks runs.
  void AdViewAndCallNetwork(Action questAction, Action onFail);
  void ClaimQuestForNetwork(const std::string& qid, Action questAction, bool isDouble,
                            Action onFail);
  void CancelQuestForNetwork(const std::string& qid, Action questAction, Action onFail);
  void ExtraClaimQuestForNetwork(Action questAction, Action onFail);
  // For developers: a fresh set of quests.
  void TestQuestNetwork();

  // ---- The treasure hunt: features/quests/treasure/commands.cpp ----

  void SendCheckTreasure();

  bool isCheckTreasureNetwork = false;

  // ---- Reviews: features/services/review/commands.cpp ----

  void SendReviewEvent(int rate);

  // ---- Notices: features/services/notices/notice_commands.cpp ----

  // Claims the notice's reward; on success the player's coins and items are up to date.
  void ReqNotice(int nid, Callback<bool> onResult, bool isRepeat = false);

  // ---- Coming back: features/events/welcome_back/commands.cpp ----

  void ReqSetWelcomebackReward(Callback<bool> onResult);
  void GetWelcomebackOver7daysInfo(Action handler, Action failAction);
  void SendClaimWelcomebackOver7Days(Callback<bool> OnResult);

  // ---- The gift mission: features/events/mission/commands.cpp ----

  // Null, empty and false stand for any failure.
  void ReqDulcieHappiness(Callback<const RawGetDulcieHappiness*> OnResult);
  void ReqDulcieHappinessStart(Callback<const std::string&> OnResult);
  void ReqSetDulcieHappiness(Callback<bool> OnResult);

  // ---- The gift-card challenge: features/events/challenge/commands.cpp ----

  void ReqAmazonChallengeInfo(Callback<bool> onResult = {});
  void ReqAmazonProductRemainInfo(Callback<bool> onResult = {});
  // On success the reward dialog has been given the card's link.
  void ReqAmazonRewardInfo(AWSChallenge::MOMENT_TYPE moment, Callback<bool> onResult);

  // ---- Costumes: features/events/costumes/costume_info.cpp ----

  // Null until a costume package has been bought.
  CostumeInfo* TryToGetCostumeData();
  int CostumeClaimRemainTime() const;

  // ---- The gacha: features/events/gacha/commands.cpp ----

  void GetGatchStatus();
  // One draw, behind the network blocker; the server prices it. Exactly one of the two runs. By
  // `OnSuccess` coins and items are up to date, and timed rewards wait in `myGachaRewardList`.
  void SetGatchStatus(GachaType gachaType, Action OnSuccess, Action OnFail);

  int is_tutorial = 0;
  int freeGachaRemaintime = 0;  // Seconds.
  int salePayGacha = 0;
  int paidGachaCount = 0;
  std::vector<GachRewardList> myGachaRewardList;

  // ---- Leagues: features/leagues/commands/ ----

  // Three uses of one question: before joining, at the day's first visit, and at later ones.
  void CheckLeagueJoinable();
  void CheckLeagueJoinableLogin();
  void LeagueAvailableCheck();
  void RequestLeagueJoin();
  // The table of the player's league, for its dialog or only to be kept.
  void RequestLeagueRank();
  void RequestLeagueRankDataOnly();
  // Settles a season that is over, and queues the dialog that follows from the answer.
  void CheckLeagueReward();

  int leagueEndTime = 0;          // 0 while unknown
  int gapTime = 0;                // The last seconds of a season, in which the table stands still.
  int getLeagueDataLastTime = 0;  // 0 for never
  int myMaxLeagueType = 0;
  int leagueRankRequests = 0;    // Those of RequestLeagueRank that await their answer.
  bool isJoiningLeague = false;  // From the check before joining to the last answer.
  bool renewalRankData = false;  // The next tap fetches the table anew.
  bool fbLogoutFlag = false;     // The rankings are stale since a social logout.
  bool noLeague = false;         // The server has none for this player.
  bool showLeagueIcon = false;
  bool leagueAwaitsNetwork = false;  // The lobby asks about the league once it is online again.

  // ---- World and team rankings: features/leagues/ranking/commands.cpp ----

  // The top hundred as JSON text, the champions (always empty) and the player's own place.
  using WorldRankCallback = Callback<const std::string&, const std::string&, int>;
  void GetWorldRanking(std::string_view rankKey, WorldRankCallback OnSuccessed, Action OnFailed);
  void GetWorldRankByLevel(WorldRankCallback OnSuccessed, Action OnFailed);
  void GetWorldRankByGoldTrophy(WorldRankCallback OnSuccessed, Action OnFailed);
  void GetWorldRankByCrystalTrophy(WorldRankCallback OnSuccessed, Action OnFailed);
  // The text is empty when the answer holds no list.
  void GetTeamRankingByWorld(Callback<const std::string&> OnSuccessed, Action OnFailed);

 private:
  struct Limits {
    int retries;
    double connectTimeout;
    double totalTimeout;
    bool mayBeEmpty = false;  // An answer without text is one without elements.
    bool isRepeat = false;
  };

  void OnCreate() override;
  void OnStart() override;
  void OnQuit() override;

  void SendText(const std::string& message, Limits limits, ReplyCallback onReply,
                Callback<int> onFailure, std::string_view label);
  void LookUpCountryUntilKnown();
  ResponseImgDelegate CacheAndNotify(const std::string& userId);
  void ResumeGDPRUpload();
  bool ApplyGameInit(std::string_view text);
  void StartLevel(const Command& command, EnumOfflineDataType kind, Action& waiting,
                  ReplyCallback readLevel);
  // Adds play to the offline queue and answers true, unless it can be sent and would overtake
  // nothing. The order of results decides what they bring.
  static bool QueuePlay(EnumOfflineDataType kind, const Json& params);
  // Sends a command of play. Whatever the server does not accept goes to the offline queue.
  void SendOrQueue(const Command& command, EnumOfflineDataType kind, ReplyCallback onAccepted = {},
                   std::string_view label = {});
  void SpendCoins(const Command& command, std::string& hash, std::string_view label,
                  Callback<int> onSpent, Action onFailed);
  void ReadTreasureResult(const Reply& reply);
  void EndTreasureResult();

  std::string serverURL;
  Action gameStartCallback;
  Action tBoxgameStartCallback;
};
