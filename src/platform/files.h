// The player's data folder, and the resources that ship with the game.
//
// A write replaces its file in one step, so a crash or a full disk leaves the old contents whole.
// Contents are bytes, held in a std::string.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <system_error>
#include <vector>

class Files {
 public:
  // Creates the data folder; throws std::runtime_error when it cannot.
  explicit Files(std::filesystem::path dataFolder);

  // $XDG_DATA_HOME/fennelwick, or ~/.local/share/fennelwick.
  static std::filesystem::path DefaultDataFolder();

  const std::filesystem::path& DataFolder() const { return dataFolder; }

  // Names are relative to the data folder and may hold sub-folders ("pictures/12.png"). One that
  // would lead out of the folder names no file.
  bool Exists(std::string_view name) const;
  std::optional<std::string> Read(std::string_view name) const;
  bool Write(std::string_view name, std::string_view contents);
  bool HasLastWriteFailed() const { return hasLastWriteFailed; }
  bool Delete(std::string_view name);
  // The names of the files directly in a sub-folder ("" for the data folder itself), sorted.
  std::vector<std::string> List(std::string_view folder = {}) const;

  // A packaged resource such as "InitData/GameLevelData": what the build generated, or else the
  // source in assets/.
  static std::optional<std::string> ReadResource(std::string_view name);

 private:
  std::optional<std::filesystem::path> Locate(std::string_view name) const;

  std::filesystem::path dataFolder;
  bool hasLastWriteFailed = false;
};

// Writes under a temporary name, then renames. Creates missing folders.
bool WriteWholeFile(const std::filesystem::path& path, std::string_view contents);

// For players' data, which is enough to sign in as them: no other user of the machine can read what
// is in it. An existing folder is closed only in the game's own place, not where the player chose.
void MakePrivateFolder(const std::filesystem::path& folder, std::error_code& error);
