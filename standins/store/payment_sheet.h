// The stand-in store's question. It lies over the whole game, as a real store's would, and says
// that no money is charged.
#pragma once

#include <string>

#include "engine/callback.h"
#include "engine/component.h"

class PaymentSheet final : public Component {
 public:
  // `onAnswer` runs once: true for a purchase, false when it is cancelled or its scene goes.
  static void Show(const std::string& price, Callback<bool> onAnswer);

 private:
  void OnFrame() override;
  void OnDestroy() override;
  void Answer(bool agreed);

  Callback<bool> onAnswer;
};
