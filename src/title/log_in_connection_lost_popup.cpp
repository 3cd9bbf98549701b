/*
 * Lays out the popup from nested widgets; its one button closes it and changes nothing else.
 */
#include "title/log_in_connection_lost_popup.h"

void LogInConnectionLostPopup::Build() {
  Panel("Popup_Title_NoConnection", Hue::Blue,
        Column(Row(Portrait(Mascot::Surprised, 240), Icon("icons/offline", 150)),
               Paragraph("Title_Description_NoConnection"),
               Button("Button_OK", Hue::Green, &Popup::Close)));
}
