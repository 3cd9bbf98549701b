/*
 * Turns a message into JSON and posts it to a webhook, passing an empty handler for the answer.
 */
#include "analytics/jandi_app_event.h"

#include <utility>

#include "engine/run.h"
#include "platform/http_client.h"

void JandiAppEvent::Post(const std::string& webhook) const {
  if (webhook.empty()) return;
  HttpRequest request = HttpRequest::PostJson(webhook, ToJsonText(*this));
  request.headers.emplace_back("Accept", "application/vnd.tosslab.jandi-v2+json");
  Service<HttpClient>().Send(std::move(request), {});
}
