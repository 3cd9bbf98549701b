// The device's local notifications: messages that the game leaves behind, to be shown after a
// while.
#pragma once

#include <string>
#include <vector>

#include "engine/event.h"

struct Notification {
  int id = 0;
  std::string title;
  std::string text;
  int seconds = 0;       // Until it is shown.
  bool repeats = false;  // At that interval.
  int badge = 0;
  std::string userData;
};

class NotificationService {
 public:
  virtual ~NotificationService() = default;

  virtual void Schedule(const Notification& notification) = 0;
  virtual void CancelAll() = 0;
  // The application calls it once a frame.
  virtual void Poll() {}

  // The player has opened the game from a notification.
  Event<const Notification&> OnClicked;
};

// Shows nothing, and keeps what is pending for tests to read.
class RecordedNotifications final : public NotificationService {
 public:
  void Schedule(const Notification& notification) override { pending.push_back(notification); }
  void CancelAll() override { pending.clear(); }

  std::vector<Notification> pending;
};
