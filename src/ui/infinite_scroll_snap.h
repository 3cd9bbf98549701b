// Turns the scroll view on its node into an endless pager over the children of its content, each as
// long as the view. A flick turns one page; a slow drag settles on the nearest.
#pragma once

#include <optional>

#include "engine/component.h"
#include "engine/event.h"

class ScrollView;

using OnPageChangedEvent = Event<int>;

class InfiniteScrollSnap final : public Component {
 public:
  // The pager runs along the axis of its scroll view.
  static InfiniteScrollSnap& CreateComponent(Node& where);

  // Reads the pages again, and jumps to any page but the first.
  void InitScroll(int page);
  int GetRelativePage(std::optional<int> nextPage = {}) const;

  // Ignored while a page is turning.
  void MoveRight() { Turn(1); }
  void MoveLeft() { Turn(-1); }
  void MoveUp() { Turn(1); }
  void MoveDown() { Turn(-1); }

  int currentPage = 0;  // Not wrapped.
  bool isScrolling = false;
  float scrollSpeed = 0.2f;            // The share of the rest of the way covered in each frame.
  float minQuickSwipeAmount = 0.05f;   // Of the screen.
  float movementTreshold = 0.002f;     // Of the length of all pages but one.
  OnPageChangedEvent OnCompleteEvent;  // With the wrapped page, each time one has come to rest.

 private:
  void OnCreate() override;
  void OnEnable() override;
  void OnBeginDrag();
  void OnDrag(float moved);
  void OnEndDrag();
  void Turn(int pages);
  Routine MoveScroll();
  float OffsetOf(int page) const;

  Ref<ScrollView> scroll;
  int totalPages = 0;
  int LastPage = 0;
  float accumulatedSwipe = 0;
  float accumulatedSwipeTime = 0;
};
