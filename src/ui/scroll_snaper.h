// Makes the scroll view on its node a wheel that stops on an item. Once it has been let go and has
// slowed down, it glides to the nearer of the item it is on and the next one on its way.
#pragma once

#include "engine/callback.h"
#include "engine/component.h"

class ScrollView;

class ScrollSnaper final : public Component {
 public:
  explicit ScrollSnaper(float itemHeight) : itemHeight(itemHeight) {}

  // The scroll offset at which the wheel rests for that index.
  float indexToPosition(int index) const {
    return itemHeight * (static_cast<float>(index) + 0.5f) - restDepth;
  }

  float itemHeight;
  float restDepth = 0;  // How far into the view the middle of an item comes to rest.
  float movementTreshold = 5;
  float scrollSpeed = 0.2f;   // The share of the rest of the way covered in each frame.
  float minimumSpeed = 4000;  // Squared.
  Action OnBeginDrag;
  Callback<int> OnStoped;

  // Applies only while neither bound is -1.
  bool useClamp = false;
  int clampMin = -1;
  int clampMax = -1;

 private:
  void OnCreate() override;
  Routine WaitForSlow();
  int NearestStop() const;

  Ref<ScrollView> scroll;
  RoutineHandle settling;
};
