// The panel under the goals at the start of a level, which offers a random booster for a video or
// for coins. Once the player has tapped either, the start slide waits for this panel.
#pragma once

#include "engine/component.h"

class PushButton;
class Text;

class InGameStartBoosterAD final : public Component {
 public:
  void Initialize();
  void Terminate();

 private:
  enum class EarnBoosterBy { NONE = -1, AD, COIN };

  void OnCreate() override;
  void ShowAdFrame(bool show);
  void LoadAD();
  void OnAdFailedToLoad();
  void OnOtherPopupClosed();
  bool TakeOverSlide();
  void OnClickWactchAD();
  void OnClickCoin();
  void OpenCoinShop();
  void OnClickSkip();
  void OnAdResult(bool result);
  void RequestBooster(EarnBoosterBy by);
  void OnSendResult(bool ok);
  void OnConnectionLost();
  void ShowRemainCount();

  EarnBoosterBy earnBoosterBy = EarnBoosterBy::NONE;
  bool mayBePaid = false;  // An earlier try went unanswered.
  bool isNetworking = false;
  bool otherPopupShow = false;

  Ref<PushButton> goADButton;
  Ref<Node> goViewFrame;
  Ref<Node> goLoadingFrame;
  Ref<Text> txtCoinPrice;
  Ref<Text> txtRemainCount;
};
