// Offers a new player their first package.
#pragma once

#include "analytics/event_params.h"
#include "core/singleton.h"
#include "engine/log.h"

class StarterPackPopup final : public Singleton<StarterPackPopup> {
 public:
  void setAppEventPayload(const EventParams& /*payload*/) { NotBuiltYet(); }
};
