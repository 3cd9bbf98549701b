// Another program, started with two arguments. It does not outlive the test.
#pragma once

#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <utility>

class Process {
 public:
  Process(const std::filesystem::path& program, const std::string& first, const std::string& second)
      : id(fork()) {
    if (id < 0) throw std::runtime_error("cannot fork");
    if (id > 0) return;
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    // The system's bus and display libraries keep memory to the end.
    setenv("ASAN_OPTIONS", "detect_leaks=0", 1);
    execl(program.c_str(), program.c_str(), first.c_str(), second.c_str(), nullptr);
    _exit(EXIT_FAILURE);
  }
  Process(const Process&) = delete;
  Process& operator=(const Process&) = delete;
  ~Process() {
    if (id > 0) Stop(SIGKILL);
  }

  void Signal(int signal) const { kill(id, signal); }
  // Both answer the status with which it ended.
  int Wait() {
    int status = -1;
    waitpid(std::exchange(id, 0), &status, 0);
    return status;
  }
  int Stop(int signal) {
    Signal(signal);
    return Wait();
  }

 private:
  pid_t id;
};
