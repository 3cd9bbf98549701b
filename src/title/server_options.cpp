// How the server tunes the game: its two option lists and its advertisement placements.
#include <algorithm>
#include <span>

#include "analytics/facebook_manager.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "core/timeout_limits.h"
#include "engine/strings.h"
#include "features/ads/cross_promotion/cross_promotion_manager.h"
#include "features/events/mission/stm_manger.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/store/offers/event_sale/event_sale_manager.h"
#include "features/store/offers/piggy_bank/piggy_bank_manager.h"
#include "features/teams/chat/team_chat_data.h"
#include "lobby/meta_contents_manager.h"
#include "net/network_manager.h"
#include "platform/configuration.h"

namespace {

using G = GameGlobalData;
using GameConstant::ADType;

// Stands in the tables for "leave the target as it is", where a bare nullopt would say little.
constexpr std::nullopt_t kUnchanged = std::nullopt;
// Applies when MAX_LEVEL is absent, is no number or is below 1.
constexpr int kDefaultMaxLevel = 60;
constexpr int kStartingCoins = 30;
constexpr int kLoginRewardCoins = 30;
constexpr int kQuestsAdvancedByGameInit = 1;
constexpr int kMostRetries = 5;

// One row of an option table: it ties a key to a number in the globals and says what to store when
// no usable number arrives. Options::Read walks the tables and applies the rules.
struct NumberOption {
  const char* key;
  // A pointer to member, joined to Globals() only when the row is read, which lets the tables be
  // compile-time constants.
  int G::* target;
  // Also used for a malformed value when the row has no whenMalformed of its own.
  std::optional<int> whenAbsent = kUnchanged;
  // Without this, a value that is no number counts as absent.
  std::optional<int> whenMalformed = std::nullopt;
};

// Read from the rows that come with the player's game data, not from OptionList. A row with a
// third value writes that fallback whenever its option is missing, even over a value from an
// earlier read; a row without one keeps what the target held.
constexpr NumberOption kInLevelOptions[] = {
    {"first_session_fb_login_level", &G::firstSessionLoginLevel},
    {"free_life_level", &G::freeLifeLevel},
    {"default_hint_level", &G::default_hint_level},
    {"default_hint_time_ago", &G::default_hint_time_ago},
    {"default_hint_time_after", &G::default_hint_time_after},
    {"start_item_use_level", &G::start_item_use_level},
    {"start_item_use_buy_count", &G::start_item_use_buy_count},
    {"sale_popup_enable_level", &G::sale_popup_enable_level, 31},
    {"Ingame_Item_inducement_level", &G::Ingame_Item_inducement_level, 25},
    {"free_move_level", &G::free_move_level, 45},
    {"trophy_fx_skip_limit_level", &G::trophy_fx_skip_limit_level, 100},
    {"obstacle_colorpaper_able_level", &G::obstacle_colorpaper_able_level, 136},
    {"obstacle_shield_able_level", &G::obstacle_shield_able_level, 166},
};

// Rows with kUnchanged and a fourth value treat the two failures differently. For
// coin_gacha_price, "70" gives 70, a missing option leaves the target alone, and "abc" gives 59.
// For quest_max_level, which has only a third value, both a missing option and "abc" give 225.
constexpr NumberOption kGeneralOptions[] = {
    {"ad_interstitial_country_se", &G::ad_interstitial_country_sec, kUnchanged,
     GameConstant::AD_INTERSTITIAL_COUNTRY_REFRESH_5MIN},
    {"quest_low_level_limit", &G::quest_low_level_limit, 30},
    {"ad_coin_reward", &G::ad_coin_reward, 1},
    {"quest_min_level", &G::quest_min_level, 7},
    {"quest_max_level", &G::quest_max_level, 225},
    {"league_rank_refresh_time", &G::league_rank_refresh_time, 180},
    {"start_game_connection_time", &G::start_game_connection_time, 3},
    {"ad_coin_feed_time", &G::ad_coin_feed_time, 14400},
    {GameConstant::OPTION_ID_REVIEW_FIRST_LEVEL, &G::review_first_level},
    {GameConstant::OPTION_ID_REVIEW_PLAYCOUNT, &G::review_playcount},
    {GameConstant::OPTION_ID_IS_ON_CROSSPROMOTION, &G::isShowCrossPromotion},
    {GameConstant::OPTION_ID_IS_ON_QUESTTUTORIAL, &G::isOnQuestTutorial},
    {GameConstant::OPTION_ID_CONTINUE_FAIL_REWARD_COUNT, &G::continueFailRewardCount},
    {GameConstant::OPTION_ID_CHALLENGE_LEVEL, &G::challengeLevel},
    {"treasure_start_level", &G::treasure_start_level},
    {"treasure_check_time", &G::treasure_check_time},
    {"invite_level", &G::invite_level},
    {"life_send_level", &G::send_life_level},
    {"localpush_life", &G::localpush_life},
    {"localpush_exit", &G::localpush_exit},
    {"localpush_league", &G::localpush_league},
    {"invite_button_enable", &G::invite_button_enable},
    {"new_coin_shop", &G::showNewCoinShop},
    {"autoLevelPopupLevel", &G::autoLevelStartPopupLevel},
    {"gacha_start_level", &G::gacha_start_level},
    {"fb_fanpage_button_level", &G::fanPageButtonLevel},
    {"share_function_popup_level", &G::share_function_popup_level},
    {"share_function_coin_reward", &G::share_function_coin_reward},
    {"gacha_popup_exposure", &G::gacha_popup_exposure},
    {"use_iap_restore", &G::use_iap_restore, kUnchanged, 1},
    {"goalhint_wait_time", &G::GOALHINT_WAIT_TIME},
    {"goalhint_move_cnt", &G::GOALHINT_MOVE_COUNT},
    {"goalhint_tile_cnt", &G::GOALHINT_TILE_COUNT},
    {"goalhint_others_cnt", &G::GOALHINT_OTHERS_COUNT},
    {"coin_gacha_free_available", &G::coin_gacha_free_available, kUnchanged, 5},
    {"coin_gacha_price", &G::coin_gacha_price, kUnchanged, 59},
    {"from_free_to_coin_rate", &G::from_free_to_coin_rate, kUnchanged, 50},
    {"from_free_to_coin_price", &G::from_free_to_coin_price, kUnchanged, 30},
    {"Team_Level", &G::team_unlock_level, 20},
    {"Team_Create_Cost", &G::team_create_cost, 0},
};

// Reads options by key. A target whose option is absent keeps its value.
class Options {
 public:
  using Table = std::map<std::string, std::string, std::less<>>;

