// The treasure hunt. Each player's hunt begins with the first visit after their last one ran out.
#include <algorithm>
#include <cstdint>

#include "core/game_constant.h"
#include "standins/server/call.h"

namespace {

constexpr int kLastLevel = 5;
constexpr int kHuntSeconds = 3 * GameConstant::ONE_DAY;
constexpr int kCoinPrize = 9;

struct Hunt {
  int id = 0;
  Moment<kHuntSeconds> endsAt;
  RECORD_FIELDS(id, endsAt)
};

// Only here does a hunt give way to the next, so a level that is begun in time still counts.
Hunt CurrentHunt(Call& call) {
  const std::int64_t now = call.world.Now();
  auto hunt = call.Load<Hunt>("treasure hunt");
  if (now >= hunt.endsAt) {
    // The device remembers hunts by their ids, also those of an account that has been reset.
    hunt = {static_cast<int>(now / GameConstant::ONE_MINUTE), now + kHuntSeconds};
    call.Player().game_level_tbox = 1;
  }
  call.Save("treasure hunt", hunt);
  return hunt;
}

void AddHunt(Call& call, UserGameDataContainer& data) {
  const Hunt hunt = CurrentHunt(call);
  data.tboxID = hunt.id;
  data.tboxRemainTime = static_cast<int>(hunt.endsAt - call.world.Now());
}

void RebuildHunt(Call& call, const UserGameDataToSave& copy) {
  call.Save("treasure hunt", Hunt{copy.tboxID, call.world.Now() + copy.tboxRemainTime});
}

void GetHunt(Call& call) {
  UserGameDataContainer data = call.world.Catalogue();
  AddHunt(call, data);
  call.answer.update(
      ToJson(TreasureCheckInfo{data.tboxGameRankList, data.subTboxGameList, data.tboxRewardList,
                               data.tboxRemainTime, data.tboxID}));
}

// A result that comes again is told the same prizes, and paid nothing.
void OpenBox(Call& call) {
  const auto& boxes = call.world.Catalogue().tboxRewardList;
  const auto box = std::ranges::find(boxes, kLastLevel, &TreasureRewardsInfo::gid);
  if (box == boxes.end()) throw Refusal("no box");
  UserInfo_Jons& player = call.Player();
  const bool isFirst = std::exchange(player.game_level_tbox, kLastLevel + 1) == kLastLevel;
  TreasureResult_Json result;
  for (const auto& [id, count] : box->Rewards()) {
    result.rewardInfo.push_back({id, std::to_string(count)});
    if (!isFirst) continue;
    if (id == kCoinPrize) player.coin += count;
    if (id >= ItemId::kPunchGun && id <= ItemId::kThreeMoves) player.AddItem(id, count);
  }
  call.answer["result"] = ToJson(result);
}

// Results arrive in the order of play, and any run of them may arrive twice.
void EndHuntLevel(Call& call) {
  const int level = call.Param<int>("gid");
  const bool isWon = call.Param<std::string>("result") == "success";
  const bool isThisHunt = call.Param<int>("tboxID") == call.Load<Hunt>("treasure hunt").id;
  int& reached = call.Player().game_level_tbox;
  if (level < 1 || level > kLastLevel) throw Refusal("no such level");
  call.answer["check_update"] = "0";
  if (isWon && level == kLastLevel) {
    if (!isThisHunt || reached < kLastLevel) throw Refusal("the box is out of reach");
    return OpenBox(call);
  }
  if (!isThisHunt || reached > kLastLevel) return;
  if (!isWon) reached = 1;
  // Also backwards: a loss of the last level is not reported by a device that is offline.
  if (isWon && level <= reached) reached = level + 1;
}

}  // namespace

void AddTreasureCommands(CommandTable& table) {
  table.handlers.insert({
      {"get_tbox_info", GetHunt},
      {"game_end_tbox", EndHuntLevel},
  });
  table.onGameInit.push_back(AddHunt);
  table.onRebuild.push_back(RebuildHunt);
}
