/*
 * Moves newly captured log lines into a short rolling list each frame and draws that list at the
 * top of the screen. Lines are gathered even while the view is hidden, so the latest ones are
 * there when it appears.
 */
#include "features/services/developer/debug_console.h"

#include "core/game_global_data.h"
#include "engine/scene.h"
#include "engine/strings.h"
#include "ui/theme.h"

namespace {

constexpr std::size_t kLines = 6;
constexpr std::size_t kLineLength = 56;

}  // namespace

void DebugConsole::OnCreate() {
  KeepAcrossScenes(*node);
  node->fillsParent = true;
  node->sortingOrder = Layer::kOverlay;
  Outlined({}, 18)
      .Left()
      .Lines(kLines)
      .Width(kShortScreen.x - 20)
      .Inside(Anchor::kTop, {0, -4})
      .As(view)
      .AddTo(*node);
}

void DebugConsole::OnFrame() {
  view->node->SetActive(Globals().isRealServerCheat);
  if (log.Lines().empty()) return;
  for (const LogCapture::Line& line : log.Lines()) {
    // Only the first line of a message is kept, cut to kLineLength, so one entry takes one row.
    lines.push_back(FirstCharacters(line.text.substr(0, line.text.find('\n')), kLineLength));
    // Trimming after each addition means that eight messages in one frame leave the last six.
    if (lines.size() > kLines) lines.pop_front();
  }
  log.Clear();
  view->text = Join({lines.begin(), lines.end()}, "\n");
}
