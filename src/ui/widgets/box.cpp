/*
 * Works out the size and place of every box in a tree. LayoutRoot compares a hash of all that the
 * layout depends on with the last one and, if it differs, has the topmost box arranged. Measuring
 * asks children what they need within a given width; arranging then sets a box's size, cuts its
 * padded inside into slots according to the flow, and lets each child place itself in its slot and
 * arrange its own children. Coordinates start at the middle of a node, with y pointing up.
 */
#include "ui/widgets/box.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdint>
#include <functional>
#include <numeric>

#include "engine/draw/sprite.h"
#include "engine/draw/text.h"
#include "engine/node.h"

namespace {

// Stands for a width without a limit. ShareWidth tests against half of it, so that it still counts
// as unlimited after padding has been taken off.
constexpr float kUnlimited = 1e6f;

// The result depends on the order of the values, so children that trade places change the hash
// too.
void Mix(std::size_t& hash, std::size_t value) { hash = (hash ^ value) * 0x100000001b3 + 1; }
void Mix(std::size_t& hash, float value) {
  Mix(hash, std::size_t{std::bit_cast<std::uint32_t>(value)});
}

float Gaps(std::size_t count, float gap) {
  // Three items with a gap of 8 need 16. The test also keeps `count - 1` from wrapping round when
  // there are none.
  return count > 1 ? static_cast<float>(count - 1) * gap : 0;
}

bool HasPicture(const Sprite& sprite) { return !sprite.name.empty() || sprite.picture; }

}  // namespace

void Box::LayOutNow(Node& node) {
  if (LayoutRoot* root = node.GetInParents<LayoutRoot>()) root->Refresh();
}

void LayoutRoot::Refresh() {
  Box& box = *node->Get<Box>();
  const Vec2 parentSize = node->Parent()->Size();
  const auto takeFingerprint = [&] {
    std::size_t hash = box.Fingerprint();
    for (const float length : {parentSize.x, parentSize.y}) Mix(hash, length);
    return hash;
  };
  // Before the first layout the stored value is empty and equals no hash, so that layout always
  // runs.
  if (fingerprint == takeFingerprint()) return;
  box.ArrangeAlone(parentSize);
  // Taken again because arranging sets `isArranged`, which is part of the hash. The earlier value
  // would cause a second layout on the next frame.
  fingerprint = takeFingerprint();
}

// A new field that affects the layout has to be mixed in here, or changes to it go unnoticed until
// something else changes.
std::size_t Box::Fingerprint() const {
  std::size_t hash = std::hash<const Box*>()(this);
  for (const float length : {fixed.x, fixed.y, minimum.x, minimum.y, maxWidth, gap, align.x,
                             align.y, padding.left, padding.top, padding.right, padding.bottom}) {
    Mix(hash, length);
  }
  // A new box may lie at the address of an old one, which `isArranged` gives away.
  const int switches = isArranged | grows << 1 | stretches << 2 | fillsHeight << 3 | pinned << 4;
  for (const int number : {switches, static_cast<int>(flow), columns, maxLines}) {
    Mix(hash, static_cast<std::size_t>(number));
  }
  if (text) {
    Mix(hash, std::hash<std::string>()(text->text));
    Mix(hash, text->style.size);
  }
  // Which picture it is makes no difference to the layout, only whether there is one.
  if (icon) Mix(hash, std::size_t{HasPicture(*icon)});
  for (const auto& child : node->Children()) {
    if (!child->IsActiveSelf()) continue;
    if (const Box* box = child->Get<Box>()) Mix(hash, box->Fingerprint());
  }
  return hash;
}

std::vector<Box*> Box::Children(bool wantPinned) const {
  std::vector<Box*> boxes;
  for (const auto& child : node->Children()) {
    Box* box = child->IsActiveSelf() ? child->Get<Box>() : nullptr;
    if (box && box->pinned == wantPinned) boxes.push_back(box);
  }
  return boxes;
}

Vec2 Box::Measure(float available) {
  if (fixed.x > 0 && fixed.y > 0) return fixed;
  if (maxWidth > 0) available = std::min(available, maxWidth);
  if (fixed.x > 0) available = fixed.x;
  // Kept at 1 or more because MeasureText uses a width of 0 to ask for the unwrapped size.
  const float inner = std::max(1.f, available - padding.Total().x);
  const Vec2 content = (text ? MeasureText(inner) : MeasureChildren(inner)) + padding.Total();
  // The available width wins over the minimum: a minimum of 270 in a space of 200 gives 200.
  // Height has no such limit here.
  return {fixed.x > 0 ? fixed.x : std::min(available, std::max(content.x, minimum.x)),
          fixed.y > 0 ? fixed.y : std::max(content.y, minimum.y)};
}

