/*
 * Turns the arguments into a CommandLine in three steps: parse, load the configuration, then lay
 * --server over it. Every failure on the way ends up in exitCode, so a caller must check that
 * before using the other fields, which may be only partly filled.
 */
#include "app/command_line.h"

#include <CLI/CLI.hpp>
#include <ostream>

#include "platform/files.h"
#include "platform/safety.h"

namespace {

constexpr int kUsageError = 2;

Configuration ReadConfiguration(const std::string& chosenFile,
                                const std::filesystem::path& dataFolder) {
  // A file named by the player is loaded without a check that it exists; only the usual file may
  // be missing, and then the defaults apply.
  if (!chosenFile.empty()) return Configuration::Load(chosenFile);
  const auto usualFile = dataFolder / "configuration.json";
  return std::filesystem::exists(usualFile) ? Configuration::Load(usualFile) : Configuration();
}

}  // namespace

CommandLine CommandLine::Read(int argc, const char* const* argv, std::string_view version,
                              std::ostream& out, std::ostream& errors) {
  CommandLine line;
  std::string dataFolder = Files::DefaultDataFolder();
  std::string configurationFile;
  std::string server;

  CLI::App options("Fennelwick, a match-3 puzzle game.", "fennelwick");
  options.set_version_flag("--version", "Fennelwick " + std::string(version));
  options.add_option("--data-dir", dataFolder, "Where your progress is kept")
      ->type_name("DIR")
      ->capture_default_str();
  options.add_option("--config", configurationFile, "Addresses and keys (docs/configuration.md)")
      ->type_name("FILE");
  options.add_option("--server", server, "Play on a running fennelwick-server")->type_name("URL");
  options.add_flag("--offline", line.isOffline, "Play as if there were no network");
  options.add_flag("--dev", line.isDevelopment, "Show the developer tools");
  options.add_option("--seed", line.seed, "Start the random numbers from this seed");

  try {
    options.parse(argc, argv);
    line.dataFolder = dataFolder;
    // Needs the parsed data folder, since the usual configuration file is looked up inside it.
    line.configuration = ReadConfiguration(configurationFile, line.dataFolder);
    if (!server.empty() && !IsConfidentialAddress(server)) {
      throw std::runtime_error("--server must be https (plain http is for this machine only)");
    }
    // Applied after the file is loaded, so the option wins over the configured server.
    if (!server.empty()) line.configuration.UseServer(server);
  } catch (const CLI::Success& request) {
    // Help and version requests arrive as CLI::Success. That type also derives from
    // std::runtime_error, so this handler must stand before the next one, or they would be
    // reported as usage errors.
    line.exitCode = options.exit(request, out, errors);
  } catch (const std::runtime_error& error) {
    errors << "fennelwick: " << error.what() << '\n';
    line.exitCode = kUsageError;
  }
  return line;
}
