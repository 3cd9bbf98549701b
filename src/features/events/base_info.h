// The base of the timed events' models.
#pragma once

#include "engine/event.h"

class BaseInfo : public Object {
 public:
  // True while the model is filled and its countdown runs.
  Observable<bool> initalized;
};
