/*
 * Snaps a dragged scroll view to whole pages and reports the page it rests on. A drag runs through
 * OnBeginDrag, OnDrag and OnEndDrag, which add up its length and time and then hand over to Turn.
 * Turn starts MoveScroll, which eases the offset to currentPage. Both the offset and currentPage
 * grow without wrapping, and GetRelativePage folds them only for the listeners.
 */
#include "ui/infinite_scroll_snap.h"

#include <algorithm>
#include <cmath>

#include "engine/clock.h"
#include "engine/scene.h"
#include "engine/strings.h"
#include "ui/infinite_scroll.h"
#include "ui/widgets/scroll_view.h"

namespace {

constexpr float kLongestFlick = 0.4f;  // Of the screen.
constexpr float kSlowestFlickSeconds = 0.15f;

}  // namespace

InfiniteScrollSnap& InfiniteScrollSnap::CreateComponent(Node& where) {
  return where.Add<InfiniteScrollSnap>();
}

void InfiniteScrollSnap::OnCreate() {
  scroll = node->Get<ScrollView>();
  scroll->inertia = false;
  scroll->onDragBegin.Add(this, &InfiniteScrollSnap::OnBeginDrag);
  scroll->onDrag.Add(this, &InfiniteScrollSnap::OnDrag);
  scroll->onDragEnd.Add(this, &InfiniteScrollSnap::OnEndDrag);
  node->GetOrAdd<InfiniteScroll>();
}

void InfiniteScrollSnap::OnEnable() {
  isScrolling = false;
  InitScroll(0);
}

void InfiniteScrollSnap::InitScroll(int page) {
  totalPages = static_cast<int>(scroll->content->Children().size());
  OnCompleteEvent(GetRelativePage());
  if (page <= 0) return;
  currentPage = page;
  scroll->SetOffset(OffsetOf(page));
}

int InfiniteScrollSnap::GetRelativePage(std::optional<int> nextPage) const {
  if (totalPages == 0) return 0;
  // The remainder of a negative page is negative, hence the second fold: of five pages, -1 becomes
  // 4.
  return (nextPage.value_or(currentPage) % totalPages + totalPages) % totalPages;
}

float InfiniteScrollSnap::OffsetOf(int page) const {
  return scroll->GetViewSize() * static_cast<float>(page);
}

void InfiniteScrollSnap::Turn(int pages) {
  if (isScrolling) return;
  currentPage += pages;
  StartRoutine(MoveScroll());
}

Routine InfiniteScrollSnap::MoveScroll() {
  isScrolling = true;
  const float target = OffsetOf(currentPage);
  // Each step covers only a share of the way left, so the loop needs a tolerance. Five pages of
  // 1000 give 0.002 * 4000 = 8. The lower limit of one page keeps it above zero for a single page.
  const float nearEnough = movementTreshold * OffsetOf(std::max(1, totalPages - 1));
  while (std::abs(scroll->Offset() - target) > nearEnough) {
    scroll->SetOffset(Lerp(scroll->Offset(), target, scrollSpeed));
    co_await NextFrame();
  }
  scroll->SetOffset(target);
  isScrolling = false;
  OnCompleteEvent(GetRelativePage());
}

void InfiniteScrollSnap::OnBeginDrag() {
  StopAllRoutines();
  // The stopped routine can't reset this itself, and OnDrag and Turn do nothing while it is set.
  isScrolling = false;
  // Otherwise the page that the drag starts on would count as a change of page.
  LastPage = RoundHalfToEven(scroll->Offset() / scroll->GetViewSize());
}

void InfiniteScrollSnap::OnDrag(float moved) {
  if (isScrolling) return;
  accumulatedSwipe += moved;
  accumulatedSwipeTime += UnscaledDeltaTime();
  const int page = RoundHalfToEven(scroll->Offset() / scroll->GetViewSize());
  if (std::exchange(LastPage, page) != page) currentPage = page;
}

void InfiniteScrollSnap::OnEndDrag() {
  const float swipe = std::exchange(accumulatedSwipe, 0.f);
  const float seconds = std::exchange(accumulatedSwipeTime, 0.f);
  const float share = std::abs(swipe) / scroll->GetDimension(ScreenSize());
  if (share > minQuickSwipeAmount && share < kLongestFlick && seconds < kSlowestFlickSeconds) {
    Turn(swipe > 0 ? 1 : -1);
  } else if (scroll->Offset() != OffsetOf(currentPage)) {
    // Turning by no pages eases back to currentPage, which OnDrag has kept at the nearest page.
    Turn(0);
  }
}
