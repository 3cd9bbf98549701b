// The stand-in's language host. It serves the texts that ship with the game.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/record.h"

// The `lang` object of a version reply. A language without texts has version 0.
Json LanguageVersions();

// The table for "/language/<dev or real>/<code>.txt"; empty for any other path.
std::optional<std::string> LanguageTableAt(std::string_view path);
