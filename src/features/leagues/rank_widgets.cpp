/*
 * Shows a place, with a rosette for the first three, and keeps a copy of an entry at the edge of a
 * scrolling list.
 */
#include "features/leagues/rank_widgets.h"

#include "ui/dynamic_scroll_rect.h"

namespace {

constexpr std::array kRosettes{"leagues/rosette@yellow", "leagues/rosette@grey",
                               "leagues/rosette@wood"};

}  // namespace

Widget RankMark::Make(float size) {
  const Widget mark = Stack().Named("Rank").Size(size, size);
  RankMark& view = mark.GetNode().Add<RankMark>();
  return mark.With(Icon({}, size).At(Anchor::kCenter).As(view.rosette),
                   Outlined({}, size * 0.47f).MaxWidth(size).As(view.rankText));
}

void RankMark::Show(int rank) {
  const bool isPlaced = rank >= 1 && rank <= std::ssize(kRosettes);
  rosette->node->SetActive(isPlaced);
  if (isPlaced) rosette->name = kRosettes[rank - 1];
  rankText->text = std::to_string(rank);
}

void PinToEdge(Node& pinned, const DynamicScrollRect& list, int index, float rowHeight, float gap) {
  const float room = list.GetViewSize() - rowHeight;
  const float fromTop = static_cast<float>(index) * (rowHeight + gap) - list.Offset();
  // With a view of 700, rows of 98 and a gap of 6, entry 8 at offset 0 starts at 832, beyond the
  // room of 602, so the copy shows. An index of -1 keeps it hidden.
  pinned.SetActive(index >= 0 && (fromTop < -1 || fromTop > room + 1));
  pinned.size = {list.node->Size().x - 2 * ScrollView::kScrollBarRoom, rowHeight};
  pinned.position = Vec2{0, fromTop < 0 ? room / 2 : -room / 2};
}
