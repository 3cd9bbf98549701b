/*
 * Sends formatted lines through one logger to the terminal and to the captures that exist at the
 * time. A line is formatted only if some sink wants its level, then has its control characters
 * escaped, and is then offered to the sinks, which apply their own levels. A capture is one more
 * sink, added and removed with the object's life. The terminal has to stay first, because
 * SetLogLevel changes the front sink.
 */
#include "engine/log.h"

#include <fmt/format.h>
#include <spdlog/logger.h>
#include <spdlog/sinks/base_sink.h>
#include <spdlog/sinks/stdout_color_sinks.h>

#include <algorithm>
#include <exception>
#include <mutex>

namespace {

spdlog::level::level_enum ToLibraryLevel(LogLevel level) {
  // Indexed by LogLevel, so the order must match that enum.
  constexpr spdlog::level::level_enum kLevels[] = {spdlog::level::info, spdlog::level::warn,
                                                   spdlog::level::err, spdlog::level::off};
  return kLevels[static_cast<int>(level)];
}

// The log belongs to the process, not to a run. Its first sink is the terminal.
spdlog::logger& Logger() {
  static spdlog::logger logger = [] {
    auto terminal = std::make_shared<spdlog::sinks::stderr_color_sink_mt>();
    terminal->set_level(spdlog::level::warn);
    terminal->set_pattern("%T.%e %^%l%$: %v");
    return spdlog::logger("game", std::move(terminal));
  }();
  return logger;
}

// Much of what is logged comes from outside. It must neither steer the terminal nor pass for a line
// of its own.
std::string EscapeControls(std::string_view text) {
  std::string escaped;
  for (std::size_t i = 0; i < text.size(); ++i) {
    const std::string_view pair = text.substr(i, 2);
    // In UTF-8 the controls U+0080 to U+009F are C2 followed by the code itself. Skipping the C2
    // leaves that second byte to be written: U+009B becomes \x9b, just as a newline becomes \x0a.
    const bool isWide = pair >= "\xC2\x80" && pair <= "\xC2\x9F";
    if (isWide) ++i;
    // Where char is signed, bytes from 0x80 up would otherwise compare as below 0x20, and accented
    // letters would be escaped.
    const auto byte = static_cast<unsigned char>(text[i]);
    if (isWide || byte < 0x20 || byte == 0x7F) {
      escaped += fmt::format("\\x{:02x}", byte);
    } else {
      escaped += text[i];
    }
  }
  return escaped;
}

}  // namespace

void SetLogLevel(LogLevel level) { Logger().sinks().front()->set_level(ToLibraryLevel(level)); }

void WriteLog(LogLevel level, fmt::string_view format, fmt::format_args arguments) {
  const auto libraryLevel = ToLibraryLevel(level);
  const bool wanted = std::ranges::any_of(
      Logger().sinks(), [&](const auto& sink) { return sink->should_log(libraryLevel); });
  if (!wanted) return;
  // Passed as a plain string view, so braces in the finished text are not read as a format again.
  Logger().log(libraryLevel,
               spdlog::string_view_t(EscapeControls(fmt::vformat(format, arguments))));
}

void LogCurrentException() {
  try {
    // Throws the exception being handled once more to learn its type. Outside a catch block this
    // would terminate the program.
    throw;
  } catch (const std::exception& exception) {
    LogError("Exception: {}", exception.what());
  } catch (...) {
    LogError("Exception of an unknown type");
  }
}

class LogCapture::Sink final : public spdlog::sinks::base_sink<std::mutex> {
 public:
  std::vector<Line> lines;

 private:
  void sink_it_(const spdlog::details::log_msg& message) override {
    const LogLevel level = message.level >= spdlog::level::err    ? LogLevel::Error
                           : message.level == spdlog::level::warn ? LogLevel::Warning
                                                                  : LogLevel::Info;
    lines.push_back({level, std::string(message.payload.begin(), message.payload.end())});
  }
  void flush_() override {}
};

// Added at the end, which keeps the terminal in front.
LogCapture::LogCapture() : sink(std::make_shared<Sink>()) { Logger().sinks().push_back(sink); }

LogCapture::~LogCapture() { std::erase(Logger().sinks(), sink); }

const std::vector<LogCapture::Line>& LogCapture::Lines() const { return sink->lines; }

bool LogCapture::Contains(std::string_view fragment) const {
  return std::ranges::any_of(
      sink->lines, [&](const Line& line) { return line.text.find(fragment) != std::string::npos; });
}

std::vector<std::string> LogCapture::TakeErrors() {
  std::vector<std::string> errors;
  for (const Line& line : sink->lines) {
    if (line.level == LogLevel::Error) errors.push_back(line.text);
  }
  // Only errors go; warnings and informational lines stay in their order.
  std::erase_if(sink->lines, [](const Line& line) { return line.level == LogLevel::Error; });
  return errors;
}

void LogCapture::Clear() { sink->lines.clear(); }
