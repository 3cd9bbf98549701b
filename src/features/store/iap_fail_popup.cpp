/*
 * Builds a dialog with one text, which ShowPopup picks by the kind of failure, and an OK button
 * that closes it.
 */
#include "features/store/iap_fail_popup.h"

#include <array>

void IAPFailPopup::Build() {
  Panel("Popup_Title_Payment_Failed", Hue::Blue,
        Column(Portrait(Mascot::Sad, 240), Paragraph().Named("Description").As(txtDesc),
               Button("Button_OK", Hue::Green, &IAPFailPopup::OnClose)));
}

void IAPFailPopup::ShowPopup(FailType type) {
  if (isTween) return;
  constexpr std::array kTexts{"Popup_Description_Payment_Failed_1",
                              "Popup_Description_Payment_Failed_2", "Offer_ClaimFailed"};
  // The texts stand in the order of FailType: Gift, which is 2, gives the third. at() throws for a
  // value beyond them.
  txtDesc->text = Tr(kTexts.at(type));
  Open({.blocker = false});
}

void IAPFailPopup::OnClose() { CloseThen({}); }
