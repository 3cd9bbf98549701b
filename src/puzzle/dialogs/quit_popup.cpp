/*
 * Asks for confirmation before leaving: staying just closes the dialog, while quitting closes it
 * and then runs Leave.
 */
#include "puzzle/dialogs/quit_popup.h"

#include "core/game_global_data.h"
#include "puzzle/dialogs/in_game_loading_popup.h"

void QuitPopup::Build() {
  Panel("Popup_Title_Quit", Hue::Blue,
        Column(Portrait(Mascot::Sad), Paragraph("Popup_Description_Quit"),
               Row(Button("Button_Stay", Hue::Green, &QuitPopup::Close),
                   Button("Button_Quit", Hue::Red, &QuitPopup::OKBUTTON))));
}

void QuitPopup::OKBUTTON() { CloseThen({this, &QuitPopup::Leave}, {.blocker = Blocker::Keep}); }

void QuitPopup::Leave() {
  // In a level the way out is the loading dialog; in any other scene the game itself is asked to
  // quit.
  if (Globals().CURRENT_SCENE == GameGlobalData::INGAME_SCENE) {
    InGameLoadingPopup::Instance()->ShowPopup(false, false, false);
  } else {
    RequestQuit();
  }
}
