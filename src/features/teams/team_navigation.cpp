#include "features/teams/team_navigation.h"

#include "core/local_data_manager.h"
#include "features/teams/team_alert.h"
#include "features/teams/team_data_storage.h"
#include "net/network_manager.h"
#include "ui/popup.h"

using Id = POPUP_DEFINE;

void ReturnToTeamHome() {
  // The next level, if a clear has left it in the queue, waits until the home has been seen.
  const bool leadsOn = Id::IsContain(Id::POPUP_LEVELINFO);
  Id::Remove(Id::POPUP_LEVELINFO);
  const auto queueHome = [leadsOn] {
    LocalDataManager::SetTeamTutorialDone();
    Id::Add(Id::POPUP_TEAM_REGISTERED);
    if (leadsOn) Id::Insert(0, Id::POPUP_LEVELINFO);
  };
  // Owned by the scene's dialogs, so that a late answer opens nothing in another scene.
  NetworkManager::Instance()->RequestMyTeamInfo({PopupLayer::Instance(), queueHome},
                                                TeamAlert::OnRefusal());
}

void JoinShownTeam(Popup& from) {
  const auto joined = [&from] {
    from.Close();
    const bool leadsOn = Id::IsContain(Id::POPUP_LEVELINFO);
    Id::Clear();
    if (leadsOn) Id::Add(Id::POPUP_LEVELINFO);
    ReturnToTeamHome();
  };
  NetworkManager::Instance()->RequestTeamJoin(Teams().showingTeamInfo.team_info.team_id,
                                              {&from, joined}, TeamAlert::OnRefusal());
}
