/*
 * Draws an emblem from a single number, which settles both the sign and the colour of the shield.
 * Make builds the nodes once and hands them to the component; setIcon then fills in the pictures,
 * so one widget can show one emblem after another.
 */
#include "features/teams/ui_team_emblem_icon.h"

#include <array>

#include "features/teams/team_records.h"

namespace {

constexpr std::array kSigns{"star", "heart",  "crown", "leaf",  "paw",
                            "bolt", "flower", "moon",  "acorn", "fish"};
constexpr std::array kHues{Hue::Red, Hue::Blue, Hue::Green, Hue::Purple, Hue::Pink};
static_assert(kSigns.size() * kHues.size() == TeamStaticVariables::kEmblemCount);

}  // namespace

Widget UITeamEmblemIcon::Make(float size) {
  const Widget widget = Widget("Emblem").Size(size, size);
  auto& emblem = widget.GetNode().Add<UITeamEmblemIcon>();
  const Widget mark = Icon("icons/check", size * 0.56f).Named("Chosen").As(emblem.checkMark);
  return widget.With(
      Icon({}, size).As(emblem.frame), Icon({}, size).As(emblem.icon),
      Stack(mark).Inside(Anchor::kBottomRight, {6, -4}).As(emblem.checkMarkFrame).Hidden());
}

void UITeamEmblemIcon::setIcon(int newId, bool canChoose, int selectedIdx) {
  id = newId >= 0 && newId < TeamStaticVariables::kEmblemCount ? newId : 0;
  // 23 gives sign 3, the leaf, and hue (2 + 3) % 5 = 0, red; 24 gives the paw on blue. No two
  // numbers share a pair: with the same sign, their tens differ, and so do their hues.
  const std::size_t sign = id % kSigns.size();
  // Neighbours in the picker differ in colour as well as in sign.
  frame->name = InHue("teams/shield", kHues[(id / kSigns.size() + sign) % kHues.size()]);
  icon->name = std::string("teams/sign_") + kSigns[sign];
  node->SetActive(true);
  checkMarkFrame->SetActive(canChoose);
  // Compared with the corrected id, which is 0 or more, so the default -1 ticks nothing.
  checkMark->SetActive(canChoose && selectedIdx == id);
}
