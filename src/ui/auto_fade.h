// A sheet over the whole screen that clears each time it is switched on.
#pragma once

#include <string>

#include "core/singleton.h"

class Sprite;

class AutoFade final : public Singleton<AutoFade> {
 public:
  enum class FadeDirection { In, Out };  // In covers the screen.

  Routine Fade(FadeDirection fadeDirection);
  Routine FadeAndLoadScene(FadeDirection fadeDirection, std::string sceneToLoad);

  Ref<Sprite> fadeOutUIImage;
  float fadeSpeed = 0.8f;  // Seconds for one fade.

 private:
  void OnCreate() override;
  void OnEnable() override;
  void SetColorImage(float& alpha, FadeDirection fadeDirection) const;
};
