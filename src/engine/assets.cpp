/*
 * Finds the game's folders from the place of the running program, not from the working directory,
 * and reads files out of them. Missing files give an empty optional, but a missing folder throws.
 */
#include "engine/assets.h"

#include <fstream>
#include <sstream>
#include <stdexcept>

namespace {

const std::filesystem::path& InstallFolder() {
  static const auto folder =
      std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
  return folder;
}

}  // namespace

std::filesystem::path AssetPath(std::string_view relative) {
  return InstallFolder() / "assets" / relative;
}

std::filesystem::path PackedPath(std::string_view relative) {
  return InstallFolder() / "packed" / relative;
}

void RequireInstallation() {
  for (const auto& folder : {AssetPath(), PackedPath()}) {
    // With an error code, the check answers false instead of throwing an exception of its own.
    std::error_code ignored;
    if (std::filesystem::is_directory(folder, ignored)) continue;
    throw std::runtime_error("the game's own files are missing: there is no folder " +
                             folder.parent_path().string());
  }
}

std::optional<std::string> ReadWholeFile(const std::filesystem::path& path) {
  std::error_code ignored;
  // Linux lets a directory be opened for reading, so opening alone would not rule one out.
  if (!std::filesystem::is_regular_file(path, ignored)) return std::nullopt;
  std::ifstream file(path, std::ios::binary);
  if (!file) return std::nullopt;
  std::ostringstream contents;
  contents << file.rdbuf();
  return std::move(contents).str();
}
