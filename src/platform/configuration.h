// Every address, key and id of a service outside the game. None is built in: all come from one
// JSON file (docs/configuration.md), and a service whose entry is empty is off.
//
// To add a setting, add a field here, a row to the table in configuration.cpp and a line to the
// document.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>

struct Configuration {
  // These throw std::runtime_error with one line that tells the user what is wrong.
  static Configuration Load(const std::filesystem::path& file);
  static Configuration Parse(std::string_view json);
  void Set(std::string_view key, std::string value);
  // Points the game at a stand-in server, which also plays the small services that are not set.
  void UseServer(const std::string& host);

  const std::string& ServerHost(bool isDevelopment) const {
    return isDevelopment ? developmentServerHost : liveServerHost;
  }

  // Addresses whose names end in Host have no trailing slash; the game appends its fixed paths.
  std::string liveServerHost;
  std::string developmentServerHost;
  std::string reachabilityProbeUrl;
  std::string geoIpHost;
  std::string geoIpKey;
  std::string languageHost;
  std::string chatUrl;
  std::string chatCertificate;

  std::string policyHost;
  std::string helpDeskHost;
  std::string helpDeskFormId;
  std::string storePageUrl;
  std::string alternativeStorePageUrl;
  std::string storeScheme;
  std::string socialPageUrl;
  std::string socialPictureHost;
  std::string crossPromotionHost;

  std::string storeLicenceKey;
  std::string adApplicationId;
  std::string adRewardedUnitId;
  std::string adInterstitialUnitId;

  std::string eventStreamUrl;
  std::string eventStreamKey;
  std::string attributionKey;

  std::string errorWebhookUrl;
  std::string eventWebhookUrl;
  std::string logWebhookUrl;
  std::string screenshotUploadHost;
  std::string developerIds;
};
