// The capsule gacha and the costumes collected from it.

#include <fmt/format.h>

#include <algorithm>

#include "analytics/catalogue/facts.h"
#include "analytics/facebook_manager.h"
#include "core/local_data_manager.h"
#include "core/records/costume_info.h"
#include "core/records/event_records.h"
#include "net/network_manager.h"

using namespace EventFacts;

namespace {

// Reports capsule draws and costume progress. Each sender builds its rows from its arguments, the
// draw counters kept on the device and the facts in EventFacts, then passes them to SendAppEvent.
// Collector gives the reward and costume events the same opening rows. Senders whose input is
// missing or of the wrong size return before anything is sent. The draw counters are only read
// here, whereas SendAppEventCostumeEffect also saves the claimed costume, which its next call
// compares against.
constexpr int kDefaultCostume = 30;

// Types are numbered from 30, so 30 gives "Dulcie" and 35 gives "Pilot". A type outside that range
// gives an empty name, not an error.
std::string CostumeName(int type) {
  return std::string(
      Pick(type, {"Dulcie", "Orla", "Bram", "Duck", "Rocco", "Pilot"}, kDefaultCostume)
          .value_or(""));
}

// A capsule with reward_id 4 and reward_num 2 reads "Type 4+2".
std::string RewardText(const GachRewardList& capsule) {
  return fmt::format("Type {}+{}", capsule.reward_id, capsule.reward_num);
}

// Follows the order of the owned list and caps each count at what the costume requires: 12 cards
// of costume 31, when 10 are required, read "31:10 / ". The separator also follows the last entry.
std::string CardSummary(const CostumeInfo& costumes) {
  std::string summary;
  for (const MyCostuemInfo& owned : costumes.myCostumeList) {
    const auto spec = std::ranges::find(costumes.specCostume, owned.iid, &CostuemSpec::iid);
    // The default costume is left out, and so is one without a spec. The second test also protects
    // the next line, which reads through spec.
    if (owned.iid == kDefaultCostume || spec == costumes.specCostume.end()) continue;
    summary += fmt::format("{}:{} / ", owned.iid, std::min(owned.item_cnt, spec->require_card));
  }
  return summary;
}

// Without an argument the card row carries empty text; only the completion event passes a summary.
EventParams Collector(const std::string& cards = {}) {
  return {StoredUid(),
          PLAYER_LEVEL_HIGHEST_PLAYABLE,
          DID_PLAYER_EVER_PAY,
          {"PLAYER_HOW_MANY_CARD", cards}};
}

EventParams DaysSinceFirstGacha() {
  const auto network = NetworkManager::Existing();
  return {{"DAYS_SINCE_FIRST_GACHA", network ? network->gacha_free_since_ago : 0}};
}

}  // namespace

void FacebookManager::SendAppEventGachaPopup(Text step, float value, bool isFree) {
  SendAppEvent("GACHA_POPUP_M", value,
               {StoredUid(),
                PLAYER_LEVEL_HIGHEST_PLAYABLE,
                {"STEP", step},
                DID_PLAYER_EVER_PAY,
                {"PLAYER_HOW_MANY_CARD", ""},
                {"IS_FREE_GACHA_ON", isFree}});
}

void FacebookManager::SendAppEventGachaRewardFree(const std::vector<GachRewardList>& rewardList) {
  // Only the first capsule is reported, and front() must not be called on an empty list.
  if (rewardList.empty()) return;
  SendAppEvent("GACHA_REWARD_FREE_M", SessionMinutes(),
               {Collector(),
                {"GACHA_REWARD_SPECIFIC", RewardText(rewardList.front())},
                {"FREE_GACHA_USE_TOTAL_COUNT", LocalDataManager::GetFreeGachaCount()},
                {"PLAYER_MINUTES_SINCE_SESSION_START", SessionMinutes()}});
}

void FacebookManager::SendAppEventGachaReward(int coinN, Text /*whichStr*/,
                                              const std::vector<GachRewardList>& rewardList) {
  // The reward text names exactly three capsules, so a list of any other size sends nothing and
  // the indexing below stays in range.
  if (rewardList.size() != 3) return;
  // Read once, so that the total and the first-time row describe the same count. A count of 0 or 1
  // reads as the first time.
  const int draws = LocalDataManager::GetGachaCount();
  const std::string rewards = RewardText(rewardList[0]) + " and " + RewardText(rewardList[1]) +
                              " and " + RewardText(rewardList[2]);
  SendAppEvent("GACHA_REWARD_COIN_M", coinN,
               {Collector(),
                {"GACHA_REWARD_SPECIFIC", rewards},
                {"COIN_GACHA_USE_TOTAL_COUNT", draws},
                {"PRICE_IN_COIN", coinN},
                {"PLAYER_MINUTES_SINCE_SESSION_START", SessionMinutes()},
                {"IS_FIRST_TIME_COIN_GACHA", UpperYesNo(draws < 2)}});
}

void FacebookManager::SendAppEventCostumeFirstMax(int costumeType, const CostumeInfo* costumeInfo) {
  if (!costumeInfo) return;
  const int freeDraws = LocalDataManager::GetFreeGachaCount();
  const int coinDraws = LocalDataManager::GetGachaCount();
  // The value to sum is the total of both kinds of draw: 12 free and 5 for coins give 17, which
  // the last row repeats.
  SendAppEvent("FISRST_COSTUME_COMPLETED_M", freeDraws + coinDraws,
               {Collector(CardSummary(*costumeInfo)),
                {"COMPLETED_COSTUME_TYPE", CostumeName(costumeType)},
                DaysSinceFirstGacha(),
                {"FREE_GACHA_USE_TOTAL_COUNT", freeDraws},
                {"COIN_GACHA_USE_TOTAL_COUNT", coinDraws},
                {"GACHA_USE_TOTAL_COUNT", freeDraws + coinDraws}});
}

void FacebookManager::SendAppEventCostumeEffect(int costumeType) {
  const std::string name = CostumeName(costumeType);
  // Has to be read before SetExCostumeEffect below replaces it with the new name.
  const std::string previous = LocalDataManager::GetExCostumeEffect();
  // A first claim, with nothing saved yet, is not a change, and neither is claiming the same
  // costume again. Going from Orla to Bram is one and is sent as "Yes-Orla".
  const bool hasChanged = !previous.empty() && previous != name;
  // Set before the rows are built, so that the "ever changed" row already includes this change.
  if (hasChanged) LocalDataManager::SetHaveExchangeCostume();
  LocalDataManager::SetExCostumeEffect(name);
  SendAppEvent(
      "COSTUME_EFFECT_CLAIM_M", 0,
      {Collector(),
       {"EFFECT_CLAIM_RECORD", ""},
       DaysSinceFirstGacha(),
       {"WHICH_COSTUME", name},
       {"DID_PLAYER_CHANGE_COSTUME", hasChanged ? "Yes-" + previous : "No"},
       {"DID_PLAYER_EVER_CHANGE_COSTUME", YesNo(LocalDataManager::GetHaveExchangeCostume() != 0)}});
}
