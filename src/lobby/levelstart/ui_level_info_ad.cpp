/*
 * Builds the video slot and switches it between an offer and an earned booster, with the
 * visibility of goADButton as the only record of which one is shown.
 */
#include "lobby/levelstart/ui_level_info_ad.h"

#include "engine/tween.h"
#include "ui/image_manager.h"

Widget UILevelInfoAD::Make(const Handler<>& onWatch) {
  const Widget widget("VideoBooster");
  auto& slot = widget.GetNode().Add<UILevelInfoAD>();
  const Widget tile = slot.tile.Make(Icon({}, 102).As(slot.imgBoosterIcon));
  const Action watch = onWatch.For(widget.GetNode());
  const auto onTap = [&slot, watch] {
    // An earned booster hides the button, and taps on the tile then do nothing.
    if (slot.goADButton->IsActiveSelf()) watch();
  };
  tile.With(Icon("icons/video", 72).At(Anchor::kBottomRight, {-18, 14}).As(slot.goADButton));
  return widget.With(tile.OnTap(onTap));
}

void UILevelInfoAD::ShowOffer() {
  tile.Show(Hue::Yellow, false);
  imgBoosterIcon->name = ImageManager::rewardBox;
  goADButton->SetActive(true);
  // Ends an earlier tween before the scale is reset, or both would drive it.
  KillTweens(goADButton);
  goADButton->SetScale(0);
  TweenScale(*goADButton, 1, 0.3f).SetDelay(0.5f).SetEase(Ease::OutBounce).InRealTime();
}

void UILevelInfoAD::ShowEarned(std::string_view icon) {
  tile.Show(Hue::Yellow, true);
  imgBoosterIcon->name = icon;
  goADButton->SetActive(false);
}
