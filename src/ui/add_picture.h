// A picture that is placed by hand, where no layout is wanted: on the map, or in a machine.
#pragma once

#include <string>
#include <string_view>

#include "engine/draw/sprite.h"
#include "engine/node.h"

// The new child is named after the sprite.
inline Node& AddPicture(Node& parent, std::string_view sprite, Vec2 size = {}, Vec2 place = {}) {
  Node& picture = parent.AddChild(std::string(sprite));
  picture.size = size;
  picture.position = place;
  picture.Add<Sprite>(sprite);
  return picture;
}
