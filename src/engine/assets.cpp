#include "engine/assets.h"

#include <fstream>
#include <sstream>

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

std::optional<std::string> ReadWholeFile(const std::filesystem::path& path) {
  std::error_code ignored;
  if (!std::filesystem::is_regular_file(path, ignored)) return std::nullopt;
  std::ifstream file(path, std::ios::binary);
  if (!file) return std::nullopt;
  std::ostringstream contents;
  contents << file.rdbuf();
  return std::move(contents).str();
}
