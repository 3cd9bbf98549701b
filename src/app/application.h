// One run of the game, from its first frame to its quit: the engine, wired to the services and
// the scenes. It knows nothing of windows, so the program, the tools and the tests all run the
// very same game.
#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>

#include "engine/engine.h"
#include "platform/configuration.h"

class Audio;
class Device;
class HttpClient;
class NotificationService;
class WebSocketClient;

class Application {
 public:
  struct Options {
    std::filesystem::path dataFolder;
    Configuration configuration;
    bool isDevelopment = false;
    std::uint64_t seed = 0;
    Vec2 screenSize = kShortScreen;
  };

  // The world outside the game: the real one for a player, a driven one for a test.
  struct Surroundings {
    const Clock& clock;
    std::shared_ptr<Device> device;
    // Carries the requests that no stand-in answers.
    std::shared_ptr<HttpClient> web;
    // Null for a silent game, or for one that gets it later.
    std::shared_ptr<Audio> audio;
    // Carries the chat, unless the stand-in does.
    std::shared_ptr<WebSocketClient> webSockets;
    // If null, notifications are only recorded.
    std::shared_ptr<NotificationService> notifications;
  };

  // Throws std::runtime_error when the data folder cannot be used.
  Application(const Options& options, const Surroundings& surroundings);

  // Loads the boot scene, which leads on to the title.
  void Boot();
  // For speakers that were not ready at the start. A null changes nothing.
  void ProvideAudio(const std::shared_ptr<Audio>& audio);

  Engine engine;

 private:
  void ProvideServices(const Options& options, const Surroundings& surroundings);
};
