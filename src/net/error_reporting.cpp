// Reporting what went wrong with a request.
#include <fmt/format.h>

#include "net/command.h"
#include "net/network_manager.h"
#include "ui/popup_define.h"

void NetworkManager::OnFailed(int code) { LogInfo("[ServerProxy] error {}", code); }

// On false the notice is already queued, so a caller can simply stop.
bool NetworkManager::IsConnectedNetworkWithConnectionPopUp() {
  if (!IsOffLine()) return true;
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_CONNECTION);
  return false;
}

bool NetworkManager::IsResponseNull(std::string_view text) {
  // The match is exact: "[ null ]" with spaces does not count.
  return text.empty() || text == "[null]";
}

void NetworkManager::SendJsonError(const std::string& cmd, int retryCount) {
  LogInfo("[ServerProxy] JsonError_ : {}", cmd);
  // For "claim_gift" after 2 retries the name is "[claim_gift]_40_JsonError_2".
  SendNetworkLog(fmt::format("[{0}]_40_JsonError_{1}", cmd, retryCount), "0");
}

void NetworkManager::SendJsonListError(const std::string& cmd, int retryCount) {
  LogInfo("[ServerProxy] JsonListError_ : {}", cmd);
  SendNetworkLog(fmt::format("[{0}]_41_JsonListError_{1}", cmd, retryCount), "0");
}

// Objects and arrays pass. A null pointer is reported as code 40; a document that is a bare value,
// such as a number or JSON null, as code 41.
bool NetworkManager::ValidateResJson(const Json* reply, const std::string& cmd, int retryCount) {
  if (reply && reply->is_structured()) return true;
  SendErrorLogToJandi(cmd, reply);
  reply ? SendJsonListError(cmd, retryCount) : SendJsonError(cmd, retryCount);
  return false;
}
