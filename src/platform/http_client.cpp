/*
 * Builds requests and responses and converts form fields to and from their encoded text. Nothing
 * here touches the network: the factories fill in plain structs for an HttpClient to send or
 * deliver.
 */
#include "platform/http_client.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <charconv>

namespace {

std::string UrlDecode(std::string_view text) {
  std::string decoded;
  for (std::size_t i = 0; i < text.size(); ++i) {
    unsigned char byte = 0;
    const char* digits = text.data() + i + 1;
    // Both digits must lie within the text and both must parse, so "%4" and "%zz" stay as they
    // are. A decoded byte is appended directly, which is why "%2B" gives a plus sign and not a
    // blank.
    if (text[i] == '%' && i + 2 < text.size() &&
        std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) {
      decoded += static_cast<char>(byte);
      i += 2;
    } else {
      decoded += text[i] == '+' ? ' ' : text[i];
    }
  }
  return decoded;
}

HttpRequest Post(std::string url, std::string contentType, std::string body) {
  HttpRequest request = HttpRequest::Get(std::move(url));
  request.method = "POST";
  request.headers.emplace_back("Content-Type", std::move(contentType));
  request.body = std::move(body);
  return request;
}

}  // namespace

HttpRequest HttpRequest::Get(std::string url) {
  HttpRequest request;
  request.url = std::move(url);
  return request;
}

HttpRequest HttpRequest::PostForm(std::string url, const HttpFields& fields) {
  return Post(std::move(url), "application/x-www-form-urlencoded", EncodeForm(fields));
}

HttpRequest HttpRequest::PostJson(std::string url, std::string json) {
  return Post(std::move(url), "application/json", std::move(json));
}

HttpResponse HttpResponse::Answered(int status, std::string body) {
  HttpResponse response;
  response.status = status;
  response.body = std::move(body);
  return response;
}

HttpResponse HttpResponse::Failed(State state, std::string error) {
  HttpResponse response;
  response.state = state;
  response.error = std::move(error);
  return response;
}

// Meant for a response that did not succeed: a finished one reports its status whatever it is, and
// only the other states carry an error text.
std::string HttpResponse::Problem() const {
  return state == State::Finished ? fmt::format("HTTP status {}", status) : error;
}

std::string UrlEncode(std::string_view text) {
  std::string encoded;
  for (const unsigned char c : text) {
    // Works byte by byte, so a two-byte UTF-8 letter becomes two escapes, "é" giving "%C3%A9". A
    // blank becomes "%20", which UrlDecode reads just as it reads '+'.
    if ((c < 0x80 && std::isalnum(c)) || c == '-' || c == '_' || c == '.' || c == '~') {
      encoded += static_cast<char>(c);
    } else {
      encoded += fmt::format("%{:02X}", c);
    }
  }
  return encoded;
}

std::string EncodeForm(const HttpFields& fields) {
  std::string body;
  for (const auto& [name, value] : fields) {
    // The first field adds at least its '=', so the body is no longer empty when the second one
    // comes, even if name and value are.
    if (!body.empty()) body += '&';
    body += UrlEncode(name) + '=' + UrlEncode(value);
  }
  return body;
}

HttpFields DecodeForm(std::string_view body) {
  HttpFields fields;
  while (!body.empty()) {
    const std::string_view field = body.substr(0, body.find('&'));
    // The last field has no '&' after it, so its size plus one would pass the end; the minimum
    // stops there.
    body.remove_prefix(std::min(body.size(), field.size() + 1));
    const std::size_t equals = field.find('=');
    // Skips pieces without '=', including the empty one in "a=1&&b=2". Only the first '='
    // separates, so "a=b=c" gives "a" and "b=c".
    if (equals == std::string_view::npos) continue;
    fields.emplace_back(UrlDecode(field.substr(0, equals)), UrlDecode(field.substr(equals + 1)));
  }
  return fields;
}
