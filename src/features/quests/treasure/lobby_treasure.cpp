// The lobby's side of the treasure hunt: its button, its clock, and the way between the two maps.
#include "analytics/app_event_manager.h"
#include "analytics/event_params.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "features/quests/treasure/treasure_hunt.h"
#include "features/quests/treasure/treasure_open_popup.h"
#include "features/quests/treasure/treasure_reward_info_popup.h"
#include "features/quests/treasure/treasurebox_manager.h"
#include "lobby/feature_button.h"
#include "lobby/levelstart/loading_popup.h"
#include "lobby/lobby.h"
#include "lobby/map/stage_manager.h"
#include "net/network_manager.h"
#include "ui/audio_manager.h"

namespace {

UserInfo_Jons& Player() { return *NetworkManager::userInfo(); }

}  // namespace

// The stored hunt level runs one past the last when the hunt is won: 5 still counts as on, 6 does
// not. The time must also not have run out.
bool Lobby::IsTreasureHuntOn() {
  return Player().game_level_tbox <= TreasureHunt::kLevels && NetworkManager::tBoxRemainTime() > 0;
}

void Lobby::CheckTresureButton() {
  TreasureButtonObject->SetShown(IsTreasureHuntOn());
  SetTreasureButtonLock(ReachedLevel() < Globals().treasure_start_level);
}

void Lobby::SetTreasureButtonLock(bool isLocked) {
  TreasureButtonObject->SetLocked(isLocked, Globals().treasure_start_level);
}

// No switch may start while the treasure map is moving on a level, while the stage map's picture
// moves, or before the start-up dialogs have been checked.
bool Lobby::CanSwitchMaps() {
  return !TreasureboxManager::Instance()->isMoveTreasureLevel &&
         !StageManager::Instance()->isPicMove && Globals().isCheckedGameStartUpPopup;
}

// One button serves both directions, and the treasure map's active state tells which one is meant.
// That state is read before the loading dialog opens, because the dialog swaps the maps and a
// later read could give the opposite answer.
void Lobby::CilckTreasureBoxButton() {
  if (!CanSwitchMaps()) return;
  const bool enters = !TreasureMapObject->IsActiveSelf();
  waitUpdatePopups = false;
  // The loading dialog swaps the two maps while it covers them.
  LoadingPopup::Instance()->ShowPopup(false, true);
  Globals().isTreasureMap = enters;
  UpdatePiggBankUI();
  SetUITreasure(enters);
  enters ? EnterTreasureMap() : LeaveTreasureMap();
  AudioManager::StopAll();
  PlayMapMusic();
  AppEventManager::LogFirebaseEvent(enters ? "TreasureMap_Enter" : "TreasureMap_Leave",
                                    {{"PLAYER_LEVEL", Player().game_level},
                                     {"CURRENT_COINS", Player().coin},
                                     {"CURRENT_LIVES", Player().life}});
}

void Lobby::EnterTreasureMap() {
  // The exchange lets this happen only on the first entry while the flag stands. A player at hunt
  // level 6 gets index 1, one still at level 1 to 5 gets index 0.
  if (!std::exchange(Globals().isShowTreasureRewardInfoOpen, true)) {
    TreasureRewardInfoPopup::Instance()->showIndex =
        Player().game_level_tbox > TreasureHunt::kLevels ? 1 : 0;
  }
  // The level dialog belongs to the ordinary map, so a waiting one must not come up over the
  // island.
  POPUP_DEFINE::Remove(POPUP_DEFINE::POPUP_LEVELINFO);
  TreasureboxManager::Instance()->SetTreasureStage();
}

void Lobby::LeaveTreasureMap() {
  Globals().isTreauseLevel = false;
  // The league is set up only on the first way back; the flag keeps later returns from repeating
  // it.
  if (!std::exchange(isCheckLeagueForTrasure, true)) InitLeague();
}

// The ordinary bars and the treasure bar exclude each other, so both are set from the same flag.
void Lobby::SetUITreasure(bool isShowTreasure) {
  for (const auto& bar : {botUI, leftButtons, rightButtons}) bar->SetActive(!isShowTreasure);
  tBoxUIObject->SetActive(isShowTreasure);
  CheckCrossObj(!isShowTreasure);
}

// Takes the seconds that are left and passes them to each clock. Below one second the button goes
// away. While the player's level is under the start level, the map's clock and the button's
// caption stay blank, but an open invitation dialog still shows the time.
void Lobby::RemainTBoxTimeCal(int seconds) {
  if (seconds < 1) TreasureButtonObject->SetShown(false);
  const bool isLocked = NetworkManager::userInfo()->game_level < Globals().treasure_start_level;
  TboxUITimeText->text = isLocked ? "" : GameUtils::SecToDHMS(seconds);
  TreasureButtonObject->caption->text = TboxUITimeText->text;
  // Existing is used rather than Instance, since a tick of the clock should only update a dialog
  // that is already there.
  if (const auto dialog = TreasureOpenPopup::Existing())
    dialog->timeText->text = GameUtils::SecToDHMS(seconds);
}
