// Says how one of the two capsule machines works and lists all that it can give. It opens over the
// machines, outside the popup queue.
#pragma once

#include "ui/popup_singleton.h"

class GachaInfoPopup final : public PopupSingleton<GachaInfoPopup> {
 public:
  enum class TYPE { FREE, COIN };

  GachaInfoPopup() : PopupSingleton(kNoPopupId) {}

  void ShowPopup(TYPE machine);

 private:
  void Build() override;
  void InitPopup() override;

  TYPE type = TYPE::FREE;
  Ref<Text> description;
  Ref<Node> prizes;
};
