/*
 * Judges file names and web addresses by their text, with no lookup or request. The address
 * questions share ReadWebOrigin, which yields nothing for an address it cannot accept, and each
 * then looks at the parts it needs.
 */
#include "platform/safety.h"

#include <curl/curl.h>

#include <algorithm>
#include <cctype>
#include <memory>
#include <optional>

namespace {

constexpr std::size_t kLongestFileName = 128;

struct Origin {
  std::string scheme;
  std::string host;
  std::string port;
};

std::string PartOf(CURLU* url, CURLUPart which) {
  char* text = nullptr;
  // A part that the address lacks is reported as an error and becomes empty text.
  if (curl_url_get(url, which, &text, 0) != CURLUE_OK) return {};
  std::string part = text;
  curl_free(text);
  return part;
}

// Uses the parser of the library that will do the fetching, so the two cannot disagree.
std::optional<Origin> ReadWebOrigin(std::string_view address) {
  // This also refuses a zero byte, at which c_str() below would otherwise cut the address short.
  if (HasBlankOrControl(address)) return std::nullopt;
  const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), curl_url_cleanup);
  if (curl_url_set(url.get(), CURLUPART_URL, std::string(address).c_str(), 0) != CURLUE_OK) {
    return std::nullopt;
  }
  Origin origin{PartOf(url.get(), CURLUPART_SCHEME), PartOf(url.get(), CURLUPART_HOST),
                PartOf(url.get(), CURLUPART_PORT)};
  if (origin.scheme != "http" && origin.scheme != "https") return std::nullopt;
  return origin;
}

}  // namespace

bool HasBlankOrControl(std::string_view text) {
  // The parameter is unsigned because iscntrl is undefined for negative values, which bytes above
  // 0x7f can have as plain char.
  return std::ranges::any_of(text, [](unsigned char c) { return c == ' ' || std::iscntrl(c); });
}

bool IsSafeFileName(std::string_view name) {
  const auto isPlain = [](unsigned char c) {
    return (c < 0x80 && std::isalnum(c)) || c == '-' || c == '_' || c == '.';
  };
  // Refusing a leading dot rules out "." and ".." as well as hidden files.
  return !name.empty() && name.size() <= kLongestFileName && name.front() != '.' &&
         std::ranges::all_of(name, isPlain);
}

bool IsWebAddress(std::string_view address) { return ReadWebOrigin(address).has_value(); }

bool IsConfidentialAddress(std::string_view address) {
  const auto origin = ReadWebOrigin(address);
  // Hosts are compared whole, so "localhost.example.com" does not match. The parser keeps the
  // brackets of an IPv6 host.
  return origin && (origin->scheme == "https" || origin->host == "localhost" ||
                    origin->host == "127.0.0.1" || origin->host == "[::1]");
}

std::string OriginOf(std::string_view address) {
  const auto origin = ReadWebOrigin(address);
  if (!origin) return {};
  return origin->scheme + "://" + origin->host + (origin->port.empty() ? "" : ":" + origin->port);
}
