// The state that the whole game shares for one run: the level being played, the turn, the order of
// the lobby's popups, the purchase under way, and the settings that the server tunes. The values
// written here hold until a game init overrides them (see server_options.cpp). Some fields are only
// ever set, such as `autoLevelStartPopup` and most of those on interstitials: nothing reads them.
#pragma once

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/board/level_parts.h"
#include "core/event_types.h"
#include "core/game_constant.h"
#include "core/quest_counters.h"
#include "engine/clock.h"
#include "engine/event.h"
#include "engine/run.h"

class AdRewardTable;
class AWSChallengeInfo;
class AWSChallengeRemainInfo;
class Node;
class NoticeInfo;
class OneClearBoosterInfo;
class Picture;
class ShowBeforeCoinshop;

enum class PlayType { NONE = -1, NORMAL, TREASURE, CHAMPION };
enum class HardLevelLoaderType { NONE = -1, ENTERING, SUCCESSED, FAILED };
// What a rewarded video pays.
enum class AdRewardType { NONE = -1, HEART, BOOMERANG, ROCKET, TNT, COIN };

// A feature's model that lasts for the run. Only the code that uses it needs its header.
template <class T>
struct RunWide {
  T* operator->() const { return &RunState<T>(); }
  T& operator*() const { return RunState<T>(); }
};

struct GameGlobalData : QuestCounters {
  // Where the special package dialog was opened.
  enum class eSpecialPkgWhere {
    LOBBY_START = 0,
    LOBBY_ICON = 1,
    START_POPUP_ = 2,
    COIN_STORE = 3,
  };

  enum class eProductType {
    COIN_PACK = 0,
    COIN_PACK_SALE = 1,
    STARTER_PACK_1 = 2,
    BUNNY_PACK = 3,
    TEDDY_PACK = 4,
    TOY_BUNDLE = 5,
    SUPER_BUNDLE = 6,
    MEGA_BUNDLE = 7,
    GIANT_BUNDLE = 8,
    LEGENDARY_BUNDLE = 9,
    LABOR_PACK = 10,
    EXCLUSIVE_PACK = 11,
    PIGGY_BANK = 12,
    ETC = 13,
  };

  // From where challenge mode was entered.
  enum class CrystalAccess {
    NONE = -1,
    LOBBY = 0,
    QUEST = 1,
    CHALLENGE = 2,
    CONTEST = 3,
    RETRY_FROM_FAIL = 4,
    RETRY_OPTION = 5,
    ETC = 6,
  };

  enum class ITEM_USE_HISTORY_TYPE {
    MOVE_PACK = 0,
    PUNCH_GUN = 1,
    SHOVEL = 2,
    DART = 3,
    NET_GUN = 4,
    SISSORS = 5,
    UFO = 6,
    TURTLE = 7,
    MOVE3 = 8,
    MAX_COUNT = 9,
  };

  void SetBRUID(std::string id);
  // Sets GameMaxStage too.
  void SetMaxLevel(int level);
  void SetHardLevelLoaderType(HardLevelLoaderType type) { hardLevelLoaderType = type; }
  Event<int>& OnRankingLoadAsObservable() { return onRankingUpdated; }

  // The boosters used in this level, and what they are worth in coins.
  void ClearItemUseHistory() { aryItemUseHistory = {}; }
  void AddItemUseHistory(ITEM_USE_HISTORY_TYPE type);
  int GetItemUseCount(ITEM_USE_HISTORY_TYPE type) const;
  int CalcItemHistoryPrice() const;
  int CalcItemHistoryPriceforGoalRate() const;

  // The run.
  std::string br_uid = GameConstant::EMPTY_BR_UID;  // change it through SetBRUID
  bool isClickLogout = false;
  int CURRENT_SCENE = 0;  // 0 while booting
  static constexpr int LOBBY_SCENE = 1;
  static constexpr int INGAME_SCENE = 2;
  static constexpr int MAIN_SCENE = 3;
  DateTime AppLaunchTime;
  DateTime SessionStartTime;
  bool localpush4HourFlag = false;
  bool isLongResolution = false;
  int lobbyBGMIDX = 0;
  bool isBGM = true;
  bool isEffect = true;
  bool isHint = true;
  int popupSession = 1;  // 1 is the day's first session
  bool popupSessionChecked = false;
  int sessionPlayCount = 0;
  int sessionCleartCount = 0;
  int sessionFailCount = 0;
  int QuitIdx = 0;  // how a level was last given up
  static constexpr int QUIT = 1;
  static constexpr int RESTART = 2;
  Event<int> onRankingUpdated;  // carries the level

