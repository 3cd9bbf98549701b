// The stand-in for the service that promotes sibling games. Those games are made up.
#pragma once

#include <optional>
#include <string>
#include <string_view>

class World;

// The list of banners, or the empty answer of the impression log. Nothing for any other path.
std::optional<std::string> CrossPromotionAt(World& world, std::string_view path);
