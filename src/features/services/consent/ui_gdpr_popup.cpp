/*
 * Builds the consent form and keeps its OK button locked until the box is ticked. Make attaches
 * the component to the form's node and fills its references while laying out the widgets; each
 * change of the box then goes through OnToggleValueChange, which sets the button and both pulses
 * together.
 */
#include "features/services/consent/ui_gdpr_popup.h"

#include "features/services/consent/consent_popup.h"
#include "ui/widgets/pulse.h"
#include "ui/widgets/push_button.h"
#include "ui/widgets/toggle_button.h"

Widget UIGDPRPopup::Make(const std::string& policyAddress, const Handler<>& onOK) {
  const Widget form = Column();
  auto& ui = form.GetNode().Add<UIGDPRPopup>();
  // A tap anywhere on the card flips the box, so the label works as well as the small box itself.
  const Widget accept = Card(Row(CheckBox(&UIGDPRPopup::OnToggleValueChange).As(ui.ToggleAccept),
                                 Label("GDPR_Accept")))
                            .Named("Accept")
                            .OnTap([&ui] { ui.ToggleAccept->SetIsOn(!ui.ToggleAccept->IsOn()); });
  const Widget ok = Button("Button_OK", Hue::Green, onOK).As(ui.okButton);
  form.With(Portrait(Mascot::Happy, 200), Paragraph(Verbatim(Tr("GDPR_Header"))).As(ui.txtHeaer),
            PageLink("Button_PrivacyPolicy", policyAddress),
            Stack(accept).Stretch().Having<Pulse>().As(ui.acceptPulse),
            Caption(Verbatim(Tr("GDPR_Footer"))).As(ui.txtFooter),
            Stack(ok).Having<Pulse>().As(ui.okPulse));
  // This comes last because it uses okButton and both pulses, which are set only by the layout
  // above. It starts the form with OK locked and the box pulsing.
  ui.OnToggleValueChange(false);
  return form;
}

void UIGDPRPopup::SetDesc(const std::string& header, const std::string& footer) {
  if (!header.empty()) txtHeaer->text = header;
  if (!footer.empty()) txtFooter->text = footer;
}

void UIGDPRPopup::OnToggleValueChange(bool isOn) {
  okButton->SetInteractable(isOn);
  okPulse->SetEnabled(isOn);
  acceptPulse->SetEnabled(!isOn);
}
