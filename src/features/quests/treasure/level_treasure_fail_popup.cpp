/*
 * Tells the player that a treasure level is lost and counts losses for that level in the global
 * data. InitPopup fills in the level and updates the count, OnOpened marks the lost level with a
 * cross, and the virtual Close hands over to the loading dialog.
 */
#include "features/quests/treasure/level_treasure_fail_popup.h"

#include <utility>

#include "core/game_global_data.h"
#include "features/quests/treasure/treasure_strip.h"
#include "puzzle/dialogs/in_game_loading_popup.h"

void LevelTreasureFailPopup::Build() {
  Panel({}, Hue::Blue,
        Column(Portrait(Mascot::Sad, 280), Headline("LevelFail_Headline", Hue::Blue),
               TreasureStrip::Make().As(strip), Paragraph("Treasure_Fail_Description"),
               IconButton("glyphs/retry", "Button_Retry", Hue::Green, &Popup::Close).Width(360)));
}

void LevelTreasureFailPopup::InitPopup() {
  GameGlobalData& globals = Globals();
  const int level = globals.NowPlayTreasureLevel;
  titleText->text = Tr("Treasure_Level", level);
  strip->SetCheckUI(level, TreasureStrip::Ticks::None);
  // A loss on another level starts the count afresh: two losses on level 3 give 2, and a loss on
  // level 4 then gives 0 and at once 1.
  if (std::exchange(globals.lastFailedLevel_Treasure, level) != level) {
    globals.lastFailedCount_Treasure = 0;
  }
  // The flag lets one dialog object count only once, even if InitPopup runs again.
  if (!std::exchange(counted, true)) ++globals.lastFailedCount_Treasure;
}

void LevelTreasureFailPopup::OnOpened() {
  strip->ShowIconAnimation(1, Globals().NowPlayTreasureLevel, "icons/cross");
}

void LevelTreasureFailPopup::Close() {
  const Action leave(this, [] { InGameLoadingPopup::Instance()->ShowPopup(false, true, false); });
  CloseThen(leave, {.blocker = Blocker::Keep});
}
