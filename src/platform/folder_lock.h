// Keeps a second copy of the game, or of its server, out of a data folder. Each copy holds the
// settings in memory, so two would overwrite each other's. The lock ends with this object, or
// however the process does.
#pragma once

#include <filesystem>

class FolderLock {
 public:
  // Throws std::runtime_error, with one line for the player, when somebody else holds it.
  explicit FolderLock(const std::filesystem::path& folder);
  FolderLock(const FolderLock&) = delete;
  FolderLock& operator=(const FolderLock&) = delete;
  ~FolderLock();

 private:
  int descriptor;
};
