/*
 * Shows a long list with a few row nodes that are moved and refilled as the view scrolls.
 * listObjects holds them in entry order and its front shows entry listStartIndex, which each move
 * must preserve. MakeRows builds the rows and passes them to Init; from then on FollowView shifts
 * them, either one at a time through the receiver or all at once with LeapToView.
 */
#include "ui/dynamic_scroll_rect.h"

#include <algorithm>
#include <cmath>

#include "ui/widgets/box.h"

void DynamicScrollRect::Init(IEventDynamicScrollRect& receiver,
                             const std::vector<Ref<Node>>& firstRows, const Plan& newPlan) {
  eventObject = &receiver;
  plan = newPlan;
  listObjects.assign(firstRows.begin(), firstRows.end());
  // When every entry has a row, the window can only start at 0.
  listStartIndex = std::ssize(firstRows) < plan.maxListCount ? plan.startListIndex : 0;
  const float length = StartOfLine(plan.maxListCount + plan.eachLineCount - 1);
  content->size = IsHorizontal() ? Vec2{length, node->Size().y} : Vec2{node->Size().x, length};
  int index = listStartIndex;
  for (const Ref<Node>& row : listObjects) {
    if (row->Parent() != content.Get()) row->SetParent(*content);
    Place(*row, index++);
  }
}

void DynamicScrollRect::MakeRows(Plan newPlan, void (*addView)(Node&), Callback<Node&, int> fill) {
  RemoveAllListObjects();
  // The view's size is read below, so the layout has to be settled first.
  Box::LayOutNow(*node);
  fillRow = std::move(fill);
  plan = newPlan;

  const int perLine = plan.eachLineCount;
  const float covered = GetViewSize() + plan.listStartEventOffset;
  const int lines = static_cast<int>(std::ceil(covered / ItemSize())) + 2;
  const int count = std::min(plan.maxListCount, lines * perLine);
  // Rounded up to a line: 20 entries at 3 a line with 12 rows give 9. Rows from 9 would run past
  // entry 19, so the clamp below stops a line earlier, at 6.
  const int lastStart = (plan.maxListCount - count + perLine - 1) / perLine * perLine;
  // A last line that is not full must not cost the list its spare rows.
  plan.startListIndex =
      std::clamp(plan.startListIndex / perLine * perLine, 0, std::max(0, lastStart - perLine));

  const float wholeWidth = (IsHorizontal() ? node->Size().y : node->Size().x) -
                           (HasScrollBar() ? 2 * kScrollBarRoom : 0);
  const float across = plan.itemAnotherSize > 0 ? plan.itemAnotherSize : wholeWidth;
  std::vector<Ref<Node>> rows;
  for (int i = 0; i < count; ++i) {
    Node& row = content->AddChild("Row");
    row.size = IsHorizontal() ? Vec2{plan.itemSize, across} : Vec2{across, plan.itemSize};
    addView(row);
    rows.emplace_back(row);
  }
  Init(*this, rows, plan);
  RefreshRows();
  // Takes the index asked for, not the clamped one; the jump moves the rows the rest of the way.
  JumpToIndex(newPlan.startListIndex);
}

Node* DynamicScrollRect::GetReplaceObject(Node& replaceObj, int index) {
  fillRow(replaceObj, index);
  // The row's own turn to lay itself out may have passed for this frame.
  if (LayoutRoot* layout = replaceObj.GetInChildren<LayoutRoot>()) layout->Refresh();
  return &replaceObj;
}

void DynamicScrollRect::RefreshRows() {
  for (int index = listStartIndex; index < ListEndIndex(); ++index) {
    GetReplaceObject(*GetListItem(index), index);
  }
}

void DynamicScrollRect::JumpToIndex(int index, float where) {
  // With a view of 500 and lines of 100, entry 6 at 0.5 scrolls to 600 - 400 * 0.5 = 400, which
  // puts its middle at 650, that of the view.
  JumpTo(StartOfLine(index) - (GetViewSize() - ItemSize()) * where);
  FollowView();
}

