/*
 * Fills a blue panel with a portrait, a text and a button that closes it.
 */
#include "features/ads/ad_exhausted_popup.h"

void AdExhaustedPopup::Build() {
  Panel("Popup_Title_Ad_Exhausted", Hue::Blue,
        Column(Portrait(Mascot::Bored), Paragraph("Popup_Description_Ad_Exhausted"),
               Button("Button_OK", Hue::Green, &AdExhaustedPopup::Close)));
}
