/*
 * Maps names to paths in the data folder and reads, writes, lists and deletes the files there.
 * Names pass through Locate, which refuses those that lead outside, and the refusal surfaces as
 * false, an empty optional or an empty list. Writes go to a neighbouring temporary file that is
 * flushed to disk and then renamed over the target.
 */
#include "platform/files.h"

#include <pwd.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <stdexcept>
#include <utility>

#include "engine/assets.h"
#include "engine/log.h"

namespace fs = std::filesystem;

namespace {

// Judges the text alone, without touching the disk. "a/../b" is refused although it would end
// inside, while "a..b" passes because ".." must be a whole component. An absolute name has to be
// refused since joining it would replace the data folder.
bool StaysInside(std::string_view name) {
  const fs::path path(name);
  return path.is_relative() && name.find('\0') == std::string_view::npos &&
         std::find(path.begin(), path.end(), "..") == path.end();
}

bool WriteThroughToDisk(const fs::path& path, std::string_view contents) {
  std::FILE* file = std::fopen(path.c_str(), "wb");
  if (!file) return false;
  // Writing one item of size zero reports 0 items, so empty contents skip fwrite. The fsync must
  // come before the caller's rename, or a power cut could leave the new name on unwritten data.
  const bool written =
      (contents.empty() || std::fwrite(contents.data(), contents.size(), 1, file) == 1) &&
      std::fflush(file) == 0 && fsync(fileno(file)) == 0;
  // fclose stands first so that the file is closed even when writing failed.
  return std::fclose(file) == 0 && written;
}

}  // namespace

bool WriteWholeFile(const fs::path& path, std::string_view contents) {
  std::error_code error;
  fs::create_directories(path.parent_path(), error);
  const fs::path temporary = path.string() + ".writing";
  if (WriteThroughToDisk(temporary, contents)) {
    fs::rename(temporary, path, error);
    if (!error) return true;
  }
  fs::remove(temporary, error);
  return false;
}

void MakePrivateFolder(const fs::path& folder, std::error_code& error) {
  const fs::path ours = Files::DefaultDataFolder();
  const bool isNew = fs::create_directories(folder, error);
  std::error_code ignored;  // A file system that knows no rights is no reason not to play.
  if (isNew || folder == ours || folder.parent_path() == ours) {
    fs::permissions(folder, fs::perms::owner_all, ignored);
  }
}

Files::Files(fs::path folder) : dataFolder(std::move(folder)) {
  std::error_code error;
  MakePrivateFolder(dataFolder, error);
  if (error || access(dataFolder.c_str(), W_OK) != 0) {
    throw std::runtime_error("cannot write to the data folder " + dataFolder.string());
  }
}

fs::path Files::DefaultDataFolder() {
  const char* dataHome = std::getenv("XDG_DATA_HOME");
  if (dataHome && fs::path(dataHome).is_absolute()) return fs::path(dataHome) / "fennelwick";
  const char* home = std::getenv("HOME");
  if (!home || !fs::path(home).is_absolute()) {
    const passwd* user = getpwuid(getuid());
    home = user ? user->pw_dir : "/";
  }
  return fs::path(home) / ".local/share/fennelwick";
}

std::optional<fs::path> Files::Locate(std::string_view name) const {
  if (!StaysInside(name)) return std::nullopt;
  return dataFolder / name;
}

bool Files::Exists(std::string_view name) const {
  const auto path = Locate(name);
  std::error_code error;
  return path && fs::is_regular_file(*path, error);
}

std::optional<std::string> Files::Read(std::string_view name) const {
  const auto path = Locate(name);
  return path ? ReadWholeFile(*path) : std::nullopt;
}

bool Files::Write(std::string_view name, std::string_view contents) {
  const auto path = Locate(name);
  // A name without a last component, such as "" or "pictures/", is refused here and leaves
  // hasLastWriteFailed as it was.
  if (path && path->has_filename()) {
    hasLastWriteFailed = !WriteWholeFile(*path, contents);
    if (!hasLastWriteFailed) return true;
  }
  LogWarning("[Files] Could not write {}", name);
  return false;
}

bool Files::Delete(std::string_view name) {
  std::error_code error;
  // Exists both checks the name and keeps fs::remove, which would also take an empty folder, to
  // regular files.
  return Exists(name) && fs::remove(dataFolder / name, error);
}

std::vector<std::string> Files::List(std::string_view folder) const {
  std::vector<std::string> names;
  if (const auto path = Locate(folder)) {
    std::error_code error;
    // A folder that cannot be opened yields the end iterator, so the list is empty.
    for (const auto& entry : fs::directory_iterator(*path, error)) {
      if (entry.is_regular_file(error)) names.push_back(entry.path().filename());
    }
  }
  std::ranges::sort(names);
  return names;
}

std::optional<std::string> Files::ReadResource(std::string_view name) {
  if (!StaysInside(name)) return std::nullopt;
  if (auto packed = ReadWholeFile(PackedPath(name))) return packed;
  return ReadWholeFile(AssetPath(name));
}
