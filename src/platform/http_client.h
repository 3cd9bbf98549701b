// Web requests that never hold up a frame. Every request ends exactly once, on the main thread and
// in a later frame, with an answer or with the reason why there is none.
#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/callback.h"

using HttpFields = std::vector<std::pair<std::string, std::string>>;

struct HttpRequest {
  static HttpRequest Get(std::string url);
  static HttpRequest PostForm(std::string url, const HttpFields& fields);
  static HttpRequest PostJson(std::string url, std::string json);

  std::string method = "GET";
  std::string url;
  HttpFields headers;
  std::string body;
  double connectTimeout = 10;
  double timeout = 30;
  // Eight times the largest honest reply. Reading a much larger one would hold up its frame.
  std::size_t maxResponseBytes = 3 << 20;
};

struct HttpResponse {
  enum class State { Finished, Error, Aborted, ConnectionTimedOut, TimedOut };

  static HttpResponse Answered(int status, std::string body = {});
  static HttpResponse Failed(State state, std::string error);

  bool IsSuccess() const {
    return state == State::Finished && ((status >= 200 && status < 300) || status == 304);
  }
  bool IsTimeout() const { return state == State::TimedOut || state == State::ConnectionTimedOut; }
  // What went wrong, for the log. Never holds the address or the body.
  std::string Problem() const;

  State state = State::Finished;
  int status = 0;
  std::string body;
  std::string error;
};

class HttpClient {
 public:
  virtual ~HttpClient() = default;

  // An address that is not http or https ends as an error. `onDone` may be empty.
  virtual void Send(HttpRequest request, Callback<const HttpResponse&> onDone) = 0;

  // Delivers the answers that have arrived. The application calls it once a frame.
  virtual void Poll() = 0;
};

std::string UrlEncode(std::string_view text);
std::string EncodeForm(const HttpFields& fields);
HttpFields DecodeForm(std::string_view body);
