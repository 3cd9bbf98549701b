// The game's fixed values. Texts that are settings keys or travel to the server keep their
// spelling, right or wrong, since stored data and the server rely on it.
#pragma once

#include <array>
#include <string>
#include <string_view>

namespace GameConstant {

// Seconds.
inline constexpr int ONE_DAY = 86400;
inline constexpr int ONE_HOUR = 3600;
inline constexpr int ONE_MINUTE = 60;

// A player without a server account has one of these two ids.
inline constexpr const char* EMPTY_BR_UID = "none";
inline constexpr const char* OFF_BR_UID = "off";

// What a request to friends is about.
inline constexpr const char* FB_SENDTYPE_REQUEST_LIFE = "Request Life";
inline constexpr const char* FB_SENDTYPE_SEND_LIFE = "Send Life";
inline constexpr const char* FB_SENDTYPE_INVITE = "Invite";

// Seconds of free unlimited lives in a development build.
inline constexpr int INFINITY_LIFE_DEV = 180;

// The review prompt: its states, and the settings key that holds one.
inline constexpr int REVIEW_STATE_NOT_REACH_LEVEL = 0;
inline constexpr int REVIEW_STATE_NOT_WRITE_REVIEW = 1;
inline constexpr int REVIEW_STATE_WRITE_COMPLETE = 2;
inline constexpr const char* REVIEW_WRITE_STATE = "review_write_state";

// Keys of the server's options.
inline constexpr const char* OPTION_ID_REVIEW_FIRST_LEVEL = "review_first_level";
inline constexpr const char* OPTION_ID_REVIEW_PLAYCOUNT = "review_playcount";
inline constexpr const char* OPTION_ID_CONTINUE_FAIL_REWARD_COUNT = "ad_continue_fail_count";
inline constexpr const char* OPTION_ID_LIFE_SHOP_FRAME2 = "lifeshop_use_frame2";
inline constexpr const char* OPTION_ID_CHALLENGE_LEVEL = "challenge_level";
inline constexpr const char* OPTION_ID_IS_ON_CROSSPROMOTION = "is_on_crosspromotion";
inline constexpr const char* OPTION_ID_IS_ON_QUESTTUTORIAL = "is_on_quest_tutorial";
inline constexpr const char* OPTION_ID_IS_ON_EMAILPERMISSION = "is_on_email";
inline constexpr const char* OPTION_ID_WORLD_RANKING_ACTIVATED = "world_ranking_activated";
inline constexpr const char* OPTION_ID_RETRY = "network_retry";
inline constexpr const char* OPTION_ID_CONNECTION_TIMEOUT = "connection_timeout";
inline constexpr const char* OPTION_ID_TIMEOUT = "timeout";

// Requests; times are seconds.
inline constexpr int NETWORK_DEFAULT_RETRY_COUNT = 2;
inline constexpr double NETWORK_DEFAULT_CONNECTION_TIMEOUT = 10.0;
inline constexpr double NETWORK_DEFAULT_TIMEOUT = 20.0;
inline constexpr double NETWORK_GAME_START_CONNECTION_TIMEOUT = 3.0;
inline constexpr double NETWORK_GAME_START_TIMEOUT = 5.0;
inline constexpr float MESSAGE_FETCH_TIME = 120.0f;
inline constexpr int CHECK_TREASURE_TIME = 10;
inline constexpr int NETWORK_CHECK_AUTH_RETRY_COUNT = 2;
inline constexpr double NETWORK_CHECK_AUTH_CONNECTION_TIMEOUT = 2.0;
inline constexpr double NETWORK_CHECK_AUTH_TIMEOUT = 10.0;
inline constexpr int NETWORK_CHECK_INITIAL_VERSION_CHECK_RETRY_COUNT = 0;

// Language tables.
inline constexpr const char* LOCALE_CODE = "locale_code_str";
inline constexpr const char* LOCALE_VERSION_FORMAT = "locale_version_{0}";
inline constexpr int LOCALE_NOT_EXIST = 0;
inline constexpr float LOCALE_DOWNLOAD_TIMEOUT = 10.0f;
inline constexpr int LOCALE_DOWNLOAD_RETRY_COUNT = 2;

// The lobby's session-start popups: settings keys, and their names in the view-count list.
inline constexpr const char* POPUP_LAST_PLAY_DAY = "last_play_day";
inline constexpr const char* POPUP_TODAY_SESSION = "today_session";
inline constexpr const char* POPUP_VIEW_COUNT = "popup_view_cout";
inline constexpr int POPUP_FB_LOGIN_SUCCESS = 1;
inline constexpr int POPUP_LIFE_SEND = 2;
inline constexpr int POPUP_INVITE_FRIENDS = 3;
inline constexpr int POPUP_STARTER_PACKAGE = 4;
inline constexpr int POPUP_LEAGUE = 5;
inline constexpr int POPUP_QUEST = 6;
inline constexpr int POPUP_FB_LOGIN_INDUCEMENT = 7;

// Goods that fly to their counters.
inline constexpr const char* GOODS_EFFECT = "FX_GoodsEarn";
inline constexpr const char* GOODS_EFFECT_HEART = "FX_LifeAcquireA";
inline constexpr const char* GOODS_EFFECT_COIN = "FX_CoinAcquireA";
inline constexpr const char* GOODS_EFFECT_MEDAL = "FX_MedalAcquireA";
inline constexpr const char* GOODS_EFFECT_ACQUIRE = "FX_GoodsAcquire";
inline constexpr const char* GOODS_EFFECT_ACQUIRE_S = "FX_GoodsAcquireS";
inline constexpr float EARN_GOODS_MOVE_AROUND_SPEED = 0.15f;
inline constexpr const char* POOL_GOODS = "Goods";

// Advertisements.
inline constexpr int AD_RETRY_COUNT = 3;
inline constexpr int AD_INTERSTITIAL_PLAY_NOT_USE = 0;
inline constexpr int AD_INTERSTITIAL_PLAY_UNLOCK_LEVEL = 15;
inline constexpr int AD_INTERSTITIAL_PLAY_SINCE = 1;
inline constexpr int AD_INTERSTITIAL_PLAY_COUNT_BEFORE = 5;
inline constexpr int AD_INTERSTITIAL_PLAY_COUNT_AFTER = 3;
inline constexpr int AD_INTERSTITIAL_QUIT_NOT_USE = 0;
inline constexpr int AD_INTERSTITIAL_QUIT_UNLOCK_LEVEL = 15;
inline constexpr int AD_INTERSITITAL_QUIT_SINCE = 1;
inline constexpr int AD_INTERSTITIAL_COUNTRY_REFRESH_5MIN = 300;

// The settings key of the country code.
inline constexpr const char* KEY_COUNTRY = "user_country";

// How far a purchase has come.
inline constexpr const char* PURCHASE_COIN_USER_CLICK = "User click";
inline constexpr const char* PURCHASE_COIN_STORE_SUCCESS = "Store success";
inline constexpr const char* PURCHASE_COIN_STORE_FAIL = "Store fail";
inline constexpr const char* PURCHASE_COIN_PURCHASE_SUCCESS = "Purchase success";
inline constexpr const char* PURCHASE_COIN_PURCHASE_FAIL = "Purchase fail";

inline constexpr int kLevelsPerStage = 15;
inline constexpr char SEPARATOR_COMMA = ',';

// By mood: followed by a number from 1, each is the text key of something the mascot says.
inline constexpr std::array<const char*, 4> DULCIE_MENTS = {
    "Outgame_Description_Dulcie_Ment_Unhappiness_", "Outgame_Description_Dulcie_Ment_Bored_",
    "Outgame_Description_Dulcie_Ment_Pleasure_", "Outgame_Description_Dulcie_Ment_Happiness_"};

inline constexpr std::array<std::string_view, 34> listEUCountryCode = {
    "BE", "BG", "CZ", "DK", "DE", "EE", "IE", "GR", "ES", "FR", "HR", "IT",
    "CY", "LV", "LT", "LU", "HU", "MT", "NL", "AT", "PL", "PT", "RO", "SI",
    "SK", "FI", "SE", "GB", "IS", "LI", "NO", "CH", "EL", "UK"};

// Addresses on the hosts of the configuration; empty when the host is not configured. The first two
// are formats whose {0} is the language code.
std::string LOCALE_LANGUAGE_PACK_PATH_DEV_FORAMT();
std::string LOCALE_LANGUAGE_PACK_PATH_REAL_FORAMT();
std::string IP_API_URL();
std::string urlPolicy();
std::string urlMakerPolicy();
std::string urlMakerTerms();

// Placements: R_ is a rewarded video, I_ an interstitial.
enum class ADType {
  NONE = 0,
  R_QUEST_ADD_1 = 1,
  R_LIFE_ADD_1 = 2,
  R_BOOSTER = 3,
  R_COIN_ADD_1 = 4,
  _DO_NOT_USE_ = 5,
  I_PLAY_2 = 6,
  I_QUIT = 7,
  R_QUEST_SKIP = 8,
  R_TREASURE_BOOSTER = 9,
  R_QUEST_REWARD_MULTIPLE = 10,
  I_CONTINUE_SUCCESS = 12,
  I_CONTINUE_FAIL = 13,
  R_MOVE_ADD_3_START = 14,
  R_MOVE_ADD_3_END = 15,
};

enum class ADActionType {
  IMPRESSION = 1,
  START = 2,
  FAILED = 3,
};

enum class QuestADType {
  Quest_Add = 0,
  Quest_Cancel = 1,
  Quest_Reward_X2 = 2,
};

// Tutorials outside the levels, which the server remembers.
enum class FlagType {
  DULCIE_DAYLY_MISSION_TUTORIAL = 0,
  CLUB_LOBBY_TUTORIAL = 1,
  CLUB_RECOMMEND_TUTORIAL = 2,
  CLUB_SEARCH_TUTORIAL = 3,
  CLUB_CREATE_TUTORIAL = 4,
  MAX_COUNT = 5,
};

}  // namespace GameConstant
