// The illustrations of the loading screen. Each is a landscape with Dulcie and a few props in it,
// over a caption.
#pragma once

#include <span>
#include <string_view>

#include "engine/geometry.h"

class Widget;

struct LoadingPicture {
  struct Prop {
    const char* sprite;
    Vec2 place;  // From the middle of the landscape.
    float size;
    float degrees = 0;
  };

  const char* landscape;
  const char* caption;
  std::span<const Prop> props;
};

// In the order of the server's tip ids.
std::span<const LoadingPicture> TipPictures();
// By HardLevelLoaderType.
std::span<const LoadingPicture> HardLevelPictures();
const LoadingPicture& ChampionPicture(bool isOnline);
const LoadingPicture& TreasureMapPicture();

Widget Framed(const LoadingPicture& picture);