  // The level being played.
  int NowPlayLevel = 0;
  std::string mapToolData;  // a level under test, as JSON; empty in normal play
  DateTime GameStartTime;
  int gameLevelMoveHandle = 0;  // the move adjustment that came with the start reply
  bool NowPlayLevelSuccess = false;
  int NowPlayTreasureLevel = 0;
  bool isTreauseLevel = false;
  bool isChallenge = false;
  int LastPlayLevel = -1;
  PlayType LastPlayType = PlayType::NONE;
  int continuous_fail_count = 0;
  int GAME_MODE = -1;
  static constexpr int GAME_COLLECT = 0;
  static constexpr int GAME_TILE = 1;
  static constexpr int GAME_SPLASH = 2;
  static constexpr int GAME_BRINGDOWN = 3;
  int INGAME_STATE = 0;
  static constexpr int GAME_START = 1;
  static constexpr int GAME_PLAY = 2;
  static constexpr int FINALE = 3;
  static constexpr int GAME_FAIL = 4;
  std::vector<CollectObject> collectList;  // the goals
  int star_point_1 = 0;
  int star_point_2 = 0;
  int star_point_3 = 0;
  int remainMoveCount = 0;
  int NUMBER_OF_MOVES_USED = 0;
  int NUMBER_OF_SHUFFLES = 0;
  int pocketBallCount = 0;
  std::vector<std::vector<int>> dropAbleColor;  // by column, each colour repeated by its weight
  std::vector<ColorType> randomColorList;       // the level's colours
  int nowLevelPlayCount = 0;                    // plays in a row of nowAdLevel
  int nowAdLevel = 0;

  // The turn.
  bool isDropStart = false;  // pieces are falling
  bool isCheckingTurn = false;
  bool isCheckItemTurn = false;
  bool isUseInGameItem = false;    // an item is being aimed
  bool isAllObastacleEnd = false;  // a popcorn burst is running
  bool isFinale = false;
  bool isOnSkip = false;
  float dropMaxVelocity = 50;
  Ref<Node> PocketBallDestinationPosition;
  Ref<Node> PierrotDestinationPosition;
  HardLevelLoaderType hardLevelLoaderType = HardLevelLoaderType::NONE;

  // Boosters chosen before a level, and items used in it.
  bool useUFO = false;
  bool useRocket = false;
  bool useTNT = false;
  bool useBoomerang = false;
  AdRewardType adRewardBooster = AdRewardType::NONE;
  bool isAd3MoveStart = false;
  bool isPossibleGet3MoveAd = false;
  int startItemUseCount = 0;
  int startBoosterCount = 0;
  bool is_use_move_item = false;
  bool is_use_ufo_item = false;
  bool is_use_turtle_item = false;
  bool is_use_item_buy = false;
  int move5ItemCount = 0;  // move packs bought in this level
  std::array<int, static_cast<int>(ITEM_USE_HISTORY_TYPE::MAX_COUNT)> aryItemUseHistory{};

  // Item and obstacle tutorials.
  bool isTutorial = false;
  bool isTutorialFinished = true;
  bool isPunchGunTutorial = false;
  bool isSandShovelGunTutorial = false;
  bool isCrossDartTutorial = false;
  bool isNetGunTutorial = false;
  bool isScissorsTutorial = false;
  int obstacle_colorpaper_able_level = 136;
  int obstacle_shield_able_level = 166;
  int Ingame_Item_inducement_level = 25;

  // Failures, retries and recommendations.
  int lastFailedLevel = 0;  // -1 once it was cleared or quit
  int lastFailedCount = 0;
  std::map<int, int> dicFailedBoosterID;  // by level, the special won by a video
  int lastFailedLevel_Treasure = 0;
  int lastFailedCount_Treasure = 0;
  std::map<int, int> dicFailedBoosterID_Treasure;
  int recommed_retry_count = 0;
  int start_item_use_level = 41;
  int start_item_use_buy_count = 3;
  std::string start_item_use_buy_no_level;
  bool lifeshopBecauseNoLife = false;
  int continueFailRewardCount = 3;

