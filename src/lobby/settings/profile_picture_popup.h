// Where a guest picks one of the game's own pictures. Nothing changes until the server has it.
#pragma once

#include <vector>

#include "ui/popup_singleton.h"

class UIPortrait;

class ProfilePicturePopup final : public PopupSingleton<ProfilePicturePopup> {
 public:
  ProfilePicturePopup() : PopupSingleton(kNoPopupId) {}

 private:
  void Build() override;
  void InitPopup() override;
  void ClickPic(int picture);
  void Pick(int picture);
  void SaveInfo();
  void OnSuccessChagePhoto();

  Ref<UIPortrait> subProfileImg;
  std::vector<Ref<Node>> picListCheck;
  int selectPicId = 0;
};
