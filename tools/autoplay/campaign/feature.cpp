/*
 * Translates features to their printed names, and dialog names to features by searching for a word
 * within them.
 */
#include "feature.h"

#include <array>
#include <utility>

namespace {

// Indexed by the enum's value, so the order must be that of Feature. A name left out would compile
// and print as empty.
constexpr std::array<std::string_view, Features().size()> kNames{
    "friends", "teams",    "leagues",   "quests",       "hunt",
    "mission", "capsules", "one_clear", "welcome_back", "notices"};

// The first word found wins, so order matters for a name that holds two: one with both Team and
// Quest belongs to Teams.
constexpr std::pair<std::string_view, Feature> kDialogs[] = {
    {"FBLogin", Feature::Friends},   {"Team", Feature::Teams},
    {"League", Feature::Leagues},    {"Quest", Feature::Quests},
    {"Qeust", Feature::Quests},      {"Treasure", Feature::Hunt},
    {"Mission", Feature::Mission},   {"Gacha", Feature::Capsules},
    {"OneClear", Feature::OneClear}, {"WelcomeBack", Feature::WelcomeBack},
    {"Notice", Feature::Notices},
};

}  // namespace

std::string_view NameOf(Feature feature) { return kNames.at(static_cast<std::size_t>(feature)); }

std::vector<std::string_view> NamesOf(Features features) {
  std::vector<std::string_view> names;
  for (std::size_t i = 0; i < features.size(); ++i) {
    if (features[i]) names.push_back(kNames.at(i));
  }
  return names;
}

std::optional<Feature> FeatureOf(std::string_view dialog) {
  for (const auto& [word, feature] : kDialogs) {
    if (dialog.find(word) != std::string_view::npos) return feature;
  }
  return std::nullopt;
}
