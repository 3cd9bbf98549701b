// The build's identity, as the player, the servers and the analytics see it.
#pragma once

#include <string>

#include "core/singleton.h"

class Version_QF final : public Singleton<Version_QF> {
 public:
  static constexpr const char* kVersionString = "1.0.0";

  const std::string& Device_Text() const { return deviceText; }
  int GetVersion() const { return versionAndroid; }

  // Compared with the server's newest version, and sent with every command.
  int versionAndroid = 100;
  std::string versionString = kVersionString;
  // The build for the alternative app store.
  bool isAmazon = false;
  bool isDevVersion = false;

 private:
  void OnCreate() override;

  std::string deviceText = "N/A";
};
