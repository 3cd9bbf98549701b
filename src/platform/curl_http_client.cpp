/*
 * Runs web requests side by side on one libcurl multi handle. Send wraps each request in a
 * Transfer with its own easy handle; Poll moves them all forward, turns finished ones into
 * responses and calls their callbacks. Nothing progresses between calls to Poll. libcurl keeps
 * pointers into a Transfer, which is why each lives on the heap, at one address, until it is
 * delivered.
 */
#include "platform/curl_http_client.h"

#include <curl/curl.h>

#include <algorithm>
#include <iterator>
#include <optional>

#include "platform/safety.h"

namespace {

// A longer chain of redirects ends as an error.
constexpr long kMostRedirects = 5;

// libcurl reads 0 as "no limit", so even a nonsensical time-out becomes a real one.
long Milliseconds(double seconds) {
  constexpr double kShortest = 0.001;
  constexpr double kLongest = 3600;
  // Zero, negative and NaN all fail the comparison and give 1 ms; 2.5 gives 2500, and anything
  // above an hour gives 3600000.
  return static_cast<long>(1000 * (seconds > kShortest ? std::min(seconds, kLongest) : kShortest));
}

}  // namespace

// `response` alone marks a transfer as finished. It is filled either at once by the constructor or
// later by Finish.
class CurlHttpClient::Transfer {
 public:
  Transfer(CURLM* multi, HttpRequest toSend, Callback<const HttpResponse&> onDone)
      : multi(multi), request(std::move(toSend)), onDone(std::move(onDone)) {
    if (!IsWebAddress(request.url)) {
      // Only recorded here: the callback runs in the next Poll, never inside Send. The easy handle
      // does not join the multi handle in this case.
      response = HttpResponse::Failed(HttpResponse::State::Error, "not a web address");
      return;
    }
    SetLimits();
    SetMessage();
    // Comes last, since the options must be in place before the transfer begins.
    curl_multi_add_handle(multi, easy);
  }

  ~Transfer() {
    // The easy handle must leave the multi handle before it is cleaned up. The header list goes
    // last, because libcurl uses it without copying.
    curl_multi_remove_handle(multi, easy);
    curl_easy_cleanup(easy);
    curl_slist_free_all(headers);
  }

  bool IsFinished() const { return response.has_value(); }
  // Only valid once IsFinished() is true.
  void Deliver() { onDone(*response); }

  void Finish(CURLcode result) {
    if (result == CURLE_OK) {
      // Any HTTP status counts as an answer, 404 and 500 included; only a transfer that broke down
      // is Failed.
      long status = 0;
      curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
      response = HttpResponse::Answered(static_cast<int>(status), std::move(received));
    } else {
      response = HttpResponse::Failed(StateAfter(result), curl_easy_strerror(result));
    }
  }

 private:
  void SetLimits() {
    const bool isSecure = OriginOf(request.url).starts_with("https:");
    // The list binds redirects too: a request begun on https fails if it is sent on to http, while
    // one begun on http may move up to https.
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, isSecure ? "https" : "http,https");
    curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(easy, CURLOPT_MAXREDIRS, kMostRedirects);
    curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT_MS, Milliseconds(request.connectTimeout));
    curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, Milliseconds(request.timeout));
    // Keeps libcurl from using signals for its time-outs, which would disturb a program with
    // several threads.
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    // Otherwise giving up on a slow name lookup would wait for the resolver's thread.
    curl_easy_setopt(easy, CURLOPT_QUICK_EXIT, 1L);
    // Plain http is trusted because it stays on this machine; a proxy would carry it away.
    if (!isSecure && IsConfidentialAddress(request.url)) curl_easy_setopt(easy, CURLOPT_PROXY, "");
  }

  void SetMessage() {
    // Lets Poll find its way from a finished easy handle back to this object.
    curl_easy_setopt(easy, CURLOPT_PRIVATE, this);
    curl_easy_setopt(easy, CURLOPT_URL, request.url.c_str());
    // libcurl unpacks a compressed answer before Receive sees it, so maxResponseBytes limits the
    // unpacked size.
    curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &Transfer::Receive);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, this);
    for (const auto& [name, value] : request.headers) {
      // libcurl copies the line, so the temporary string may go. The call returns the head of the
      // list, which must be kept.
      headers = curl_slist_append(headers, (name + ": " + value).c_str());
    }
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, headers);
    if (request.method == "GET") return;
    // The explicit size lets a body contain zero bytes. libcurl does not copy the body, so
    // `request` must stay unchanged until the transfer ends.
    curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
    curl_easy_setopt(easy, CURLOPT_POSTFIELDS, request.body.data());
    if (request.method != "POST") {
      // Setting the body has already made this a POST; here only the verb changes, so a PUT sends
      // its body the same way.
      curl_easy_setopt(easy, CURLOPT_CUSTOMREQUEST, request.method.c_str());
    }
  }

  HttpResponse::State StateAfter(CURLcode failure) const {
    if (failure != CURLE_OPERATION_TIMEDOUT) return HttpResponse::State::Error;
    // libcurl has one code for both time-outs. If part of a request has gone out, there was a
    // connection, and it was the answer that came too late.
    long bytesSent = 0;
    curl_easy_getinfo(easy, CURLINFO_REQUEST_SIZE, &bytesSent);
    return bytesSent > 0 ? HttpResponse::State::TimedOut : HttpResponse::State::ConnectionTimedOut;
  }

  static std::size_t Receive(char* bytes, std::size_t, std::size_t count, void* context) {
    auto& transfer = *static_cast<Transfer*>(context);
    // Taking fewer bytes than offered makes libcurl abort the transfer, which ends as an Error.
    // With a limit of 10 and 8 received, 2 more fit, but 3 end it.
    if (transfer.received.size() + count > transfer.request.maxResponseBytes) return 0;
    transfer.received.append(bytes, count);
    return count;
  }

  CURLM* multi;
  CURL* easy = curl_easy_init();
  curl_slist* headers = nullptr;
  HttpRequest request;
  Callback<const HttpResponse&> onDone;
  std::string received;
  std::optional<HttpResponse> response;
};

CurlHttpClient::CurlHttpClient() {
  curl_global_init(CURL_GLOBAL_DEFAULT);
  multi = curl_multi_init();
}

CurlHttpClient::~CurlHttpClient() {
  // Transfers detach themselves from the multi handle, so they must go while it still exists.
  // Callbacks not yet delivered are dropped uncalled.
  transfers.clear();
  curl_multi_cleanup(multi);
  curl_global_cleanup();
}

void CurlHttpClient::Send(HttpRequest request, Callback<const HttpResponse&> onDone) {
  transfers.push_back(std::make_unique<Transfer>(multi, std::move(request), std::move(onDone)));
}

void CurlHttpClient::Poll() {
  if (transfers.empty()) return;
  int remaining = 0;
  curl_multi_perform(multi, &remaining);
  while (const CURLMsg* message = curl_multi_info_read(multi, &remaining)) {
    Transfer* transfer = nullptr;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
    transfer->Finish(message->data.result);
  }

  // Taken out first, because a callback may send the next request.
  std::vector<std::unique_ptr<Transfer>> finished;
  // Also finds transfers that the constructor refused, for which libcurl has no message.
  for (auto& transfer : transfers) {
    if (transfer->IsFinished()) finished.push_back(std::move(transfer));
  }
  // Moving out left null pointers behind, which the next Poll would follow.
  std::erase(transfers, nullptr);
  for (const auto& transfer : finished) transfer->Deliver();
}
