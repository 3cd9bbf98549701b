/*
 * Sizes a child node to a sprite, then has the canvas prepare the sprite's drawing for that node's
 * rectangle.
 */
#include "engine/draw/upcoming.h"

#include "engine/draw/canvas.h"
#include "engine/draw/sprite.h"
#include "engine/node.h"

void Upcoming::AddTo(Node& parent, std::string sprite) {
  Node& place = parent.AddChild("Upcoming");
  // Comes before the name is moved away below.
  place.size = Sprite::NaturalSize(sprite);
  place.Add<Upcoming>(std::move(sprite));
}

void Upcoming::Draw(Canvas& canvas) {
  if (const Drawing* drawing = Canvas::FindDrawing(sprite))
    canvas.Prepare(*drawing, node->LocalRect());
}
