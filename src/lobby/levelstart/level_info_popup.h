// The dialog that stands before every level: its goals, the start boosters and the Play button,
// which takes a life. In the play scene it offers the same level again, and closing it leads back
// to the lobby.
//
// The chosen boosters survive a trip to a shop or a video. Only Close drops them.
#pragma once

#include "ui/popup_singleton.h"

class ScrollFriendRankView;
class UILevelInfo;
class UILevelInfoBooster;
struct TutorialInfo_Json;

class LevelInfoPopup final : public PopupSingleton<LevelInfoPopup> {
 public:
  LevelInfoPopup() : PopupSingleton(POPUP_DEFINE::POPUP_LEVELINFO) {}

  void ShowPopup(int level);
  void ShowFromQueue(int popupID) override;
  void Close() override;
  // Keeps the chosen boosters, and stays in the scene.
  void Close2() { CloseThen({}); }
  void OnBackKey() override;
  void InitGoal(int level);
  // A video for three extra moves, after which the level starts. No button offers it at present.
  void OnShowAd3MoveButtonClick();

  bool IsTweening() const { return isTween; }
  int GetCurrentLevel() const { return nowLevel; }

  // The booster that is being taught is free. These hold until the dialog opens again.
  bool IsTutorial() const { return taughtItem != 0; }
  bool Teaches(int iid) const { return taughtItem == iid; }
  bool IsMoveTutorial() const;
  bool IsUFOTutorial() const;
  bool IsTurtleTutorial() const;

 private:
  // level_info_popup.cpp
  void Build() override;
  void InitPopup() override;
  void OnOpened() override;
  void OnClosed() override;
  bool YieldToGiftMission();
  void OnCloseClick();
  void OnPlayClick();
  void OnChallengeClick();
  void StartLevel();
  void OfferLives();
  void LoadLevel();

  // level_info_boosters.cpp
  void ConnectSlots();
  void OnBoosterChosen(UILevelInfoBooster& slot);
  void OpenItemShop(int iid);
  void CheckTutorial();
  static void ReportRecommendation();
  void InitAdSlot();
  void OnShowAdButtonClick();
  void Reward3MoveVideoResult(bool watched);

  Ref<UILevelInfo> uiLevelInfo;
  Ref<ScrollFriendRankView> friendRankView;
  int nowLevel = 0;
  int taughtItem = 0;
  bool isHardLevel = false;
};
