// When the lobby asks the server about the league, and what the league's button shows and does.
#include <algorithm>

#include "analytics/app_event_info.h"
#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "engine/clock.h"
#include "engine/scene.h"
#include "engine/tween.h"
#include "features/leagues/commands/league_steps.h"
#include "features/leagues/league_inform_popup.h"
#include "features/leagues/league_medals.h"
#include "features/leagues/league_panel.h"
#include "features/leagues/league_ranking_popup.h"
#include "features/leagues/league_tiers.h"
#include "features/store/goods_earn_manager.h"
#include "lobby/feature_button.h"
#include "lobby/lobby.h"
#include "lobby/map/level_ball.h"
#include "lobby/map/map_layout.h"
#include "lobby/map/stage_manager.h"
#include "net/internet_reachability_watcher.h"
#include "net/network_manager.h"
#include "net/server_wait.h"

namespace {

using namespace LeagueSteps;
using Id = POPUP_DEFINE;

constexpr float kLookAgainSeconds = 0.1f;
constexpr int kMostFlyingMedals = 8;

NetworkManager& Network() { return *NetworkManager::Instance(); }
UserInfo_Jons& Player() { return *NetworkManager::userInfo(); }
LeaguePanel& PanelOf(const Lobby& lobby) { return *lobby.leagueButton->node->Get<LeaguePanel>(); }

// An end of 0 means that none is known and leaves remainTime as it was. Past the end, remainTime
// turns negative.
void UpdateRemainTime(Lobby& lobby) {
  const int end = Network().leagueEndTime;
  if (end != 0) lobby.remainTime = static_cast<int>(end - UnixSeconds());
}

// Relies on remainTime, so UpdateRemainTime has to run first. Beginners are left out because their
// season ends at a level.
bool IsSeasonTimeOver(const Lobby& lobby) {
  return Network().leagueEndTime != 0 && lobby.remainTime < 1 &&
         Player().league_type > Tier::kBeginner;
}

// Forgets the end of a Beginner's season once that level has reached it.
bool TakeBeginnerEnd(int level) {
  // A stored level of 0 means that there is no end to wait for. Once the end is deleted, later
  // calls return false, so a caller that gets true must ask for the reward itself.
  const int end = LocalDataManager::GetBeginnerEndLevel();
  if (end == 0 || level < end || Player().league_type != Tier::kBeginner) return false;
  LocalDataManager::DeleteBeginnerEndLevel();
  return true;
}

// A finished season goes before everything else. Otherwise the day's mark decides: if it is set,
// the availability check is enough; if not, it is set now and the joinable login check is made.
void AskForNews(const Lobby& lobby, int level) {
  if (TakeBeginnerEnd(level) || IsSeasonTimeOver(lobby)) return Network().CheckLeagueReward();
  if (LocalDataManager::GetOneDayLeagueData() != 0) return Network().LeagueAvailableCheck();
  LocalDataManager::SetOneDayLeagueData();
  Network().CheckLeagueJoinableLogin();
}

// The flag makes the next tap on the league's button fetch a new table. The zero time stops the
// age check in FollowSeason from marking the same table again.
void MarkTableStale() {
  Network().renewalRankData = true;
  Network().getLeagueDataLastTime = 0;
}

// The server will credit what is played meanwhile, and the next table brings the total.
void GoWithoutNetwork() {
  HideLeagueOffline();
  MarkTableStale();
}

void SettleUnderRanking() {
  LeagueRankingPopup::CloseWhenAtRest();
  Network().CheckLeagueReward();
}

Routine WaitQuestionPopupClose() {
  // One press of the page's button need not close it, so it is pressed every 0.1 seconds until the
  // page is gone. Only then is the ranking beneath it settled.
  const Ref<LeagueInformPopup> page = LeagueInformPopup::Instance();
  while (page->IsOpen()) {
    page->OKButton();
    co_await Wait(kLookAgainSeconds);
  }
  SettleUnderRanking();
}

// What follows it opens by itself.
Routine WaitForSettlement() {
  // Held in a local so that it lasts until the networking flag has dropped.
  const ServerWait wait = ServerWait::BehindDialogs();
  co_await WaitUntil([] { return !Globals().isLeagueNetworking; });
}

void FollowSeason(Lobby& lobby) {
  NetworkManager& network = Network();
  UpdateRemainTime(lobby);
  const bool isOver = IsSeasonTimeOver(lobby);
  // repeatStop remembers that the end has been announced, so only a change gets through.
  // contestOverFlag carries the news to LeagueTimeAndTextShow, which uses it up; both must be set
  // before that call.
  if (isOver != lobby.repeatStop) {
    lobby.contestOverFlag = lobby.repeatStop = isOver;
    lobby.LeagueTimeAndTextShow();
  }
  if (lobby.remainTime > 0) lobby.RemainLeagueTimeCal(lobby.remainTime);
  // With a refresh time of 300, a table fetched 300 seconds ago is stale. A time of 0 or a table
  // already marked is passed over.
  if (network.getLeagueDataLastTime != 0 && !network.renewalRankData &&
      UnixSeconds() - network.getLeagueDataLastTime >= Globals().league_rank_refresh_time) {
    MarkTableStale();
  }
}

}  // namespace

