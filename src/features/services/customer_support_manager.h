// Opens the help desk's request form in the browser, with the player's details filled in, so that a
// ticket arrives with their id, platform and versions.
#pragma once

#include <string>

#include "platform/http_client.h"

class CustomerSupportManager {
 public:
  // Whether a help desk and its form are configured. Otherwise no button may lead to it.
  static bool IsAvailable();

  static void ShowSupportRequest();
  static void ShowHelpCenter() { ShowSupportRequest(); }

 private:
  static HttpFields BuildParameters(const HttpFields& baseParameters);
  static std::string BuildURL(const std::string& address, const HttpFields& parameters);
  static std::string GetVipGrade();
  static std::string GetPlatform();
  static std::string GetOSVersion();
};
