// A Linux desktop as the game's device. It cannot vibrate and has no advertising identifier.
#pragma once

#include <string>

#include "platform/device.h"

class Files;

class DesktopDevice final : public Device {
 public:
  enum class Connection {
    // The player asked to play offline.
    Never,
    // The server is on this machine, so no network is needed to reach it.
    Always,
    WhenNetworkIsUp,
  };

  DesktopDevice(Files& files, Connection connection);

  bool IsInternetReachable() const override;
  std::string UniqueIdentifier() const override { return identifier; }
  void RequestAdvertisingIdentifier(Callback<const std::string&> onAnswer) override;
  std::string Language() const override;
  std::string Region() const override;
  std::string Manufacturer() const override;
  std::string Model() const override;
  std::string OperatingSystem() const override;
  int MemoryMegabytes() const override;
  Vec2 ScreenResolution() const override;
  std::string Clipboard() const override;
  void SetClipboard(std::string_view text) override;
  void Vibrate() override {}
  void KeepScreenAwake(bool awake) override;

 private:
  void Launch(const std::string& address) override;

  Connection connection;
  std::string identifier;
};
