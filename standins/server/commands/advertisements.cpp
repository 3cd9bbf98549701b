// Videos: how many the player may still watch today, and what they pay. Lives and start boosters
// are kept on the device, so for those there is only the view to count.
#include "standins/server/commands/advertisements.h"

#include <algorithm>
#include <array>

#include "core/game_constant.h"
#include "standins/server/call.h"

namespace {

using Data = UserGameDataContainer;

enum Placement {
  kLife,
  kBooster,
  kTreasureBooster,
  kCoins,
  kStartBooster,
  kAfterLevel,
  kOnQuit,
  kDoubleMedals
};

// By placement. In the catalogue each holds a day's allowance, in the game-init reply what is left.
constexpr std::array<int Data::*, 8> kAllowances = {
    &Data::ad_life_available_cnt,           &Data::ad_booster_available_cnt,
    &Data::ad_game_fail_tbox_available_cnt, &Data::ad_coin_available_cnt,
    &Data::ad_game_booster_available_cnt,   &Data::ad_game_play_available_cnt,
    &Data::ad_game_quit_available_cnt,      &Data::ad_honor_double_available_cnt};

struct Views {
  std::int64_t day = 0;
  std::vector<int> counts;
  RECORD_FIELDS(day, counts)
};

Views ViewsOfToday(Call& call) {
  const std::int64_t today = call.world.Today();
  auto views = call.Load<Views>("ad views");
  if (views.day != today) views = {today, {}};
  views.counts.resize(kAllowances.size());
  return views;
}

// The game reads the same row, and then offers a booster after failures without counting.
bool IsUnlimited(Placement placement, const Data& catalogue) {
  const ADList_Json* row = catalogue.FindAdPlacement(GameConstant::ADType::R_BOOSTER);
  return (placement == kBooster || placement == kTreasureBooster) && row && row->play_count == 1;
}

template <Placement placement>
void CountView(Call& call) {
  Views views = ViewsOfToday(call);
  const Data& catalogue = call.world.Catalogue();
  if (++views.counts[placement] > catalogue.*kAllowances[placement] &&
      !IsUnlimited(placement, catalogue)) {
    throw Refusal("no views left today");
  }
  call.Save("ad views", views);
}

void PayCoins(Call& call) {
  CountView<kCoins>(call);
  call.Player().coin += call.world.Option("ad_coin_reward").value_or(1);
}

void GiveStartBooster(Call& call) {
  if (call.Param<int>("flag") == 0) return CountView<kStartBooster>(call);
  if (call.IsRepeatedPurchase()) return;
  call.Charge(call.world.Option("game_booster_require_coin").value_or(3));
}

void TakeNote(Call& /*call*/) {}

void AddViewsLeft(Call& call, Data& data) {
  const Views views = ViewsOfToday(call);
  for (std::size_t placement = 0; placement < kAllowances.size(); ++placement) {
    int& left = data.*kAllowances[placement];
    left = std::max(left - views.counts[placement], 0);
  }
}

}  // namespace

bool MayDoubleMedals(Call& call) {
  return ViewsOfToday(call).counts[kDoubleMedals] <
         call.world.Catalogue().*kAllowances[kDoubleMedals];
}

void AddAdCommands(CommandTable& table) {
  table.handlers.insert({
      {"life_view_ad", CountView<kLife>},
      {"game_fail_view_ad", CountView<kBooster>},
      {"game_fail_tbox_view_ad", CountView<kTreasureBooster>},
      {"coin_view_ad", PayCoins},
      {"game_booster_view_ad", GiveStartBooster},
      {"game_play_view_ad", CountView<kAfterLevel>},
      {"game_quit_view_ad", CountView<kOnQuit>},
      {"honor_double_view_ad", CountView<kDoubleMedals>},
      {"action_ad", TakeNote},
      {"set_ad_log", TakeNote},
  });
  table.onGameInit.push_back(AddViewsLeft);
}
