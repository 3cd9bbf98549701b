// The end of a lost level. It shows the medals that the attempt has earned all the same, and the
// hat that a broken streak loses, and offers another try or the way back to the lobby.
#pragma once

#include "features/store/held_back_gain.h"
#include "ui/popup_singleton.h"

class Pulse;
class ScrollFriendRankView;

class LevelFailPopup final : public PopupSingleton<LevelFailPopup> {
 public:
  LevelFailPopup() : PopupSingleton(POPUP_DEFINE::POPUP_LEVELFAIL) {}

  void RetryButton();
  // To the lobby.
  void Close() override;
  // Stays in the play scene, for the dialogs that the caller queues.
  void Close1() { CloseThen({}); }

 private:
  void Build() override;
  void InitPopup() override;
  void OnClosed() override;
  void CountFailure();
  void ShowMedals();
  void EarnMedals(int medals, int bonus);
  Routine ShowMedalAni();
  void DropHat(bool withSound);

  Ref<Node> medalFrame;
  Ref<Text> medalNumText;
  Ref<Node> MedalTagObject;
  Ref<Text> medalBuffNumText;
  Ref<Node> ItemBuff;
  Ref<Sprite> hat;
  Ref<Pulse> retryPulse;
  Ref<ScrollFriendRankView> friendRankView;

  bool medalSumComp = false;
  HeldBackGain medalsInTheAir;
  bool counted = false;
};
