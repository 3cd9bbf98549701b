/*
 * Runs the whole application without a window and turns a test's steps into frames, touches and
 * waits. Step moves the clock by one frame and then runs the engine, and the waits, taps and drags
 * are built on it. Launch replaces the application while the clock, the device and the data folder
 * stay, which is how a new run finds what the last one saved. Widgets are looked up by path among
 * the active nodes, and Tap makes sure by a hit test that the touch would land on the widget.
 */
#include "support/game.h"

#include <fmt/format.h>

#include <cmath>
#include <stdexcept>

#include "engine/draw/screenshot.h"
#include "engine/draw/text.h"
#include "engine/input/input.h"
#include "engine/input/touchable.h"
#include "platform/curl_http_client.h"
#include "platform/curl_web_socket.h"

namespace {

constexpr double kSecondsPerHour = 3600;

// Searches depth first and gives the first match in child order; `under` itself is not considered.
// A child whose name matches uses up one part of the path, and any other child is searched for the
// whole of it. For "QuitPopup/Close", "Close" may thus lie at any depth below QuitPopup. An
// inactive node hides everything beneath it.
Node* FindActive(const Node& under, std::string_view path) {
  const std::size_t slash = path.find('/');
  for (const auto& child : under.Children()) {
    if (!child->IsActive()) continue;
    const bool matches = child->name == path.substr(0, slash);
    if (matches && slash == std::string_view::npos) return child.get();
    if (Node* found = FindActive(*child, matches ? path.substr(slash + 1) : path)) return found;
  }
  return nullptr;
}

const Text* FindText(const Node& node) {
  if (!node.IsActive()) return nullptr;
  if (const Text* text = node.Get<Text>()) return text;
  for (const auto& child : node.Children()) {
    if (const Text* text = FindText(*child)) return text;
  }
  return nullptr;
}

// A hit on something inside the widget counts, such as a touchable child, but a hit on its parent
// does not.
bool Reaches(const Ref<Touchable>& hit, const Node& widget) {
  return hit && (hit->node == &widget || hit->node->IsUnder(widget));
}

}  // namespace

Game::Game(GameOptions gameOptions) : options(std::move(gameOptions)) {
  // The folder belongs to the Game, not to the application, so it survives Launch. As a member
  // declared before the application, it is also destroyed after it.
  if (options.dataFolder.empty()) options.dataFolder = temporaryFolder.emplace().Path();
  Launch();
}

Game::~Game() = default;

void Game::Launch() {
  // The old application must be gone before the new one opens the same data folder. Assigning over
  // it would have both alive for a moment.
  application.reset();
  // A fresh recording for each run. It stays empty when options.speakers takes its place.
  audio = std::make_shared<RecordingAudio>();
  application = std::make_unique<Application>(
      Application::Options{.dataFolder = options.dataFolder,
                           .configuration = options.configuration,
                           .isDevelopment = options.isDevelopment,
                           .seed = options.seed,
                           .screenSize = options.screenSize},
      Application::Surroundings{clock, device, std::make_shared<CurlHttpClient>(),
                                options.speakers ? options.speakers : audio,
                                std::make_shared<CurlWebSocketClient>()});
}

Game& Game::Boot() {
  application->Boot();
  return Step();
}

Game& Game::Load(std::string_view sceneName) {
  LoadScene(sceneName);
  return Step();
}

Game& Game::Step(int frames) {
  for (int frame = 0; frame < frames; ++frame) {
    // The clock moves first, so the frame already sees the new time.
    clock.Advance(kFrameSeconds);
    RunFrame();
  }
  return *this;
}

void Game::RunFrame() { application->engine.RunFrame(); }

Game& Game::Run(double seconds) {
  // Rounded, because a division by 1/60 can land just under a whole number: 0.8 seconds must give
  // 48 frames, not 47. Less than half a frame runs none.
  return Step(static_cast<int>(std::lround(seconds / kFrameSeconds)));
}

Game& Game::SkipHours(double hours) {
  clock.Advance(hours * kSecondsPerHour);
  return Step();
}

bool Game::RunUntil(const std::function<bool()>& condition, double seconds) {
  // The condition is tested before any frame runs, so one that already holds costs no time. It is
  // also tested before the deadline, so one that comes true on the last frame still counts.
  for (const double end = clock.Seconds() + seconds; !condition(); Step()) {
    if (clock.Seconds() >= end) return false;
  }
  return true;
}

Game& Game::Until(const std::function<bool()>& condition, double seconds,
                  std::source_location where) {
  if (RunUntil(condition, seconds)) return *this;
  // Names the line of the test that waited, because the default for `where` is evaluated at the
  // call.
  throw std::runtime_error(
      fmt::format("{}:{}: waited {} s in vain", where.file_name(), where.line(), seconds));
}

