// A player's picture. It shows the default until the one from the social network has been loaded,
// and a picture that arrives for somebody it no longer shows changes nothing.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/component.h"

class Picture;
class Sprite;

class UIPortrait final : public Component {
 public:
  explicit UIPortrait(Ref<Sprite> imgPortrait) : imgPortrait(std::move(imgPortrait)) {}

  void Initialize(std::string_view newFBUID);
  // One of the game's own pictures instead.
  void ShowSprite(std::string_view sprite);
  // The social picture if there is an id, and otherwise the stock picture of that number.
  void ShowPlayer(std::string_view fbUid, int userPic);

  void SetDefaultPortrait();
  void SetPortrait(std::shared_ptr<const Picture> tex);

  Ref<Sprite> imgPortrait;
  std::string defaultPortrait;  // The game's default picture while empty.

 private:
  void OnPortraitReady(const std::string& fbuid);
  void UnsubPortraitReady();
  bool ShowFromCache();

  std::string fb_uid;
};
