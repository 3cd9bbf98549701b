/*
 * Keeps the saved game data in step with what the player has. A win can be noted in the settings
 * store as JSON; BookNotedWin later applies the note to the loaded player, saves and deletes it.
 * One key holds the note, so a newer win replaces an older one. Independently, each late frame
 * compares coins and item counts with those of the last save and saves again on a difference.
 */
#include "core/progress_keeper.h"

#include <algorithm>

#include "core/game_data_manager.h"
#include "core/player_state.h"
#include "engine/clock.h"
#include "engine/run.h"
#include "engine/scene.h"
#include "platform/files.h"
#include "platform/settings_store.h"

namespace {

constexpr std::string_view kNotedWinKey = "UnbookedWin";
constexpr double kSecondsBetweenAttempts = 1;

struct NotedWin {
  std::string player;
  int level = 0;
  int grade = 0;
  int hunt = 0;  // The id of the treasure hunt, for one of its levels.
  RECORD_FIELDS(player, level, grade, hunt)
};

// Booking the same win twice advances the player only once. With game_level 12, a win at 12 makes
// it 13 and stores the grade at index 11; repeated, max(13, 13) changes nothing. A win beyond
// game_level is dropped.
void Book(const NotedWin& win, UserInfo_Jons& player) {
  if (win.hunt != 0) {
    if (win.hunt == PlayerState::tboxID() && win.level == player.game_level_tbox)
      ++player.game_level_tbox;
  } else if (win.level <= player.game_level) {
    player.game_level = std::max(player.game_level, win.level + 1);
    GameDataManager::Instance()->ADdStarPointToList(win.level - 1, win.grade);
  }
}

void ListBelongings(const UserInfo_Jons& player, std::vector<int>& counts) {
  counts.assign({player.coin});
  for (const MyItem_Json& item : player.myItemList) counts.push_back(item.item_cnt);
}

}  // namespace

void ProgressKeeper::NoteWin(int level, int grade) {
  // `hunt` stays 0, which Book takes as an ordinary level.
  const NotedWin win{PlayerState::userInfo()->br_uid, level, grade};
  Service<SettingsStore>().SetString(kNotedWinKey, ToJsonText(win));
}

void ProgressKeeper::NoteTreasureWin(int level) {
  const NotedWin win{PlayerState::userInfo()->br_uid, level, 0, PlayerState::tboxID()};
  Service<SettingsStore>().SetString(kNotedWinKey, ToJsonText(win));
}

void ProgressKeeper::ForgetNotedWin() { Service<SettingsStore>().DeleteKey(kNotedWinKey); }

void ProgressKeeper::BookNotedWin() {
  UserInfo_Jons* player = PlayerState::userInfo();
  // Without a player the note stays for a later call.
  if (!player || !Service<SettingsStore>().HasKey(kNotedWinKey)) return;
  const auto win = ParseRecord<NotedWin>(Service<SettingsStore>().GetString(kNotedWinKey));
  // Another account's note must not advance this player.
  if (win && win->player == player->br_uid) {
    Book(*win, *player);
    GameDataManager::Instance()->SaveTextFileFromJsonData();
  }
  ForgetNotedWin();
}

void ProgressKeeper::OnCreate() { KeepAcrossScenes(*node); }

void ProgressKeeper::OnLateFrame() {
  SaveChangedBelongings();
  WarnWhileUnsaved();
}

// Coins and items change in too many places for each of them to remember to save. What a full disk
// has refused is saved once there is room.
void ProgressKeeper::SaveChangedBelongings() {
  const UserInfo_Jons* player = PlayerState::userInfo();
  if (!player) return;
  ListBelongings(*player, belongings);
  const bool isRetryDue = Service<Files>().HasLastWriteFailed() && RealTime() >= retryAt;
  if (belongings == savedBelongings && !isRetryDue) return;
  retryAt = RealTime() + kSecondsBetweenAttempts;
  // Recorded whatever the outcome of the save; a failed write is repeated through isRetryDue.
  savedBelongings = belongings;
  GameDataManager::Instance()->SaveTextFileFromJsonData();
}
