/*
 * Keeps the chosen index within the options, shows its text in the caption, and builds the list of
 * all options on demand. A tap on a row closes the list and goes through SetValue, which notifies
 * only if the index really changes. `list` also tells whether the list is open.
 */
#include "ui/widgets/drop_down.h"

#include <algorithm>

#include "engine/input/touchable.h"
#include "engine/scene.h"
#include "ui/theme.h"
#include "ui/widgets/scroll_view.h"

namespace {

constexpr float kOptionHeight = 68;
constexpr std::size_t kMostOptionsInView = 6;

}  // namespace

void DropDown::SetOptions(std::vector<std::string> texts) {
  options = std::move(texts);
  // Fits the old index to the new texts without notifying: index 5 becomes 2 when only three are
  // left.
  SetValueWithoutNotify(value);
}

void DropDown::SetValue(int index) {
  const int before = value;
  SetValueWithoutNotify(index);
  if (value != before) onValueChanged(value);
}

void DropDown::SetValueWithoutNotify(int index) {
  // Without options the upper bound would be -1, below the lower one, which std::clamp doesn't
  // allow.
  value = std::clamp(index, 0, std::max(0, static_cast<int>(options.size()) - 1));
  caption->text = options.empty() ? "" : options[value];
}

// The list hangs under the scene, where no scroll view can clip it and any tap beside it closes it.
void DropDown::ShowList() {
  if (list || options.empty()) return;
  list = CurrentScene().interface.AddChild("DropDownList");
  list->fillsParent = true;
  list->sortingOrder = Layer::kAbovePopups;
  list->Add<Touchable>().onClick = {this, &DropDown::HideList};

  const Widget rows = Column().Gap(0);
  for (int index = 0; index < static_cast<int>(options.size()); ++index) {
    const Widget row = Row(Label(Verbatim(options[index]))).Height(kOptionHeight).Pad(16, 0);
    if (index == value) row.On("ui/plate").Tint(LightOf(Hue::Yellow));
    rows.With(row.Named(options[index]).OnTap({this, [this, index] {
                                                 // The list is closed before any listener hears of
                                                 // the new value.
                                                 HideList();
                                                 SetValue(index);
                                               }}));
  }
  const float height =
      kOptionHeight * static_cast<float>(std::min(options.size(), kMostOptionsInView));
  const Rect control = node->ScreenRect();
  Ref<ScrollView> scroll;
  Node& card = Card(Scroll(height, rows).As(scroll)).Width(control.Size().x).AddTo(*list);
  // Screen coordinates start in the middle, so the bottom edge lies at minus half the height. A
  // list that would cross it opens upwards.
  const bool fitsBelow = control.min.y - card.size.y > -ScreenSize().y / 2;
  card.pivot = fitsBelow ? Anchor::kTop : Anchor::kBottom;
  card.SetScreenPosition(control.At(fitsBelow ? Anchor::kBottom : Anchor::kTop));
  // Aims to centre the chosen row: for index 10 in a view of 408 that is 10.5 * 68 - 204 = 510.
  scroll->JumpTo((static_cast<float>(value) + 0.5f) * kOptionHeight - height / 2);
}

void DropDown::HideList() {
  // Cleared before the node is destroyed, so a further call finds nothing to do.
  if (const Ref<Node> shown = std::exchange(list, nullptr)) shown->Destroy();
}
