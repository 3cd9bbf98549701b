// The list behind everything long: the level map, rankings, the inbox. It keeps only enough rows to
// cover its view; as it scrolls, the row that leaves at one end is refilled and joins at the other.
//
// Most lists need only ShowRows. Init is for an owner that makes and keeps its rows itself.
#pragma once

#include <deque>
#include <vector>

#include "engine/node.h"
#include "ui/widgets/scroll_view.h"

class IEventDynamicScrollRect {
 public:
  // Fills the row for that index and answers it, or null if there is no such entry.
  virtual Node* GetReplaceObject(Node& replaceObj, int index) = 0;

 protected:
  ~IEventDynamicScrollRect() = default;
};

class DynamicScrollRect : public ScrollView, private IEventDynamicScrollRect {
 public:
  struct Plan {
    int maxListCount = 0;
    float itemSize = 0;  // Along the list.
    float itemSpacing = 0;
    int startListIndex = 0;  // The entry in the first row.
    int eachLineCount = 1;
    float itemAnotherSize = 0;  // Across the list; the whole view if zero.
    float itemAnotherSpacing = 0;
    float listStartEventOffset = 0;  // Keeps rows ready this far before the view.
  };

  using ScrollView::ScrollView;

  // Starts afresh, scrolled to the plan's first entry. Each row is a node of the plan's size with a
  // RowView on it, which lays itself out in OnCreate.
  template <class RowView>
  void ShowRows(const Plan& plan, Callback<RowView&, int> fill) {
    MakeRows(plan, [](Node& row) { row.Add<RowView>(); },
             {this, [fill](Node& row, int index) { fill(*row.Get<RowView>(), index); }});
  }
  // Fills the rows of ShowRows again where they are.
  void RefreshRows();
  // Brings an entry to the start (0), the middle (0.5) or the end (1) of the view.
  void JumpToIndex(int index, float where = 0);

  // The first rows are filled already, and cover the view and two lines more. The receiver must
  // outlive the list. The scroll offset stays as it was.
  void Init(IEventDynamicScrollRect& receiver, const std::vector<Ref<Node>>& firstRows,
            const Plan& plan);
  void RemoveAllListObjects();
  // Moves the rows to cover the view. It happens by itself late in every frame.
  void FollowView();
  Ref<Node> GetFirstListItem() const { return GetListItem(listStartIndex); }
  // Empty unless the entry has a row at the moment.
  Ref<Node> GetListItem(int index) const;
  const std::deque<Ref<Node>>& Rows() const { return listObjects; }

 private:
  void OnLateFrame() override { FollowView(); }
  Node* GetReplaceObject(Node& replaceObj, int index) override;
  void MakeRows(Plan newPlan, void (*addView)(Node&), Callback<Node&, int> fill);
  void LeapToView();
  bool OnListAtEnd();
  bool OnListAtStart();
  void Place(Node& row, int index) const;
  float ItemSize() const { return plan.itemSize + plan.itemSpacing; }
  float StartOfLine(int index) const;
  int ListEndIndex() const { return listStartIndex + static_cast<int>(listObjects.size()); }

  IEventDynamicScrollRect* eventObject = nullptr;
  Callback<Node&, int> fillRow;
  Plan plan;
  std::deque<Ref<Node>> listObjects;
  int listStartIndex = 0;
};

class DynamicScrollRectVertical final : public DynamicScrollRect {
 public:
  DynamicScrollRectVertical() : DynamicScrollRect(Direction::Down) {}
};

class DynamicScrollRectVerticalReverse final : public DynamicScrollRect {
 public:
  DynamicScrollRectVerticalReverse() : DynamicScrollRect(Direction::Up) {}
};

class DynamicScrollRectHorizontal final : public DynamicScrollRect {
 public:
  DynamicScrollRectHorizontal() : DynamicScrollRect(Direction::Right) {}
};
