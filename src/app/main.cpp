// The game as a player runs it: in a window, on the real clock, with the machine's speakers.

#include <cstdlib>
#include <exception>
#include <iostream>
#include <random>

#include "app/application.h"
#include "app/command_line.h"
#include "core/version_qf.h"
#include "engine/assets.h"
#include "engine/audio/mixer_audio.h"
#include "engine/draw/picture_decoder.h"
#include "engine/draw/sprite.h"
#include "engine/log.h"
#include "engine/run.h"
#include "engine/window.h"
#include "lobby/lobby.h"
#include "platform/curl_http_client.h"
#include "platform/curl_web_socket.h"
#include "platform/desktop_device.h"
#include "platform/desktop_notifications.h"
#include "platform/files.h"
#include "platform/folder_lock.h"
#include "ui/audio_manager.h"
#include "ui/auto_fade.h"

namespace {

DesktopDevice::Connection ConnectionFor(const CommandLine& commandLine) {
  using enum DesktopDevice::Connection;
  if (commandLine.isOffline) return Never;
  const Configuration& configuration = commandLine.configuration;
  const std::string& server = commandLine.isDevelopment ? configuration.developmentServerHost
                                                        : configuration.liveServerHost;
  // Plain http is allowed only to this machine.
  return server.starts_with("https") ? WhenNetworkIsUp : Always;
}

// False while no AutoFade exists yet, as may be the case in the first frames, and while its
// covering picture is still enabled.
bool HasTitleFadedIn() {
  const Ref<AutoFade> fade = AutoFade::Existing();
  return fade && !fade->fadeOutUIImage->IsEnabled();
}

// The order of the locals matters, because they are destroyed in reverse. The application goes
// first, while the clock, window, folder lock and files that it was built with or under still
// exist. Anything thrown here reaches main, which prints it and returns a failure.
void Play(const CommandLine& commandLine) {
  RequireInstallation();
  Files files(commandLine.dataFolder);
  const FolderLock lock(commandLine.dataFolder);
  Window window("Fennelwick");
  const SystemClock clock;
  Application application(
      {.dataFolder = commandLine.dataFolder,
       .configuration = commandLine.configuration,
       .isDevelopment = commandLine.isDevelopment,
       .seed = commandLine.seed.value_or(std::random_device()()),
       .screenSize = window.ScreenShape()},
      {.clock = clock,
       .device = std::make_shared<DesktopDevice>(files, ConnectionFor(commandLine)),
       .web = std::make_shared<CurlHttpClient>(),
       .webSockets = std::make_shared<CurlWebSocketClient>(),
       .notifications = std::make_shared<DesktopNotifications>(clock)});
  window.SetIcon("app/icon");
  // Set before Boot, so that it already holds when the first scene loads its pictures.
  RunState<PictureDecoder>().usesThreads = true;

  const auto showFrame = [&] {
    // Events are pumped before the frame runs, so input takes effect in the picture presented
    // right after.
    window.PumpEvents();
    application.engine.RunFrame();
    window.Present();
  };
  application.Boot();
  // A sound server that does not answer takes half a minute, and the window should not be black.
  while (!application.engine.quitRequested && !HasTitleFadedIn()) showFrame();
  // May block, so it waits until the title can be seen. The application was built without audio,
  // and a null result leaves the game silent.
  application.ProvideAudio(MixerAudio::Open());
  AudioManager::PlayBGM(Lobby::MainMusic(), true);
  while (!application.engine.quitRequested) showFrame();
  // Both loops end only on quitRequested; the engine's own shutdown happens here, while the
  // application is still whole.
  application.engine.Quit();
}

}  // namespace

int main(int argc, char** argv) {
  try {
    const CommandLine commandLine =
        CommandLine::Read(argc, argv, Version_QF::kVersionString, std::cout, std::cerr);
    // Covers help and version as well as errors: the message is already printed, and no window is
    // opened.
    if (commandLine.exitCode) return *commandLine.exitCode;
    SetLogLevel(commandLine.isDevelopment ? LogLevel::Info : LogLevel::Warning);
    Play(commandLine);
  } catch (const std::exception& error) {
    std::cerr << "fennelwick: " << error.what() << '\n';
    return EXIT_FAILURE;
  }
  return EXIT_SUCCESS;
}
