// The device's way of passing a text or a picture on to another app.
#pragma once

#include <memory>
#include <string>

#include "engine/event.h"

class Picture;

// `Unknown` is a sheet that has closed without telling. The last two come from the game itself.
enum class ShareResult { Unknown, Success, Cancel, Fail, SuccessWithReward, NotwrkNotReachable };

class ShareSheet {
 public:
  struct Content {
    std::string subject;
    std::string message;
    std::shared_ptr<const Picture> picture;  // Null for a text alone.
  };

  virtual ~ShareSheet() = default;

  virtual void Share(const Content& content) = 0;

  // Once for each share, in a later frame.
  Event<ShareResult> completed;
};
