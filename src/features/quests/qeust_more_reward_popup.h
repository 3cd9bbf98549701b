// Offers to double a quest's medals for a video. Either way it hands back to the board beneath it,
// which makes the claim.
#pragma once

#include "core/records/quest_records.h"
#include "ui/popup_singleton.h"

class QeustMoreRewardPopup final : public PopupSingleton<QeustMoreRewardPopup> {
 public:
  QeustMoreRewardPopup() : PopupSingleton(POPUP_DEFINE::POPUP_QUESTREWARDMORE) {}

  void ShowPopup(const QuestInfo_Json& questInfo);
  void Close() override;

 private:
  void Build() override;
  void ShowAdButton();
  void RewardVideoResult(bool result);

  Ref<Text> originMedalText;
  Ref<Text> afterMedalText;
  QuestInfo_Json boostQuestInfo;
  // The video has been watched to its end.
  bool isShowR = false;
};
