// Which dialog the lobby opens for each popup id, and on what condition.
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "features/ads/ad_exhausted_popup.h"
#include "features/ads/ad_reward_popup.h"
#include "features/ads/coin_shop_ad_popup.h"
#include "features/ads/cross_promotion/cross_promotion_popup.h"
#include "features/events/challenge/aws_challenge_info.h"
#include "features/events/challenge/aws_challenge_info_popup.h"
#include "features/events/challenge/aws_challenge_progress_popup.h"
#include "features/events/challenge/aws_challenge_reward_popup.h"
#include "features/events/gacha/gacha_popup.h"
#include "features/events/mission/daily_mission_popup.h"
#include "features/events/one_clear/one_clear_popup.h"
#include "features/events/welcome_back/welcome_back_over7_days_inform_popup.h"
#include "features/events/welcome_back/welcome_back_over7_days_reward_popup.h"
#include "features/events/welcome_back/welcome_back_popup.h"
#include "features/leagues/league_inform_popup.h"
#include "features/leagues/league_notice_popup.h"
#include "features/leagues/league_ranking_popup.h"
#include "features/leagues/league_result_popup.h"
#include "features/leagues/league_reward_popup.h"
#include "features/leagues/ranking/contest_views.h"
#include "features/leagues/ranking/ranking_popup.h"
#include "features/quests/bunny_quest_popup.h"
#include "features/quests/quest_popup.h"
#include "features/quests/treasure/treasure_box_level_info_popup.h"
#include "features/quests/treasure/treasure_end_popup.h"
#include "features/quests/treasure/treasure_open_popup.h"
#include "features/quests/treasure/treasure_reward_info_popup.h"
#include "features/services/force_update_popup.h"
#include "features/services/notices/notice_popup.h"
#include "features/services/notifications/ask_push_popup.h"
#include "features/services/review/review_popup.h"
#include "features/social/inbox/inbox_popup.h"
#include "features/social/login/fb_login_popup.h"
#include "features/social/pickers/picker_popups.h"
#include "features/social/share/share_offer_popup.h"
#include "features/social/share/share_reward_popup.h"
#include "features/social/share/success_share_popup.h"
#include "features/store/coin_shop_popup.h"
#include "features/store/iap_fail_popup.h"
#include "features/store/item_shop_popup.h"
#include "features/store/lives/free_life_popup.h"
#include "features/store/lives/life_full_popup.h"
#include "features/store/lives/life_shop_popup.h"
#include "features/store/offers/coin_sale_info_popup.h"
#include "features/store/offers/event_sale/event_sale_complete_popup.h"
#include "features/store/offers/event_sale/event_sale_manager.h"
#include "features/store/offers/event_sale/event_sale_popup.h"
#include "features/store/offers/piggy_bank/piggy_bank_popup.h"
#include "features/store/offers/show_before_coinshop.h"
#include "features/store/offers/starter_pack_popup.h"
#include "features/store/offers/targeted/optimove_targeting_popup.h"
#include "features/store/package_coin_shop.h"
#include "features/teams/find/team_change_popup.h"
#include "features/teams/find/team_join_info_popup.h"
#include "features/teams/forms/team_info_edit_popup.h"
#include "features/teams/home/team_lock_popup.h"
#include "features/teams/home/team_registered_popup.h"
#include "features/teams/home/team_unregistered_popup.h"
#include "features/teams/members/team_ban_popup.h"
#include "features/teams/members/team_info_popup.h"
#include "lobby/levelstart/level_info_popup.h"
#include "lobby/lobby.h"
#include "lobby/mini_map.h"
#include "lobby/settings/option_popup_re.h"
#include "net/connetion_popup.h"
#include "net/network_manager.h"
#include "puzzle/dialogs/in_game_item_recommed_popup.h"
#include "puzzle/dialogs/item_un_lock_popup.h"
#include "puzzle/dialogs/quit_popup.h"
#include "ui/dialog_route.h"
#include "ui/popup_manager.h"

