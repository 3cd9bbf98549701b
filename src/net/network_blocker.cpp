#include "net/network_blocker.h"

#include <algorithm>

#include "engine/clock.h"
#include "engine/scene.h"
#include "net/network_manager.h"
#include "ui/popup_layer.h"
#include "ui/theme.h"

namespace {

// Most answers come sooner than this, and the screen should not flicker for them.
constexpr double kUnnoticedWait = 0.3;
constexpr double kFadeSeconds = 0.2;

}  // namespace

void NetworkBlocker::OnCreate() {
  node->SetParent(CurrentScene().interface);
  node->fillsParent = true;
  node->sortingOrder = Layer::kOverlay;
  LoadingBlocker = PopupLayer::AddShade(*node);
  LoadingBlocker->name = "LoadingBlocker";
  LoadingTextAni = node->AddChild("LoadingTextAni");
  Tile(Hue::Purple, Column(Spinner(110), Outlined("Network_Connecting")))
      .Pad(36, 36)
      .AddTo(*LoadingTextAni);
  Hide();
}

void NetworkBlocker::Show(bool isFull) {
  if (!node->IsActiveSelf()) {
    shownAt = RealTime();
    node->alpha = 0;
  }
  // An open dialog is dimmed too, but without one a screen that is dim already is dark enough.
  const bool dims = !PopupLayer::IsDim() || !PopupLayer::OpenDialogs().empty();
  LoadingBlocker->Get<Sprite>()->SetEnabled(dims);
  LoadingBlocker->SetActive(isFull);
  node->SetActive(true);
}

void NetworkBlocker::Hide() {
  if (LoadingBlocker->IsActive()) PopupLayer::TakeOverShade(node->alpha);
  LoadingBlocker->SetActive(false);
  node->SetActive(false);
}

void NetworkBlocker::Count(bool isFull, int change) {
  (isFull ? fullWaits : otherWaits) += change;
  if (isSceneEnding) return;
  NetworkManager::Instance()->ShowLoadingAnimation(fullWaits + otherWaits > 0, fullWaits > 0);
}

// Some waits end only while the scene comes apart, when there is nothing left to switch.
void NetworkBlocker::OnDestroy() {
  isSceneEnding = true;
  if (const auto network = NetworkManager::Existing()) network->ShowLoadingAnimation(false);
}

void NetworkBlocker::OnFrame() {
  const double waited = RealTime() - shownAt - kUnnoticedWait;
  node->alpha = static_cast<float>(std::clamp(waited / kFadeSeconds, 0.0, 1.0));
}

void NetworkManager::ShowLoadingAnimation(bool show, bool fullBlocker) {
  if (!show) {
    isNetWorking = false;
    if (const auto blocker = NetworkBlocker::Existing()) blocker->Hide();
    PopupLayer::BlockForRequest(false);
  } else if (IsLobbyScene() || IsPlayScene()) {
    isNetWorking = true;
    // A dim screen stays so, since the answer may open the next dialog.
    if (!fullBlocker || PopupLayer::IsDim()) PopupLayer::BlockForRequest(true);
    NetworkBlocker::Instance()->Show(fullBlocker);
  }
}
