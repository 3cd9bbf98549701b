/*
 * Shows one floating message at a time. The first creates msgGo; another that comes while it
 * floats reuses it and starts the rise again. At the end of the rise the toast is destroyed and
 * msgGo emptied, so that the next message builds a new one.
 */
#include "features/teams/ui_team_alert_message_controller.h"

#include "engine/scene.h"
#include "engine/tween.h"
#include "ui/theme.h"

namespace {

// Over the dialog's title, since it may speak of any field below.
constexpr float kStart = 470;
// From 470 the toast climbs to 570 in 2.5 seconds.
constexpr float kRise = 100;
constexpr float kRiseSeconds = 2.5f;
constexpr float kWidth = 480;  // Leaves the dialog's close button in sight.

}  // namespace

Widget UITeamAlertMessageController::Make() {
  return Tile(Hue::Purple, Outlined({}, 32).Lines(3).MaxWidth(kWidth)).Pad(36, 26, 36, 32);
}

void UITeamAlertMessageController::OnCreate() {
  node->SetParent(CurrentScene().interface);
  node->sortingOrder = Layer::kOverlay;
}

void UITeamAlertMessageController::AlertByLocalKey(const std::string& key) {
  const std::string text = Tr(key);
  // A key without a text still gives a message to see, not an empty tile.
  AlertByMessage(text.empty() ? "로컬라이징 적용이 안되어 있습니다" : text);
}

void UITeamAlertMessageController::AlertByMessage(const std::string& message) {
  if (!msgGo) {
    msgGo = node->AddChild("TeamToast");
    Make().AddTo(*msgGo);
  }
  msgGo->position = {0, kStart};
  msgGo->GetInChildren<Text>()->text = message;
  // Without this the earlier rise would go on, and its end would destroy the toast under the new
  // message.
  KillTweens(msgGo);
  TweenAnchorPosY(*msgGo, kStart + kRise, kRiseSeconds).InRealTime().OnComplete(this, [this] {
    std::exchange(msgGo, nullptr)->Destroy();
  });
}
