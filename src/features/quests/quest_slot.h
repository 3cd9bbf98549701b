// One of the three places on the quest board. It holds a quest, the wait for new ones, the offer of
// one for a video, or nothing.
#pragma once

#include <string>

#include "engine/callback.h"
#include "engine/tween.h"
#include "ui/theme.h"

class ProgressBar;
class QuestIcon;
class UIImageTextPair;
struct QuestInfo_Json;

class QuestSlot final : public Component {
 public:
  enum class Cancel { None, Plain, ByVideo };

  // The first three are told the quest's `qid`.
  struct Actions {
    Callback<std::string> go, cancel, cancelByVideo;
    Action watchForQuest;
  };

  static Widget Make(Actions actions);

  void Clear();
  void ShowQuest(const QuestInfo_Json& quest, Cancel cancel);
  void ShowCountdown();
  void ShowVideoOffer();

  // These follow ShowQuest.
  void SlideIn(Action onArrived);
  void FillGauge(float value, bool isAnimated);
  // The quest is paid, and leaves.
  void ShowClaimed();

  // Of the quest on show; empty when there is none.
  const std::string& QuestID() const { return qid; }

  // Where the reward sets out from.
  Ref<Node> effectStartPos;
  Ref<Node> GoButtonObj;
  Ref<Node> ClaimButtonObj;

 private:
  Widget QuestCard();
  Widget Placeholder();
  Widget VideoOffer();
  void OnFrame() override;
  Routine AnimateGauge(float value);
  void ShowGaugeFull();

  Actions actions;
  std::string qid;
  Tween gaugeMotion;

  Ref<Node> QuestObj;
  Ref<Sprite> cardPicture;
  Ref<Node> NewObj;
  Ref<QuestIcon> QuestInfoImage;
  Ref<Text> QuestDescriptionText;
  Ref<ProgressBar> QuestSlider;
  Ref<Text> GuageInfoText;
  Ref<Node> QuestRewardAni;
  Ref<UIImageTextPair> reward;
  Ref<Node> BonusTagObject;
  Ref<Text> RewardInfoBuffText;
  Ref<Node> CancelObject;
  Ref<Node> CancelRewardObject;

  Ref<Node> emptyMark;
  Ref<Node> CompleteQuestObj;
  Ref<Text> waitText;
  Ref<Node> countdown;
  Ref<Text> RemainTimeText;
  Ref<Node> RewardvedioObj;
  Ref<Text> RewardvedioTimeText;
};
