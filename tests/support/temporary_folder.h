// A fresh folder that is removed, with all that is in it, at the end of its scope.
#pragma once

#include <filesystem>

class TemporaryFolder {
 public:
  TemporaryFolder();
  TemporaryFolder(const TemporaryFolder&) = delete;
  TemporaryFolder& operator=(const TemporaryFolder&) = delete;
  ~TemporaryFolder();

  const std::filesystem::path& Path() const { return path; }

 private:
  std::filesystem::path path;
};
