// A device that touches nothing outside the game: for tests and tools, which set what it answers
// and read what it was asked.
#pragma once

#include <string>
#include <vector>

#include "platform/device.h"

// Answers from public fields that a test may change at any time, and records requests in others.
// OpenURL is inherited, so its address check still applies in front of the recording.
class HeadlessDevice final : public Device {
 public:
  bool IsInternetReachable() const override { return isOnline; }
  std::string UniqueIdentifier() const override { return identifier; }
  // Answers before returning, so a caller must be ready for its callback to run inside the
  // request. The default empty text stands for a device without an identifier.
  void RequestAdvertisingIdentifier(Callback<const std::string&> onAnswer) override {
    onAnswer(advertisingIdentifier);
  }
  std::string Language() const override { return language; }
  std::string Region() const override { return region; }
  std::string Manufacturer() const override { return manufacturer; }
  std::string Model() const override { return "Headless"; }
  std::string OperatingSystem() const override { return "None"; }
  int MemoryMegabytes() const override { return 4096; }
  Vec2 ScreenResolution() const override { return {1080, 1920}; }
  std::string Clipboard() const override { return clipboard; }
  void SetClipboard(std::string_view text) override { clipboard = text; }
  void Vibrate() override { ++vibrations; }
  void KeepScreenAwake(bool awake) override { isKeptAwake = awake; }

  bool isOnline = true;
  std::string identifier = "headless-device";
  std::string advertisingIdentifier;
  std::string language = "en";
  std::string region;
  std::string manufacturer = "Nobody";
  std::string clipboard;
  int vibrations = 0;
  bool isKeptAwake = false;
  std::vector<std::string> openedAddresses;

 private:
  // Reached through OpenURL only after the address has passed, so a refused one leaves no entry.
  // Addresses stay in the order they were opened, repeats included.
  void Launch(const std::string& address) override { openedAddresses.push_back(address); }
};
