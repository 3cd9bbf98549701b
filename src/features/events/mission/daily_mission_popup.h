// The gift mission's dialog: the next gift, what is in it, the level that opens it and the time
// left. The later gifts can be browsed. A gift that is due is claimed as the dialog opens.
#pragma once

#include <array>

#include "features/events/mission/stm_manger.h"
#include "ui/popup_singleton.h"

class GiftReveal;
class UIImageTextPair;

class DailyMissionPopup final : public PopupSingleton<DailyMissionPopup> {
 public:
  DailyMissionPopup() : PopupSingleton(POPUP_DEFINE::POPUP_DAILYMISSION) {}

  void Close() override;
  void OnBackKey() override;

 private:
  void Build() override;
  Widget GiftRow();
  void InitPopup() override;
  void OnOpened() override;
  void OnClosed() override;

  void UpdateRemainTime(int seconds);
  void UpdateDesc();
  void SetRewardInfo();
  void Browse(int index);
  Routine AniReward();
  void ClickPalyButton();

  void SetRewardToServer();
  void OnClaimAnswered(bool claimed);
  Routine ShowRewardPopoup(STMRewardInfo rewardInfo);
  void ClickCloseRewardButton();

  Ref<STMManger> stm;
  int nowIdx = 0;
  bool setResult = false;
  bool isMove = false;
  // From the claim's request until the box is open.
  bool isShowReward = false;

  Ref<Text> rewardText, txtRemainTime;
  Ref<Sprite> GiftBoxImage, dulcie;
  Ref<Node> LeftButtonObj, RightButtonObj, rewardRow;
  std::array<Ref<Node>, 4> rewardObjects;
  Ref<GiftReveal> rewardObject;
};
