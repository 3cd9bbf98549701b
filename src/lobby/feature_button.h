// A button of the lobby that leads to a feature: a picture with a caption or a countdown
// under it. It can be locked until a level, and can carry a mark that asks for attention.
#pragma once

#include <string_view>

#include "engine/component.h"
#include "ui/theme.h"

class PushButton;

class FeatureButton final : public Component {
 public:
  static Widget Make(std::string_view name, std::string_view picture, Hue hue, Wording words,
                     const Handler<>& onTap);

  void SetShown(bool shown) { node->SetActive(shown); }
  bool IsShown() const { return node->IsActiveSelf(); }
  // Greyed, and saying at which level it opens.
  void SetLocked(bool locked, int level);
  void SetMarked(bool marked) { mark->SetActive(marked); }

  void ShowTime(int seconds);
  // In place of the drawn one, unless it is null.
  void SetPicture(std::shared_ptr<const Picture> picture);

  Ref<PushButton> button;
  Ref<Sprite> image;
  Ref<Text> caption;
  Ref<Node> mark;

 private:
  void OnFrame() override;

  Ref<Node> lockSign;
  Ref<Text> unlockText;
  int unlockLevel = 0;
};
