#include "features/teams/team_navigation.h"

#include "core/local_data_manager.h"
#include "features/teams/team_alert.h"
#include "features/teams/team_data_storage.h"
#include "net/network_manager.h"
#include "ui/popup.h"

void ReturnToTeamHome() {
  const auto queueHome = [] {
    LocalDataManager::SetTeamTutorialDone();
    POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_TEAM_REGISTERED);
  };
  // Owned by the scene's dialogs, so that a late answer opens nothing in another scene.
  NetworkManager::Instance()->RequestMyTeamInfo({PopupLayer::Instance(), queueHome},
                                                TeamAlert::OnRefusal());
}

void JoinShownTeam(Popup& from) {
  const auto joined = [&from] {
    from.Close();
    POPUP_DEFINE::Clear();
    ReturnToTeamHome();
  };
  NetworkManager::Instance()->RequestTeamJoin(Teams().showingTeamInfo.team_info.team_id,
                                              {&from, joined}, TeamAlert::OnRefusal());
}
