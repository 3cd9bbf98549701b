/*
 * Builds a dimming shade, a speech bubble and a pointing hand over the lobby, and shows them by
 * lifting the target between shade and hand. The node starts inactive and Show and Hide switch it.
 */
#include "lobby/spotlight.h"

#include "engine/clock.h"
#include "engine/scene.h"
#include "ui/popup_layer.h"
#include "ui/theme.h"

void Spotlight::OnCreate() {
  node->SetActive(false);
  node->fillsParent = true;
  node->sortingOrder = Layer::kAboveInterface;
  shade = PopupLayer::AddShade(*node);
  shade->SetActive(true);
  Column(Bubble(Paragraph(textKey).Width(460)), Portrait(Mascot::Wave))
      .At(Anchor::kCenter, {0, -60})
      .AddTo(*node);
  hand = node->AddChild("Hand");
  hand->sortingOrder = Layer::kAboveInterface + 2;
  hand->Add<Sprite>("icons/hand");
}

void Spotlight::Show() {
  node->SetActive(true);
  target->sortingOrder = Layer::kAboveInterface + 1;
}

void Spotlight::Hide() {
  // Asked before the node is switched off, as IsShown would be false afterwards. The shade's
  // current alpha is handed on.
  if (IsShown()) PopupLayer::TakeOverShade(shade->alpha);
  node->SetActive(false);
  target->sortingOrder.reset();
}

void Spotlight::OnLateFrame() {
  // Swings between 36 and 52 about once a second, so the hand bobs along a slant and follows the
  // target if it moves.
  const float reach = 44 + 8 * static_cast<float>(std::sin(RealTime() * 6));
  hand->SetScreenPosition(target->ScreenRect().Center() + Vec2{reach * 0.5f, -reach});
}
