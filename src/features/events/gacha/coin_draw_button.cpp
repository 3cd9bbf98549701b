/*
 * Offers a coin draw through either a priced button or a free one, with the same handler behind
 * both. Make builds the two along with the sale tag and the struck-out usual price, and Refresh
 * chooses what is visible from the gacha state. Call Refresh whenever that state changes, as
 * nothing here listens for it.
 */
#include "features/events/gacha/coin_draw_button.h"

#include "core/game_global_data.h"
#include "features/events/gacha/gacha_state.h"

Widget CoinDrawButton::Make(const Handler<>& onTap) {
  const Widget widget = Stack().Named("CoinDraw");
  // Switched on once it is whole.
  auto& view = widget.Hidden().GetNode().Add<CoinDrawButton>();
  // A thin tilted bar, laid over the usual price to cross it out.
  const Widget strike = Widget("Strike").Size(50, 5).Tint(BodyOf(Hue::Red)).Rotated(16);
  const Widget price = Row(Icon("icons/coin", 54),
                           Stack(ButtonLabel({}, Hue::Blue).FontSize(30).As(view.usualPriceText),
                                 strike.At(Anchor::kCenter))
                               .As(view.usualPrice),
                           ButtonLabel({}, Hue::Blue).Named("Price").As(view.priceText))
                           .Gap(10);
  return widget
      .With(Button(price, Hue::Blue, onTap)
                .Named("Paid")
                .MinSize(0, 0)
                .Width(256)
                .As(view.paidButton),
            Button("Common_Free", Hue::Green, onTap).MinSize(0, 0).Width(256).As(view.freeButton),
            Tag({}).At(Anchor::kTop, {52, 4}).Rotated(-6).As(view.saleBlock).As(view.rateText))
      .Hidden(false);
}

int CoinDrawButton::Price() {
  // A sale takes precedence: a free draw that is due is not offered while the sale runs, and the
  // draw costs CoinPrice().
  return GachaState::IsFreeCoinDrawDue() && !GachaState::IsOnSale() ? 0 : GachaState::CoinPrice();
}

void CoinDrawButton::Refresh() {
  // The two conditions are opposites, so one of the two buttons is shown at any price.
  paidButton->SetActive(Price() > 0);
  freeButton->SetActive(Price() <= 0);
  saleBlock->SetActive(GachaState::IsOnSale());
  usualPrice->SetActive(GachaState::IsOnSale());
  priceText->text = std::to_string(Price());
  // Filled in even without a sale, when its parent is hidden.
  usualPriceText->text = std::to_string(Globals().coin_gacha_price);
  rateText->text = Tr("Gacha_Sale_Rate", Globals().from_free_to_coin_rate);
}
