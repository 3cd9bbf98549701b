// As shipped, the stand-in's file is the player's real save. When it is damaged or gone, the player
// is rebuilt from the copy that the game keeps in the same folder for playing offline.
#pragma once

#include <filesystem>

class World;

// The file must not be open.
void SetDatabaseAside(const std::filesystem::path& dataFolder);
// Does nothing without a copy, or when the world knows its player.
void RebuildLostPlayer(World& world, const std::filesystem::path& dataFolder);
