#include "ui/popup_layer.h"

#include "engine/clock.h"
#include "engine/draw/sprite.h"
#include "engine/input/touchable.h"
#include "engine/scene.h"

namespace {

constexpr Color kShade = Color::Hex(0x1a1038, 0.72f);
constexpr float kFadeSeconds = 0.15f;

class FadeIn final : public Component {
  void OnEnable() override { node->alpha = 0; }
  void OnFrame() override {
    node->alpha = Clamp01(node->alpha + UnscaledDeltaTime() / kFadeSeconds);
  }
};

}  // namespace

void PopupLayer::OnCreate() {
  node->SetParent(CurrentScene().interface);
  node->fillsParent = true;
  node->sortingOrder = Layer::kPopups;
  blocker = AddShade(*node);
  popupRoot = node->AddChild("Popups");
  popupRoot->fillsParent = true;
}

Node& PopupLayer::AddShade(Node& parent) {
  Node& shade = parent.AddChild("Blocker");
  shade.SetActive(false);
  shade.fillsParent = true;
  shade.Add<Sprite>(kShade);
  shade.Add<Touchable>();
  shade.Add<FadeIn>();
  return shade;
}

void PopupLayer::ShowBlocker(bool show) {
  if (const Ref<PopupLayer> layer = show ? Instance() : Existing()) layer->blocker->SetActive(show);
}

bool PopupLayer::IsBlockerShown() { return Existing() && Existing()->blocker->IsActiveSelf(); }
