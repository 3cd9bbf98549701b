/*
 * Keeps track of whether the game is online by moving between states. While offline, a routine
 * polls the device until it reports a network, and a probe request then confirms it; while online,
 * another routine polls until the network is gone. Every move goes through ChangeState, which
 * stores the state, starts the watch that belongs to it and tells the listeners.
 */
#include "net/internet_reachability_watcher.h"

#include "engine/scene.h"
#include "net/network_manager.h"
#include "platform/configuration.h"
#include "platform/http_client.h"

namespace {

using eState = InternetReachabilityWatcher::eState;

constexpr float kReachabilityCheckDuration = 0.5f;
constexpr int kRecheckMaximumCount = 2;

const char* NameOf(eState state) {
  constexpr const char* kNames[] = {"UNKNOWN", "OFFLINE", "ONLINE_PENDING", "ONLINE"};
  // The enum starts at -1, so UNKNOWN becomes index 0 and ONLINE index 3.
  return kNames[static_cast<int>(state) + 1];
}

}  // namespace

void InternetReachabilityWatcher::OnCreate() {
  KeepAcrossScenes(*node);
  // The first state trusts the device's flag; only a later return of the network is probed.
  ChangeState(NetworkManager::IsOffLine() ? eState::OFFLINE : eState::ONLINE);
}

void InternetReachabilityWatcher::ChangeState(eState state) {
  LogInfo("[IRWatcher] Change State {0} -> {1}", NameOf(currentState), NameOf(state));
  currentState = state;
  if (state == eState::OFFLINE) StartRoutine(WatchDevice(true, eState::ONLINE_PENDING));
  if (state == eState::ONLINE) StartRoutine(WatchDevice(false, eState::OFFLINE));
  StateNotifier(state);
  // After the listeners, because without a probe page the next change follows at once.
  if (state == eState::ONLINE_PENDING) Probe(0);
}

// It waits before it looks, so a change is noticed up to about half a second late.
Routine InternetReachabilityWatcher::WatchDevice(bool untilReachable, eState next) {
  do {
    co_await WaitRealTime(kReachabilityCheckDuration);
  } while (NetworkManager::IsOffLine() == untilReachable);
  ChangeState(next);
}

void InternetReachabilityWatcher::Probe(int probesMade) {
  const std::string& VERIFY_URL = Service<Configuration>().reachabilityProbeUrl;
  if (VERIFY_URL.empty()) return ChangeState(eState::ONLINE);
  // After two failed probes the state falls back to OFFLINE. Its watch looks again half a second
  // later, so probing resumes for as long as the device claims a network.
  if (probesMade >= kRecheckMaximumCount) return ChangeState(eState::OFFLINE);

  auto request = HttpRequest::Get(VERIFY_URL);
  request.connectTimeout = NetworkManager::Instance()->connectionTimeout;
  request.timeout = NetworkManager::Instance()->timeout;
  const auto done = [this, probesMade](const HttpResponse& response) {
    // The page is empty, so any content is some portal's log-in page.
    const bool isOurs = response.IsSuccess() && response.body.empty();
    isOurs ? ChangeState(eState::ONLINE) : Probe(probesMade + 1);
  };
  Service<HttpClient>().Send(std::move(request), {this, done});
}