namespace {

using Id = POPUP_DEFINE;

// The package shop takes the plain one's place when the server says so.
void ShowCoinShop(int popupID) {
  // The flag is read at each opening, so a change to it takes effect the next time the shop is
  // asked for. Both shops get the id through the same call.
  Globals().showNewCoinShop != 0 ? ShowById<PackageCoinShop>(popupID)
                                 : ShowById<CoinShopPopup>(popupID);
}

// Reads the same flag as ShowCoinShop, so the back key reaches the shop that was opened as long as
// the flag has not changed in between.
void CloseCoinShop() {
  Globals().showNewCoinShop != 0 ? PassBackKey<PackageCoinShop>() : PassBackKey<CoinShopPopup>();
}

// Ties each popup id to the dialog that opens for it. Most rows come from Route; a row is written
// by hand where opening is more than showing one dialog class, as with the map, the two coin shops
// and the gacha lesson, which opens no dialog but switches the lobby into its tutorial. Several
// ids may share a class: LeagueInformPopup serves six. The lambdas look up their singletons when
// they run, not when the table is built. Conditions do not belong here but in Admit.
constexpr DialogRoute kDialogs[] = {
    // The map
    Route<LevelInfoPopup>(Id::POPUP_LEVELINFO),
    Route<ItemUnLockPopup>(Id::POPUP_ITEMUNLOCK),
    Route<InGameItemRecommedPopup>(Id::POPUP_ITEMRECOMMEND),
    Route<OptionPopup_Re>(Id::POPUP_LOBBYOPTION),
    Route<ConnetionPopup>(Id::POPUP_CONNECTION),
    Route<QuitPopup>(Id::POPUP_QUIT, kBackKey),
    {Id::POPUP_MINIMAP, [](int) { MiniMap::Instance()->ShowMap(true); },
     [] { MiniMap::Instance()->HideMap(); }},

    // Shops and videos
    {Id::POPUP_COINSHOP, ShowCoinShop, CloseCoinShop},
    Route<LifeShopPopup>(Id::POPUP_LIFESHOP),
    Route<ItemShopPopup>(Id::POPUP_LOBBYITEMSHOP),
    Route<LifeFullPopup>(Id::POPUP_FULLLIFE),
    Route<FreeLifePopup>(Id::POPUP_FREELIFE),
    Route<IAPFailPopup>(Id::POPUP_IAP_FAIL, kBackKey),
    Route<AdRewardPopup>(Id::POPUP_AD_REWARD),
    Route<AdExhaustedPopup>(Id::POPUP_AD_EXHAUSTED),
    Route<CoinShopADPopup>(Id::POPUP_COINSHOP_AD),

    // Friends
    Route<FBLoginPopup>(Id::POPUP_FACEBOOKLOGIN),
    Route<FBLoginSuccessPopup>(Id::POPUP_FACEBOOKSUCCESS),
    Route<MessagePopup>(Id::POPUP_MESSAGE),
    Route<AskLifePopup>(Id::POPUP_ASKLIFE),
    Route<SendLifePopup>(Id::POPUP_SENDLIFE),
    Route<InvitePopup>(Id::POPUP_INVITE),
    Route<InviteFriendsPopup>(Id::POPUP_INVITEFRIENDS),
    Route<ShareIntroPopup>(Id::POPUP_SHAREINTRO),
    Route<ShareRewardPopup>(Id::POPUP_SHAREREWARD),
    Route<SuccessSharePopup>(Id::POPUP_SUCCESS_SHARE, kBackKey),

    // Teams
    Route<TeamLockPopup>(Id::POPUP_TEAM_LOCK),
    Route<TeamUnregisteredPopup>(Id::POPUP_TEAM_UNREGISTERED),
    Route<TeamJoinInfoPopup>(Id::POPUP_TEAM_JOIN_INFO),
    Route<TeamInfoPopup>(Id::POPUP_TEAM_INFO),
    Route<TeamInfoEditPopup>(Id::POPUP_TEAM_INFO_EDIT),
    Route<TeamRegisteredPopup>(Id::POPUP_TEAM_REGISTERED),
    Route<TeamChangePopup>(Id::POPUP_TEAM_CHANGE, kQueue),
    Route<TeamBanPopup>(Id::POPUP_TEAM_BAN),

    // Leagues and rankings
    Route<LeagueRankingPopup>(Id::POPUP_LEAGUERANKING),
    Route<LeagueInformPopup>(Id::POPUP_LEAGUESTARTINFORM, kQueue),
    Route<LeagueInformPopup>(Id::POPUP_LEAGUEREWARDINFORM, kQueue),
    Route<LeagueInformPopup>(Id::POPUP_LEAGUETIERSTEPINFORM, kQueue),
    Route<LeagueInformPopup>(Id::POPUP_LEAGUEREJOIN, kQueue),
    Route<LeagueInformPopup>(Id::POPUP_LEAGUEREWARDINFROM_NONBEGINNER, kBackKey),
    Route<LeagueInformPopup>(Id::POPUP_LEAGUETIERSTEPINFORM_NONBEGINNER, kBackKey),
    Route<LeagueRewardPopup>(Id::POPUP_LEAGUEREWARD, kQueue),
    Route<LeagueResultPopup>(Id::POPUP_LEAGUERESULT, kQueue),
    Route<LeagueNoticePopup>(Id::POPUP_LEAGUE_NOTICE, kBackKey),
    Route<RankingPopup>(Id::POPUP_RANKING),
    Route<TrophyContestPopup>(Id::POPUP_TROPHYCONTEST),

    // Quests
    Route<QuestPopup>(Id::POPUP_QUEST),
    Route<BunnyQuestPopup>(Id::POPUP_BUNNYQUEST),

    // The treasure hunt
    Route<TreasureOpenPopup>(Id::POPUP_TREASUREOPEN),
    Route<TreasureBoxLevelInfoPopup>(Id::POPUP_TREASURELEVELINFO),
    Route<TreasureRewardInfoPopup>(Id::POPUP_TREASUREREWARDINFO),
    Route<TreasureEndPopup>(Id::POPUP_TREASUREEND),

    // Timed events
    Route<DailyMissionPopup>(Id::POPUP_DAILYMISSION),
    Route<OneClearPopup>(Id::POPUP_ONE_CLEAR),
    Route<WelcomeBackPopup>(Id::POPUP_WELCOMEBACK, kQueue),
    Route<WelcomeBackOver7DaysRewardPopup>(Id::POPUP_WELCOMEBACK_OVER7DAYS_REWARD, kQueue),
    Route<WelcomeBackOver7DaysInformPopup>(Id::POPUP_WELCOMEBACK_OVER7DAYS_INFORM),
    Route<AwsChallengeInfoPopup>(Id::POPUP_AWS_CHALLENGE_INFO),
    Route<AwsChallengeProgressPopup>(Id::POPUP_AWS_CHALLENGE_PROGRESS),
    Route<AwsChallengeRewardPopup>(Id::POPUP_AWS_CHALLENGE_REWARD),
    Route<GachaPopup>(Id::POPUP_GACHA),
    {Id::POPUP_GACHA_TUTORIAL, [](int) { Lobby::Instance()->SetActiveGachaTutorial(true); }},

    // Offers
    Route<StarterPackPopup>(Id::POPUP_STARTERPACK),
    Route<PiggyBankPopup>(Id::POPUP_PIGGY_BANK),
    Route<EventSalePopup>(Id::POPUP_EVENT_SALE),
    Route<EventSaleCompletePopup>(Id::POPUP_EVENT_SALE_COMPLETE, kQueue),
    Route<CoinSaleInfoPopup>(Id::POPUP_COINSALEINFO),
    Route<CrossPromotionPopup>(Id::POPUP_CROSSPROMOTION),
    Route<OptimoveTargetingPopup>(Id::POPUP_OPTIMOVE_TARGETING),
    Route<AmbermothCrossPromotionPopup>(Id::POPUP_STUDIO_CROSSPROMOTION),

    // Player services
    Route<ForceUpdatePopup>(Id::POPUP_FORCEUPDATE, kQueue),
    Route<AskPushPopup>(Id::POPUP_IOS_PUSH_ASK),
    Route<NoticePopup>(Id::POPUP_NOTICE),
    Route<ReviewPopup>(Id::POPUP_REVIEW),
    Route<ReviewSorryPopup>(Id::POPUP_REVIEW_SORRY),
};

// These ids are replaced by the connection dialog while offline. POPUP_INVITE is left out because
// its offline case has more to do, in PutOffInvitation.
bool NeedsConnection(int popupID) {
  return popupID == Id::POPUP_COINSHOP || popupID == Id::POPUP_EVENT_SALE ||
         popupID == Id::POPUP_EVENT_SALE_COMPLETE || popupID == Id::POPUP_OPTIMOVE_TARGETING;
}

// Used when an invitation is asked for offline. It closes the level dialog as the back key would,
// then queues that dialog again along with the connection notice, so the player gets back to the
// level. With NowPlayLevel at 0 the level dialog is not queued, since Admit would refuse it
// anyway.
void PutOffInvitation() {
  PassBackKey<LevelInfoPopup>();
  if (Globals().NowPlayLevel != 0) Id::Add(Id::POPUP_LEVELINFO);
  Id::Add(Id::POPUP_CONNECTION);
}

// Chooses the event sale's dialog from its state: none while the sale is off, the completion
// dialog when a reward is waiting, and the offer otherwise. A caller may thus ask for
// POPUP_EVENT_SALE and get POPUP_EVENT_SALE_COMPLETE.
int EventSaleStage() {
  const Ref<EventSaleManager> sale = EventSaleManager::Instance();
  if (!sale->IsEventOn()) return Id::POPUP_NONE;
  return sale->NeedToReward() ? Id::POPUP_EVENT_SALE_COMPLETE : Id::POPUP_EVENT_SALE;
}

// The id whose dialog opens when this one is asked for, if any does.
int Admit(int popupID) {
  // Keeps the id when the condition holds and turns it into POPUP_NONE when it does not.
  const auto onlyIf = [popupID](bool condition) { return condition ? popupID : Id::POPUP_NONE; };
  // Comes before the switch, so an offline request for the coin shop does not run its gate, and
  // the offers that go before the shop are not pushed for a shop that cannot open.
  if (NeedsConnection(popupID) && NetworkManager::IsOffLine()) return Id::POPUP_CONNECTION;
  // Some cases do more than answer: the coin shop may push offers, an invitation may queue other
  // dialogs, and the challenge raises a flag. Admit therefore has to run once for each showing and
  // cannot serve as a harmless query.
  switch (popupID) {
    case Id::POPUP_LEVELINFO:
      // The level dialog needs a chosen level, and 0 stands for none. Code that queues this id has
      // to set NowPlayLevel first, as ShowFacebookLoginSuccessPopup does.
      return onlyIf(Globals().NowPlayLevel != 0);
    case Id::POPUP_COINSHOP:
      // A false answer means that the gate has just pushed the offers, so the shop stays shut for
      // this request.
      return onlyIf(PopupManager::PassCoinShopGate());
    case Id::POPUP_INVITE:
      if (!NetworkManager::IsOffLine()) return popupID;
      PutOffInvitation();
      return Id::POPUP_NONE;
    case Id::POPUP_STARTERPACK:
      return onlyIf(!GameUtils::IgnoreStartPack());
    case Id::POPUP_AWS_CHALLENGE_INFO:
      // At least one second must be left: 1 opens the dialog, 0 drops the request. The flag below
      // is raised only past this test, so an expired challenge is not recorded as shown.
      if (Globals().awsChallengeInfo->remain_time.Get() < 1) return Id::POPUP_NONE;
      Globals().isAlreadyShowAwsChallengeInfo = true;
      return popupID;
    case Id::POPUP_EVENT_SALE:
      // May return a different id from the one asked for, or none.
      return EventSaleStage();
    case Id::POPUP_EVENT_SALE_COMPLETE:
      // Does not ask whether the sale is still on, so a waiting reward can be opened by this id
      // after the sale has ended, when POPUP_EVENT_SALE already leads to nothing.
      return onlyIf(EventSaleManager::Instance()->NeedToReward());
    default:
      return popupID;
  }
}

}  // namespace

