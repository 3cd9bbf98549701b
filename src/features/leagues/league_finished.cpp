/*
 * Keeps the tier, rank and medals of a finished league, and a count of icon clicks, as integers in
 * the settings store. The class holds no state of its own, so what one object saves another can
 * read. Reset deletes all four keys, after which the three texts read N/A.
 */
#include "features/leagues/league_finished.h"

#include "engine/run.h"
#include "engine/strings.h"
#include "platform/settings_store.h"

namespace {

constexpr char kIconClicks[] = "LEAGUE_ICON_CLICK";
constexpr char kTier[] = "LEAGUEFINISHED_TIER";
constexpr char kRank[] = "LEAGUEFINISHED_RANK";
constexpr char kMedals[] = "LEAGUEFINISHED_MEDAL";
constexpr int kNone = -1;
constexpr int kMedalStep = 500;

SettingsStore& Store() { return Service<SettingsStore>(); }

std::string TextOf(int value) { return value == kNone ? "N/A" : std::to_string(value); }

}  // namespace

void LeagueFinished::SaveToDevice(int tier, int rank, int medals) {
  Store().SetInt(kTier, tier);
  Store().SetInt(kRank, rank);
  Store().SetInt(kMedals, medals);
}

void LeagueFinished::IncreaseIconClickCount() { Store().SetInt(kIconClicks, IconClickCount() + 1); }

void LeagueFinished::Reset() {
  for (const char* key : {kIconClicks, kTier, kRank, kMedals}) Store().DeleteKey(key);
}

int LeagueFinished::IconClickCount() const { return Store().GetInt(kIconClicks); }

std::string LeagueFinished::FinishedLeague() const { return TextOf(Store().GetInt(kTier, kNone)); }

std::string LeagueFinished::LeagueRank() const { return TextOf(Store().GetInt(kRank, kNone)); }

std::string LeagueFinished::Medal() const {
  const int medals = Store().GetInt(kMedals, kNone);
  // The division is in floating point so that the half survives: 1250 gives 2.5, then 2, so 1000,
  // while 1750 gives 3.5, then 4, so 2000.
  return TextOf(medals > 0 ? RoundHalfToEven(medals / double{kMedalStep}) * kMedalStep : medals);
}