Vec2 Box::MeasureText(float available) {
  const TextStyle& style = text->style;
  const auto measure = [&](Measurement& last, float width) {
    // Text is measured again only if it, its font size or the width differs from last time. The
    // initial width of -1 matches no request, so the first call always measures.
    if (last.width != width || last.fontSize != style.size || last.text != text->text) {
      // An empty label keeps its line, so that nothing jumps when it is filled.
      const Vec2 size = Text::Measure(text->text.empty() ? " " : text->text, style, width);
      // Rounding up and adding 1 leaves some slack: a width of 100.2 becomes 102.
      last = {text->text, style.size, width, {std::ceil(size.x) + 1, std::ceil(size.y) + 1}};
    }
    return last.size;
  };
  const Vec2 natural = measure(unwrapped, 0);
  if (natural.x <= available) return natural;
  if (maxLines == 1) return {available, natural.y};
  // With two lines, a font size of 30 and a line spacing of 1 the limit is 2.4 * 30 = 72. It never
  // falls below the height of the unwrapped text.
  const float most = (static_cast<float>(maxLines) + 0.4f) * style.size * style.lineSpacing;
  return {available, std::min(measure(wrapped, available).y, std::max(most, natural.y))};
}

Vec2 Box::MeasureChildren(float available) const {
  const std::vector<Box*> children = Children(false);
  if (children.empty()) return {};
  Vec2 largest;
  Vec2 sum;
  const auto add = [&](Vec2 size) {
    largest = {std::max(largest.x, size.x), std::max(largest.y, size.y)};
    sum += size;
  };
  if (flow == Flow::Row) {
    // Heights depend on where texts wrap, so each child is measured at the width that the row will
    // really give it.
    const std::vector<float> widths = ShareWidth(children, available);
    for (std::size_t i = 0; i < children.size(); ++i) add(children[i]->Measure(widths[i]));
    return {sum.x + Gaps(children.size(), gap), largest.y};
  }
  if (flow == Flow::Grid) {
    const auto across = std::min<std::size_t>(columns, children.size());
    // Rounds up, so seven children in three columns make three lines.
    const std::size_t down = (children.size() + across - 1) / across;
    const float cell = (available - Gaps(columns, gap)) / static_cast<float>(columns);
    for (Box* child : children) add(child->Measure(cell));
    return {largest.x * static_cast<float>(across) + Gaps(across, gap),
            largest.y * static_cast<float>(down) + Gaps(down, gap)};
  }
  for (Box* child : children) add(child->Measure(available));
  return {largest.x, flow == Flow::Column ? sum.y + Gaps(children.size(), gap) : largest.y};
}

// Children get what they ask for. What is left goes to those that grow, and what is lacking is
// taken from all that have no fixed width.
std::vector<float> Box::ShareWidth(const std::vector<Box*>& row, float available) const {
  constexpr float kLeastForGrower = 0.25f;
  std::vector<float> widths;
  float spare = available - Gaps(row.size(), gap);
  float flexible = 0;
  float growers = 0;
  for (Box* child : row) {
    float width = child->Measure(available).x;
    if (child->grows) {
      // A grower asks for at most a quarter of the row and gets the rest from what is spare. In a
      // row of 400 beside a fixed 120, a text of 300 asks for 100 and then receives the spare 180,
      // ending at 280.
      width = available < kUnlimited / 2 ? std::min(width, available * kLeastForGrower) : width;
      ++growers;
    }
    if (child->fixed.x == 0) flexible += width;
    spare -= width;
    widths.push_back(width);
  }
  // If all of them grow, the content is disregarded and the row is split evenly. Without a real
  // width there is nothing to split, and they keep the widths they asked for.
  const bool allGrow = growers == static_cast<float>(row.size()) && available < kUnlimited / 2;
  for (std::size_t i = 0; i < row.size(); ++i) {
    if (allGrow) {
      widths[i] = (available - Gaps(row.size(), gap)) / growers;
    } else if (spare > 0 && row[i]->grows) {
      widths[i] += spare / growers;
    } else if (spare < 0 && row[i]->fixed.x == 0 && flexible > 0) {
      // The shortage is shared in proportion to width. Flexible widths of 200 and 100 that are 60
      // too wide together are scaled by 0.8, to 160 and 80.
      widths[i] = std::max(1.f, widths[i] * (1 + spare / flexible));
    }
  }
  return widths;
}

void Box::ArrangeAlone(Vec2 parentSize) {
  if (node->fillsParent) return Arrange(parentSize);
  // Only a pinned box spans its parent here; one in the flow gets its width from PlaceIn.
  const bool spans = stretches && fixed.x == 0 && parentSize.x > 0 && pinned;
  Vec2 size = Measure(spans ? parentSize.x : kUnlimited);
  if (spans) size.x = parentSize.x;
  if (fillsHeight && parentSize.y > 0) size.y = parentSize.y;
  Arrange(size);
}

