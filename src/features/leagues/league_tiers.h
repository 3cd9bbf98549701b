// The ladder of leagues. A Beginner's season ends at a level; all others end at a time.
#pragma once

#include <string>
#include <string_view>

// The values of `league_type`.
namespace Tier {
inline constexpr int kNone = -1;  // Before joining, and between two seasons.
inline constexpr int kBeginner = 0;
inline constexpr int kBronze = 1;
inline constexpr int kSapphire = 4;
inline constexpr int kCount = 5;
}  // namespace Tier

// The values of `league_result`.
namespace SeasonResult {
inline constexpr int kDown = -1;
inline constexpr int kStay = 0;
inline constexpr int kUp = 1;
}  // namespace SeasonResult

constexpr bool IsRankedTier(int tier) { return tier >= Tier::kBronze && tier <= Tier::kSapphire; }

// All three are empty for what is no tier.
std::string_view TierWord(int tier);  // "Bronze"
std::string TierNameKey(int tier);
std::string TierBadge(int tier);  // A sprite.
