// Notifications on a Linux desktop. Nothing there keeps them for a program that has ended, so they
// come only while the game runs in the background, and only where notify-send is installed. One
// whose moment has passed already is dropped, and clicks are not reported.
#pragma once

#include <sys/types.h>

#include <cstdint>
#include <string>
#include <vector>

#include "platform/notifications.h"

class Clock;

class DesktopNotifications final : public NotificationService {
 public:
  explicit DesktopNotifications(const Clock& clock, std::string program = "notify-send")
      : clock(clock), program(std::move(program)) {}

  void Schedule(const Notification& notification) override;
  void CancelAll() override { pending.clear(); }
  void Poll() override;

 private:
  struct Pending {
    Notification notification;
    std::int64_t due;  // By the wall clock, which runs on while the machine sleeps.
  };

  std::int64_t Now() const;
  void Show(Notification notification);

  const Clock& clock;
  std::string program;
  std::vector<Pending> pending;
  std::vector<pid_t> children;
};
