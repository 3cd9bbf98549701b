/*
 * Each method here calls NotBuiltYet and does no more; the two queries give fixed answers, popup
 * already shown and play count not reached.
 */
#include "features/store/offers/optimove_targeting.h"

#include "engine/log.h"

void OptimoveTargeting::Manager::Initialize(const OptimoveExposeInfo&,
                                            const std::vector<PackageList_Json>&) {
  NotBuiltYet();
}

bool OptimoveTargeting::Manager::IsPopupShowed() const {
  NotBuiltYet();
  return true;
}

void OptimoveTargeting::Manager::ShowPopup() { NotBuiltYet(); }

bool OptimoveTargeting::Manager::IsPlayCountReachToShowPopup() const {
  NotBuiltYet();
  return false;
}

void OptimoveTargeting::Manager::ResetPlayCount() { NotBuiltYet(); }
