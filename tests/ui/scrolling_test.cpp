/*
 * Drives the scrolling views by drag, wheel and direct jumps, and checks where they come to rest.
 * The recycling list reuses a small pool of rows and fills them again as the offset changes; the
 * pager and the snapping wheel sit on the node of a ScrollView and settle it on a page or an item.
 * Positions depend on elapsed frames, so each gesture is followed by steps or a run before the
 * result is read.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/input/input.h"
#include "support/game.h"
#include "ui/dynamic_scroll_rect.h"
#include "ui/infinite_scroll_snap.h"
#include "ui/scroll_snaper.h"
#include "ui/theme.h"

namespace {

using Direction = ScrollView::Direction;

constexpr float kView = 600;
constexpr float kRow = 100;

template <class View>
View& MakeView(Direction direction) {
  Node& node = CurrentScene().interface.AddChild("View");
  node.size = {kView, kView};
  return node.Add<View>(direction);
}

// Remembers the index a row was last filled for, so that a reused row left with old content is
// noticed.
struct NumberRow : Component {
  int shown = -1;
};

// Requires a filled row on screen for each index the view touches. At offset 250 with one row per
// line that is 2 to 8, seven rows; with three per line it is 6 to 26. The 1 taken off the far edge
// leaves out a line that would only begin there.
void ExpectViewCovered(const DynamicScrollRect& list, int count, int perLine) {
  const int first = static_cast<int>(list.Offset() / kRow) * perLine;
  const int last = static_cast<int>((list.Offset() + kView - 1) / kRow) * perLine + perLine - 1;
  for (int index = first; index <= std::min(last, count - 1); ++index) {
    const Ref<Node> row = list.GetListItem(index);
    ASSERT_TRUE(row) << index << " at " << list.Offset();
    EXPECT_EQ(row->Get<NumberRow>()->shown, index);
    EXPECT_FALSE(row->ScreenRect().Intersection(list.node->ScreenRect()).IsEmpty());
  }
}

TEST(RecyclingList, AFewRowsCoverTheViewWhereverItGoesAndRestWhenItDoes) {
  // Besides both directions and several rows per line, the cases include a list shorter than the
  // view and an empty one.
  for (const auto [direction, perLine, count] : {std::tuple{Direction::Down, 1, 10'000},
                                                 {Direction::Up, 1, 40},
                                                 {Direction::Right, 3, 100},
                                                 {Direction::Down, 1, 3},
                                                 {Direction::Down, 1, 0}}) {
    Game game;
    auto& list = MakeView<DynamicScrollRect>(direction);
    int fills = 0;
    list.ShowRows<NumberRow>({.maxListCount = count,
                              .itemSize = kRow,
                              .startListIndex = count / 2,
                              .eachLineCount = perLine,
                              .itemAnotherSize = kRow},
                             {list, [&](NumberRow& row, int index) {
                                row.shown = index;
                                ++fills;
                              }});
    // Starts where startListIndex put the list, then goes to the top, into the middle of a row,
    // far past the end, and a little way back from 1234 to 1190, where most rows can stay.
    for (const float offset : {list.Offset(), 0.f, 250.f, 1e9f, 1234.f, 1190.f, 30.f}) {
      list.JumpTo(offset);
      game.Step();
      ExpectViewCovered(list, count, perLine);
      game.Step();
      const int before = fills;
      game.Step(3);
      // Once settled, a list at rest must not fill its rows again in each frame.
      EXPECT_EQ(fills, before);
    }
    // Six lines fit the view, a seventh shows when the offset cuts a row, and one more is spare.
    // That makes 8 rows or 24 with three per line, but no more than there are entries.
    EXPECT_EQ(list.content->Children().size(), std::min(count, 8 * perLine));
  }
}

TEST(ScrollView, ADragFromAButtonScrollsCoastsAndSpringsBack) {
  Game game;
  int taps = 0;
  Ref<ScrollView> view;
  // The space of 250 brings the button near the middle of the 600 high view, where the drag
  // begins.
  Scroll(kView, Column(Space(250), Button("Button_OK", Hue::Green, [&] { ++taps; }), Space(9000)))
      .Width(kView)
      .As(view)
      .AddTo(CurrentScene().interface);
  game.Drag({0, 0}, {0, 200});
  const float letGoAt = view->Offset();
  game.Run(3);
  EXPECT_GT(view->Offset(), letGoAt + 200);
  EXPECT_EQ(taps, 0);

  view->JumpToStart();
  // Pulls the list beyond its start, from where it has to return to 0.
  game.Drag({0, 200}, {0, -200}).Run(1);
  EXPECT_NEAR(view->Offset(), 0, 0.01);
  Input::Get().TurnWheel({}, -1);
  game.Step();
  EXPECT_GT(view->Offset(), 0);
}

TEST(Pager, AFlickTurnsAPageASlowDragDoesNotAndPagesWrapRound) {
  Game game;
  auto& view = MakeView<ScrollView>(Direction::Right);
  for (const char* name : {"A", "B", "C"}) view.content->AddChild(name);
  auto& pager = InfiniteScrollSnap::CreateComponent(*view.node);
  std::vector<int> pages;
  pager.OnCompleteEvent.Add(pager, [&](int page) { pages.push_back(page); });

  // Both drags cover the same distance, the first in 4 steps and the second in 30, so speed alone
  // decides whether the page turns.
  game.Drag({0, 0}, {-100, 0}, 4).Run(1).Drag({0, 0}, {-100, 0}, 30).Run(1);
  pager.MoveLeft();
  // Comes during the turn from page 1 to 0 and is dropped. The call after the run goes from 0
  // round to 2.
  pager.MoveLeft();
  game.Run(1);
  pager.MoveLeft();
  game.Run(1);
  EXPECT_THAT(pages, testing::ElementsAre(1, 1, 0, 2));
  EXPECT_NEAR(game.Get("C").ScreenPosition().x, 0, 0.1);
}

TEST(Wheel, StopsOnAnItemWithinItsBounds) {
  Game game;
  auto& view = MakeView<ScrollView>(Direction::Down);
  view.content->size.y = 20 * kRow;
  auto& wheel = view.node->Add<ScrollSnaper>(kRow);
  wheel.useClamp = true;
  wheel.clampMin = 2;
  wheel.clampMax = 10;
  int stopped = -1;
  wheel.OnStoped = {wheel, [&](int index) { stopped = index; }};
  // Offset 430 lies nearest to item 4; 50 and 1390 lie outside the bounds and end on items 2 and
  // 10.
  for (const auto [offset, expected] : {std::pair{430.f, 4}, {50.f, 2}, {1390.f, 10}}) {
    view.JumpTo(offset);
    // Snapping begins when a drag ends, and JumpTo alone is no drag.
    view.onDragEnd();
    game.Run(1);
    EXPECT_EQ(stopped, expected);
    EXPECT_EQ(view.Offset(), wheel.indexToPosition(expected));
  }
}

TEST(RecyclingList, AFarJumpFillsOnlyTheRowsAtItsEnd) {
  Game game;
  auto& list = MakeView<DynamicScrollRect>(Direction::Down);
  int fills = 0;
  const auto fill = [&](NumberRow& row, int index) {
    row.shown = index;
    ++fills;
  };
  list.ShowRows<NumberRow>({.maxListCount = 1000, .itemSize = kRow}, {list, fill});
  for (const int index : {900, 100}) {
    fills = 0;
    list.JumpToIndex(index);
    // Checked with no step in between, so JumpToIndex must place and fill the rows itself.
    ExpectViewCovered(list, 1000, 1);
    // Each pooled row may be filled about once. Filling the hundreds of rows passed on the way
    // would go far beyond this.
    EXPECT_LE(fills, std::ssize(list.Rows()) + 1);
  }
}

TEST(ScrollView, APressStopsACoastingListAndClicksNothing) {
  Game game;
  int clicks = 0;
  Ref<ScrollView> view;
  const Widget button = Stack().Size(kView, 9000).OnTap([&] { ++clicks; });
  Scroll(kView, button).Width(kView).As(view).AddTo(CurrentScene().interface);
  // The tap falls while the list is still coasting, so it is spent on stopping it. Only the next
  // tap, on the resting list, reaches the button.
  game.Step().Drag({0, -200}, {0, 200}).Step(2).TapAt({});
  const float stoppedAt = view->Offset();
  game.Run(1);
  EXPECT_EQ(clicks, 0);
  EXPECT_EQ(view->Offset(), stoppedAt);
  game.TapAt({});
  EXPECT_EQ(clicks, 1);
}

TEST(ScrollView, ANotchTurnsASnappingWheelByOneItem) {
  Game game;
  auto& view = MakeView<ScrollView>(Direction::Down);
  view.content->size = {kView, 5000};
  auto& snaper = view.node->Add<ScrollSnaper>(60);
  int stop = -1;
  snaper.OnStoped = {snaper, [&](int index) { stop = index; }};
  view.JumpTo(snaper.indexToPosition(10));
  // One notch moves from item 10 to 11, however far a notch would carry a view that does not snap.
  Input::Get().TurnWheel({}, -1);
  game.Run(1);
  EXPECT_EQ(stop, 11);
}

}  // namespace
