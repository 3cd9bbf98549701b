/*
 * Shows a player's portrait, taken from the cache if it is there, else from storage or by
 * download. The id in fb_uid says whose portrait is wanted, so a ready notice for another id is
 * dropped, and a change of id first ends the old subscription. A notice carries only the id; the
 * picture itself is then read from the cache.
 */
#include "ui/ui_portrait.h"

#include "engine/draw/sprite.h"
#include "net/network_manager.h"
#include "ui/image_manager.h"

void UIPortrait::Initialize(std::string_view newFBUID) {
  if (newFBUID == fb_uid) return;
  UnsubPortraitReady();
  fb_uid = newFBUID;
  if (fb_uid.empty()) return SetDefaultPortrait();
  if (ShowFromCache()) return;

  const Ref<NetworkManager> network = NetworkManager::Instance();
  const Callback<const std::string&> onReady(this, &UIPortrait::OnPortraitReady);
  if (NetworkManager::IsPortraitExistInStorage(fb_uid)) {
    network->GetPortraitFromStorage(fb_uid, onReady);
  } else {
    network->RequestDownLoadPortrait(fb_uid, onReady);
  }
}

void UIPortrait::ShowSprite(std::string_view sprite) {
  UnsubPortraitReady();
  // With the id cleared, a later Initialize for the same player starts over instead of returning
  // early.
  fb_uid.clear();
  imgPortrait->picture = nullptr;
  imgPortrait->name = sprite;
}

void UIPortrait::ShowPlayer(std::string_view fbUid, int userPic) {
  if (fbUid.empty() || fbUid == "0") {
    ShowSprite(ImageManager::GetProfileImage(userPic));
  } else {
    Initialize(fbUid);
  }
}

void UIPortrait::SetDefaultPortrait() { SetPortrait(nullptr); }

void UIPortrait::SetPortrait(std::shared_ptr<const Picture> tex) {
  imgPortrait->picture = std::move(tex);
  imgPortrait->name = defaultPortrait.empty() ? ImageManager::textureDefaultPic : defaultPortrait;
}

void UIPortrait::OnPortraitReady(const std::string& fbuid) {
  if (fbuid != fb_uid) return;
  UnsubPortraitReady();
  ShowFromCache();
}

void UIPortrait::UnsubPortraitReady() {
  // Existing is asked rather than Instance, so that unsubscribing does not bring a manager to
  // life.
  if (const Ref<NetworkManager> network = NetworkManager::Existing()) {
    network->UnsubPortraitReady(this);
  }
}

bool UIPortrait::ShowFromCache() {
  return NetworkManager::Instance()->GetPortraitFromCache(fb_uid, {this, &UIPortrait::SetPortrait});
}
