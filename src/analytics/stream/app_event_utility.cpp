/*
 * Derives the stream's time stamps from the engine clock and sends a batch as an HTTP PUT,
 * reducing the response to one flag for the caller.
 */
#include "analytics/stream/app_event_utility.h"

#include <fmt/format.h>

#include <utility>

#include "core/game_constant.h"
#include "engine/clock.h"
#include "engine/run.h"

namespace AppEvents {

int AppEventUtility::GetUnixTimestamp() { return static_cast<int>(UnixSeconds()); }

int AppEventUtility::GetUnixTimestampLocal() { return GetUnixTimestamp() + UtcOffsetSeconds(); }

// Shifting by the UTC offset before the whole division is what moves the change of day to local
// midnight.
int AppEventUtility::GetDaysFromEpochLocal() {
  return GetUnixTimestampLocal() / GameConstant::ONE_DAY;
}

std::string AppEventUtility::GetIsoTimestamp() {
  const DateTime now = UtcNow();
  // The four fixed zeros pad milliseconds to seven decimals: 7 ms gives .0070000.
  return fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}.{:03}0000Z", now.year, now.month, now.day,
                     now.hour, now.minute, now.second, now.millisecond);
}

void AppEventUtility::UploadJSON(const std::string& endpoint, const std::string& data,
                                 const HttpFields& headers, Callback<bool> onDone) {
  HttpRequest request = HttpRequest::PostJson(endpoint, data);
  request.method = "PUT";
  // The caller's headers join those already on the request instead of replacing them.
  request.headers.insert(request.headers.end(), headers.begin(), headers.end());
  request.timeout = GameConstant::ONE_DAY;  // As good as no limit: nobody is waiting.
  // Captures onDone by value, as the response can come after this function has returned.
  const auto onResponse = [onDone](const HttpResponse& response) {
    const bool isDelivered = response.state == HttpResponse::State::Finished;
    if (!isDelivered) LogInfo("[AppEvent] A batch was not delivered: {}", response.Problem());
    onDone(isDelivered);
  };
  Service<HttpClient>().Send(std::move(request), {WholeRun(), onResponse});
}

}  // namespace AppEvents
