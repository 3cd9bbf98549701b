// Numbers that depend only on a text, so that a test meets the same ones in every run.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// FNV-1a.
inline std::uint64_t StableHash(std::string_view text) {
  std::uint64_t hash = 14695981039346656037u;
  for (const unsigned char byte : text) hash = (hash ^ byte) * 1099511628211u;
  return hash;
}

// Nine digits: a player's id from their device, or their social id from their token.
inline std::string IdFrom(std::string_view text) {
  return std::to_string(100'000'000 + StableHash(text) % 900'000'000);
}
