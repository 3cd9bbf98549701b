// The button for a draw of the coin machine: at its price, at the sale price, or free.
#pragma once

#include "ui/theme.h"

class CoinDrawButton final : public Component {
 public:
  static Widget Make(const Handler<>& onTap);

  // What a tap costs now; 0 for the free draw.
  static int Price();

 private:
  void OnEnable() override { Refresh(); }
  void OnFrame() override { Refresh(); }
  void Refresh();

  Ref<Node> paidButton, freeButton, saleBlock, usualPrice;
  Ref<Text> priceText, usualPriceText, rateText;
};
