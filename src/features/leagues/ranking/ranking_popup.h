// The best players of the world and among the player's friends, by level or by trophies, and the
// best teams. A list that has arrived is kept for this visit to the lobby; one that has not is
// asked for again at the next opening. The tabs stay as they were left.
#pragma once

#include <array>
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "features/leagues/ranking/rank_lists.h"
#include "net/server_wait.h"
#include "ui/popup_singleton.h"

class UIRanking;
class UIShareButton;
enum class ShareResult;

class RankingPopup final : public PopupSingleton<RankingPopup> {
 public:
  RankingPopup() : PopupSingleton(POPUP_DEFINE::POPUP_RANKING) {}

  void SendLife(const std::string& br_uid);
  bool IsWorldRankingLoaded() const;

 private:
  template <class Row>
  struct ServerList {
    // True when it is for the caller to ask for it.
    bool Reserve() { return !rows && !std::exchange(isNetworking, true); }

    std::optional<std::vector<Row>> rows;
    bool isNetworking = false;
  };

  void Build() override;
  void InitPopup() override;
  void OnOpened() override;
  void OnClosed() override;

  void OnUIMainToggleChange(MainState state);
  void OnUISubToggleChange(SubState state);
  void ChangeState(MainState main, SubState sub);
  void ShowList();

  Routine waitForWorldRankingLoaded();
  void LoadWorldRank(SubState type);
  void LoadTeamWorldRank();
  bool IsLoading() const;

  void OnFBLoginButton();
  void OnPermissionOkClick();
  void OnFBLoginFinished();
  void OnAfterSharingAction(ShareResult result);
  void OnSendLifeSuccess(const std::string& br_uid);

  Ref<UIRanking> uiRanking;
  Ref<UIShareButton> shareButtonScript;

  std::array<ServerList<RankInfo>, kSubStates> listWorld;  // By SubState.
  ServerList<TeamRankInfo> listTeamWorld;
  MainState currentMainState = MainState::NONE;
  SubState currentSubState = SubState::NONE;
  RoutineHandle loadWait;
  ServerWait loading;
  std::set<std::string> livesOnTheWay;
};