// The id that Admit returns is the one looked up, so a swapped id opens the row of its
// replacement. A refused request arrives as POPUP_NONE, which has no row in the table.
void PopupManager::Showpopup(int popupID) { ShowRoute(kDialogs, Admit(popupID)); }
// Uses the id as given, without Admit, so closing neither repeats the conditions nor their side
// effects. A dialog that opened in place of another is therefore closed by its own id, not by the
// one first asked for.
void PopupManager::ClosePopup(int popupID) { PassBackKey(kDialogs, popupID); }

// Lets the coin shop open only after the offers that go before it. With offers present, the first
// call pushes them and returns false; the next finds them pushed, clears that mark and returns
// true. With no offers, each call returns true at once.
bool PopupManager::PassCoinShopGate() {
  ShowBeforeCoinshop& offers = *Globals().showBeforeCoinshop;
  if (!offers.IsBeforePopupExist()) return true;
  if (offers.IsBeforePopupsPushed()) {
    // Clearing the mark starts the cycle again: if offers still exist at a later visit, they are
    // pushed ahead of the shop once more.
    offers.ResetPushBeforePopupFlag();
    return true;
  }
  offers.PushBeforePopups();
  // Records the coin store as the place these offers came from. It is set only on the path that
  // pushes them, so a call that lets the shop open leaves the earlier value alone.
  Globals().specialPkgWhere = GameGlobalData::eSpecialPkgWhere::COIN_STORE;
  return false;
}
