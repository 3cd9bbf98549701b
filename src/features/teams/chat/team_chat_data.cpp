/*
 * Holds the one Socket.IO connection to the team chat and hands what arrives to callbacks that
 * others set. InitSocket makes the socket from the address chosen earlier, and OnFrame polls it.
 * The instance outlives scene changes, so a listener has to clear its callbacks when it leaves.
 */
#include "features/teams/chat/team_chat_data.h"

#include "engine/clock.h"
#include "engine/scene.h"
#include "platform/configuration.h"
#include "platform/safety.h"
#include "platform/socket_io.h"
#include "platform/web_socket.h"

TeamChatData::TeamChatData() = default;
TeamChatData::~TeamChatData() = default;

void TeamChatData::OnCreate() {
  KeepAcrossScenes(*node);
  serverURL = Service<Configuration>().chatUrl;
}

void TeamChatData::SetServerURL(const std::string& url) {
  const bool isSafe = IsConfidentialAddress(url);
  if (!isSafe && !url.empty()) LogWarning("[SOCKET] refused the chat at {}", OriginOf(url));
  // The address is read when the socket is made, so a change after InitSocket does not move the
  // existing connection.
  Instance()->serverURL = isSafe ? url : Service<Configuration>().chatUrl;
}

bool TeamChatData::IsConnected() const { return socket && socket->IsConnected(); }

void TeamChatData::InitSocket() {
  // A repeated call keeps the socket and its handlers. Without an address there is no socket, and
  // IsConnected stays false.
  if (socket || serverURL.empty()) return;
  socket = std::make_unique<SocketIo>(Service<WebSocketClient>(), serverURL,
                                      Service<Configuration>().chatCertificate);
  socket->onConnect = {this, [this] {
                         LogInfo("[SOCKET] Hello, Socket.io~");
                         onConnected();
                       }};
  socket->onReconnect = {this, [](int attempt) { LogInfo("[SOCKET] Hello, Again! {}", attempt); }};
  socket->onDisconnect = {this, [] { LogInfo("[SOCKET] Bye~"); }};
  socket->On("join", {this, [this] {
                        LogInfo("[SOCKET]join on Success");
                        // The callback is emptied before it runs, so one that it sets meanwhile is
                        // kept.
                        std::exchange(onJoinCompleted, {})();
                      }});
  socket->On("chats", {this, [this](const std::string& history) {
                         LogInfo("[SOCKET]chats on Success");
                         std::exchange(onChatsCompleted, {})(history);
                       }});
  socket->On("chat", {this, [this](const std::string& text) {
                        LogInfo("[SOCKET]chat on Success");
                        if (const auto record = ParseJson(text)) onChatCompleted(*record);
                      }});
}

void TeamChatData::OnFrame() {
  if (socket) socket->Poll(RealTime());
}