  // Keeps a reference and copies nothing, so the table has to outlive this object; a temporary
  // table would leave it dangling.
  explicit Options(const Table& table) : table(table) {}

  // An option that is present but empty comes back as an empty string, not as absent. Callers that
  // want both treated alike have to test for it. The table's std::less<> lets the key be looked up
  // without building a std::string.
  std::optional<std::string> Text(std::string_view key) const {
    const auto row = table.find(key);
    return row == table.end() ? std::nullopt : std::optional(row->second);
  }

  // An absent option gives nothing, whatever whenMalformed says; the fallback is for a value that
  // is there but does not parse, which is also logged. Callers can thus leave a setting alone when
  // the server is silent and still choose a value for bad input.
  std::optional<int> Int(std::string_view key, std::optional<int> whenMalformed = {}) const {
    const auto text = Text(key);
    if (!text) return std::nullopt;
    if (const auto number = ParseInt(*text)) return number;
    LogWarning("[GameData] The option {} is no whole number", key);
    return whenMalformed;
  }

  // Absent, malformed, zero and negative values all give nothing, so the caller falls back on its
  // stored time-out. A positive value is brought within the two limits instead of being refused.
  std::optional<double> Timeout(std::string_view key) const {
    const auto seconds = ParseDouble(Text(key).value_or(""));
    if (!seconds || *seconds <= 0) return std::nullopt;
    return std::clamp<double>(*seconds, kShortestTimeout, kLongestTimeout);
  }

  // An empty text that is present does replace the target; only a missing key keeps it.
  void Read(std::string_view key, std::string& target) const {
    target = Text(key).value_or(target);
  }
  void Read(std::string_view key, int& target) const { target = Int(key).value_or(target); }
  // Any number but 0 counts as true, so "2" switches the target on. The old value passes through
  // int and back when the option gives no number.
  void Read(std::string_view key, bool& target) const { target = Int(key).value_or(target) != 0; }

  void Read(std::span<const NumberOption> options) const {
    for (const NumberOption& option : options) {
      int& target = Globals().*option.target;
      // The order of choice is the parsed number, whenMalformed, whenAbsent and last the target's
      // own value. Int has already dealt with the first two, so an empty result here means that
      // the option is absent or malformed without a special value.
      target = Int(option.key, option.whenMalformed).value_or(option.whenAbsent.value_or(target));
    }
  }

