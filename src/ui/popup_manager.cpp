#include "ui/popup_manager.h"

#include <algorithm>
#include <vector>

#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "features/events/challenge/aws_challenge_info.h"
#include "features/store/offers/event_sale_manager.h"
#include "features/store/offers/show_before_coinshop.h"
#include "net/network_manager.h"
#include "ui/popup_define.h"
#include "ui/popup_layer.h"

namespace {

using Id = POPUP_DEFINE;

// Which of the two ways in the table an id has.
enum Ways { kQueue = 1, kBackKey = 2, kBoth = kQueue | kBackKey };

struct LobbyDialog {
  int id;
  std::string_view dialog;
  Ways ways;
};

constexpr LobbyDialog kLobbyDialogs[] = {
    {Id::POPUP_LEVELINFO, "LevelInfoPopup", kBoth},
    {Id::POPUP_COINSHOP, "CoinShopPopup", kBoth},
    {Id::POPUP_CONNECTION, "ConnetionPopup", kBoth},
    {Id::POPUP_INVITE, "InvitePopup", kBoth},
    {Id::POPUP_ITEMUNLOCK, "ItemUnLockPopup", kBoth},
    {Id::POPUP_LIFESHOP, "LifeShopPopup", kBoth},
    {Id::POPUP_LOBBYITEMSHOP, "ItemShopPopup", kBoth},
    {Id::POPUP_MESSAGE, "MessagePopup", kBoth},
    {Id::POPUP_LOBBYOPTION, "OptionPopup_Re", kBoth},
    {Id::POPUP_RANKING, "RankingPopup", kBoth},
    {Id::POPUP_SENDLIFE, "SendLifePopup", kBoth},
    {Id::POPUP_ASKLIFE, "AskLifePopup", kBoth},
    {Id::POPUP_FACEBOOKSUCCESS, "FBLoginSuccessPopup", kBoth},
    {Id::POPUP_FULLLIFE, "LifeFullPopup", kBoth},
    {Id::POPUP_FACEBOOKLOGIN, "FBLoginPopup", kBoth},
    {Id::POPUP_FREELIFE, "FreeLifePopup", kBoth},
    {Id::POPUP_LEAGUERANKING, "LeagueRankingPopup", kBoth},
    {Id::POPUP_LEAGUESTARTINFORM, "LeagueInformPopup", kQueue},
    {Id::POPUP_LEAGUEREWARDINFORM, "LeagueInformPopup", kQueue},
    {Id::POPUP_LEAGUETIERSTEPINFORM, "LeagueInformPopup", kQueue},
    {Id::POPUP_LEAGUEREWARD, "LeagueRewardPopup", kQueue},
    {Id::POPUP_LEAGUERESULT, "LeagueResultPopup", kQueue},
    {Id::POPUP_LEAGUEREJOIN, "LeagueInformPopup", kQueue},
    {Id::POPUP_LEAGUEREWARDINFROM_NONBEGINNER, "LeagueInformPopup", kBackKey},
    {Id::POPUP_LEAGUETIERSTEPINFORM_NONBEGINNER, "LeagueInformPopup", kBackKey},
    {Id::POPUP_QUEST, "QuestPopup", kBoth},
    {Id::POPUP_BUNNYQUEST, "BunnyQuestPopup", kBoth},
    {Id::POPUP_STARTERPACK, "StarterPackPopup", kBoth},
    {Id::POPUP_REVIEW, "ReviewPopup", kBoth},
    {Id::POPUP_REVIEW_SORRY, "ReviewSorryPopup", kBoth},
    {Id::POPUP_CROSSPROMOTION, "CrossPromotionPopup", kBoth},
    {Id::POPUP_AD_REWARD, "AdRewardPopup", kBoth},
    {Id::POPUP_AD_EXHAUSTED, "AdExhaustedPopup", kBoth},
    {Id::POPUP_QUIT, "QuitPopup", kBackKey},
    {Id::POPUP_FORCEUPDATE, "ForceUpdatePopup", kQueue},
    {Id::POPUP_MINIMAP, "MiniMap", kBoth},
    {Id::POPUP_TROPHYCONTEST, "TrophyContestPopup", kBoth},
    {Id::POPUP_ITEMRECOMMEND, "InGameItemRecommedPopup", kBoth},
    {Id::POPUP_COINSALEINFO, "CoinSaleInfoPopup", kBoth},
    {Id::POPUP_TREASURELEVELINFO, "TreasureBoxLevelInfoPopup", kBoth},
    {Id::POPUP_TREASUREOPEN, "TreasureOpenPopup", kBoth},
    {Id::POPUP_TREASUREREWARDINFO, "TreasureRewardInfoPopup", kBoth},
    {Id::POPUP_TREASUREEND, "TreasureEndPopup", kBoth},
    {Id::POPUP_COINSHOP_AD, "CoinShopADPopup", kBoth},
    {Id::POPUP_WELCOMEBACK, "WelcomeBackPopup", kQueue},
    {Id::POPUP_ONE_CLEAR, "OneClearPopup", kBoth},
    {Id::POPUP_NOTICE, "NoticePopup", kBoth},
    {Id::POPUP_IAP_FAIL, "IAPFailPopup", kBackKey},
    {Id::POPUP_IOS_PUSH_ASK, "AskPushPopup", kBoth},
    {Id::POPUP_GACHA, "GachaPopup", kBoth},
    {Id::POPUP_GACHA_TUTORIAL, "GachaTutorial", kQueue},
    {Id::POPUP_WELCOMEBACK_OVER7DAYS_REWARD, "WelcomeBackOver7DaysRewardPopup", kQueue},
    {Id::POPUP_WELCOMEBACK_OVER7DAYS_INFORM, "WelcomeBackOver7DaysInformPopup", kBoth},
    {Id::POPUP_INVITEFRIENDS, "InviteFriendsPopup", kBoth},
    {Id::POPUP_SHAREINTRO, "ShareIntroPopup", kBoth},
    {Id::POPUP_SHAREREWARD, "ShareRewardPopup", kBoth},
    {Id::POPUP_AWS_CHALLENGE_INFO, "AwsChallengeInfoPopup", kBoth},
    {Id::POPUP_AWS_CHALLENGE_PROGRESS, "AwsChallengeProgressPopup", kBoth},
    {Id::POPUP_AWS_CHALLENGE_REWARD, "AwsChallengeRewardPopup", kBoth},
    {Id::POPUP_EVENT_SALE, "EventSalePopup", kBoth},
    {Id::POPUP_EVENT_SALE_COMPLETE, "EventSaleCompletePopup", kQueue},
    {Id::POPUP_OPTIMOVE_TARGETING, "OptimoveTargetingPopup", kBoth},
    {Id::POPUP_SUCCESS_SHARE, "SuccessSharePopup", kBackKey},
    {Id::POPUP_LEAGUE_NOTICE, "LeagueNoticePopup", kBackKey},
    {Id::POPUP_STUDIO_CROSSPROMOTION, "AmbermothCrossPromotionPopup", kBoth},
    {Id::POPUP_PIGGY_BANK, "PiggyBankPopup", kBoth},
    {Id::POPUP_DAILYMISSION, "DailyMissionPopup", kBoth},
    {Id::POPUP_TEAM_LOCK, "TeamLockPopup", kBoth},
    {Id::POPUP_TEAM_UNREGISTERED, "TeamUnregisteredPopup", kBoth},
    {Id::POPUP_TEAM_JOIN_INFO, "TeamJoinInfoPopup", kBoth},
    {Id::POPUP_TEAM_INFO, "TeamInfoPopup", kBoth},
    {Id::POPUP_TEAM_INFO_EDIT, "TeamInfoEditPopup", kBoth},
    {Id::POPUP_TEAM_REGISTERED, "TeamRegisteredPopup", kBoth},
    {Id::POPUP_TEAM_CHANGE, "TeamChangePopup", kQueue},
    {Id::POPUP_TEAM_BAN, "TeamBanPopup", kBoth},
};

// Takes the coin shop's place when the server says so.
constexpr std::string_view kPackageShop = "PackageCoinShop";

std::string_view DialogFor(int popupID, Ways way) {
  if (popupID == Id::POPUP_COINSHOP && Globals().showNewCoinShop != 0) return kPackageShop;
  const auto* found = std::ranges::find(kLobbyDialogs, popupID, &LobbyDialog::id);
  return found != std::end(kLobbyDialogs) && (found->ways & way) ? found->dialog : "";
}

bool NeedsConnection(int popupID) {
  return popupID == Id::POPUP_COINSHOP || popupID == Id::POPUP_EVENT_SALE ||
         popupID == Id::POPUP_EVENT_SALE_COMPLETE || popupID == Id::POPUP_OPTIMOVE_TARGETING;
}

void PutOffInvitation() {
  PopupManager::CloseDialog("LevelInfoPopup", Id::POPUP_LEVELINFO);
  if (Globals().NowPlayLevel != 0) Id::Add(Id::POPUP_LEVELINFO);
  Id::Add(Id::POPUP_CONNECTION);
}

int EventSaleStage() {
  const Ref<EventSaleManager> sale = EventSaleManager::Instance();
  if (!sale->IsEventOn()) return Id::POPUP_NONE;
  return sale->IsPurchasedAll() && sale->NeedToReward() ? Id::POPUP_EVENT_SALE_COMPLETE
                                                        : Id::POPUP_EVENT_SALE;
}

// The id whose dialog opens when this one is asked for, if any does.
int Admit(int popupID) {
  const auto onlyIf = [popupID](bool condition) { return condition ? popupID : Id::POPUP_NONE; };
  if (NeedsConnection(popupID) && NetworkManager::IsOffLine()) return Id::POPUP_CONNECTION;
  switch (popupID) {
    case Id::POPUP_LEVELINFO:
      return onlyIf(Globals().NowPlayLevel != 0);
    case Id::POPUP_COINSHOP:
      return onlyIf(PopupManager::PassCoinShopGate());
    case Id::POPUP_INVITE:
      if (!NetworkManager::IsOffLine()) return popupID;
      PutOffInvitation();
      return Id::POPUP_NONE;
    case Id::POPUP_STARTERPACK:
      return onlyIf(!GameUtils::IgnoreStartPack());
    case Id::POPUP_AWS_CHALLENGE_INFO:
      if (Globals().awsChallengeInfo->remain_time.Get() < 1) return Id::POPUP_NONE;
      Globals().isAlreadyShowAwsChallengeInfo = true;
      return popupID;
    case Id::POPUP_EVENT_SALE:
      return EventSaleStage();
    default:
      return popupID;
  }
}

// Filled before main starts, and only read from then on.
std::vector<const PopupRoute*>& Routes() {
  static std::vector<const PopupRoute*> routes;
  return routes;
}

}  // namespace

