/*
 * Checks an address before the platform's Launch sees it, and builds random GUIDs.
 */
#include "platform/device.h"

#include <fmt/format.h>

#include <array>
#include <cstdint>
#include <random>

#include "engine/log.h"
#include "platform/safety.h"

bool Device::OpenURL(std::string_view address, std::string_view otherScheme) {
  const bool hasOtherScheme = !otherScheme.empty() && !HasBlankOrControl(address) &&
                              address.starts_with(std::string(otherScheme) + ":");
  if (!hasOtherScheme && !IsWebAddress(address)) {
    LogWarning("[Device] Refused to open an address that is not a web page");
    return false;
  }
  Launch(std::string(address));
  return true;
}

std::string NewGuid() {
  std::random_device entropy;
  std::array<std::uint32_t, 4> bits;
  for (std::uint32_t& word : bits) word = entropy();
  // The fixed 4 marks a version 4 GUID. Shifting by 18 leaves 14 random bits under 0x8000, so the
  // fourth group runs from 8000 to bfff, the standard variant.
  return fmt::format("{:08x}-{:04x}-4{:03x}-{:04x}-{:04x}{:08x}", bits[0], bits[1] >> 16,
                     bits[1] & 0xfff, 0x8000 | (bits[2] >> 18), bits[2] & 0xffff, bits[3]);
}
