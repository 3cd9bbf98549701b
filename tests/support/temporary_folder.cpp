#include "support/temporary_folder.h"

#include <cerrno>
#include <cstdlib>
#include <string>
#include <system_error>

TemporaryFolder::TemporaryFolder() {
  // In memory where possible: waiting for a disk would be most of what a test does.
  const std::filesystem::path memory = "/dev/shm";
  for (const auto& parent : {memory, std::filesystem::temp_directory_path()}) {
    std::string pattern = parent / "fennelwick-XXXXXX";
    if (!mkdtemp(pattern.data())) continue;
    path = pattern;
    return;
  }
  throw std::system_error(errno, std::generic_category(), "cannot make a temporary folder");
}

TemporaryFolder::~TemporaryFolder() {
  std::error_code ignored;
  std::filesystem::remove_all(path, ignored);
}
