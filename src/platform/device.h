// What the game asks of the machine it runs on, apart from drawing, sound, files and the web.
#pragma once

#include <string>
#include <string_view>

#include "engine/callback.h"
#include "engine/geometry.h"

class Device {
 public:
  virtual ~Device() = default;

  // Cheap and optimistic: a network is there, which does not mean that anybody answers.
  virtual bool IsInternetReachable() const = 0;

  // Random, made on first use and kept with the player's data. Says nothing about the machine.
  virtual std::string UniqueIdentifier() const = 0;
  // Answers with empty text where the device has no advertising identifier.
  virtual void RequestAdvertisingIdentifier(Callback<const std::string&> onAnswer) = 0;

  // The user's language as a lower-case ISO 639-1 code ("de"); "en" when none is set.
  virtual std::string Language() const = 0;
  // The user's region as an upper-case ISO 3166 code ("AT"); empty when none is set.
  virtual std::string Region() const = 0;
  virtual std::string Manufacturer() const = 0;
  virtual std::string Model() const = 0;
  virtual std::string OperatingSystem() const = 0;
  virtual int MemoryMegabytes() const = 0;
  // In pixels.
  virtual Vec2 ScreenResolution() const = 0;

  virtual std::string Clipboard() const = 0;
  virtual void SetClipboard(std::string_view text) = 0;
  virtual void Vibrate() = 0;
  virtual void KeepScreenAwake(bool awake) = 0;

  // Opens a page in the user's browser. Refuses, and answers false for, anything but http, https
  // and `otherScheme` (such as the store's "market").
  bool OpenURL(std::string_view address, std::string_view otherScheme = {});

 protected:
  virtual void Launch(const std::string& address) = 0;
};

// A random GUID in its hyphenated form. It does not come from the game's seeded generator, because
// two runs with one seed must not present the same purchase or device to the server.
std::string NewGuid();
