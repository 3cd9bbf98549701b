// The view of one notice: its picture, its words and up to three rewards.
#pragma once

#include <array>
#include <memory>

#include "engine/component.h"
#include "ui/theme.h"

class Picture;
class UIImageTextPair;
struct NoticeInfo_Json;

class UINoticeSlot final : public Component {
 public:
  static Widget Make();
  // Hidden for an id that names no reward. Answers whether it shows.
  bool Setup(int pid, int count);

 private:
  Ref<UIImageTextPair> reward;
};

class UINoticePopup final : public Component {
 public:
  static constexpr int kPictureWidth = 600;

  static Widget Make(const Handler<>& onOK);

  void SetupUI(const NoticeInfo_Json& notice);
  // Clears the picture while the next one is on its way.
  void RefreshTexture();
  // Null, for a picture that did not come, shows a bell in its place.
  void SetTexture(std::shared_ptr<const Picture> picture);

  Ref<Text> txtTitle;

 private:
  Ref<Text> txtSubTitle, txtDesc;
  Ref<Sprite> rawImage;
  Ref<Node> goLoading, noPicture, rewards;
  std::array<Ref<UINoticeSlot>, 3> listSlots;
};
