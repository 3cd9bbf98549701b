/*
 * Shows the game's pictures in a grid, keeps the one picked as a local choice and sends it to the
 * server on saving. Build makes one portrait and one check mark for each picture, and Pick keeps
 * the choice, the large preview and the marks in agreement. Closing after a save waits for the
 * server's answer.
 */
#include "lobby/settings/profile_picture_popup.h"

#include "lobby/map/stage_manager.h"
#include "net/network_manager.h"
#include "ui/image_manager.h"
#include "ui/ui_portrait.h"

namespace {

constexpr int kPictureCount = ImageManager::ProfileImage.size();

}  // namespace

void ProfilePicturePopup::Build() {
  const Widget grid = Grid(4);
  for (int picture = 0; picture < kPictureCount; ++picture) {
    Ref<UIPortrait> portrait;
    // The marks are added in the order of the pictures, so a picture's number is also its index in
    // picListCheck, which Pick relies on. The tap handler captures the number by value, as the
    // loop variable is gone by then.
    grid.With(Avatar(120)
                  .As(portrait)
                  .Named(fmt::format("Picture{}", picture))
                  .OnTap([this, picture] { ClickPic(picture); })
                  .With(Icon("icons/check", 64)
                            .Named("Picked")
                            .At(Anchor::kBottomRight, {-14, 20})
                            .As(picListCheck.emplace_back())));
    portrait->ShowSprite(ImageManager::GetProfileImage(picture));
  }
  Panel("Popup_Title_Profile_Picture", Hue::Green,
        Column(Shining(Avatar(170).As(subProfileImg), 270), Well(grid),
               Button("Button_Save", Hue::Green, &ProfilePicturePopup::SaveInfo)));
}

void ProfilePicturePopup::InitPopup() {
  const int saved = NetworkManager::userInfo()->user_pic;
  // A saved number outside the grid, such as -1, falls back to picture 0, so the choice is a valid
  // index from the start.
  Pick(saved >= 0 && saved < kPictureCount ? saved : 0);
}

void ProfilePicturePopup::ClickPic(int picture) {
  if (picture != NetworkManager::userInfo()->user_pic) Pick(picture);
}

void ProfilePicturePopup::Pick(int picture) {
  selectPicId = picture;
  subProfileImg->ShowSprite(ImageManager::GetProfileImage(picture));
  for (int i = 0; i < kPictureCount; ++i) picListCheck[i]->SetActive(i == picture);
}

void ProfilePicturePopup::SaveInfo() {
  NetworkManager::Instance()->ChangeUserPhoto(
      selectPicId, {this, &ProfilePicturePopup::OnSuccessChagePhoto}, {});
}

void ProfilePicturePopup::OnSuccessChagePhoto() {
  // The map may not exist at this moment, in which case there is nothing on it to refresh.
  if (const Ref<StageManager> map = StageManager::Existing()) map->ChagePic();
  Close();
}
