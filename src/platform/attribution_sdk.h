// The service that tells which campaign brought an install, and hears what came of it.
#pragma once

#include <string>
#include <string_view>

#include "engine/callback.h"
#include "platform/event_fields.h"

class AttributionSdk {
 public:
  virtual ~AttributionSdk() = default;

  // The conversion data is a JSON text, and may never come.
  virtual void Init(std::string_view developerKey,
                    Callback<const std::string&> onConversionData) = 0;
  virtual void SetAppID(std::string_view id) = 0;
  virtual std::string GetAppsFlyerId() const = 0;
  // Every value is a text.
  virtual void TrackRichEvent(std::string_view name, const EventFields& parameters) = 0;
};