// Rows handed to Init are destroyed too, so their owner must not use them afterwards.
void DynamicScrollRect::RemoveAllListObjects() {
  for (const Ref<Node>& row : std::exchange(listObjects, {})) {
    if (!row) continue;
    row->SetActive(false);
    row->Destroy();
  }
  listStartIndex = 0;
}

Ref<Node> DynamicScrollRect::GetListItem(int index) const {
  if (index < listStartIndex || index >= ListEndIndex()) return nullptr;
  return listObjects[index - listStartIndex];
}

float DynamicScrollRect::StartOfLine(int index) const {
  const int line = index / plan.eachLineCount;
  return ItemSize() * static_cast<float>(line);
}

void DynamicScrollRect::FollowView() {
  if (listObjects.empty()) return;
  // Only for rows of its own, since a leap refills them through fillRow.
  if (eventObject == this) LeapToView();
  const float viewEnd = Offset() + GetViewSize();
  const auto windowEnd = [this] { return StartOfLine(ListEndIndex()); };
  if (viewEnd > windowEnd()) {
    while (viewEnd > windowEnd() && OnListAtEnd()) {
    }
    return;
  }
  // Never so far back that the far end of the view is bared, or the rows would go to and fro.
  const float wanted = Offset() - ItemSize() - plan.listStartEventOffset;
  while (wanted < StartOfLine(listStartIndex) && viewEnd <= windowEnd() - ItemSize() &&
         OnListAtStart()) {
  }
}

// Where no row would stay, the entries in between need not be filled on the way.
void DynamicScrollRect::LeapToView() {
  const int rows = static_cast<int>(listObjects.size());
  const int line = static_cast<int>((Offset() - plan.listStartEventOffset) / ItemSize()) - 1;
  // Rounded down, so that the window never reaches past the last entry.
  const int lastLine = (plan.maxListCount - rows) / plan.eachLineCount;
  const int start = std::clamp(line, 0, lastLine) * plan.eachLineCount;
  if (std::abs(start - listStartIndex) < rows) return;
  listStartIndex = start;
  for (int index = start; index < ListEndIndex(); ++index) Place(*GetListItem(index), index);
  RefreshRows();
}

bool DynamicScrollRect::OnListAtEnd() {
  const int index = ListEndIndex();
  if (index >= plan.maxListCount) return false;
  // The list changes only after the receiver has answered, so a null leaves the window as it was.
  Node* row = eventObject->GetReplaceObject(*listObjects.front(), index);
  if (!row) return false;
  listObjects.pop_front();
  listObjects.emplace_back(row);
  ++listStartIndex;
  row->SetAsLastSibling();
  Place(*row, index);
  return true;
}

bool DynamicScrollRect::OnListAtStart() {
  // Steps at the end go entry by entry and can leave the window starting in mid-line. Going back
  // continues until the first row begins a line: from 4, at 3 a line, it stops at 3.
  do {
    if (listStartIndex == 0) return false;
    Node* row = eventObject->GetReplaceObject(*listObjects.back(), listStartIndex - 1);
    if (!row) return false;
    listObjects.pop_back();
    listObjects.emplace_front(row);
    row->SetAsFirstSibling();
    Place(*row, --listStartIndex);
  } while (listStartIndex % plan.eachLineCount > 0);
  return true;
}

void DynamicScrollRect::Place(Node& row, int index) const {
  // Counts from the middle of the line: -1, 0 and 1 for three entries, -0.5 and 0.5 for two, 0 for
  // one.
  const float fromMiddle = static_cast<float>(index % plan.eachLineCount) -
                           static_cast<float>(plan.eachLineCount - 1) / 2;
  row.anchor = row.pivot = StartEdge();
  // Half the spacing goes before the row and half after it.
  row.position = GetVector(StartOfLine(index) + plan.itemSpacing / 2) +
                 GetReverseVector(fromMiddle * (plan.itemAnotherSize + plan.itemAnotherSpacing));
}
