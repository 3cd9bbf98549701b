// The real game without a window, on a clock that moves only when told to. Tests and tools play it
// as a player would: every tap goes through the same hit testing as the mouse.
//
//   Game game;
//   game.Boot().UntilShown("Play").Tap("Play").UntilScene("GamePlay");
//
// What cannot be done (a widget that is hidden or covered, a wait that runs out) throws.
#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <source_location>
#include <string>
#include <string_view>

#include "app/application.h"
#include "engine/audio/recording_audio.h"
#include "engine/clock.h"
#include "platform/headless_device.h"
#include "support/temporary_folder.h"

struct GameOptions {
  std::uint64_t seed = 1;
  Vec2 screenSize = kShortScreen;
  bool isDevelopment = false;
  Configuration configuration;
  // A temporary folder when empty.
  std::filesystem::path dataFolder;
  // Takes the place of `Game::audio`.
  std::shared_ptr<Audio> speakers;
};

class Game {
 public:
  static constexpr double kFrameSeconds = 1.0 / 60;
  static constexpr double kPatience = 60;

  // Every service is there, and the scene is empty.
  explicit Game(GameOptions options = {});
  virtual ~Game();

  // Starts as the program does.
  Game& Boot();
  // Goes straight to a scene.
  Game& Load(std::string_view sceneName);

  // Time.
  Game& Step(int frames = 1);
  Game& Run(double seconds);
  // The clocks jump, as when a device has slept, and one frame runs.
  Game& SkipHours(double hours);
  // Answers whether the condition came true in time.
  bool RunUntil(const std::function<bool()>& condition, double seconds = kPatience);
  Game& Until(const std::function<bool()>& condition, double seconds = kPatience,
              std::source_location where = std::source_location::current());
  Game& UntilScene(std::string_view sceneName);
  Game& UntilShown(std::string_view path);

  // Widgets. A path is node names with '/' between them, and may skip levels: "QuitPopup/Close".
  // Only nodes that are switched on are found.
  Node* Find(std::string_view path) const;
  Node& Get(std::string_view path) const;
  bool IsShown(std::string_view path) const { return Find(path) != nullptr; }
  // Shown, and a finger on its middle would land on it.
  bool CanTap(std::string_view path) const;
  // The first text on or under that node.
  std::string TextOf(std::string_view path) const;

  // Input, in interface units.
  Game& Tap(std::string_view path);
  Game& TapAt(Vec2 position);
  Game& Drag(Vec2 from, Vec2 to, int frames = 6);
  Game& Type(std::string_view text);
  Game& PressBack();

  // The device.
  Game& LoseFocus();
  Game& RegainFocus();
  Game& GoOffline();
  Game& GoOnline();
  // Both end this run and make a new one on the same data folder, which has not booted yet.
  Game& Restart(double hoursLater = 0);
  Game& Crash();

  // Draws the screen as it is now into a PNG file. What could not be drawn is in `DrawProblems`.
  Game& SavePicture(const std::filesystem::path& file, float pixelsPerUnit = 1);
  // Runs on, and saves that many views of the screen, `secondsApart`, as one picture.
  Game& SaveFilm(const std::filesystem::path& file, int views = 8, double secondsApart = 0.1);

  const std::filesystem::path& DataFolder() const { return options.dataFolder; }

  DrivenClock clock;
  const std::shared_ptr<HeadlessDevice> device = std::make_shared<HeadlessDevice>();
  // What this run has played.
  std::shared_ptr<RecordingAudio> audio;

 protected:
  // Every frame goes through here, for a game that wants to draw or time it.
  virtual void RunFrame();

 private:
  void Launch();

  std::optional<TemporaryFolder> temporaryFolder;
  GameOptions options;
  std::unique_ptr<Application> application;
};
