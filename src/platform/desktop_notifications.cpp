/*
 * Holds scheduled notifications in memory until a poll finds them due, then starts an outside
 * program for each and does not wait for it.
 */
#include "platform/desktop_notifications.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/clock.h"
#include "engine/log.h"

std::int64_t DesktopNotifications::Now() const { return clock.UnixMilliseconds() / 1000; }

void DesktopNotifications::Schedule(const Notification& notification) {
  if (notification.seconds > 0) pending.push_back({notification, Now() + notification.seconds});
}

void DesktopNotifications::Poll() {
  // Zero means the child still runs. Its own id means it has ended and is now reaped, so no zombie
  // is left.
  std::erase_if(children, [](pid_t child) { return waitpid(child, nullptr, WNOHANG) != 0; });
  const std::int64_t now = Now();
  for (auto& [notification, due] : pending) {
    if (due > now) continue;
    Show(notification);
    // With now at 100 and an interval of 30, due becomes 130 and the entry outlives the erase
    // below. A one-off keeps its old due and goes.
    if (notification.repeats) due = now + notification.seconds;
  }
  std::erase_if(pending, [now](const Pending& entry) { return entry.due <= now; });
}

// Each text is one argument after "--", so none can be read as an option or a command.
void DesktopNotifications::Show(Notification notification) {
  char endOfOptions[] = "--";
  char* const arguments[] = {program.data(), endOfOptions, notification.title.data(),
                             notification.text.data(), nullptr};
  pid_t child = 0;
  if (posix_spawnp(&child, program.c_str(), nullptr, nullptr, arguments, environ) == 0) {
    children.push_back(child);
  } else {
    LogInfo("[Device] No notification can be shown without {}", program);
  }
}
