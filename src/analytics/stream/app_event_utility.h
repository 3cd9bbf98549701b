// The event stream's time stamps and its upload.
#pragma once

#include <string>

#include "engine/callback.h"
#include "platform/http_client.h"

namespace AppEvents {

namespace AppEventUtility {

int GetUnixTimestamp();
int GetUnixTimestampLocal();
// Changes at local midnight.
int GetDaysFromEpochLocal();
// 2024-05-01T12:34:56.1230000Z
std::string GetIsoTimestamp();

// `onDone` hears whether the batch was delivered. Any answer counts, whatever its status: a batch
// that the service refuses would be refused again.
void UploadJSON(const std::string& endpoint, const std::string& data, const HttpFields& headers,
                Callback<bool> onDone);

}  // namespace AppEventUtility

}  // namespace AppEvents
