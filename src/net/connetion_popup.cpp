/*
 * Builds a dialog with a portrait, a text and a button that closes it.
 */
#include "net/connetion_popup.h"

void ConnetionPopup::Build() {
  Panel("Popup_Title_NoConnection", Hue::Blue,
        Column(Portrait(Mascot::Surprised), Paragraph("Popup_Description_NoConnection"),
               Button("Button_OK", Hue::Green, &ConnetionPopup::Close)));
}
