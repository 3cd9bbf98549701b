// The mouse of the X server, moved by xdotool over the game's window.
#pragma once

#include <fmt/format.h>

#include <cstdio>
#include <stdexcept>
#include <string>

#include "engine/strings.h"
#include "support/game.h"

// Waits for the window to appear. Places are in interface units.
class Mouse {
 public:
  Mouse() : window(Trim(Xdotool("search --sync --onlyvisible --name Fennelwick"))) {
    const std::string geometry = Xdotool("getwindowgeometry " + window);
    const auto sides = SplitInts(Trim(geometry.substr(geometry.rfind(' '))), 'x');
    size = {static_cast<float>(sides.at(0)), static_cast<float>(sides.at(1))};
  }

  void Click(Vec2 place) const { Perform(MoveTo(place) + "click 1"); }
  void Drag(Vec2 from, Vec2 to) const {
    Perform(MoveTo(from) + "mousedown 1 " + MoveTo(to) + "mouseup 1");
  }
  // Without a window manager, keys go to the window under the pointer.
  void PressKey(const std::string& key) const { Perform(MoveTo({}) + "key " + key); }

 private:
  static std::string Xdotool(const std::string& arguments) {
    FILE* output = popen(("timeout 120 xdotool " + arguments).c_str(), "r");
    std::string text;
    for (int letter; output && (letter = fgetc(output)) != EOF;) text += static_cast<char>(letter);
    if (!output || pclose(output) != 0) throw std::runtime_error("xdotool failed: " + arguments);
    return text;
  }

  static void Perform(const std::string& commands) { Xdotool(commands + " sleep 0.05"); }

  std::string MoveTo(Vec2 place) const {
    const Vec2 pixel = size / 2 + Vec2{place.x, -place.y} * (size.y / kShortScreen.y);
    return fmt::format("mousemove --window {} {:.0f} {:.0f} ", window, pixel.x, pixel.y);
  }

  std::string window;
  Vec2 size;
};
