#include "standins/store/payment_sheet.h"

#include "engine/input/input.h"
#include "engine/run.h"
#include "engine/scene.h"
#include "ui/popup_layer.h"
#include "ui/theme.h"

void PaymentSheet::Show(const std::string& price, Callback<bool> onAnswer) {
  Node& root = CurrentScene().interface.AddChild("PaymentSheet");
  root.fillsParent = true;
  root.sortingOrder = Layer::kOverlay + 1;
  PopupLayer::AddShade(root).SetActive(true);
  PaymentSheet& sheet = root.Add<PaymentSheet>();
  sheet.onAnswer = std::move(onAnswer);

  Column(Heading("StandInStore_Title"), Divider(), Label(Verbatim(price)).FontSize(64),
         Paragraph("StandInStore_Notice"),
         Row(Button("Button_Cancel", Hue::Grey, [&sheet] { sheet.Answer(false); }),
             Button("Button_Buy", Hue::Blue, [&sheet] { sheet.Answer(true); })))
      .On("ui/plate")
      .Pad(32, 36)
      .Width(640)
      .AddTo(root);
}

void PaymentSheet::OnFrame() {
  if (Input::Get().BackPressed()) Answer(false);
}

void PaymentSheet::OnDestroy() {
  if (!IsShuttingDown()) onAnswer(false);
}

void PaymentSheet::Answer(bool agreed) {
  node->Destroy();
  std::exchange(onAnswer, {})(agreed);
}
