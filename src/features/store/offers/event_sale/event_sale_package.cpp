/*
 * Builds a sale card from its package record and slot. Make picks the look and lays out picture,
 * goods and offer, and Offer chooses between a free button and a priced one. The price labels stay
 * blank until OnStart runs the price routine, which fills them through ShowPrices. The product ID
 * that Offer stores is what tells OnStart whether there is a price to show.
 */
#include "features/store/offers/event_sale/event_sale_package.h"

#include <array>

#include "core/game_utils.h"
#include "core/records/shop_records.h"
#include "features/store/in_app_manager.h"
#include "features/store/offers/offer_checkout.h"
#include "features/store/products.h"
#include "features/store/shop_widgets.h"

namespace {

constexpr float kButtonWidth = 176;
constexpr int kGoodsInARow = 4;

struct Look {
  const char* name;
  Hue hue;
  const char* picture;
};

constexpr Look kFree{"EventSaleFreePackage", Hue::Green, "icons/gift"};
constexpr Look kCoins{"EventSaleCoinPackage", Hue::Yellow, "store/coins_4"};
constexpr std::array kBundles{
    Look{"EventSaleBundlePackage", Hue::Blue, "store/bundle_giant"},
    Look{"EventSaleBundlePackage", Hue::Purple, "store/bundle_legendary"}};

Widget Goods(const PackageList_Json& package) {
  const std::vector<RewardSlot> slots = package.Contents();
  // At least one column, even for a package without goods, and at most four: six goods make a row
  // of four and a row of two.
  const int columns = std::clamp(static_cast<int>(slots.size()), 1, kGoodsInARow);
  // Two goods without coins are drawn at 92, the same two beside coins at 68, and four or more at
  // 54.
  const float size = package.coin == 0 && columns <= 2 ? 92 : columns < kGoodsInARow ? 68 : 54;
  const Widget coins =
      Row(Icon("icons/coin", 48),
          Heading(Verbatim(GameUtils::GetCurrencyNumberString(package.coin))).Named("Coins"));
  return Column(
             coins.Gap(4).Hidden(package.coin == 0),
             Grid(columns, PackageGoods(slots, size)).Gap(size / 7).Stretch(false).Named("Goods"))
      .Gap(2);
}

}  // namespace

Widget UIEventSalePackage::Make(const PackageList_Json& package, int slot, const Handler<>& onBuy) {
  const bool isBundle = slot > 0 && package.bundle_2_id != 0;
  // Slot 0 has the free look whatever it contains. Bundles in slots 1 and 2 take entries 0 and 1
  // of kBundles; a bundle in a higher slot would make at() throw.
  const Look& look = slot == 0 ? kFree : isBundle ? kBundles.at(slot - 1) : kCoins;
  const Widget content = Row().Gap(6);
  const Widget card = Card(look.hue, content).Named(look.name).Pad(10, 10, 14, 18).MinSize(0, 168);
  // The component has to exist before the content is built, because Offer writes the product, the
  // discount and the label references into it.
  auto& view = card.GetNode().Add<UIEventSalePackage>();
  view.isBundle = isBundle;
  content.With(Glittering(Icon(look.picture, 112).As(view.imgPackageIcon), 112, 2),
               Goods(package).Grow(), view.Offer(package, onBuy));
  return card.With(Tag(Verbatim(Tr("Shop_Discount", package.discountrate_tag)))
                       .Named("SaleTag")
                       .Scaled(0.85f)
                       .Rotated(4)
                       .Inside(Anchor::kTopLeft, {-12, 14})
                       .Hidden(package.discountrate_tag == 0));
}

Widget UIEventSalePackage::Offer(const PackageList_Json& package, const Handler<>& onBuy) {
  // A package without coins counts as free and leaves productID empty, so no price routine starts
  // for it.
  if (package.coin == 0) {
    return SmallButton("Common_Free", Hue::Green, onBuy).Named("Buy").Width(kButtonWidth);
  }
  productID = Products::SalePackage(package.pid);
  discount = package.discountrate_tag;
  return Column(
             CrossedOut(Caption().Lines(1).Named("OriginalPrice").As(txtOriginalPrice))
                 .As(goOriginalPrice),
             SmallButton({}, Hue::Green, onBuy).Named("Buy").Width(kButtonWidth).As(txtSalePrice))
      .Gap(2)
      .Stretch(false)
      .Width(kButtonWidth)
      .Hidden(productID.empty());
}

void UIEventSalePackage::OnStart() {
  if (!productID.empty()) StartRoutine(ShowingPrices({this, &UIEventSalePackage::ShowPrices}));
}

void UIEventSalePackage::ShowPrices() {
  const auto [original, sale] = OfferCheckout::PricesOf(productID, discount);
  // A bundle shows the store's own price text and no crossed-out price. For coins the original is
  // empty unless the discount lies between 1 and 99.
  goOriginalPrice->SetActive(!isBundle && !original.empty());
  txtOriginalPrice->text = original;
  txtSalePrice->text = isBundle ? InAppManager::Instance()->GetProductMoneyString(productID) : sale;
}
