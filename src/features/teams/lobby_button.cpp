// The lobby's team button, and the hint that introduces it.
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "features/teams/ui_team_alert_message_controller.h"
#include "lobby/feature_button.h"
#include "lobby/lobby.h"
#include "lobby/spotlight.h"
#include "net/network_manager.h"
#include "ui/popup_define.h"
#include "ui/widgets/push_button.h"

namespace {

using Id = POPUP_DEFINE;

// Only the server's answer leads to the end of the tutorial. Without one the hint rests for this
// run, or it would empty the queue of dialogs at every visit.
struct TeamHint {
  bool isPutOff = false;
  // The tap on the button empties the queue, in which a clear may have left the next level.
  bool hidesNextLevel = false;
};

void PutOffHint() { RunState<TeamHint>().isPutOff = true; }

// After whatever has come of the tap.
void OfferNextLevel() {
  if (std::exchange(RunState<TeamHint>().hidesNextLevel, false)) Id::Insert(0, Id::POPUP_LEVELINFO);
}

}  // namespace

void Lobby::CheckTeamTutorial() {
  const bool isLocked = ReachedLevel() < Globals().team_unlock_level;
  teamButton->SetLocked(isLocked, Globals().team_unlock_level);
  // Unlike the other locked buttons, this one explains itself when tapped.
  teamButton->button->SetInteractable(true);
  if (isLocked || LocalDataManager::IsTeamTutorialDone() || RunState<TeamHint>().isPutOff ||
      !teamButton->node->IsActive() || Globals().isTreasureMap || !NetworkManager::CanSendPlay()) {
    return;
  }
  isTutorialTeam = true;
  FirstShowPopupList.clear();
  Id::Clear();
  teamSpotlight->Show();
}

void Lobby::ClickTeamButton() {
  RunState<TeamHint>().hidesNextLevel = Id::IsContain(Id::POPUP_LEVELINFO);
  Id::Clear();
  // The answer to a tap does not wait for the map.
  isTutorialTeam = waitUpdatePopups = false;
  teamSpotlight->Hide();
  if (NetworkManager::IsOffLine()) {
    PutOffHint();
    Id::Add(Id::POPUP_CONNECTION);
  } else if (!Globals().team_access) {
    LocalDataManager::SetTeamTutorialDone();
    ShowTeamToast("Lobby_Description_Team_Nono");
  } else if (ReachedLevel() < Globals().team_unlock_level) {
    Id::Add(Id::POPUP_TEAM_LOCK);
  } else {
    const Action unanswered(this, [] {
      PutOffHint();
      OfferNextLevel();
    });
    return NetworkManager::Instance()->RequestMyTeamInfo(
        {this, &Lobby::GetMyClubInfoSuccess}, {this, &Lobby::GetMyClubInfoFail}, unanswered);
  }
  OfferNextLevel();
}

void Lobby::GetMyClubInfoSuccess() {
  Id::Add(Id::POPUP_TEAM_REGISTERED);
  OfferNextLevel();
  LocalDataManager::SetTeamTutorialDone();
}

void Lobby::GetMyClubInfoFail() {
  Id::Add(Id::POPUP_TEAM_UNREGISTERED);
  OfferNextLevel();
}
