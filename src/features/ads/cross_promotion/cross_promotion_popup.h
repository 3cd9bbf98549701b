// The two dialogs that show a sibling game's poster, with a button to its page in the store.
#pragma once

#include "ui/popup_singleton.h"

class PosterPopup : public Popup {
 protected:
  void Build() override;
  virtual void ClickAppStore() = 0;

  Ref<Sprite> MainImage;
};

// The banner behind the lobby's button. Showing it and following it are logged to its service.
class CrossPromotionPopup final : public PopupSingleton<CrossPromotionPopup, PosterPopup> {
 public:
  CrossPromotionPopup() : PopupSingleton(POPUP_DEFINE::POPUP_CROSSPROMOTION) {}

 private:
  void InitPopup() override;
  void ClickAppStore() override;
};

// For a player who has left the life shop without lives, in the lobby or in a level.
class AmbermothCrossPromotionPopup final
    : public PopupSingleton<AmbermothCrossPromotionPopup, PosterPopup> {
 public:
  AmbermothCrossPromotionPopup() : PopupSingleton(POPUP_DEFINE::POPUP_STUDIO_CROSSPROMOTION) {}

  // Does nothing unless the promotion is on, whole, and meant for the player's level.
  void ShowPopup();
  void Close() override;

 private:
  void InitPopup() override;
  void ClickAppStore() override;
};