Game& Game::UntilScene(std::string_view sceneName) {
  if (RunUntil([&] { return CurrentScene().name == sceneName; })) return *this;
  throw std::runtime_error(
      fmt::format("waited for scene '{}', but it is still '{}'", sceneName, CurrentScene().name));
}

Game& Game::UntilShown(std::string_view path) {
  if (RunUntil([&] { return IsShown(path); })) return *this;
  throw std::runtime_error(fmt::format("'{}' never showed in '{}'", path, CurrentScene().name));
}

Node* Game::Find(std::string_view path) const {
  return FindActive(application->engine.Root(), path);
}

Node& Game::Get(std::string_view path) const {
  if (Node* found = Find(path)) return *found;
  throw std::runtime_error(fmt::format("'{}' is not shown in '{}'", path, CurrentScene().name));
}

bool Game::CanTap(std::string_view path) const {
  const Node* widget = Find(path);
  return widget && Reaches(Input::HitTest(widget->ScreenRect().Center()), *widget);
}

std::string Game::TextOf(std::string_view path) const {
  if (const Text* label = FindText(Get(path))) return label->text;
  throw std::runtime_error(fmt::format("'{}' shows no text", path));
}

Game& Game::Tap(std::string_view path) {
  const Node& widget = Get(path);
  const Vec2 middle = widget.ScreenRect().Center();
  const Ref<Touchable> hit = Input::HitTest(middle);
  if (Reaches(hit, widget)) return TapAt(middle);
  throw std::runtime_error(
      fmt::format("a tap on '{}' lands on '{}'", path, hit ? hit->node->name : "nothing"));
}

Game& Game::TapAt(Vec2 position) {
  // Press and release each get a frame of their own, so the game sees the finger down before it
  // lifts.
  Input::Get().PressTouch(position);
  Step();
  Input::Get().ReleaseTouch(position);
  return Step();
}

Game& Game::Drag(Vec2 from, Vec2 to, int frames) {
  Input::Get().PressTouch(from);
  Step();
  for (int frame = 1; frame <= frames; ++frame) {
    // The last step has a fraction of exactly 1 and so ends on `to`. With the frames for press and
    // release, a drag takes `frames` + 2 of them, 8 by default.
    Input::Get().MoveTouch(Lerp(from, to, static_cast<float>(frame) / static_cast<float>(frames)));
    Step();
  }
  Input::Get().ReleaseTouch(to);
  return Step();
}

Game& Game::Type(std::string_view text) {
  Input::Get().TypeText(text);
  return Step();
}

Game& Game::PressBack() {
  Input::Get().PressKey(Key::Escape);
  return Step();
}

Game& Game::SavePicture(const std::filesystem::path& file, float pixelsPerUnit) {
  if (TakeScreenshot(pixelsPerUnit).SavePng(file)) return *this;
  throw std::runtime_error(fmt::format("cannot write {}", file.string()));
}

Game& Game::SaveFilm(const std::filesystem::path& file, int views, double secondsApart) {
  constexpr int kAcross = 4;
  constexpr float kPixelsPerUnit = 0.5f;
  Picture film;
  for (int index = 0; index < views; ++index) {
    const Picture view = TakeScreenshot(kPixelsPerUnit);
    // The first view sets the size of the whole film, so the screen must keep its size throughout.
    // Eight views make (8 - 1) / 4 + 1 = 2 rows, and nine make 3.
    if (index == 0)
      film = Picture(view.Width() * std::min(views, kAcross),
                     view.Height() * ((views - 1) / kAcross + 1));
    const int left = index % kAcross * view.Width();
    for (int y = 0; y < view.Height(); ++y) {
      // View 5, for example, goes into the second place of the second row, as 5 % 4 = 1 and 5 / 4
      // = 1.
      std::copy_n(view.Row(y), view.Width(), film.Row(index / kAcross * view.Height() + y) + left);
    }
    Run(secondsApart);
  }
  if (!film.SavePng(file)) throw std::runtime_error(fmt::format("cannot write {}", file.string()));
  return *this;
}

Game& Game::LoseFocus() {
  Input::Get().CancelTouch();
  application->engine.SetFocus(false);
  return Step();
}

Game& Game::RegainFocus() {
  application->engine.SetFocus(true);
  return Step();
}

Game& Game::GoOffline() {
  device->isOnline = false;
  return *this;
}

Game& Game::GoOnline() {
  device->isOnline = true;
  return *this;
}

Game& Game::Restart(double hoursLater) {
  // Quit must reach the old application before the clock jumps and Launch destroys it.
  application->engine.Quit();
  clock.Advance(hoursLater * kSecondsPerHour);
  Launch();
  return *this;
}

// Leaves out the Quit that Restart sends, so nothing that depends on it takes place.
Game& Game::Crash() {
  Launch();
  return *this;
}
