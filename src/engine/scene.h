// A scene is everything on the screen between two loads: the title, the lobby, a level. Loading
// another destroys all of it, with every callback that it owned.
#pragma once

#include <string>
#include <string_view>

#include "engine/geometry.h"
#include "engine/node.h"
#include "engine/object.h"

// Sorting orders, back to front. Give a node one of these, or one in between.
struct Layer {
  static constexpr int kBackdrop = -100;
  static constexpr int kWorld = 0;
  static constexpr int kInterface = 100;
  static constexpr int kAboveInterface = 200;
  static constexpr int kPopups = 300;
  static constexpr int kAbovePopups = 400;
  static constexpr int kOverlay = 500;
};

class Scene final : public Object {
 public:
  Scene(std::string name, Node& parent);

  const std::string name;
  Node& root;
  // Screen-sized, behind the world.
  Node& backdrop;
  // In world units, sorted by depth.
  Node& world;
  // Screen-sized, in front of the world.
  Node& interface;
};

// Also the owner for timers that should end with the scene.
Scene& CurrentScene();
// Happens at the end of the frame, so the caller may run on. The last request of a frame wins.
void LoadScene(std::string_view name);
bool IsSceneLoadPending();
// Moves a node out of the scene, so that it lasts for the run.
void KeepAcrossScenes(Node& node);

inline constexpr Vec2 kShortScreen{750, 1334};
inline constexpr Vec2 kLongScreen{750, 1624};
// In interface units.
Vec2 ScreenSize();
