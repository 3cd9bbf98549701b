/*
 * Asks the policy service whether the notice is due, runs COPPAManager if it is, and then signals
 * the end. goPolicy does the routing on _exposureData.coppa and is passed twice when the notice is
 * due: after the response and after the answers. A missing host or a failed request skips straight
 * to EndPolicy, so the listeners are not left waiting.
 */
#include "features/services/policy/poilcy_manager.h"

#include "features/services/policy/coppa_manager.h"
#include "platform/configuration.h"
#include "platform/http_client.h"

namespace LUMO_UTIL {
namespace {

void Post(const char* path, const HttpFields& fields, Callback<const HttpResponse&> onDone) {
  const std::string address = Service<Configuration>().policyHost + path;
  Service<HttpClient>().Send(HttpRequest::PostForm(address, fields), std::move(onDone));
}

}  // namespace

void PoilcyManager::Init() {
  LogInfo("[PoilcyManager] Init()");
  if (Service<Configuration>().policyHost.empty()) return EndPolicy();
  Post("/common/coppa_info", {{"app_id", _facebookAppID}}, {this, &PoilcyManager::OnExposure});
}

void PoilcyManager::OnExposure(const HttpResponse& response) {
  if (!response.IsSuccess()) {
    LogError("[PoilcyManager] waitForCheckPolicyExposure() WWW Faild.");
    return EndPolicy();
  }
  LogInfo("[PoilcyManager] waitForCheckPolicyExposure() WWW Success.");
  // An unreadable body gives a blank record, which goPolicy treats as not due.
  _exposureData = ParseRecord<ExposureData>(response.body).value_or(ExposureData{});
  goPolicy();
}

void PoilcyManager::goPolicy() {
  LogInfo("[PoilcyManager] goPolicy() _exposureData : {}", _exposureData.coppa);
  _exposureData.coppa == "1" ? startCOPPA() : EndPolicy();
}

void PoilcyManager::startCOPPA() {
  LogInfo("[PoilcyManager] startCOPPA()");
  // Both callbacks can run before Init returns: the status is logged at once, and completion
  // follows directly if everything was answered earlier.
  COPPAManager::Instance()->Init(isReset, {this, &PoilcyManager::pushLogData},
                                 {this, &PoilcyManager::coppaCheckComplete});
}

void PoilcyManager::coppaCheckComplete() {
  LogInfo("[PoilcyManager] coppaCheckComplete()");
  // Replaces the "1", without which goPolicy would start the dialog again.
  _exposureData.coppa = "check";
  goPolicy();
}

void PoilcyManager::EndPolicy() const {
  LogInfo("[PoilcyManager] CheckEndPolicy()");
  if (!_endCallback.HasListeners()) {
    return LogError("[PoilcyManager] coppaCheckComplete() _policyComplete is NULL.");
  }
  _endCallback();
}

void PoilcyManager::pushLogData(const std::string& status) const {
  // No callback is given, so the flow neither waits for the statistics nor notices if they fail.
  Post("/common_statistic/log.php", {{"app_id", _facebookAppID}, {"log_status", status}}, {});
}

}  // namespace LUMO_UTIL
