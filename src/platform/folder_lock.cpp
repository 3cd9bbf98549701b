#include "platform/folder_lock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <stdexcept>

// A file system that knows no locks is no reason not to play.
FolderLock::FolderLock(const std::filesystem::path& folder)
    : descriptor(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
  if (descriptor < 0 || flock(descriptor, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
  close(descriptor);
  throw std::runtime_error("already running on " + folder.string() +
                           " (a second copy needs a --data-dir of its own)");
}

FolderLock::~FolderLock() {
  if (descriptor >= 0) close(descriptor);
}
