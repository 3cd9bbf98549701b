// One coin pack in a shop's list: its pile, its coins and the button with its price.
#pragma once

#include "engine/component.h"
#include "features/store/checkout.h"

class Widget;
struct CoinList_Json;
struct CoinSaleList_Json;

class CoinItem final : public Component {
 public:
  // What makes a row stand out.
  enum class Badge { None, Popular, BestValue };

  // The coin id must be one that has a product. A row of the package shop knows its position.
  static Widget Make(const CoinList_Json& pack, const Checkout::Listing& listing, Badge badge);
  static Widget Make(const CoinSaleList_Json& pack, const Checkout::Listing& listing, Badge badge);
  static Widget BadgeTag(Badge badge);

  CoinItem(Checkout::Kind kind, int coinID, Checkout::Listing listing)
      : kind(kind), coinID(coinID), listing(listing) {}

  void BuyCoinButton();

 private:
  static Widget Lay(Checkout::Kind kind, int cid, const Checkout::Listing& listing, Badge badge,
                    const Widget& amount);

  Checkout::Kind kind;
  int coinID;
  Checkout::Listing listing;
  Ref<Node> effectStartPos;
};
