// Serves the stand-in's chat over real WebSockets on 127.0.0.1, from a thread of its own, for as
// long as it exists.
#pragma once

#include <mutex>
#include <stop_token>
#include <string>
#include <thread>

class World;

class LoopbackChatHost {
 public:
  // Port 0 takes any free one. Throws std::runtime_error when the port cannot be had. The world is
  // touched only under `oneAtATime`.
  LoopbackChatHost(World& world, std::mutex& oneAtATime, int port);
  ~LoopbackChatHost();

  std::string Address() const;

 private:
  class Connection;

  void Serve(const std::stop_token& stop);

  World& world;
  std::mutex& oneAtATime;
  int listener = -1;
  int port = 0;
  std::jthread thread;
};