  // The map and challenge mode.
  int GameMaxLevel = 0;
  int GameMaxStage = 0;
  bool isClearLevel = false;  // the newest level was cleared and the map has yet to move on
  bool isLastStageLevelClear = false;
  bool isClearLevelTbox = false;
  bool isLastStageLevelTboxClear = false;
  bool autoLevelStartPopup = true;
  int autoLevelStartPopupLevel = 0;  // 0 is no limit
  int firstSessionLoginLevel = 15;
  bool isNeedShowGameLevel = false;
  int challengeLevel = 31;
  CrystalAccess crystalAccess = CrystalAccess::NONE;
  bool showCrystalEarn = false;
  int crystalMiniMapStage = -1;
  bool isAfterClearLevel = false;
  int playCountForAd = 0;
  int trophy_fx_skip_limit_level = 100;

  // Quests.
  std::vector<std::string> showedQuestList;
  int quest_min_level = 7;
  int quest_max_level = 225;
  int quest_low_level_limit = 0;
  bool isCheckQuestPopup = false;
  bool isShowBunnyQuest = false;
  int questProcessBy = 0;  // 1 game init, 2 a level result, 3 the quest board

  // The lobby's popups.
  std::vector<int> listGameStartUpPopupIDs;
  std::vector<int> listLevelEndPopupIDs;
  bool isCheckedGameStartUpPopup = false;
  bool isCompleteLeagueNetwork = false;
  bool isCompleteGachaNetwork = false;
  bool isCompleteWelcomeBackNetwork = false;
  bool CheckingLeagueReward = false;
  bool isShowMesaage = false;
  int showPopup_after_FBLogin = -1;
  bool isNewCloseGet = false;
  int isShowCrossPromotion = 0;

  // The store.
  std::optional<CoinPurchaseEventInfo> coinPurchaseInfo;
  int CoinShopLocation =
      0;  // 0 lobby, 1 its item shop, 2 that of a level, 3 continue, 4 lives, 6 gacha
  eProductType productType = eProductType::ETC;
  std::string productTypeSpecific;
  std::string productSpecific;
  std::string productID;
  int positionList = 0;
  bool didCLickMoreButton = false;
  bool isShowAllPackageItem = false;
  eSpecialPkgWhere specialPkgWhere = eSpecialPkgWhere::LOBBY_START;
  RunWide<ShowBeforeCoinshop> showBeforeCoinshop;
  int showNewCoinShop = 0;
  bool isShowCoinSaleInfo = false;
  std::shared_ptr<const Picture> receiveSaleImage;
  int sale_popup_enable_level = 31;
  int use_iap_restore = 1;

  // Advertisements.
  int ad_interstitial_play_use = GameConstant::AD_INTERSTITIAL_PLAY_NOT_USE;
  int ad_interstitial_play_unlock = GameConstant::AD_INTERSTITIAL_PLAY_UNLOCK_LEVEL;
  int ad_interstitial_play_since = GameConstant::AD_INTERSTITIAL_PLAY_SINCE;
  int ad_interstitial_play_count_before = GameConstant::AD_INTERSTITIAL_PLAY_COUNT_BEFORE;
  int ad_interstitial_play_count_after = GameConstant::AD_INTERSTITIAL_PLAY_COUNT_AFTER;
  std::vector<std::string> listInterstitialExcludeCountryPlay;
  int ad_interstitial_quit_use = GameConstant::AD_INTERSTITIAL_QUIT_NOT_USE;
  int ad_interstitial_quit_unlock = GameConstant::AD_INTERSTITIAL_QUIT_UNLOCK_LEVEL;
  int ad_interstitial_quit_since = GameConstant::AD_INTERSITITAL_QUIT_SINCE;
  std::vector<std::string> listInterstitialExcludeCountryQuit;
  int ad_interstitial_country_sec = GameConstant::AD_INTERSTITIAL_COUNTRY_REFRESH_5MIN;
  int currentInterstitialPlayCount = 0;
  bool ShowCloseInterstitial = false;
  bool ShowQuitInterstitial = false;
  int ad_coin_reward = 1;
  int ad_coin_feed_time = 14400;
  int AD_For_Coin_SinceAgo = 5;
  int AD_For_Coin_UnlockLV = 31;
  int ad_failBoost_unlockLevel = 18;
  bool ad_failBoost_unlimit = true;
  RunWide<AdRewardTable> adRewardTableForContinueFail;
  int outofmoveAD_req_since_ago = 100;
  int outofmoveAD_view_per_level = 2;

