/*
 * Runs six explanation and invitation pages through one popup that shows one of four panels at a
 * time. Pages arrive by queue id, are turned into an index of kPages, and move on by queueing the
 * id of the next page before closing. Joining either uses a place that has already been granted or
 * waits in a routine for the server's answer. The leagueJoinComplete flag in the globals carries
 * that grant and is cleared by whoever uses it.
 */
#include "features/leagues/league_inform_popup.h"

#include <algorithm>

#include "analytics/app_event_info.h"
#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "features/leagues/commands/league_steps.h"
#include "features/leagues/league_notice_popup.h"
#include "features/leagues/league_pages.h"
#include "features/leagues/league_ranking_popup.h"
#include "net/network_manager.h"
#include "net/server_wait.h"

namespace {

using Id = POPUP_DEFINE;

constexpr float kLookAgainSeconds = 0.1f;

struct Page {
  int id;
  int panel;
  const char* title;
};

// Indexed by the page constants in the header, so the order must match them. The last two rows
// reuse panels 1 and 2 under ids of their own, which is how IsOverRanking tells them apart.
constexpr Page kPages[] = {
    {Id::POPUP_LEAGUESTARTINFORM, 0, "League_Open_Title"},
    {Id::POPUP_LEAGUEREWARDINFORM, 1, "League_Rewards_Title"},
    {Id::POPUP_LEAGUETIERSTEPINFORM, 2, "League_Steps_Title"},
    {Id::POPUP_LEAGUEREJOIN, 3, "League_Rejoin_Title"},
    {Id::POPUP_LEAGUEREWARDINFROM_NONBEGINNER, 1, "League_Rewards_Title"},
    {Id::POPUP_LEAGUETIERSTEPINFORM_NONBEGINNER, 2, "League_Steps_Title"},
};

NetworkManager& Network() { return *NetworkManager::Instance(); }

}  // namespace

bool LeagueInformPopup::IsOverRanking() {
  return Id::POPUP_STATE() == kPages[kRewardsAgain].id ||
         Id::POPUP_STATE() == kPages[kTierStepsAgain].id;
}

void LeagueInformPopup::Build() {
  const auto join = [this] { JoinButton(page == kRejoin ? kRejoin : kOpening); };
  Panel({}, Hue::Blue,
        Column(LeaguePages::Opening().As(panels[0]), LeaguePages::Rewards().As(panels[1]),
               LeaguePages::TierSteps().As(panels[2]), LeaguePages::Rejoin().As(panels[3]),
               Button("Button_Next", Hue::Green, [this] { NextButton(page); }).As(nextButton),
               Button("League_Button_Join", Hue::Green, join).As(joinButton),
               Button("Button_OK", Hue::Green, &LeagueInformPopup::OKButton).As(okButton)),
        {.onClose = &LeagueInformPopup::CloseButton});
}

void LeagueInformPopup::ShowFromQueue(int id) {
  // The notice clears league_reduce_target when it is set up, so a later invitation goes straight
  // to its page.
  if (id == Id::POPUP_LEAGUEREJOIN && Globals().league_reduce_target)
    return LeagueNoticePopup::Instance()->ShowPopup({this, [this] { ShowPopup(kRejoin); }});
  // An unknown id finds the end of the table and becomes 6, which ShowPopup turns away as out of
  // range.
  ShowPopup(static_cast<int>(std::ranges::find(kPages, id, &Page::id) - kPages));
}

void LeagueInformPopup::ShowPopup(int newPage) {
  if (isTween || IsOverRanking() || newPage < 0 || newPage >= std::ssize(kPages)) return;
  page = newPage;
  popupID = kPages[page].id;
  if (page == kOpening || page == kRejoin) {
    Network().CheckLeagueJoinable();
    FacebookManager::SendAppeventLeagueFinished();
  }
  // This happens for whichever page opens, and drops the count of icon clicks along with the
  // result.
  AppEventInfo::leagueFinished().Reset();
  Open();
}

void LeagueInformPopup::InitPopup() {
  titleText->text = Tr(kPages[page].title);
  for (int i = 0; i < std::ssize(panels); ++i) panels[i]->SetActive(i == kPages[page].panel);
  nextButton->SetActive(page == kOpening || page == kRewards);
  joinButton->SetActive(page == kTierSteps || page == kRejoin);
  // Pages 2 and 5 share a panel, but 2 offers to join and 5 only an OK.
  okButton->SetActive(page >= kRewardsAgain);
}

void LeagueInformPopup::OKButton() {
  if (IsOverRanking()) Close();
}

void LeagueInformPopup::CloseButton() {
  // While the join request is pending the player cannot close the page; WaitJoinRequest closes it
  // when the answer is in.
  if (!rejoinWaitStateflag) Close();
}

void LeagueInformPopup::QuestionMarkButton(int index) {
  const Ref<LeagueRankingPopup> ranking = LeagueRankingPopup::Existing();
  if (isTween || IsOverRanking() || !ranking || !ranking->HasRows() || Network().isNetWorking)
    return;
  // Only the two pages meant to lie over the table can be queued here, and only while the table is
  // open with rows and the network is idle.
  if (index == kRewardsAgain || index == kTierStepsAgain) Id::Add(kPages[index].id);
}

bool LeagueInformPopup::IsOnlineOrClose() {
  if (LeagueSteps::IsOnlineOrTell()) return true;
  Close();
  return false;
}

void LeagueInformPopup::NextButton(int index) {
  if (isTween || !IsOnlineOrClose()) return;
  // The Next button shows on pages 0 and 1 only, so index + 1 is at most 2. The following page
  // goes to the front of the queue before this one closes.
  Id::AddFirst(kPages[index + 1].id);
  Close();
}

void LeagueInformPopup::JoinButton(int index) {
  // The flag keeps a second tap from starting a second routine while the first still waits.
  if (isTween || rejoinWaitStateflag || !IsOnlineOrClose()) return;
  // A newcomer has mostly been given a place while reading. Asking for the table without one would
  // only lead back to the first page.
  if (index == kOpening && std::exchange(Globals().leagueJoinComplete, false)) {
    LeagueSteps::OpenFreshRanking();
    return Close();
  }
  StartRoutine(WaitJoinRequest());
}

// Waits until no join attempt is running, then acts on the flags it left. A granted place opens
// the table, a refusal through noLeague just closes the page, and neither of the two queues the
// connection popup.
Routine LeagueInformPopup::WaitJoinRequest() {
  const Ref<NetworkManager> network = NetworkManager::Instance();
  rejoinWaitStateflag = true;
  const ServerWait wait = ServerWait::Full();
  // The attempt that the page began with may have failed long ago.
  if (!Globals().leagueJoinComplete && !network->isJoiningLeague && !network->noLeague)
    network->CheckLeagueJoinable();
  // The wait comes before the test, so at least a tenth of a second passes even when no attempt is
  // under way.
  do co_await Wait(kLookAgainSeconds);
  while (network->isJoiningLeague);
  rejoinWaitStateflag = false;
  wait.End();

  if (std::exchange(Globals().leagueJoinComplete, false)) {
    LeagueSteps::OpenFreshRanking();
  } else if (!network->noLeague) {
    Id::Add(Id::POPUP_CONNECTION);
  }
  Close();
}
