// The life shop, in the lobby and after a level. It shows the lives and the wait for the next,
// sells a refill for coins, gives one life for a video, and leads to the inbox and to asking
// friends.
#pragma once

#include "ui/popup_singleton.h"

class PushButton;

class LifeShopPopup final : public PopupSingleton<LifeShopPopup> {
 public:
  LifeShopPopup() : PopupSingleton(POPUP_DEFINE::POPUP_LIFESHOP) {}

  void Close() override;
  void StepAsideFor(int otherPopupID) override;

 private:
  enum class Layout { Plain, RefillOrVideo, VideoOnly };

  void Build() override;
  Widget LivesView();
  Widget FriendsView();
  void InitPopup() override;
  void OnClosed() override;
  void OnFrame() override;
  static Layout ChooseLayout();
  void ShowLayout(Layout chosen);
  void ShowLives();
  void ShowFriends();

  bool IsShortOfCoins() const;
  void BuyLife();
  void GoToCoinShop();
  void OnPurchaseSuccessed();
  void OnPurchaseFailed(bool isRefused);

  void ShowAD();
  void RewardVideoResult(bool result);
  void LeaveWithVideoReward();
  void OnReportToServerFail();
  void AdLoadFailed();

  void MessageButton();
  void AskLifeButton();

  Layout layout = Layout::Plain;
  int lifePrice = 0;
  int level = 0;
  // The player, sent here for want of a life, has bought one or watched a video.
  bool nolifeAction = false;
  Subscription loadFailures;

  Ref<Text> lifeText;
  Ref<Node> infiniteLifeObj;
  Ref<Text> timeDescritionText;
  Ref<Text> lifeTimeText;
  Ref<Node> goButtonBuy;
  Ref<Text> lifePriceText;
  Ref<Node> videoButton;
  Ref<PushButton> FBButton;
  Ref<Text> AskText;
  Ref<Node> presentObj;
  Ref<Text> messageCountText;
};

using InGameLifeShopPopup = LifeShopPopup;
