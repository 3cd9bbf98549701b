/*
 * Lays out a picture, a message and an OK button that calls the inherited Close.
 */
#include "puzzle/dialogs/in_game_connection_lost_popup.h"

void InGameConnectionLostPopup::Build() {
  Panel("Popup_Title_NoConnection", Hue::Blue,
        Column(Row(Portrait(Mascot::Surprised, 240), Icon("icons/offline", 150)),
               Paragraph("Popup_Description_NoConnection"),
               Button("Button_OK", Hue::Green, &Popup::Close)));
}
