// Says that a newer version of the game is out, in the server's words, and leads to it. The notice
// of a compulsory update cannot be closed.
#pragma once

#include "ui/popup_singleton.h"

class ForceUpdatePopup final : public PopupSingleton<ForceUpdatePopup> {
 public:
  ForceUpdatePopup() : PopupSingleton(POPUP_DEFINE::POPUP_FORCEUPDATE) {}

  void Close() override;

 private:
  void Build() override;
  void InitPopup() override;
  void UpdateButton();
  void Report(std::string_view button) const;

  Ref<Text> desText;
  Ref<Node> CloseObject;
  bool isCompulsory = false;
};
