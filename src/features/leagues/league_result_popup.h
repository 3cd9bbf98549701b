// Tells the player whether the season has taken them up, kept them or sent them down. A guest who
// has no name yet is offered to choose one, since others are about to read it.
#pragma once

#include <string>
#include <string_view>

#include "ui/popup_singleton.h"

class TextField;
struct UserChangeName;

class LeagueResultPopup final : public PopupSingleton<LeagueResultPopup> {
 public:
  LeagueResultPopup() : PopupSingleton(POPUP_DEFINE::POPUP_LEAGUERESULT) {}

  int curreuntTier = 0;  // Of the season that has finished.
  int nextTier = 0;
  int upOrDown = 0;  // A SeasonResult.
  int at_level = 0;  // The player's level when they joined.
  int league_day_spent = 0;
  int earnedCoinCount = 0;
  int earnedItemID = 0;
  int earnedItemCount = 0;

 private:
  void Build() override;
  void InitPopup() override;
  void OnOpened() override { SpawnDirection(); }
  void OnClosed() override;
  void SpawnDirection();
  void OKButton();

  Widget NameEntry();
  bool HasNewName() const;
  void ChangeUserName();
  void SuccessChangeName(const UserChangeName& verdict);
  void FailChangeName();
  void ShowError(std::string_view key);
  void CloseInputPod();

  Ref<Text> informText, tutorialText, errorText;
  Ref<Sprite> badge;
  Ref<Node> popupTransform, spawn, InputTutorial, InputFieldObject, ErrorObject;
  Ref<TextField> inputNameField;
  std::string triedName;
  std::string unsentName;  // The one whose last request failed.
  bool isLeaving = false;  // As soon as the name has been saved.
  Subscription errorTimer;
};

// The analytics of a result. It also counts how often the player has had this one.
void ReportLeagueResult(const LeagueResultPopup& result, int rank);