PopupRoute::PopupRoute(std::string name, Step show, Step back)
    : name(std::move(name)), show(show), back(back) {
  Routes().push_back(this);
}

const PopupRoute* PopupRoute::Find(std::string_view name) {
  const auto found = std::ranges::find(Routes(), name, &PopupRoute::name);
  return found == Routes().end() ? nullptr : *found;
}

void PopupManager::Showpopup(int popupID) {
  const int admitted = Admit(popupID);
  const bool warnsFirst = admitted == Id::POPUP_LEAGUEREJOIN && Globals().league_reduce_target;
  ShowDialog(warnsFirst ? "LeagueNoticePopup" : DialogFor(admitted, kQueue), admitted);
}

void PopupManager::ClosePopup(int popupID) { CloseDialog(DialogFor(popupID, kBackKey), popupID); }

void PopupManager::ShowDialog(std::string_view dialog, int popupID) {
  if (const PopupRoute* route = PopupRoute::Find(dialog)) {
    route->show(popupID);
  } else if (!dialog.empty()) {
    NotBuiltYet();
  }
  // The dialog before this one left the blocker up for it.
  if (!Id::IsDisplayed() && Id::IsEmpty()) PopupLayer::ShowBlocker(false);
}

void PopupManager::CloseDialog(std::string_view dialog, int popupID) {
  if (const PopupRoute* route = PopupRoute::Find(dialog)) route->back(popupID);
}

std::vector<std::string_view> PopupManager::DialogNames() {
  std::vector<std::string_view> names{kPackageShop};
  for (const LobbyDialog& row : kLobbyDialogs) names.push_back(row.dialog);
  return names;
}

bool PopupManager::PassCoinShopGate() {
  ShowBeforeCoinshop& offers = *Globals().showBeforeCoinshop;
  if (!offers.IsBeforePopupExist()) return true;
  if (offers.IsBeforePopupsPushed()) {
    offers.ResetPushBeforePopupFlag();
    return true;
  }
  offers.PushBeforePopups();
  Globals().specialPkgWhere = GameGlobalData::eSpecialPkgWhere::COIN_STORE;
  return false;
}

Node& PopupManager::MakePopupObject(std::string popup) {
  Node& node = PopupLayer::Instance()->popupRoot->AddChild(std::move(popup));
  node.fillsParent = true;
  return node;
}