  // Ids are joined by underscores, so "3_7" adds 3 and then 7. They go behind whatever the list
  // already holds, as nothing is cleared here.
  void AppendIds(std::string_view key, std::vector<int>& ids) const {
    for (const int id : SplitInts(Text(key).value_or(""), '_')) ids.push_back(id);
  }

 private:
  const Table& table;
};

void ReadGameWideOptions(const Options& options) {
  G& globals = Globals();
  options.Read(kGeneralOptions);
  options.Read(GameConstant::OPTION_ID_LIFE_SHOP_FRAME2, globals.useLifeShopFrame2);
  options.Read("randombox_default", globals.randombox_default_string);
  // Compares the text itself, unlike the bool form of Read: only "1" switches this on, and "2"
  // switches it off. A missing option keeps the old value.
  if (const auto text = options.Text(GameConstant::OPTION_ID_IS_ON_EMAILPERMISSION))
    globals.isOnEmailPermission = *text == "1";
  options.AppendIds("popup_order_num", globals.listGameStartUpPopupIDs);
  options.AppendIds("end_popup_order_num", globals.listLevelEndPopupIDs);
  // Absent and malformed both count as 1, so access is open unless the server sends some other
  // number.
  globals.team_access = options.Int("Team_Access").value_or(1) == 1;
  // Without the league these two levels keep their values. With it, a missing or malformed option
  // writes 16 or 30, even over an earlier value.
  if (NetworkManager::Instance()->includeLeague) {
    globals.leagueStartLevel = options.Int("league_start_level").value_or(16);
    globals.beginnerEndLevel = options.Int("beginner_end_level").value_or(30);
  }
}

// The time-outs are stored too, since the next start needs them before any option has come.
void ReadNetworkOptions(const Options& options) {
  NetworkManager& network = *NetworkManager::Instance();
  options.Read(GameConstant::OPTION_ID_RETRY, network.retry);
  // The clamp runs even when the option is absent, so it also bounds the value that was there
  // before. An option of 9 becomes 5, and -1 becomes 0.
  network.retry = std::clamp(network.retry, 0, kMostRetries);

  const auto connect = options.Timeout(GameConstant::OPTION_ID_CONNECTION_TIMEOUT);
  // The store holds whole seconds, so a value of 7.5 that lies within the limits is saved as 7.
  if (connect) LocalDataManager::SetConnectionTimeout(static_cast<int>(*connect));
  // Without a usable option, the value stored by an earlier run applies.
  network.connectionTimeout = connect.value_or(LocalDataManager::GetConnectionTimeout());

  const auto total = options.Timeout(GameConstant::OPTION_ID_TIMEOUT);
  // Follows the same pattern as the connection time-out: store a usable value, otherwise take the
  // stored one.
  if (total) LocalDataManager::SetTimeout(static_cast<int>(*total));
  network.timeout = total.value_or(LocalDataManager::GetTimeout());

  // Read would let an empty option wipe out the address, so absent and empty are treated alike
  // here and both lead to the one in Configuration.
  const std::string chat = options.Text("socket_url").value_or("");
  TeamChatData::SetServerURL(chat.empty() ? Service<Configuration>().chatUrl : chat);
}

void ReadOfferOptions(const Options& options) {
  EventSaleManager& sale = *EventSaleManager::Instance();
  options.Read("common_sale_img_url", sale.Url);
  options.Read("common_sale_img_title_name", sale.TitleImageName);
  options.Read("common_sale_img_bg_name", sale.BGImageName);
  options.Read("common_sale_img_btn_name", sale.ButtonImageName);

  // The reference matters: the settings below are written into the shared run state, and a copy
  // would be lost on return.
  auto& piggyBank = RunState<PiggyBankSettings>();
  // A malformed value counts as 1 and so switches the offer on, while a missing option leaves it
  // as it was. The start level works the same way, with 15 for a malformed value.
  if (const auto on = options.Int("piggy_on", 1)) piggyBank.IsOn = *on == 1;
  if (const auto level = options.Int("piggy_start_level", 15)) piggyBank.StartLevel = *level;

  // InitCoin is called only with a number from the server; otherwise the manager keeps the price
  // it has.
  if (const auto price = options.Int("game_booster_require_coin"))
    MetaContentsManager::Instance()->ingameAdBoosterManager.InitCoin(*price);
}

void ReadEventOptions(const Options& options) {
  if (const auto level = options.Int("one_clear_start_level"))
    Globals().oneClearInfo->startLevel.Set(*level);

  HWShareConditionManager& sharing = MetaContentsManager::Instance()->hwShareManager;
  // The number 1 activates sharing and any other number turns it off. Absent or malformed options
  // leave the manager untouched, here and for the two counts below.
  if (const auto on = options.Int("hw_share_image_on")) sharing.SetActivated(*on == 1);
  if (const auto count = options.Int("hw_share_success"))
    sharing.ChangeSuccessConditionCount(*count);
  if (const auto count = options.Int("hw_share_fail")) sharing.ChangeFailConditionCount(*count);

  auto& missions = RunState<STMSettings>();
  options.Read("stm_start_level", missions.StartLevel);
  options.Read("stm_show_success", missions.Show_SuccessCount);
  options.Read("stm_show_fail", missions.Show_FailCount);
  options.Read("stm_max_gap", missions.MaxLevelGap);
}

void ReadCrossPromotionOptions(const Options& options) {
  StudioCrossPromotionInfo& studio = CrossPromotionManager::Instance()->ambermothCrossPromotion;
  // Adds one more query parameter to the server's address. An empty address is passed over, since
  // the target would otherwise become the suffix alone. The result is built from the option and
  // not from the old target, so reading the options again does not append the suffix twice.
  const auto readAddress = [&options](std::string_view key, std::string& target) {
    const std::string address = options.Text(key).value_or("");
    if (!address.empty()) target = address + "&c=quillfest";
  };
  if (const auto show = options.Int("am_crosspromotion_show")) studio.enabled = *show == 1;
  readAddress("am_crosspromotion_url_aos", studio.urlAOS);
  readAddress("am_corsspromotion_url_aws", studio.urlAWS);
  readAddress("am_crosspromotion_url_ios", studio.urlIOS);
  // The image address is taken as it comes, without the added parameter.
  options.Read("am_crosspromotion_img", studio.urlImage);
  if (const auto level = options.Int("am_crosspromotion_level", 50)) studio.level = *level;
}

void ReadInLevelOptions(const std::vector<GameOptionInfo_List>& rows) {
  Options::Table table;
  // emplace does not overwrite, so if an id occurs twice the first row wins.
  for (const auto& row : rows) table.emplace(row.option_id, row.option_value);
  const Options options(table);
  options.Read(kInLevelOptions);
  options.Read(GameConstant::OPTION_ID_WORLD_RANKING_ACTIVATED, Globals().worldRankingActivated);
  options.Read("start_item_use_buy_no_level", Globals().start_item_use_buy_no_level);
  // Unlike the text options read through Read, this one returns to its default whenever the option
  // is missing.
  Globals().bunny_move_probability = options.Text("bunny_move_probability").value_or("1:50_2:50");
}

// Reports coins that the player already has; it grants none. The stored marks keep each branch
// from running again. A new guest at level 1 with 30 coins takes the first branch. A new Facebook
// player with 60 coins fails its coin test and takes the second, which sends two events of 30. A
// Facebook player past level 1 is reported for the login reward only.
void ReportFirstCoins(const UserInfo_Jons& player) {
  const auto reportStartingCoins = [] {
    FacebookManager::SendAppEventCoinEarned(kStartingCoins, "Initial Coin for New Player");
  };
  if (player.coin == kStartingCoins && player.game_level == 1 &&
      LocalDataManager::GetFirstCoin() == 0) {
    LocalDataManager::SetFirstCoin();
    reportStartingCoins();
  }
  if (FacebookManager::Instance()->isFBLogin && LocalDataManager::GetFirstFBCoin() == 0) {
    LocalDataManager::SetFirstFBCoin();
    if (player.game_level == 1) reportStartingCoins();
    FacebookManager::SendAppEventCoinEarned(kLoginRewardCoins, "Facebook Login Reward");
  }
}

}  // namespace

