/*
 * Looks up a tier's word, translation key and badge sprite in one shared table.
 */
#include "features/leagues/league_tiers.h"

namespace {

struct TierNames {
  const char* word = "";
  const char* key = "";
  const char* badge = "";
};

// Indexed by tier, so the rows must keep the order of the Tier constants.
constexpr TierNames kTiers[Tier::kCount] = {
    {"Beginner", "Popup_Description_League_Tier_Beginner", "leagues/beginner"},
    {"Bronze", "Popup_Description_League_Tier_Bronze", "leagues/bronze"},
    {"Silver", "Popup_Description_League_Tier_Silver", "leagues/silver"},
    {"Gold", "Popup_Description_League_Tier_Gold", "leagues/gold"},
    {"Sapphire", "Popup_Description_League_Tier_Sapphire", "leagues/sapphire"},
};

// The fallback holds empty literals, not null pointers, so the string conversions below stay valid
// for kNone.
TierNames NamesOf(int tier) {
  return tier >= 0 && tier < Tier::kCount ? kTiers[tier] : TierNames{};
}

}  // namespace

std::string_view TierWord(int tier) { return NamesOf(tier).word; }
std::string TierNameKey(int tier) { return NamesOf(tier).key; }
std::string TierBadge(int tier) { return NamesOf(tier).badge; }
