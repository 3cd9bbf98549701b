// An X server of its own, which is the display of this process while it lives.
#pragma once

#include <fmt/format.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>
#include <stdexcept>
#include <string>

class VirtualDisplay {
 public:
  VirtualDisplay(int width, int height) {
    const std::string screen = fmt::format("{}x{}x24", width, height);
    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("no pipe");
    const std::string told = std::to_string(ends[1]);
    server = fork();
    if (server == 0) {
      // It must not outlive a test that crashes.
      prctl(PR_SET_PDEATHSIG, SIGTERM);
      execlp("Xvfb", "Xvfb", "-displayfd", told.c_str(), "-noreset", "-screen", "0", screen.c_str(),
             nullptr);
      _exit(EXIT_FAILURE);
    }
    close(ends[1]);
    // It writes its number once it is ready.
    std::string name = ":";
    for (char digit; read(ends[0], &digit, 1) == 1 && digit != '\n';) name += digit;
    close(ends[0]);
    if (server < 0 || name == ":") throw std::runtime_error("Xvfb does not start");
    setenv("DISPLAY", name.c_str(), 1);
    setenv("SDL_VIDEODRIVER", "x11", 1);
  }
  VirtualDisplay(const VirtualDisplay&) = delete;
  VirtualDisplay& operator=(const VirtualDisplay&) = delete;
  ~VirtualDisplay() {
    kill(server, SIGTERM);
    waitpid(server, nullptr, 0);
    unsetenv("DISPLAY");
  }

 private:
  pid_t server = 0;
};
