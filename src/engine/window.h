// The game's window: resizable, sharp on dense displays, with bars where its shape is not the
// game's. It turns the mouse into a finger and tells the engine of focus and closing.
#pragma once

#include <chrono>
#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/renderer.h"
#include "engine/draw/window_surface.h"

struct SDL_KeyboardEvent;
struct SDL_Window;
union SDL_Event;

class Window {
 public:
  // Throws std::runtime_error, with a line for the player, when there is no display.
  explicit Window(const std::string& title);

  // The size of the interface that suits the window as it is now.
  Vec2 ScreenShape() const;

  // The rest need a running engine. Call `PumpEvents` before each of its frames and `Present`
  // after.
  void SetIcon(std::string_view sprite);
  void PumpEvents();
  // Draws unless minimised, and waits until the next frame is due.
  void Present();
  // The first half of that.
  void Draw();

  // For measuring what the window costs without the game.
  SDL_Renderer* Device() const { return device.get(); }

 private:
  // Keeps SDL's video running.
  struct Video {
    explicit Video(const std::string& title);
    Video(const Video&) = delete;
    Video& operator=(const Video&) = delete;
    ~Video();
  };

  void FitScreen();
  void Handle(const SDL_Event& event);
  void HandleWindowEvent(int kind);
  void HandleKey(const SDL_KeyboardEvent& event);
  void HandleText(std::string_view text);
  void HandleComposition(std::string_view text);
  void KeepComposition();
  void FollowTextInput();
  void TellFieldPlace();
  Vec2 ToScreen(int x, int y) const;
  void WaitForNextFrame();

  Video video;
  std::unique_ptr<SDL_Window, void (*)(SDL_Window*)> window;
  std::unique_ptr<SDL_Renderer, void (*)(SDL_Renderer*)> device;
  WindowSurface surface;
  Renderer renderer{surface, Renderer::Mode::Film};
  PixelBox viewport;
  float pixelsPerPoint = 1;
  Rect toldPlace;          // Of the text field, in points.
  std::string leftBehind;  // What was being composed when its field lost the caret or the focus.
  std::string typedLast;   // Of what is typed in this frame.
  bool entersLast = false;
  std::chrono::steady_clock::time_point nextFrame;
};
