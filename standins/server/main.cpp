// fennelwick-server: the stand-in server on this machine's loopback, for two players or for trying
// the real transport.
#include <CLI/CLI.hpp>
#include <csignal>
#include <iostream>

#include "engine/assets.h"
#include "engine/clock.h"
#include "platform/files.h"
#include "platform/folder_lock.h"
#include "standins/server/loopback_host.h"
#include "standins/server/stand_in_server.h"

namespace {

sigset_t StopSignals() {
  sigset_t signals;
  sigemptyset(&signals);
  sigaddset(&signals, SIGINT);
  sigaddset(&signals, SIGTERM);
  return signals;
}

void Serve(const std::string& dataFolder, int port, int chatPort) {
  RequireInstallation();
  // Blocked before any thread starts, so that only the wait below sees them.
  const sigset_t signals = StopSignals();
  pthread_sigmask(SIG_BLOCK, &signals, nullptr);

  const Files files(dataFolder);
  const FolderLock lock(dataFolder);
  const SystemClock clock;
  StandInServer server(dataFolder, clock);
  server.GetWorld();
  const LoopbackHost host(server, port, chatPort);
  std::cout << "Serving. Join with: ./play --server " << host.Address() << std::endl;
  int received = 0;
  sigwait(&signals, &received);
}

}  // namespace

int main(int argc, char** argv) try {
  int port = 8737;
  int chatPort = 0;
  std::string dataFolder = Files::DefaultDataFolder() / "server";
  CLI::App options("A local stand-in for Fennelwick's server.", "fennelwick-server");
  options.add_option("--port", port, "0 takes any free port")
      ->check(CLI::Range(0, 65535))
      ->capture_default_str();
  const auto* chatOption =
      options
          .add_option("--chat-port", chatPort, "The team chat's; by default the next after --port")
          ->check(CLI::Range(0, 65535));
  options.add_option("--data-dir", dataFolder, "Where the players are kept")->capture_default_str();
  CLI11_PARSE(options, argc, argv);

  // A fixed port lets running games find the chat again after a restart.
  if (!*chatOption && port != 0) chatPort = (port + 1) % 65536;
  Serve(dataFolder, port, chatPort);
} catch (const std::exception& error) {
  std::cerr << "fennelwick-server: " << error.what() << '\n';
  return 1;
}
