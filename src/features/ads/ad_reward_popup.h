// Shows what a watched video has paid: a life, a booster or coins. After a first video for coins it
// offers one more. Whoever queues it says first what it shows.
#pragma once

#include "core/game_global_data.h"
#include "features/store/held_back_gain.h"
#include "ui/popup_singleton.h"

class AdRewardPopup final : public PopupSingleton<AdRewardPopup> {
 public:
  using RewardType = AdRewardType;
  enum class ADLocation { NONE = -1, Store, Popup };

  AdRewardPopup() : PopupSingleton(POPUP_DEFINE::POPUP_AD_REWARD) {}

  // Queues the dialog for coins that the server has just granted. The counter shows them only when
  // they have flown there. `onClose` runs once, when the player is done with the dialog.
  void QueueForCoins(ADLocation location, Action onClose = {});
  void Close() override;

  RewardType reward = RewardType::NONE;
  ADLocation coinADLocation = ADLocation::NONE;

 private:
  void Build() override;
  void InitPopup() override;
  void HoldBackCoins();
  void ShowCoins();
  void ShowLifeOrBooster();
  void OfferAnotherVideo(bool isOffered);
  void ShowAdRe();
  void RewardVideoResult(bool result);
  void CompleteCoinReward();

  bool isAdditionalAdForCoin = false;
  // The coins on show have yet to be reported and flown, which a return from a notice must not
  // repeat.
  bool areCoinsNew = true;
  Action whenDone;
  HeldBackGain coinsInTheAir;
  Subscription landing;

  Ref<Sprite> rewardIcon;
  Ref<Text> desc;
  Ref<Text> AdCoinRewardText;
  Ref<Node> OneObj;
  Ref<Node> ReShowObj;
};
