/*
 * Fills a Configuration through one table, which maps each key to a member and to the check its
 * value must pass. Load reads the file and hands the text to Parse, which passes each entry to
 * Set; Set finds the row, checks the value and stores it. UseServer goes through Set too, then
 * fills in addresses that are still empty. Complaints travel up as std::runtime_error, and Load
 * puts the file name in front.
 */
#include "platform/configuration.h"

#include <fmt/format.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/assets.h"
#include "platform/safety.h"

namespace {

enum class Kind {
  // Stored without a check.
  Text,
  // Opened in the browser or the store; nothing of the player's is sent with it.
  Page,
  // The game talks to it, so it must be https or on this machine.
  Service,
  // A service to which the game appends its own paths.
  Host,
};

struct Setting {
  std::string_view key;
  // A pointer to member, so that a row can name a field without belonging to one Configuration;
  // Set applies it to its own object.
  std::string Configuration::* field;
  Kind kind;
};

using C = Configuration;
// Keys must match exactly, case included. A field without a row here cannot be set from the file.
constexpr Setting kSettings[] = {
    {"liveServerHost", &C::liveServerHost, Kind::Host},
    {"developmentServerHost", &C::developmentServerHost, Kind::Host},
    {"reachabilityProbeUrl", &C::reachabilityProbeUrl, Kind::Service},
    {"geoIpHost", &C::geoIpHost, Kind::Host},
    {"geoIpKey", &C::geoIpKey, Kind::Text},
    {"languageHost", &C::languageHost, Kind::Host},
    {"chatUrl", &C::chatUrl, Kind::Service},
    {"chatCertificate", &C::chatCertificate, Kind::Text},
    {"policyHost", &C::policyHost, Kind::Host},
    {"helpDeskHost", &C::helpDeskHost, Kind::Host},
    {"helpDeskFormId", &C::helpDeskFormId, Kind::Text},
    {"storePageUrl", &C::storePageUrl, Kind::Page},
    {"alternativeStorePageUrl", &C::alternativeStorePageUrl, Kind::Page},
    {"storeScheme", &C::storeScheme, Kind::Text},
    {"socialPageUrl", &C::socialPageUrl, Kind::Page},
    {"socialPictureHost", &C::socialPictureHost, Kind::Host},
    {"crossPromotionHost", &C::crossPromotionHost, Kind::Host},
    {"storeLicenceKey", &C::storeLicenceKey, Kind::Text},
    {"adApplicationId", &C::adApplicationId, Kind::Text},
    {"adRewardedUnitId", &C::adRewardedUnitId, Kind::Text},
    {"adInterstitialUnitId", &C::adInterstitialUnitId, Kind::Text},
    {"eventStreamUrl", &C::eventStreamUrl, Kind::Service},
    {"eventStreamKey", &C::eventStreamKey, Kind::Text},
    {"attributionKey", &C::attributionKey, Kind::Text},
    {"errorWebhookUrl", &C::errorWebhookUrl, Kind::Service},
    {"eventWebhookUrl", &C::eventWebhookUrl, Kind::Service},
    {"logWebhookUrl", &C::logWebhookUrl, Kind::Service},
    {"screenshotUploadHost", &C::screenshotUploadHost, Kind::Host},
    {"developerIds", &C::developerIds, Kind::Text},
};

// Complaints name the key and never its value, which may be a secret.
[[noreturn]] void Refuse(std::string_view key, std::string_view reason) {
  throw std::runtime_error(fmt::format("\"{}\" {}", key, reason));
}

}  // namespace

void Configuration::Set(std::string_view key, std::string value) {
  const auto* setting = std::ranges::find(kSettings, key, &Setting::key);
  if (setting == std::end(kSettings)) Refuse(key, "is not a setting");
  // An empty value turns a service off, so it skips the address checks that it could not pass.
  const Kind kind = value.empty() ? Kind::Text : setting->kind;
  if (kind == Kind::Page && HasBlankOrControl(value)) Refuse(key, "must be an address");
  if ((kind == Kind::Service || kind == Kind::Host) && !IsConfidentialAddress(value)) {
    Refuse(key, "must be an https address (plain http is for this machine only)");
  }
  while (kind == Kind::Host && value.ends_with('/')) value.pop_back();
  // Reached only when no check threw, so a refused value leaves the field as it was. A Host that
  // ended in "//" has lost both slashes by now.
  this->*setting->field = std::move(value);
}

Configuration Configuration::Parse(std::string_view json) {
  // Malformed text gives a discarded value instead of an exception, and the check for an object
  // below catches it. The ordered form keeps the entries as they stand in the file, so the first
  // bad one is reported.
  const auto document = nlohmann::ordered_json::parse(json, nullptr, /*allow_exceptions=*/false,
                                                      /*ignore_comments=*/true);
  if (!document.is_object()) throw std::runtime_error("it is not a JSON object");
  Configuration configuration;
  for (const auto& entry : document.items()) {
    // Numbers, booleans and null are refused, not converted.
    if (!entry.value().is_string()) Refuse(entry.key(), "must be a text");
    configuration.Set(entry.key(), entry.value().get<std::string>());
  }
  return configuration;
}

Configuration Configuration::Load(const std::filesystem::path& file) {
  const auto text = ReadWholeFile(file);
  if (!text) throw std::runtime_error("cannot read the configuration file " + file.string());
  try {
    // Set's refusals and the complaint about the JSON are both runtime_errors, so one handler adds
    // the file name to either.
    return Parse(*text);
  } catch (const std::runtime_error& error) {
    throw std::runtime_error(
        fmt::format("bad configuration file {}: {}", file.string(), error.what()));
  }
}

void Configuration::UseServer(const std::string& host) {
  // Set checks the host and trims its slashes. The lines below copy the field, not the argument,
  // to get that cleaned form.
  Set("liveServerHost", host);
  // Replaced even if it was set, unlike the four below, so ServerHost gives this server for either
  // flag. Call this after loading, or the file's own entries will overwrite what is filled in
  // here.
  developmentServerHost = liveServerHost;
  if (reachabilityProbeUrl.empty()) reachabilityProbeUrl = liveServerHost + "/probe";
  if (geoIpHost.empty()) geoIpHost = liveServerHost;
  if (languageHost.empty()) languageHost = liveServerHost;
  if (socialPictureHost.empty()) socialPictureHost = liveServerHost + "/faces";
}
