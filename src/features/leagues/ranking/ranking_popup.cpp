/*
 * Runs the ranking dialog: it asks the server for three world lists and the team list, keeps what
 * arrives, and shows the page that the tabs call for. ChangeState sets the tabs' state and ends in
 * ShowList, which picks the page from that state, the login and the lists. An arriving list calls
 * ShowList again only if its tab is in front. A failed or unreadable list stays without rows, so a
 * later InitPopup can ask for it again.
 */
#include "features/leagues/ranking/ranking_popup.h"

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "engine/timer.h"
#include "features/leagues/ranking/ranking_tabs.h"
#include "features/leagues/ranking/ui_ranking.h"
#include "features/services/consent/google_family_policy_manager.h"
#include "features/social/share/ui_share_button.h"
#include "net/network_manager.h"
#include "ui/widgets/push_button.h"

namespace {

using Id = POPUP_DEFINE;

// Any time will do that is not 0; the next game init brings the true one.
constexpr int kLifeSentTime = 12000;

NetworkManager& Network() { return *NetworkManager::Instance(); }
FacebookManager& Social() { return *FacebookManager::Instance(); }

}  // namespace

void RankingPopup::Build() {
  Panel("Ranking_Title", Hue::Orange,
        Column(UIRanking::Make(&RankingPopup::OnFBLoginButton, &RankingPopup::OnPermissionOkClick)
                   .As(uiRanking),
               UIShareButton::Make().As(shareButtonScript))
            .Gap(16));
  uiRanking->notifyMainToggleOn = {this, &RankingPopup::OnUIMainToggleChange};
  uiRanking->notifySubToggleOn = {this, &RankingPopup::OnUISubToggleChange};
  shareButtonScript->SetAfterSharingAction({this, &RankingPopup::OnAfterSharingAction});
  const auto translate = [this] {
    // The language may change before the first opening, when the state is still NONE; its -1 would
    // make listWorld.at throw.
    if (currentMainState != MainState::NONE) ShowList();
  };
  LocaleManager::Instance()->SubscribeLocaleChange({this, translate});
}

void RankingPopup::InitPopup() {
  const bool isLoggedIn = Social().isFBLogin;
  uiRanking->FBButton->SetInteractable(isLoggedIn || GoogleFamilyPolicyManager::IsOver13Age());
  FacebookManager::HardwareShareAppEvent(isLoggedIn ? "0-6. Ranking Popup Opened_Aleady loged in"
                                                    : "0-5. Ranking Popup Opened_Not loged in");
  // A routine still waiting from an earlier opening is left to finish instead of being started
  // twice.
  if (!IsWorldRankingLoaded() && !loadWait.IsRunning())
    loadWait = StartRoutine(waitForWorldRankingLoaded());
  if (currentMainState != MainState::NONE) return;
  const bool hasWorld = Globals().worldRankingActivated;
  uiRanking->SetActiveWorldFriendsTab(hasWorld);
  ChangeState(hasWorld ? MainState::WORLD : MainState::FRIENDS, SubState::LEVEL);
}

void RankingPopup::OnOpened() {
  // If the routine ended while the dialog was opening, no wait is begun, since its loading.End()
  // has already run.
  if (loadWait.IsRunning()) loading = ServerWait::BehindDialogs();
}

void RankingPopup::OnClosed() { loading.End(); }

// ---- Tabs ----

void RankingPopup::OnUIMainToggleChange(MainState state) {
  // Teams have a single list, so the measure is forced to GOLD; it stays GOLD when the player
  // moves on to another tab.
  ChangeState(state, state == MainState::TEAM ? SubState::GOLD : currentSubState);
}

void RankingPopup::OnUISubToggleChange(SubState state) { ChangeState(currentMainState, state); }

void RankingPopup::ChangeState(MainState main, SubState sub) {
  currentMainState = main;
  currentSubState = sub;
  uiRanking->SetMainToggleOn(main);
  uiRanking->SetSubToggleOn(sub);
  ShowList();
}

void RankingPopup::ShowList() {
  using enum UIRanking::Page;
  if (currentMainState == MainState::TEAM) {
    const auto rows = listTeamWorld.rows.value_or(std::vector<TeamRankInfo>());
    uiRanking->ShowPage(Teams);
    uiRanking->SetActiveEmptyNote(rows.empty() && !listTeamWorld.isNetworking);
    return uiRanking->viewTeamTab->Initialize(rows);
  }
  const bool isFriends = currentMainState == MainState::FRIENDS;
  if (isFriends && !Social().isFBLogin) return uiRanking->ShowPage(Guest);
  if (isFriends && !Social().Permission_User_Friends) return uiRanking->ShowPage(Permission);

  const ServerList<RankInfo>& world = listWorld.at(static_cast<int>(currentSubState));
  auto rows =
      isFriends ? RankFriends(currentSubState) : world.rows.value_or(std::vector<RankInfo>());
  uiRanking->ShowPage(Players);
  // While a request for the list is under way, no rows may just mean not yet, so the note is held
  // back. Friends come from memory and need no such wait.
  uiRanking->SetActiveEmptyNote(rows.empty() && (isFriends || !world.isNetworking));
  uiRanking->viewPlayerTab->Initialize(std::move(rows), currentMainState, currentSubState);
}

// ---- The server's lists ----

bool RankingPopup::IsWorldRankingLoaded() const {
  // A list that the server sent empty counts as loaded, since it has a value, while a failed one
  // has none.
  return listTeamWorld.rows &&
         std::ranges::all_of(listWorld, [](const auto& list) { return list.rows.has_value(); });
}

