// The dialog that stands before every level of the treasure hunt: how far the hunt has got, the
// goals, the start boosters and the Play button, which takes a life. In the play scene, closing it
// leads back to the lobby.
#pragma once

#include "ui/popup_singleton.h"

class TreasureStrip;
class UILevelInfo;

class TreasureBoxLevelInfoPopup final : public PopupSingleton<TreasureBoxLevelInfoPopup> {
 public:
  TreasureBoxLevelInfoPopup() : PopupSingleton(POPUP_DEFINE::POPUP_TREASURELEVELINFO) {}

  // Drops the chosen boosters.
  void Close() override;

 private:
  void Build() override;
  void InitPopup() override;
  void CloseFor(int otherPopupID);
  void OpenItemShop(int iid);
  void OnShowAdButtonClick();
  void LevelStartButton();
  void OfferLives();
  void LoadLevel();

  Ref<TreasureStrip> strip;
  Ref<UILevelInfo> view;
  int nowLevel = 0;
};
