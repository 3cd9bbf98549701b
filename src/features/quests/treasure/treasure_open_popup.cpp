/*
 * Invites the player to the hunt and leads to its map. The lobby's clock writes the remaining time
 * into timeText while the dialog exists.
 */
#include "features/quests/treasure/treasure_open_popup.h"

#include "features/quests/treasure/treasure_chest.h"
#include "lobby/lobby.h"

void TreasureOpenPopup::Build() {
  Panel("Treasure_Title", Hue::Orange,
        Column(Row(Portrait(Mascot::Wink, 250), Shining(TreasureChest::Make(270), 360)).Gap(0),
               Paragraph("Treasure_Open_Description"),
               Counter("icons/clock", 300).Named("TimeLeft").As(timeText),
               Button("Treasure_Go", Hue::Green, &TreasureOpenPopup::OKButton))
            .Pad(0, 20, 0, 0));
}

// The dialogs that wait belong to the level map, and are dropped.
void TreasureOpenPopup::OKButton() {
  // The queue is emptied before the maps change, so that no waiting dialog opens over the island.
  const Action enter(this, [] {
    POPUP_DEFINE::Clear();
    Lobby::Instance()->CilckTreasureBoxButton();
  });
  CloseThen(enter, {.blocker = Blocker::Hide});
}
