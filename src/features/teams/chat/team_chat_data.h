// The connection to the team chat. It is made when the members' home first opens, and then lasts
// for the run; what arrives while nobody listens is dropped.
#pragma once

#include <memory>
#include <string>

#include "core/singleton.h"
#include "engine/callback.h"
#include "engine/record.h"

class SocketIo;

class TeamChatData final : public Singleton<TeamChatData> {
 public:
  TeamChatData();
  ~TeamChatData() override;

  // Plain http would void the pinned key, so an address that is not confidential is refused in
  // favour of the configured one.
  static void SetServerURL(const std::string& url);
  void InitSocket();
  // Null before InitSocket.
  SocketIo* GetSocket() const { return socket.get(); }
  bool IsConnected() const;

  // These two run once, and are then cleared.
  Action onJoinCompleted;
  Callback<const std::string&> onChatsCompleted;
  Callback<const Json&> onChatCompleted;
  // A new connection is in no room yet.
  Action onConnected;

 private:
  void OnCreate() override;
  void OnFrame() override;

  std::unique_ptr<SocketIo> socket;
  std::string serverURL;
};
