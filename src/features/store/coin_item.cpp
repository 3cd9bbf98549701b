/*
 * Lays out one row of a coin shop and starts its purchase. The two Make overloads differ only in
 * how they show the amount and the bonus; both hand over to Lay, which builds the card and
 * attaches the CoinItem component to its node. The component keeps the kind, the id and the
 * listing, which the price button later passes to Checkout::BuyListed.
 */
#include "features/store/coin_item.h"

#include "core/game_utils.h"
#include "core/records/shop_records.h"
#include "features/store/products.h"
#include "features/store/shop_widgets.h"

namespace {

Widget Coins(int coins) {
  return Heading(Verbatim(GameUtils::GetCurrencyNumberString(coins))).Named("Coins");
}

Widget Bonus(std::string text) {
  return Tag(Verbatim(std::move(text)), Hue::Pink).Named("Bonus").Scaled(0.9f);
}

}  // namespace

Widget CoinItem::Make(const CoinList_Json& pack, const Checkout::Listing& listing, Badge badge) {
  // A plain pack shows its bonus as a percentage, and a rate of 0 or less hides the tag.
  const Widget bonus = Bonus(fmt::format("+{}%", pack.sale_rate)).Hidden(pack.sale_rate <= 0);
  return Lay(Checkout::Kind::Coins, pack.cid, listing, badge, Row(Coins(pack.coin), bonus));
}

Widget CoinItem::Make(const CoinSaleList_Json& pack, const Checkout::Listing& listing,
                      Badge badge) {
  // A sale pack shows the difference in coins: 1200 instead of 1000 gives a crossed-out 1000 and
  // "+200". Equal amounts hide both.
  const bool hasBonus = pack.coin != pack.ori_coin;
  const Widget origin =
      CrossedOut(Caption(Verbatim(GameUtils::GetCurrencyNumberString(pack.ori_coin))));
  const Widget amount =
      Row(Column(origin.Named("Origin").Hidden(!hasBonus), Coins(pack.coin)).Gap(-6).Stretch(false),
          Bonus(fmt::format("+{}", pack.coin - pack.ori_coin)).Hidden(!hasBonus));
  return Lay(Checkout::Kind::SaleCoins, pack.cid, listing, badge, amount);
}

Widget CoinItem::BadgeTag(Badge badge) {
  // Badge::None also takes the second text and colour, but the tag is then hidden.
  const bool isPopular = badge == Badge::Popular;
  return Tag(isPopular ? "Shop_Tag_Popular" : "Shop_Tag_BestValue",
             isPopular ? Hue::Red : Hue::Purple)
      .Named("Badge")
      .Scaled(0.8f)
      .Rotated(4)
      .Inside(Anchor::kTopLeft, {-14, 16})
      .Hidden(badge == Badge::None);
}

Widget CoinItem::Lay(Checkout::Kind kind, int cid, const Checkout::Listing& listing, Badge badge,
                     const Widget& amount) {
  const Widget pile = Icon(fmt::format("store/coins_{}", cid), 96);
  const std::string product = Products::CoinPack(cid, kind == Checkout::Kind::SaleCoins);
  const Widget content = Row(pile, amount.Gap(6).Stretch(false), Spring(),
                             PriceButton(product, &CoinItem::BuyCoinButton))
                             .Gap(8);
  const Widget card = badge == Badge::None ? Card(content) : Card(Hue::Yellow, content);
  card.Pad(14, 0, 16, 8).Named(fmt::format("Coins{}", cid)).With(BadgeTag(badge));
  // The component is created on the card's own node, and the pile is remembered as the place from
  // which the bought coins fly.
  card.GetNode().Add<CoinItem>(kind, cid, listing).effectStartPos = pile.GetNode();
  return card;
}

void CoinItem::BuyCoinButton() { Checkout::BuyListed(kind, coinID, listing, *effectStartPos); }
