// The features that reward a player on the road.
#pragma once

#include <bitset>
#include <optional>
#include <string_view>
#include <vector>

enum class Feature {
  Friends,
  Teams,
  Leagues,
  Quests,
  Hunt,
  Mission,
  Capsules,
  OneClear,
  WelcomeBack,
  Notices,
  Count,
};

using Features = std::bitset<static_cast<std::size_t>(Feature::Count)>;

std::string_view NameOf(Feature feature);
std::vector<std::string_view> NamesOf(Features features);
// Whose dialog that is, going by its name.
std::optional<Feature> FeatureOf(std::string_view dialog);