  // Lives, free moves, friends and sharing.
  int iid_FIRST_FREE_LIFE = 7;
  int free_move_level = 45;
  bool useLifeShopFrame2 = false;
  int send_life_level = 21;
  int invite_button_enable = 1;
  int invite_level = 21;
  std::string FBLoginAppEventString;
  bool isOnEmailPermission = false;
  int fanPageButtonLevel = 35;
  int share_function_popup_level = 1325;
  int share_function_coin_reward = 30;
  int freeLifeLevel = 10;

  // Leagues and teams.
  int leagueStartLevel = 0;
  int beginnerEndLevel = 0;
  int league_rank_refresh_time = 180;
  bool leagueJoinComplete = false;
  bool isLeagueNetworking = false;
  bool league_reduce_target = false;
  bool worldRankingActivated = false;
  int teddyLeagueClearPoint = 0;
  int team_unlock_level = 20;
  int team_create_cost = 0;
  bool team_access = true;

  // The treasure hunt.
  bool isTreasureMap = false;
  int treasure_start_level = 46;
  int treasure_check_time = GameConstant::CHECK_TREASURE_TIME;
  bool isShowTreasureRewardInfoOpen = false;

  // The gacha, costumes and the mascot.
  int gacha_start_level = 41;
  int gacha_popup_exposure = 0;
  int coin_gacha_free_available = 5;
  int coin_gacha_price = 59;
  int from_free_to_coin_rate = 50;
  int from_free_to_coin_price = 30;
  bool isFirstSessionShowGachaPopup = false;
  bool isSuccessGachaNetwork = false;
  bool isShowCostumeTutorial = false;
  std::array<int, 4> dulcieFeelingDescCount{};       // by mood, how many texts the mascot has
  std::string bunny_move_probability = "1:50_2:50";  // cells:percent
  std::string randombox_default_string;

  // Timed events and notices.
  RunWide<OneClearBoosterInfo> oneClearInfo;
  RunWide<AWSChallengeInfo> awsChallengeInfo;
  RunWide<AWSChallengeRemainInfo> awsChallengeReamin;
  int aws_levelClearGoal_50 = 50;
  int aws_levelClearGoal_150 = 150;
  int aws_treasureClearGoal_5 = 5;
  bool isAlreadyShowAwsChallengeInfo = false;
  bool NeedToRewardPopup = false;
  RunWide<NoticeInfo> noticeInfo;
  bool isRequestWelcomebackOver7days = false;
  bool isResonseWelcomebackOver7days = false;
  bool checkWelcomeback = false;
  bool showWelcomebackCompleteFX = false;

  // Review, consent, updates and notifications.
  int review_first_level = 999;
  int review_playcount = 3;
  int review_currentPlayCount = 0;
  bool review_IsReqeust = false;
  std::string gdprLocale = "OFFLINE";
  bool gdprNRU = false;
  bool UploadGDPR = false;
  int uploadGDPR_Status = 0;  // 0 not accepted, 1 accepted, 2 consent given
  bool updateExist = false;
  bool updatePrepared = false;
  bool updateUserCanceled = false;
  int localpush_life = 1;
  int localpush_exit = 1;
  int localpush_league = 1;

  // Hints.
  int GOALHINT_WAIT_TIME = 7;
  int GOALHINT_MOVE_COUNT = 5;
  int GOALHINT_TILE_COUNT = 5;
  int GOALHINT_OTHERS_COUNT = 10;
  int default_hint_level = 30;
  int default_hint_time_ago = 3;
  int default_hint_time_after = 5;
  int start_game_connection_time = 3;
  int isOnQuestTutorial = 0;

  // Developer switches.
  bool isCheat = false;
  bool isRealServerCheat = false;
  bool bCheatPurchaseFail = false;
  bool isShowCoinRV = false;
  bool isShowLifeRV = false;
  bool isShowItemRV = false;
  bool isShowInterStitial = false;
  float timeScaleSpeed = 1;
};

GameGlobalData& Globals();
