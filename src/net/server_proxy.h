// The road to the game server. A proxy posts a message, reports every attempt to the analytics,
// repeats a failed one at once while retries remain, and hands over the response or a failure
// code. It shows nothing to the player and queues nothing.
//
// The client's own proxy (NetworkManager::proxy) also carries the typed requests.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/callback.h"
#include "engine/record.h"
#include "net/network_types.h"

struct GameRank_Json;
struct HttpResponse;

class ServerProxy : public Object {
 public:
  // The response, the names of the commands ("item_buy/user_info"), and the retries it took.
  using SuccessCallback = Callback<const HttpResponse&, const std::string&, int>;
  // Called exactly once; on SUCCESS the reply has been applied already.
  using CodeCallback = Callback<NETWORK_ERROR_CODE>;

  // Each message numbers its own retries, so one proxy may carry many at a time.
  void SendMessage(std::string uri, std::string message, int retries, double connectTimeout,
                   double totalTimeout, SuccessCallback onSuccess, Callback<int> onFailure,
                   std::string errorLabel = {});

  // Typed requests: typed_requests.cpp
  // Repeats until it succeeds or the device goes offline.
  void SendCheckVersion();
  void send_check_version(CodeCallback onEnd);
  void send_check_auth(CodeCallback onEnd);
  void send_game_level_rank(int level, CodeCallback onEnd);
  void RequestLevelRankingData(int level,
                               Callback<bool, const std::vector<GameRank_Json>&> onAnswer);

  // Login: game_init.cpp
  // Answers false when offline. After ten failures in a row only `onGaveUp` runs.
  void SendCheckAuth(Callback<bool> onSuccessCallback, Action onGaveUp = {});
  void SetGameInitDataAfterSendAuth(Callback<bool> onComplete = {});
  int nRetryCounter = 0;

  bool bShowLog = false;

 private:
  struct Sending;

  void Attempt(const std::shared_ptr<Sending>& sending);
  void Complete(const std::shared_ptr<Sending>& sending, const HttpResponse& response);
  void LogOutcome(const Sending& sending, const HttpResponse& response, double elapsed) const;
};