// Wherever it asks the server, the answer opens the start-up gate.
void Lobby::InitLeague() {
  GameGlobalData& globals = Globals();
  NetworkManager& network = Network();
  // Cleared first, because SetLeagueUI calls this method again for as long as the flag is set and
  // the network is there.
  network.leagueAwaitsNetwork = false;
  // No request will be made in this case, so the gate has to be opened here.
  if (!IsPlayerIdPresent() || !network.includeLeague) {
    globals.isCompleteLeagueNetwork = true;
    return;
  }
  if (globals.isTreauseLevel) return;
  // Signing in can make the player somebody else.
  if (std::ranges::count(network.leagueMemberList, Player().br_uid, &UserInfo::br_uid) == 0)
    network.leagueMemberList.clear();
  LeagueRankingPopup::RiseRankCheck();
  if (std::exchange(network.fbLogoutFlag, false)) MarkTableStale();
  UpdateRemainTime(*this);
  if (NetworkManager::IsOffLine()) GoWithoutNetwork();
  // After a clear the player's record may be a level ahead of the map, whose move asks by itself.
  const int level = LevelOnMap();
  if (NetworkManager::IsOffLine() || level < FirstLeagueLevel()) {
    globals.isCompleteLeagueNetwork = true;
    return;
  }

  LeagueTimeAndTextShow();
  const bool isUnheardOf = !network.showLeagueIcon && !network.noLeague;
  // With no level played, the full round of news is due. A played level that differs from the
  // map's gets only the availability check: level 12 while the map stands at 30, say. The same
  // level asks for the reward only if it was not cleared and the time has run out.
  if (globals.NowPlayLevel == 0) {
    AskForNews(*this, level);
  } else if (globals.NowPlayLevel != level || (isUnheardOf && !globals.isClearLevel)) {
    network.LeagueAvailableCheck();
  } else if (remainTime <= 0 && !globals.isClearLevel) {
    globals.CheckingLeagueReward = true;
    network.CheckLeagueReward();
  }
}

void Lobby::CheckLeagueAfterClear() {
  if (NetworkManager::IsOffLine()) return GoWithoutNetwork();
  UpdateRemainTime(*this);
  // The map still stands on the level just cleared, so the level it is moving to is the one that
  // counts. A Beginner's end at level 50 is thus taken as the map leaves 49.
  const int level = LevelOnMap() + 1;
  if (Network().includeLeague && level >= FirstLeagueLevel()) AskForNews(*this, level);
}

void Lobby::AnnounceLeagueNews() {
  // Taken and reset in one go, so that repeated calls from SetLeagueUI do not open the same dialog
  // twice.
  const int news = std::exchange(StageManager::Instance()->leaguePopupNum, kNoNews);
  if (news == kRewardNews) Id::Add(Id::POPUP_LEAGUEREWARD);
  if (news == kStartNews) Id::Add(Id::POPUP_LEAGUESTARTINFORM);
  if (news == kRankingNews) OpenFreshRanking();
}

// Brings the league up to date in a fixed order: a start that had to wait for the network, then
// the season's clock, then waiting news, and last the button, which shows what the steps before it
// have left.
void Lobby::SetLeagueUI() {
  const NetworkManager& network = Network();
  if (network.leagueAwaitsNetwork && !Globals().isTreasureMap &&
      InternetReachabilityWatcher::Instance()->IsOnline()) {
    InitLeague();
  }
  const UserInfo_Jons& player = Player();
  // A player in no league also passes this test, but IsSeasonTimeOver accepts ranked tiers only,
  // so no end is announced for them.
  if (network.includeLeague && player.league_type != Tier::kBeginner) FollowSeason(*this);
  // A move can end without a level start, as after the last level or under an open dialog, and the
  // news must still come.
  if (!StageManager::Instance()->isPicMove) AnnounceLeagueNews();
  if (Id::POPUP_STATE() == Id::POPUP_LEAGUERANKING) {
    if (const auto ranking = LeagueRankingPopup::Existing()) ranking->UserRankHighlight();
  }

  // While the map moves on to the first level of the leagues, the button keeps its lock.
  const bool isLive = network.showLeagueIcon && player.game_level >= FirstLeagueLevel();
  // Below the start level, and off the treasure map, the button is shown locked. From that level
  // on it appears only when it is live.
  leagueButton->SetShown(
      isLive || (!Globals().isTreasureMap && player.game_level < Globals().leagueStartLevel));
  SetLeagueButton(isLive);
}

