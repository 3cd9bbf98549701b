/*
 * Plays one road for each player, prints a row for each and folds the results into one line of
 * JSON. PlayCampaign hands the roads to RunApart and then walks the arrivals in order, counting
 * seeds along with them, so an arrival's position must match its player's number.
 */
#include "campaign.h"

#include <fmt/format.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "../processes.h"

namespace {

// Many times what a road takes under the sanitizers.
constexpr unsigned kSecondsForOneRoad = 3600;

constexpr auto kRow = "{:>5} {:>5} {:>5} {:>6} {:>5} {:>12} {:>11} {:>8} {:>8}\n";

void PrintRow(int seed, const Arrival& arrival) {
  fmt::print(kRow, seed, arrival.level, arrival.days, arrival.plays, arrival.losses, arrival.coins,
             arrival.items, arrival.returns, arrival.crowdedReturns);
  // Only a troubled arrival gets a second line. A crash is named before anything else, since an
  // unfinished arrival's other fields may say nothing of it.
  if (arrival.isDone && !arrival.isStuck && arrival.errors == 0) return;
  fmt::print("seed {}: {} {}\n", seed,
             !arrival.isDone   ? "CRASHED"
             : arrival.isStuck ? "STUCK"
                               : "ERROR",
             arrival.trouble.data());
}

}  // namespace

bool PlayCampaign(const Road& first, int players, int jobs) {
  const std::vector<Arrival> arrivals =
      RunApart(players, jobs, kSecondsForOneRoad, [&](std::size_t player) {
        Road road = first;
        // From a first seed of 5, the third player travels with 7.
        road.seed += static_cast<int>(player);
        return Travel(road);
      });

  fmt::print(kRow, "seed", "level", "days", "plays", "lost", "coins at end", "items left",
             "returns", "crowded");
  // Level is a minimum and `paid` an intersection, so both start at the top and arrivals can only
  // lower them.
  Arrival all{.level = first.lastLevel + 1};
  all.paid.set();
  for (int seed = first.seed; const Arrival& arrival : arrivals) {
    PrintRow(seed++, arrival);
    all.level = std::min(all.level, arrival.level);
    all.days = std::max(all.days, arrival.days);
    // A crash counts as exactly one error, whatever its record holds, so it fails the campaign.
    all.errors += arrival.isDone ? arrival.errors : 1;
    all.returns += arrival.returns;
    all.crowdedReturns += arrival.crowdedReturns;
    all.paid &= arrival.paid;
  }
  const auto stuck = std::ranges::count_if(arrivals, &Arrival::isStuck);
  const nlohmann::ordered_json summary{{"level", all.level},
                                       {"days", all.days},
                                       {"stuck", stuck},
                                       {"errors", all.errors},
                                       {"features", NamesOf(all.paid)},
                                       {"returns", all.returns},
                                       {"crowded", all.crowdedReturns}};
  fmt::print("{}\n", summary.dump());
  return stuck == 0 && all.errors == 0;
}
