// Where the game's own files are. Both folders lie beside the program's `bin` folder, so a build
// can be moved as a whole.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// Art, sounds, texts and levels, as their readable sources.
std::filesystem::path AssetPath(std::string_view relative = {});
// What the build packs from them.
std::filesystem::path PackedPath(std::string_view relative = {});
// Throws std::runtime_error, with a line that names the missing folder.
void RequireInstallation();

std::optional<std::string> ReadWholeFile(const std::filesystem::path& path);
