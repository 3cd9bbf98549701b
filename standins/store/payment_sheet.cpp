/*
 * Shows a price with buttons to cancel or buy, and leaves the answer to StandInSheet. The price is
 * passed verbatim because it is finished text, unlike names such as Button_Buy.
 */
#include "standins/store/payment_sheet.h"

#include "standins/stand_in_sheet.h"
#include "ui/theme.h"

void PaymentSheet::Show(const std::string& price, Callback<bool> onAnswer) {
  StandInSheet::Show("PaymentSheet",
                     Column(Heading("StandInStore_Title"), Divider(),
                            Label(Verbatim(price)).FontSize(64), Paragraph("StandInStore_Notice"),
                            Row(Button("Button_Cancel", Hue::Grey, &StandInSheet::Cancel),
                                Button("Button_Buy", Hue::Blue, &StandInSheet::Agree))),
                     std::move(onAnswer));
}
