// The game's log. Warnings and errors are always written, informational lines only in
// development. An error means that something is wrong with the game or its data, and fails the
// test that did not expect it.
#pragma once

#include <fmt/core.h>

#include <memory>
#include <string>
#include <string_view>
#include <vector>

enum class LogLevel { Info, Warning, Error, Off };

// Sets the least level that reaches the terminal.
void SetLogLevel(LogLevel level);
void WriteLog(LogLevel level, fmt::string_view format, fmt::format_args arguments);

template <class... Args>
void LogInfo(fmt::format_string<Args...> format, Args&&... args) {
  WriteLog(LogLevel::Info, format, fmt::make_format_args(args...));
}

template <class... Args>
void LogWarning(fmt::format_string<Args...> format, Args&&... args) {
  WriteLog(LogLevel::Warning, format, fmt::make_format_args(args...));
}

template <class... Args>
void LogError(fmt::format_string<Args...> format, Args&&... args) {
  WriteLog(LogLevel::Error, format, fmt::make_format_args(args...));
}

// For a catch block: logs what was thrown as an error.
void LogCurrentException();

// Keeps every line that is logged while it exists, whatever the terminal shows.
class LogCapture {
 public:
  struct Line {
    LogLevel level;
    std::string text;
  };

  LogCapture();
  LogCapture(const LogCapture&) = delete;
  LogCapture& operator=(const LogCapture&) = delete;
  ~LogCapture();

  const std::vector<Line>& Lines() const;
  bool Contains(std::string_view fragment) const;
  // Answers the errors logged so far, and forgets them.
  std::vector<std::string> TakeErrors();
  void Clear();

 private:
  class Sink;
  std::shared_ptr<Sink> sink;
};
