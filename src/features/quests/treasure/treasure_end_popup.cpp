/*
 * Shows an open box and, when closed, presses the lobby's treasure button for the player. That
 * button is a toggle, so it leads off the island only while the treasure map is the active one.
 */
#include "features/quests/treasure/treasure_end_popup.h"

#include "features/quests/treasure/treasure_chest.h"
#include "lobby/lobby.h"

void TreasureEndPopup::Build() {
  Ref<TreasureChest> chest;
  Panel(
      "Treasure_Title", Hue::Orange,
      Column(Row(Portrait(Mascot::Cheer, 250), TreasureChest::Make(270).As(chest)).Gap(0),
             Headline("Treasure_End_Headline", Hue::Orange), Paragraph("Treasure_End_Description"),
             Button("Button_OK", Hue::Green, &Popup::Close))
          .Pad(0, 20, 0, 0));
  chest->ShowOpen();
}

void TreasureEndPopup::Close() {
  CloseThen({this, [] { Lobby::Instance()->CilckTreasureBoxButton(); }});
}
