// One of the three cards of the event sale's dialog: the free package, coins with unlimited lives,
// or a bundle.
#pragma once

#include "engine/component.h"
#include "ui/theme.h"

struct PackageList_Json;

class UIEventSalePackage final : public Component {
 public:
  // `slot` counts from 0.
  static Widget Make(const PackageList_Json& package, int slot, const Handler<>& onBuy);

  Ref<Node> imgPackageIcon;

 private:
  Widget Offer(const PackageList_Json& package, const Handler<>& onBuy);
  void OnStart() override;
  void ShowPrices();

  std::string productID;
  int discount = 0;
  bool isBundle = false;
  Ref<Node> goOriginalPrice;
  Ref<Text> txtOriginalPrice, txtSalePrice;
};
