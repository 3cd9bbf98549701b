// Serves a stand-in server over real HTTP on 127.0.0.1, and its chat on a second port, from threads
// of its own, for as long as it exists. Nobody else may use that server meanwhile.
#pragma once

#include <memory>
#include <mutex>
#include <string>
#include <thread>

class LoopbackChatHost;
class StandInServer;

namespace httplib {
class Server;
}

class LoopbackHost {
 public:
  // Port 0 takes any free one. Throws std::runtime_error when the port cannot be had.
  LoopbackHost(StandInServer& server, int port, int chatPort = 0);
  ~LoopbackHost();

  std::string Address() const;

 private:
  std::unique_ptr<httplib::Server> http;
  std::mutex oneAtATime;
  int port;
  std::unique_ptr<LoopbackChatHost> chat;
  std::thread listener;
};