// A locked button shows neither tier nor rank, whatever the player's record holds.
void Lobby::SetLeagueButton(bool isActive) {
  leagueButton->SetLocked(!isActive, Globals().leagueStartLevel);
  const bool hasTier = isActive && Player().league_type != Tier::kNone;
  PanelOf(*this).ShowStanding(hasTier ? Player().league_type : Tier::kNone,
                              hasTier ? Player().leagueRank : 0);
}

void Lobby::RemainLeagueTimeCal(int seconds) { PanelOf(*this).ShowTime(seconds); }

void Lobby::LeagueTimeAndTextShow() {
  using enum LeaguePanel::Frame;
  const int tier = Player().league_type;
  // The exchange stands before the tier test, so the flag is used up even when the tier has no
  // contest to end.
  const bool hasJustEnded = std::exchange(contestOverFlag, false) && tier > Tier::kBeginner;
  if (!hasJustEnded) {
    // Lets FollowSeason announce the end again if it finds the season over after this.
    repeatStop = false;
    return PanelOf(*this).ShowFrame(tier == Tier::kNone       ? Unjoined
                                    : tier == Tier::kBeginner ? Beginner
                                                              : Countdown);
  }
  PanelOf(*this).ShowFrame(ContestOver);
  // An information page over the ranking has to be closed first, which takes a routine; an open
  // ranking by itself is settled at once. With neither open, nothing is asked here, and a tap on
  // the button will do it.
  if (LeagueInformPopup::IsOverRanking()) {
    StartRoutine(WaitQuestionPopupClose());
  } else if (Id::POPUP_STATE() == Id::POPUP_LEAGUERANKING) {
    SettleUnderRanking();
  }
}

// The connection is tested last because that test may put up a message; a tap that comes during
// networking or with a dialog shown or queued is dropped without one.
void Lobby::LeagueButton() {
  NetworkManager& network = Network();
  if (network.noLeague || Globals().isLeagueNetworking || Id::IsDisplayed() || !Id::IsEmpty() ||
      !IsOnlineOrTell()) {
    return;
  }
  FacebookManager::SendAppEventLeagueIconClick();
  AppEventInfo::leagueFinished().IncreaseIconClickCount();

  UpdateRemainTime(*this);
  if (TakeBeginnerEnd(Player().game_level) || IsSeasonTimeOver(*this)) {
    network.CheckLeagueReward();
    StartRoutine(WaitForSettlement());
    return;
  }
  // Only a ranked season has an end for its table to stand still before.
  const bool isFrozen = remainTime <= network.gapTime && Player().league_type > Tier::kBeginner;
  // A table is shown as it stands if it is frozen or still fresh. With a gapTime of 600 and 500
  // seconds left, even a table marked stale is opened without a new request.
  if (isFrozen || (!network.leagueMemberList.empty() && !network.renewalRankData))
    return Id::Add(Id::POPUP_LEAGUERANKING);
  // The flag is answered by this request. The emptied list still sends further taps this way until
  // new rows have come in.
  network.renewalRankData = false;
  network.leagueMemberList.clear();
  OpenFreshRanking();
}

// The medals fly from the ball of the level just played to the league's button, or to the medal
// icon while the button is hidden. At most 8 are drawn, so 30 medals fly as 8; without a ball they
// start at the origin.
void Lobby::ShowMedalsArriving(int medals) {
  constexpr float kScale = 0.7f, kSetOut = 0.4f, kScatter = 0.35f, kFlight = 0.7f;
  const Ref<Node> target = leagueButton->node->IsActive() ? leagueButton->image->node : medalIcon;
  const Ref<LevelBall> ball = StageManager::Instance()->FindLevelball(Globals().NowPlayLevel);
  const Vec3 from = ball ? ball->node->WorldPosition() : Vec3{};
  const Action landed(target, [target] { TweenPunchScale(*target, 0.25f, 0.25f); });
  // They are part of the map, so what opens meanwhile opens over them.
  constexpr int kUnderDialogs = Layer::kAboveInterface - 1;
  GoodsEarnManager::Instance()->ShowEarnEffect(
      CurrentScene().interface, "icons/medal", std::min(medals, kMostFlyingMedals), kScale, from,
      target->WorldPosition(), kSetOut, kScatter, kFlight, landed, kUnderDialogs);
}
