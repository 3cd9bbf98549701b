// What a clear changes on the device, without waiting for the server: the best score, the trophy
// counts and the flags that make the map move on.
#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/progress_keeper.h"
#include "net/network_manager.h"

namespace {

using GameConstant::kLevelsPerStage;

constexpr int kGold = 3;
constexpr int kCrystal = 4;

// RefreshRankData calls this for a clear at the frontier only, so replays of earlier levels report
// nothing. Clearing level 2 * kLevelsPerStage sends "br_stage_complete_2".
void ReportMilestone(int level, const UserInfo_Jons& player) {
  if (level == 1) FacebookManager::AppsFlyerRetentionEvent("br_level_achieved_1");
  if (level == 5) FacebookManager::AppsFlyerRetentionEvent("br_level_achieved_5");
  if (level % kLevelsPerStage == 0) {
    FacebookManager::AppsFlyerRetentionEvent("br_stage_complete_" +
                                             std::to_string(level / kLevelsPerStage));
  }
  if (level == 3 * kLevelsPerStage && player.pay_count >= 1) {
    FacebookManager::AppsFlyerRetentionEvent("br_stage_complete_3_payer");
  }
}

// The player as a row of their own friends list, which they join with their first clear.
UserInfo_Jons* EntryAmongFriends(const UserInfo_Jons& player, bool isFirstClear) {
  if (!FacebookManager::Instance()->isFBLogin || player.fb_uid.empty()) return nullptr;
  UserInfo_Jons* entry = NetworkManager::GetUserInfoByFBUid(player.fb_uid);
  return entry || !isFirstClear ? entry : &NetworkManager::friendsList().emplace_back(player);
}

void CountTrophy(UserInfo_Jons& record, int grade) {
  if (grade == kGold) ++record.gold_star_point;
  if (grade == kCrystal) ++record.crystal_star_point;
}

}  // namespace

void NetworkManager::RefreshRankData(int level, int score, int starPoint) {
  if (level < 1) return;
  UserInfo_Jons& player = *userInfo();
  const auto levelCount = std::ssize(levelInfoList());
  // Only a listed level that is not below the player's game_level counts as progress. A replay of
  // an earlier level still has its score and grade recorded below.
  const bool isFrontier = level <= levelCount && level >= player.game_level;
  UserInfo_Jons* mirror = EntryAmongFriends(player, isFrontier && level == 1);
  // Read before the new result is handed over, so that the comparison further down is with the
  // earlier grade. This call takes the level as it is, the next one takes level - 1.
  const int previousGrade = GameDataManager::Instance()->GetStarPoint(level);
  GameDataManager::LevelRnakingManager()->CheckAndAddRankData(level - 1, score, starPoint);

  Globals().isLastStageLevelClear = isFrontier && level == levelCount;
  if (Globals().isLastStageLevelClear) LogInfo("Last Stage level clear");
  if (isFrontier) {
    Globals().isClearLevel = true;
    ReportMilestone(level, player);
  }
  if (isFrontier && mirror) {
    mirror->game_level = level;
    mirror->star_point += starPoint;
  }
  // Only a better grade counts. Going from 3 to 4 adds a crystal trophy and leaves the gold count
  // as it was; repeating a 4 adds nothing.
  if (starPoint > previousGrade) {
    CountTrophy(player, starPoint);
    if (mirror) CountTrophy(*mirror, starPoint);
  }
  GameDataManager::Instance()->SaveTextFileFromJsonData();
  // Forgotten after the call that saves, so that a stop between the two leaves the note in place.
  ProgressKeeper::ForgetNotedWin();
}

void NetworkManager::RefreshRankDataTbox(int level, int /*score*/, int /*starPoint*/) {
  const auto levelCount = std::ssize(tBoxlevelInfoList());
  Globals().isLastStageLevelTboxClear = level == levelCount;
  // The last level raises only the flag above. With 10 levels, clearing 10 leaves isClearLevelTbox
  // as it was, while clearing 9 sets it if game_level_tbox is 9 or less.
  if (level < levelCount && level >= userInfo()->game_level_tbox) Globals().isClearLevelTbox = true;
}