bool RankingPopup::IsLoading() const {
  return listTeamWorld.isNetworking ||
         std::ranges::any_of(listWorld, &ServerList<RankInfo>::isNetworking);
}

// The requests go out a few frames apart while the dialog opens, so that no frame has to bear more
// than one of building the dialog, asking for a list and reading one.
Routine RankingPopup::waitForWorldRankingLoaded() {
  constexpr float kFirstLook = 0.06f, kApart = 0.04f;
  std::vector<SubState> wanted;
  // Every list is reserved before the first wait, so IsLoading already covers requests that have
  // not gone out. Reserve turns away lists that have arrived or are on their way.
  for (const SubState type : {SubState::LEVEL, SubState::CRYSTAL, SubState::GOLD}) {
    if (listWorld.at(static_cast<int>(type)).Reserve()) wanted.push_back(type);
  }
  const bool wantsTeams = listTeamWorld.Reserve();
  co_await WaitRealTime(kFirstLook);
  for (const SubState type : wanted) {
    co_await WaitRealTime(kApart);
    LoadWorldRank(type);
  }
  co_await WaitRealTime(kApart);
  if (wantsTeams) LoadTeamWorldRank();

  // Being offline ends the wait even if requests are still marked as running.
  co_await WaitUntil([this] { return !isTween && (!IsLoading() || NetworkManager::IsOffLine()); });
  loading.End();
  // The player may have closed the dialog meanwhile, so the connection is checked only if it is
  // open and a list is missing.
  if (IsOpen() && !IsWorldRankingLoaded() && !Network().IsConnectedNetworkWithConnectionPopUp())
    Close();
}

void RankingPopup::LoadWorldRank(SubState type) {
  ServerList<RankInfo>& list = listWorld.at(static_cast<int>(type));
  // Success and failure both end here. Clearing the mark lets Reserve grant the list again, but
  // only if no rows came.
  const Action ended(this, [this, type, &list] {
    list.isNetworking = false;
    // Its rows are made in the next frame, for the same reason as the requests are spread.
    AfterRealTime(this, 0, [this, type] {
      // The tabs are looked at in that next frame, not when the answer comes, as the player may
      // have switched by then.
      if (currentMainState == MainState::WORLD && currentSubState == type) ShowList();
    });
  });
  const auto arrived = [=, &list](const std::string& top, const std::string&, int ownPlace) {
    list.rows = ParsingWorldData(top, type, ownPlace);
    ended();
  };
  const auto request = type == SubState::LEVEL  ? &NetworkManager::GetWorldRankByLevel
                       : type == SubState::GOLD ? &NetworkManager::GetWorldRankByGoldTrophy
                                                : &NetworkManager::GetWorldRankByCrystalTrophy;
  (Network().*request)({this, arrived}, ended);
}

void RankingPopup::LoadTeamWorldRank() {
  const Action ended(this, [this] {
    listTeamWorld.isNetworking = false;
    if (currentMainState == MainState::TEAM) ShowList();
  });
  const auto arrived = [this, ended](const std::string& top) {
    // The rows must be stored before ended runs, because it shows them at once, without the
    // frame's delay of the world lists.
    listTeamWorld.rows = ParsingTeamData(top);
    ended();
  };
  Network().GetTeamRankingByWorld({this, arrived}, ended);
}

// ---- Friends ----

void RankingPopup::OnFBLoginButton() {
  if (!NetworkManager::IsOffLine()) FacebookManager::SendAppEventFBLOGIN("Ranking", 1);
  OnPermissionOkClick();
}

void RankingPopup::OnPermissionOkClick() {
  if (NetworkManager::IsOffLine()) return StepAsideFor(Id::POPUP_CONNECTION);
  Social().CallFBLogin({this, &RankingPopup::OnFBLoginFinished});
}

void RankingPopup::OnFBLoginFinished() {
  if (!Social().isFBLogin) return StepAsideFor(Id::POPUP_CONNECTION);
  Globals().showPopup_after_FBLogin = Id::POPUP_RANKING;
}

void RankingPopup::OnAfterSharingAction(ShareResult result) {
  LogInfo("호출 결과 : {0}", static_cast<int>(result));
  if (UIShareButton::AsksDialogToClose(result)) Close();
}

// The row may show somebody else by the time of the answer, so it is the id that travels.
void RankingPopup::SendLife(const std::string& br_uid) {
  // insert reports false for an id already on its way, so a second press sends nothing. The id
  // leaves the set on success and on failure alike.
  if (!livesOnTheWay.insert(br_uid).second) return;
  Network().LifeSendNetwork(br_uid, {this, [this, br_uid] { OnSendLifeSuccess(br_uid); }},
                            {this, [this, br_uid] { livesOnTheWay.erase(br_uid); }});
}

void RankingPopup::OnSendLifeSuccess(const std::string& br_uid) {
  livesOnTheWay.erase(br_uid);
  auto& friends = NetworkManager::friendsList();
  const auto record = std::ranges::find(friends, br_uid, &UserInfo_Jons::br_uid);
  // Two copies need the new time: the friend's record, from which RankFriends builds later lists,
  // and the entry that the tab is showing now.
  if (record != friends.end()) record->life_remain_time = kLifeSentTime;
  uiRanking->viewPlayerTab->UpdateLifeButton(br_uid, kLifeSentTime);
}
