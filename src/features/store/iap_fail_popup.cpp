#include "features/store/iap_fail_popup.h"

void IAPFailPopup::Build() {
  Panel("Popup_Title_Payment_Failed", Hue::Blue,
        Column(Portrait(Mascot::Sad, 240), Paragraph().Named("Description").As(txtDesc),
               Button("Button_OK", Hue::Green, &IAPFailPopup::OnClose)));
}

void IAPFailPopup::ShowPopup(FailType type) {
  if (isTween) return;
  txtDesc->text =
      Tr(type == IAP ? "Popup_Description_Payment_Failed_1" : "Popup_Description_Payment_Failed_2");
  Open({.blocker = false});
}

void IAPFailPopup::OnClose() { CloseThen({}); }
