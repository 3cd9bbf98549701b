// The stand-in's picture host. It serves the game's own drawings as PNG files: any of them under
// World::PictureAddress, and under other paths those that CommandTable::pictures names.
#pragma once

#include <optional>
#include <string>
#include <string_view>

class World;

std::optional<std::string> PictureAt(World& world, std::string_view path);
