// What the player asked for when starting the game.
#pragma once

#include <cstdint>
#include <filesystem>
#include <iosfwd>
#include <optional>
#include <string_view>

#include "platform/configuration.h"

struct CommandLine {
  // Reads the arguments and the configuration file that they lead to. Help and the version go to
  // `out`; a bad option or file gets one line on `errors`.
  static CommandLine Read(int argc, const char* const* argv, std::string_view version,
                          std::ostream& out, std::ostream& errors);

  // Set when the program has said what it had to and should end with this code.
  std::optional<int> exitCode;

  std::filesystem::path dataFolder;
  Configuration configuration;
  bool isOffline = false;
  bool isDevelopment = false;
  std::optional<std::uint32_t> seed;
};