void Box::Arrange(Vec2 size) {
  node->size = size;
  isArranged = true;
  if (icon) icon->SetEnabled(HasPicture(*icon));
  const Vec2 half = size / 2;
  // The y axis points up, so the bottom padding raises the lower edge and the top padding lowers
  // the upper one.
  const Rect inner{{padding.left - half.x, padding.bottom - half.y},
                   {half.x - padding.right, half.y - padding.top}};
  const std::vector<Box*> children = Children(false);
  if (flow == Flow::Row) {
    ArrangeRow(children, inner);
  } else if (flow == Flow::Column) {
    ArrangeColumn(children, inner);
  } else if (flow == Flow::Grid) {
    ArrangeGrid(children, inner);
  } else {
    for (Box* child : children) child->PlaceIn(inner, align);
  }
  // Pinned children get the full size, padding included, and take no room from the others.
  for (Box* child : Children(true)) child->ArrangeAlone(size);
}

void Box::ArrangeRow(const std::vector<Box*>& children, Rect inner) const {
  const std::vector<float> widths = ShareWidth(children, inner.Size().x);
  const float total = std::accumulate(widths.begin(), widths.end(), Gaps(widths.size(), gap));
  // `align.x` splits the room left over: 0 keeps the row at the left, 0.5 centres it.
  float x = inner.min.x + (inner.Size().x - total) * align.x;
  for (std::size_t i = 0; i < children.size(); ++i) {
    children[i]->PlaceIn({{x, inner.min.y}, {x + widths[i], inner.max.y}}, align);
    x += widths[i] + gap;
  }
}

void Box::ArrangeColumn(const std::vector<Box*>& children, Rect inner) const {
  std::vector<float> heights;
  for (Box* child : children) heights.push_back(child->Measure(inner.Size().x).y);
  const float spare =
      inner.Size().y - std::accumulate(heights.begin(), heights.end(), Gaps(heights.size(), gap));
  const auto growers = static_cast<float>(std::ranges::count(children, true, &Box::grows));
  // Growers use up all the spare height, so the column then starts at the very top. Otherwise 40
  // units to spare with an `align.y` of 0.5 start it 20 lower.
  float y = inner.max.y - (growers > 0 ? 0 : spare * (1 - align.y));
  for (std::size_t i = 0; i < children.size(); ++i) {
    // If the children are too tall together, `spare` is negative and the growers give up height.
    const float height = heights[i] + (children[i]->grows ? spare / growers : 0);
    children[i]->PlaceIn({{inner.min.x, y - height}, {inner.max.x, y}}, align);
    y -= height + gap;
  }
}

void Box::ArrangeGrid(const std::vector<Box*>& children, Rect inner) const {
  const float widest = (inner.Size().x - Gaps(columns, gap)) / static_cast<float>(columns);
  Vec2 cell;
  for (Box* child : children) {
    const Vec2 size = child->Measure(widest);
    // All cells share one size, so a single child that stretches makes every column as wide as
    // possible.
    cell = {std::max(cell.x, child->stretches ? widest : size.x), std::max(cell.y, size.y)};
  }
  const auto count = static_cast<int>(children.size());
  for (int i = 0; i < count; ++i) {
    const int line = i / columns;
    // The last line may be shorter and is aligned by itself: five children in three columns leave
    // min(3, 5 - 3) = 2 for it.
    const int inLine = std::min(columns, count - line * columns);
    const float spare = inner.Size().x - cell.x * static_cast<float>(inLine) - Gaps(inLine, gap);
    const Vec2 corner{
        inner.min.x + spare * align.x + static_cast<float>(i % columns) * (cell.x + gap),
        inner.max.y - cell.y - static_cast<float>(line) * (cell.y + gap)};
    children[i]->PlaceIn({corner, corner + cell}, Anchor::kCenter);
  }
}

void Box::PlaceIn(Rect slot, Vec2 where) {
  const Vec2 room = slot.Size();
  const Flow around = node->Parent()->Get<Box>()->flow;
  Vec2 size = Measure(room.x);
  // Growing works along the parent's flow only: it sets the width in a row and, below, the height
  // in a column.
  if (fixed.x == 0 && (stretches || (grows && around == Flow::Row))) {
    size.x = maxWidth > 0 ? std::min(room.x, maxWidth) : room.x;
  }
  if (fillsHeight || (grows && around == Flow::Column)) size.y = room.y;
  if (text) size.y = std::min(size.y, room.y);
  // A node's position is that of its pivot. In a room of 100, a centred child of 40 starts at 30,
  // and a pivot of 0.5 puts its position at 50.
  const Vec2 place = slot.min + (room - size) * where + size * node->pivot;
  // Moving by the difference leaves a running tween, or a nudge from the code, in force.
  node->position += place - std::exchange(lastPlace, place);
  Arrange(size);
}
