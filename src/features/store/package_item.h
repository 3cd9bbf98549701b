// One bundle in the coin shop's list: its coins, what else is in it, and the button with its price.
#pragma once

#include "features/store/coin_item.h"

struct PackageList_Json;

class PackageItem final : public Component {
 public:
  // The package id must be that of a bundle. Positions count from 1.
  static Widget Make(const PackageList_Json& item, CoinItem::Badge badge, int positionList);

  PackageItem(int coinID, int listIndex) : coinID(coinID), listIndex(listIndex) {}

  void ClickBuyButton();

 private:
  int coinID;
  int listIndex;
  Ref<Node> effectStartPos;
};
