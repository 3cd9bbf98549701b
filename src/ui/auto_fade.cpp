/*
 * Fades a sheet by changing its alpha once a frame. OnCreate makes the sprite that the fades need,
 * and FadeAndLoadScene waits for Fade to end before it loads.
 */
#include "ui/auto_fade.h"

#include "engine/clock.h"
#include "engine/draw/sprite.h"
#include "engine/scene.h"

void AutoFade::OnCreate() {
  node->SetParent(CurrentScene().interface);
  node->fillsParent = true;
  node->sortingOrder = Layer::kOverlay;
  fadeOutUIImage = node->Add<Sprite>(Color::Hex(0x1a1038));
}

void AutoFade::OnEnable() { StartRoutine(Fade(FadeDirection::Out)); }

Routine AutoFade::Fade(FadeDirection fadeDirection) {
  const bool covers = fadeDirection == FadeDirection::In;
  fadeOutUIImage->SetEnabled(true);
  // Ends once alpha leaves 0 to 1: with fadeSpeed 0.8, a frame of 0.016 seconds moves it by 0.02.
  for (float alpha = covers ? 0 : 1; alpha >= 0 && alpha <= 1;) {
    SetColorImage(alpha, fadeDirection);
    co_await NextFrame();
  }
  fadeOutUIImage->SetEnabled(covers);
}

Routine AutoFade::FadeAndLoadScene(FadeDirection fadeDirection, std::string sceneToLoad) {
  co_await Fade(fadeDirection);
  LoadScene(sceneToLoad);
}

void AutoFade::SetColorImage(float& alpha, FadeDirection fadeDirection) const {
  // Drawn before the step, so the first frame shows the exact starting value.
  fadeOutUIImage->color.a = alpha;
  // In real time, since a level that opens out of focus is paused at once.
  alpha += (fadeDirection == FadeDirection::In ? 1 : -1) * UnscaledDeltaTime() / fadeSpeed;
}
