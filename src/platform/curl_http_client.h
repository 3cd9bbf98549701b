// The real web, through libcurl. Certificates are verified, redirects lead only to http or https
// and never from https down to http, and an answer beyond the request's size limit is an error.
#pragma once

#include <memory>
#include <vector>

#include "platform/http_client.h"

class CurlHttpClient final : public HttpClient {
 public:
  CurlHttpClient();
  ~CurlHttpClient() override;

  void Send(HttpRequest request, Callback<const HttpResponse&> onDone) override;
  void Poll() override;

 private:
  class Transfer;

  void* multi;
  std::vector<std::unique_ptr<Transfer>> transfers;
};