// Works on the player data once it is filled in. The in-level options are read first, so the
// reports that follow run with the new settings in the globals.
void UserGameDataContainer::UpdateAfterInitialization() {
  userInfo.league_type = leagueInfo.join_league;
  if (userInfo.reg_since_ago > 0) LocalDataManager::SetRegSinceAgo();
  ReadInLevelOptions(gameOptionList);

  // The status is text, so it is compared with "1" and not with a number.
  if (appevent_daily_status == "1") FacebookManager::SendAppEventPlayerState();
  PlayerState::ReportQuests(kQuestsAdvancedByGameInit);
  Globals().SessionStartTime = LocalNow();
  FacebookManager::SendAppEventPlayerSessionState();
  ReportFirstCoins(userInfo);
}

// Spreads the parsed OptionList over the globals and the managers. The table is a member and so
// outlives the Options object that refers to it.
void GameDataManager::PostParseOptionList() {
  const Options options(OptionList);
  auto maxLevel = options.Int("MAX_LEVEL");
  // An empty optional compares as less than any number, so this holds for an absent option too,
  // where the reset changes nothing. A value of 0 or below is dropped and then counts as absent.
  if (maxLevel < 1) maxLevel.reset();
  // Only a valid server value reaches the loaded data, while the globals fall back on the default.
  // "250" sets both to 250; "0" leaves the container alone and gives the globals 60.
  if (maxLevel && gameDataContainer) gameDataContainer->MaxLevelData = *maxLevel;
  Globals().SetMaxLevel(maxLevel.value_or(kDefaultMaxLevel));

  ReadGameWideOptions(options);
  ReadNetworkOptions(options);
  ReadOfferOptions(options);
  ReadEventOptions(options);
  ReadCrossPromotionOptions(options);
}

