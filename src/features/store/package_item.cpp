/*
 * Builds the card of one bundle and starts its purchase. The package id, counted from the first
 * bundle id, selects the name, picture, colour and product type from one table. Make stores the id
 * and list position in a component on the card, and the buy button reads them from there.
 */
#include "features/store/package_item.h"

#include "core/game_utils.h"
#include "core/records/shop_records.h"
#include "features/store/products.h"
#include "features/store/shop_widgets.h"

namespace {

using enum GameGlobalData::eProductType;

struct Bundle {
  const char* nameKey;
  const char* picture;
  Hue hue;
  GameGlobalData::eProductType type;
};

// Indexed by package id minus kFirstBundleId, so the rows must stay in the order of the ids.
constexpr std::array<Bundle, Products::kBundles.size()> kBundles{{
    {"Popup_Title_Toy_Bundle", "store/bundle_toy", Hue::Green, TOY_BUNDLE},
    {"Popup_Title_Super_Bundle", "store/bundle_super", Hue::Blue, SUPER_BUNDLE},
    {"Popup_Title_Mega_Bundle", "store/bundle_mega", Hue::Pink, MEGA_BUNDLE},
    {"Popup_Title_Giant_Bundle", "store/bundle_giant", Hue::Orange, GIANT_BUNDLE},
    {"Popup_Title_Legendary_Bundle", "store/bundle_legendary", Hue::Purple, LEGENDARY_BUNDLE},
}};

Widget Contents(const PackageList_Json& item) {
  const std::vector<Widget> slots = PackageGoods(item.Contents(), 68);
  const int count = static_cast<int>(slots.size());
  // Up to five goods share one row, with a narrower gap at exactly five; 7 goods make rows of 4
  // and 3. An empty list still gets one column.
  return Grid(count <= 5 ? std::max(count, 1) : 4, slots)
      .Gap(count == 5 ? 8 : 22)
      .Pad(0, count <= 5 ? 0 : 12)
      .Named("Contents");
}

}  // namespace

Widget PackageItem::Make(const PackageList_Json& item, CoinItem::Badge badge, int positionList) {
  // Counts from 0, so the first bundle glitters at 2.0 and is named FX_CoinPackage1. An id outside
  // the table makes at() throw.
  const int tier = item.pid - Products::kFirstBundleId;
  const Bundle& bundle = kBundles.at(tier);
  const Widget picture = Glittering(Icon(bundle.picture, 124), 124, 2.0f + tier)
                             .Named(fmt::format("FX_CoinPackage{}", tier + 1));
  const Widget coins =
      Row(Icon("icons/coin", 48), Heading(Verbatim(GameUtils::GetCurrencyNumberString(item.coin))));
  const Widget name = Label(bundle.nameKey).Tint(DarkOf(bundle.hue)).FontSize(28).Lines(2).Grow();
  const Widget buy = PriceButton(Products::Bundle(item.pid), &PackageItem::ClickBuyButton);
  const Widget goods = Row(picture, Contents(item).Grow()).Gap(8);
  const Widget deal = Row(coins.Gap(4).Stretch(false), name, buy).Gap(10);
  const Widget card = Card(bundle.hue, Column(goods, deal).Gap(2)).Pad(16, 10, 16, 18);
  card.Named(fmt::format("Package{}", item.pid)).With(CoinItem::BadgeTag(badge));
  // The picture's node is kept because ClickBuyButton passes it to the checkout.
  card.GetNode().Add<PackageItem>(item.pid, positionList).effectStartPos = picture.GetNode();
  return card;
}

void PackageItem::ClickBuyButton() {
  // For a bundle coinID holds the package id.
  Checkout::BuyListed(Checkout::Kind::Package, coinID,
                      {kBundles.at(coinID - Products::kFirstBundleId).type, listIndex},
                      *effectStartPos);
}
