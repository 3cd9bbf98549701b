/*
 * Runs the pause dialog: resume, the hint switch, restart and quit. Restart and quit both have to
 * pass CanGiveUp, and both may queue a warning about what would be lost instead of giving up on
 * the spot. Without a warning, GameManager gives the level up, and either the level-start dialog
 * is queued or the loading dialog leads to the lobby. ShowPopupImmediate stops time, so each way
 * out has to set the time scale back to 1.
 */
#include "puzzle/dialogs/in_game_option_popup.h"

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/quests/quest_continue_popup.h"
#include "features/quests/treasure/treasure_continue_popup.h"
#include "features/quests/treasure/treasure_strip.h"
#include "net/network_manager.h"
#include "puzzle/cascade/hint_manager.h"
#include "puzzle/dialogs/in_game_loading_popup.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/score_manager.h"
#include "ui/widgets/toggle_button.h"

namespace {

constexpr int kLastLevelWithoutWarning = 15;

bool HasQuestProgress() {
  // The counts are read right after this call, so it has to come first to bring them up to date.
  GameManager::Instance()->CheckQuest();
  return std::ranges::any_of(GameManager::Instance()->quest_cnt,
                             [](int count) { return count > 0; });
}

bool IsHatAtStake(bool isQuit) {
  const OneClearBoosterInfo& streak = *Globals().oneClearInfo;
  // The streak needs at least one step to be worth a warning. Quitting asks for a valid level as
  // well, which restarting does not.
  return streak.IsAvailable() && QuestContinuePopup::IsNeedToShow() && streak.step.Get() >= 1 &&
         (!isQuit || streak.IsVaildLevel());
}

// Queues the reminder of what giving up would lose, if there is enough to lose.
bool QueueQuestWarning(int continueIndex) {
  const bool hasPrize = ScoreManager::Instance()->TrophyIndex > 0 ||
                        IsHatAtStake(continueIndex == QuestContinuePopup::kQuitting);
  // A prize replaces the quest test rather than adding to it. With a trophy at level 15 no warning
  // is due, even if quests have progress; from level 16 it is. Without a prize the level does not
  // matter, but some quest must have a count above 0.
  const bool isDue = hasPrize ? GamePlay::PlayerLevel() > kLastLevelWithoutWarning
                              : !NetworkManager::questInfoList().empty() && HasQuestProgress();
  return isDue && QuestContinuePopup::QueueFor(continueIndex);
}

void ForgetFailures() {
  GameGlobalData& globals = Globals();
  // A reference, so that the -1 below is written back to the globals. Treasure levels keep their
  // own pair of values, and a failure recorded for a different level is left alone.
  int& level = globals.isTreauseLevel ? globals.lastFailedLevel_Treasure : globals.lastFailedLevel;
  if (level != GamePlay::LevelNumber()) return;
  level = -1;
  (globals.isTreauseLevel ? globals.lastFailedCount_Treasure : globals.lastFailedCount) = 0;
}

}  // namespace

void InGameOptionPopup::Build() {
  const Widget hints =
      Row(Icon("icons/hand", 64), Heading("Pause_Hints"), Spring(),
          OnOffSwitch(&InGameOptionPopup::SwitchHints).Named("Hints").As(hintSwitch));
  Panel(
      {}, Hue::Blue,
      Column(Portrait(Mascot::Wave, 240), TreasureStrip::Make().As(TreasureObject), Well(hints),
             IconButton("glyphs/play", "Pause_Resume", Hue::Green, &InGameOptionPopup::Close)
                 .Width(420),
             Row(IconButton("glyphs/retry", "Pause_Restart", Hue::Blue, &InGameOptionPopup::ReStart)
                     .As(RestartObject),
                 IconButton("glyphs/exit", "Button_Quit", Hue::Red, &InGameOptionPopup::GameQuit)),
             Caption("Pause_Warning")));
}

void InGameOptionPopup::ShowPopup() {
  if (Open()) FacebookManager::SendAppEventOptionPopup("Open", "Open", "Open", "Open", "Open");
}

void InGameOptionPopup::ShowPopupImmediate() {
  // Time stops only if the dialog really opened; otherwise there would be no Close to start it
  // again.
  if (Open({.animated = false})) SetTimeScale(0);
}

void InGameOptionPopup::InitPopup() {
  const bool isTreasure = Globals().isTreauseLevel;
  titleText->text = Tr("Common_Level", GamePlay::LevelNumber());
  RestartObject->SetActive(!isTreasure);
  TreasureObject->SetActive(isTreasure);
  TreasureObject->GetInChildren<TreasureStrip>()->SetCheckUI(GamePlay::LevelNumber(),
                                                             TreasureStrip::Ticks::BeforeLevel);
  // Setting the switch with notification would run SwitchHints, which would report and save a
  // choice the player never made.
  hintSwitch->SetIsOnWithoutNotify(Globals().isHint);
}

// The board runs on behind the dialog, and its last cascade may end the level.
void InGameOptionPopup::OnFrame() {
  if (IsOpen() && GamePlay::IsLevelDecided()) Close();
}

void InGameOptionPopup::Close() {
  // A refused close leaves time as it is, since the dialog is still up.
  if (CloseThen({})) SetTimeScale(1);
}

void InGameOptionPopup::SwitchHints(bool on) {
  Globals().isHint = on;
  FacebookManager::SendAppEventOptionPopup(on ? "ON" : "OFF", "NOT", "NOT", "NOT", "NOT");
  if (!on) HintManager::Instance()->StopHint();
  // The stored value is inverted: 0 means hints are on and 1 means they are off.
  LocalDataManager::SetHintData(on ? 0 : 1);
}

// Also stops a second tap on quit, because GameQuit sets isTween and leaves it set.
bool InGameOptionPopup::CanGiveUp() const {
  return IsOpen() && !isTween && !GamePlay::IsLevelDecided();
}

void InGameOptionPopup::ReStart() {
  if (!CanGiveUp()) return;
  Close();
  Globals().crystalAccess = GameGlobalData::CrystalAccess::RETRY_OPTION;
  const bool isTreasure = Globals().isTreauseLevel;
  // Once a warning is queued, the level is not given up here; that is left to the warning.
  // Treasure levels skip it and go straight on to giving up.
  if (!isTreasure && QueueQuestWarning(QuestContinuePopup::kRestarting)) return;
  GameManager::Instance()->GiveUp(false);
  POPUP_DEFINE::Add(isTreasure ? POPUP_DEFINE::POPUP_TREASURELEVELINFO
                               : POPUP_DEFINE::POPUP_LEVELINFO);
}

void InGameOptionPopup::GameQuit() {
  if (!CanGiveUp()) return;
  // Needed here because the last path below never goes through Close, and the waits of the loading
  // dialog should not meet a stopped clock.
  SetTimeScale(1);
  ForgetFailures();
  if (Globals().isTreauseLevel) {
    TreasureContinuePopup::QueueFor(TreasureContinuePopup::kQuitting);
    return Close();
  }
  if (QueueQuestWarning(QuestContinuePopup::kQuitting)) return Close();
  // Stays as it is, with dead buttons, until the loading dialog has taken the scene away.
  isTween = true;
  GameManager::Instance()->GiveUp(true);
  // With isRestart false, the loading dialog heads for the lobby.
  InGameLoadingPopup::Instance()->ShowPopup(false, false, false);
}