void GameDataManager::InitADInfo(const std::vector<ADList_Json>& paramADList) {
  G& globals = Globals();
  // Filters a copy and keeps the server's order, which matters because the code below tells the
  // rows of a pair apart by position alone.
  const auto rowsOf = [&paramADList](ADType type) {
    std::vector<ADList_Json> rows = paramADList;
    std::erase_if(rows, [type](const auto& row) { return row.ad_type != static_cast<int>(type); });
    return rows;
  };
  // An empty entry would exclude every player whose country is not known.
  const auto countriesOf = [](const ADList_Json& row) {
    // Codes come out in lower case, so whatever is compared with them must be lower case too.
    // "US,,KR" gives "us" and "kr".
    return SplitNonEmpty(ToLower(row.exclude_country), ',');
  };

  // These three come in pairs: one row for newer players and one for older.
  if (const auto rows = rowsOf(ADType::I_PLAY_2); rows.size() == 2) {
    // The first row supplies the shared settings and the second only its play count. If there are
    // not exactly two rows, the whole group keeps its earlier values, so the settings never mix an
    // old half with a new one.
    globals.ad_interstitial_play_use = rows[0].ad_activation;
    globals.ad_interstitial_play_unlock = rows[0].unlock_level;
    globals.ad_interstitial_play_since = rows[0].reg_since_ago;
    globals.listInterstitialExcludeCountryPlay = countriesOf(rows[0]);
    globals.ad_interstitial_play_count_before = rows[0].play_count;
    globals.ad_interstitial_play_count_after = rows[1].play_count;
  }
  if (const auto rows = rowsOf(ADType::I_QUIT); rows.size() == 2) {
    // Both rows must be present here too, although only the first is read.
    globals.ad_interstitial_quit_use = rows[0].ad_activation;
    globals.ad_interstitial_quit_unlock = rows[0].unlock_level;
    globals.ad_interstitial_quit_since = rows[0].reg_since_ago;
    globals.listInterstitialExcludeCountryQuit = countriesOf(rows[0]);
  }
  if (const auto rows = rowsOf(ADType::R_BOOSTER); rows.size() == 2) {
    globals.ad_failBoost_unlockLevel = rows[0].unlock_level;
    // In this placement play_count serves as a switch: 1 lifts the limit, and any other number
    // keeps it.
    globals.ad_failBoost_unlimit = rows[0].play_count == 1;
  }
  if (const auto rows = rowsOf(ADType::R_COIN_ADD_1); !rows.empty()) {
    // From here on one row is enough, and further rows of the same type are ignored.
    globals.AD_For_Coin_SinceAgo = rows[0].reg_since_ago;
    globals.AD_For_Coin_UnlockLV = rows[0].unlock_level;
  }
  if (const auto rows = rowsOf(ADType::R_MOVE_ADD_3_START); !rows.empty()) {
    globals.outofmoveAD_req_since_ago = rows[0].reg_since_after;
    // A placement that is switched off is stored as zero views per level. With a play count of 3,
    // activation 0 gives 0 and activation 1 gives 3.
    globals.outofmoveAD_view_per_level = rows[0].ad_activation == 0 ? 0 : rows[0].play_count;
  }
}
