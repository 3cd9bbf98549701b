// The pages that explain the leagues and lead into one. A newcomer walks through the opening, the
// rewards and the tier steps; between seasons a single page invites the player back. The two pages
// of explanation can also be opened over the league's table.
//
// Opening the first page or the invitation already asks the server for a place.
#pragma once

#include <array>

#include "ui/popup_singleton.h"

class LeagueInformPopup final : public PopupSingleton<LeagueInformPopup> {
 public:
  static constexpr int kOpening = 0, kRewards = 1, kTierSteps = 2, kRejoin = 3, kRewardsAgain = 4,
                       kTierStepsAgain = 5;

  LeagueInformPopup() : PopupSingleton(POPUP_DEFINE::POPUP_LEAGUESTARTINFORM) {}

  static bool IsOverRanking();

  void ShowPopup(int newPage);
  void ShowFromQueue(int id) override;
  void OnBackKey() override { OKButton(); }
  // Back to the table, from a page that lies over it.
  void OKButton();
  void QuestionMarkButton(int index);

  // The server has yet to answer the request to rejoin.
  bool rejoinWaitStateflag = false;

 private:
  void Build() override;
  void InitPopup() override;
  void CloseButton();
  void NextButton(int index);
  void JoinButton(int index);
  bool IsOnlineOrClose();
  Routine WaitJoinRequest();

  int page = kOpening;
  // By what they explain; the invitation has the last.
  std::array<Ref<Node>, 4> panels;
  Ref<Node> nextButton, joinButton, okButton;
};
