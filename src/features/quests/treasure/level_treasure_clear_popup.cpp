/*
 * Shows the result of a cleared treasure level, with its score, the strip of levels and, on the
 * last level, the chest. `InitPopup` prepares the state from before this clear, and `OnOpened`
 * then animates the new check mark. Leaving takes one of two ways: a level without a box closes
 * directly through `Close1`, while one with a box first hands over to the reward popup and hides
 * this one.
 */
#include "features/quests/treasure/level_treasure_clear_popup.h"

#include "analytics/app_event_manager.h"
#include "analytics/event_params.h"
#include "core/game_global_data.h"
#include "engine/timer.h"
#include "features/quests/treasure/treasure_chest.h"
#include "features/quests/treasure/treasure_reward_popup.h"
#include "features/quests/treasure/treasure_strip.h"
#include "features/social/share/share_check.h"
#include "net/network_manager.h"
#include "puzzle/dialogs/score_count.h"
#include "puzzle/dialogs/trophy_show.h"
#include "puzzle/level/score_manager.h"

namespace {

constexpr int kStars = 3;
constexpr float kSecondsUntilChestStirs = 1.5f;

int Level() { return Globals().NowPlayTreasureLevel; }

}  // namespace

void LevelTreasureClearPopup::Build() {
  const Widget score = Column(Label("LevelClear_Score").Tint(kSoftInk),
                              Headline().FontSize(72).Named("Score").As(socreText));
  Panel({}, Hue::Orange,
        Column(Row(Portrait(Mascot::Cheer, 250), TreasureChest::Make(250).As(chest)).Gap(0),
               Headline({}, Hue::Orange).Tint(BodyOf(Hue::Yellow)).As(praiseText),
               TreasureStrip::Make().As(strip), Well(score.Gap(0)),
               Button("Button_Next", Hue::Green, &Popup::Close).Width(360))
            .Gap(18)
            .Pad(0, 14, 0, 0))
      .With(TrophyShow::Confetti().At(Anchor::kCenter).As(confetti).Hidden());
}

void LevelTreasureClearPopup::InitPopup() {
  GameGlobalData& globals = Globals();
  // Clearing the level that was failed last ends its run of failures. The level becomes -1, so the
  // next failure is not counted together with the old ones.
  if (globals.lastFailedLevel_Treasure == Level()) {
    globals.lastFailedCount_Treasure = 0;
    globals.lastFailedLevel_Treasure = -1;
  }
  if (!globals.isTreauseLevel) return;

  const int score = ScoreManager::Instance()->currentScore;
  // The last level gets its own praise and is the only one to show the chest, which rattles after
  // 1.5 seconds.
  const bool isLast = Level() == TreasureHunt::kLevels;
  titleText->text = Tr("Treasure_Level", Level());
  praiseText->text = Tr(isLast ? "Treasure_Found" : "Treasure_Clear_Closer");
  StartRoutine(ShowScore(socreText, score));
  NetworkManager::Instance()->RefreshRankDataTbox(Level(), score, kStars);
  // The strip starts without this level's tick, because `OnOpened` adds it with an animation.
  strip->SetCheckUI(Level(), TreasureStrip::Ticks::BeforeLevel);
  chest->node->SetActive(isLast);
  if (!isLast) return;
  After(this, kSecondsUntilChestStirs, [this] { chest->Rattle(); });
}

void LevelTreasureClearPopup::OnOpened() {
  strip->ShowIconAnimation(Level(), Level(), "icons/check");
  confetti->SetActive(true);
}

// Closing is refused until the popup is open, no tween runs and `isSuceesTreasureResult` is false.
// Both ways out go through this test.
bool LevelTreasureClearPopup::CanClose() const {
  return IsOpen() && !isTween && !NetworkManager::Instance()->isSuceesTreasureResult;
}

void LevelTreasureClearPopup::Close() {
  if (!TreasureHunt::HasBox(Level())) return Close1();
  // Tested before the event is logged, so a press that comes too early neither reports the reward
  // nor opens its popup.
  if (!CanClose()) return;
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  AppEventManager::LogFirebaseEvent("Treasure_Reward_Silver", {{"PLAYER_LEVEL", player.game_level},
                                                               {"CURRENT_COINS", player.coin},
                                                               {"CURRENT_LIVES", player.life}});
  TreasureRewardPopup::Instance()->ShowPopup();
  // The box has the stage to itself.
  Main->SetActive(false);
}

// Ends the popup and then checks for sharing. `Close` hides `Main` when a box is shown, so its
// state tells the two cases apart: still active, the popup closes with animation; hidden, it
// closes without.
void LevelTreasureClearPopup::Close1() {
  if (!CanClose()) return;
  // After the box there is nothing left to see of it.
  CloseThen({this, [] { CheckSuccessShare(false, true, false); }},
            {.animated = Main->IsActiveSelf()});
}
