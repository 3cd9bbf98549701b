// The player's country decides which consent rules apply. A failed lookup never erases a known one.
#include <algorithm>

#include "analytics/app_event_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "engine/timer.h"
#include "net/network_manager.h"
#include "platform/http_client.h"

namespace {

using enum NETWORK_ERROR_CODE;

constexpr int kShortestPause = GameConstant::ONE_MINUTE;

struct ipAPIData {
  std::string status;
  std::string countryCode;
  RECORD_FIELDS(status, countryCode)
};

void AskService(const NetworkManager& client, Callback<const HttpResponse&> onDone) {
  auto request = HttpRequest::Get(GameConstant::IP_API_URL());
  request.connectTimeout = client.connectionTimeout;
  request.timeout = client.timeout;
  Service<HttpClient>().Send(std::move(request), std::move(onDone));
}

// Stores the country only after every check has passed, so an error leaves the stored one alone.
// The answer carries a status of its own, which is why a successful HTTP response is not enough.
NETWORK_ERROR_CODE StoreCountry(const HttpResponse& response) {
  if (!response.IsSuccess()) {
    LogInfo("[QF_NET] GetCountryCode Error: {}", response.Problem());
    return ERROR;
  }
  if (response.body.empty()) return EMPTY_RESPONSE;
  const auto answer = ParseRecord<ipAPIData>(response.body);
  if (!answer) return JSON_PARSING_FAILED;
  if (answer->status != "success" || answer->countryCode.empty()) return RESULT_FAILED;
  LocalDataManager::SetCountryCode(answer->countryCode);
  AppEventManager::SetUserCountryProperty(answer->countryCode);
  return SUCCESS;
}

}  // namespace

// Forms a loop with GetCountryCodeBackGround: any result but SUCCESS sets a timer that leads back
// here. The loop ends with the first stored country, and without a service address it does not
// begin.
void NetworkManager::LookUpCountryUntilKnown() {
  if (GameConstant::IP_API_URL().empty()) return;
  AskService(*this, {this, [this](const HttpResponse& response) {
                       if (StoreCountry(response) != SUCCESS) GetCountryCodeBackGround();
                     }});
}

void NetworkManager::GetCountryCodeBackGround() {
  // The setting can lengthen the pause but not shorten it below ONE_MINUTE. With a setting of 0,
  // the service would otherwise be asked again with no break after each failure.
  const int pause = std::max(Globals().ad_interstitial_country_sec, kShortestPause);
  After(this, static_cast<float>(pause), &NetworkManager::LookUpCountryUntilKnown);
}

// Asks once and does not try again. On a failed request or an unreadable answer, onAnswer gets an
// empty text, and the stored country is kept.
void NetworkManager::GetCountryCode(Callback<const std::string&> onAnswer) {
  const auto done = [onAnswer](const HttpResponse& response) {
    const auto answer =
        response.IsSuccess() ? ParseRecord<LocationData>(response.body) : std::nullopt;
    const std::string code = answer ? answer->countryCode : "";
    if (!code.empty()) LocalDataManager::SetCountryCode(code);
    onAnswer(code);
  };
  AskService(*this, {this, done});
}
