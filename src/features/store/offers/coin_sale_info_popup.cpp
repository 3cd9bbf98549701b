/*
 * Announces a coin sale with a banner from the server and leads on to the coin shop. ShowPopup
 * opens at once if the banner is in memory; otherwise it starts a download and a timer, and
 * EndDownload opens the dialog for whichever finishes first. While it is open, OnFrame shows the
 * time left and closes it when the sale ends.
 */
#include "features/store/offers/coin_sale_info_popup.h"

#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "engine/timer.h"
#include "features/store/shop_widgets.h"
#include "net/network_manager.h"
#include "net/picture_fetcher.h"

namespace {

constexpr float kDownloadSeconds = 5;
constexpr int kBannerWidth = 560;

}  // namespace

void CoinSaleInfoPopup::Build() {
  const Widget rate = Stack(Icon("store/burst", 170),
                            Outlined({}, 48).MaxWidth(130).Named("Rate").As(SaleRateText));
  Panel("Popup_Title_CoinSale", Hue::Orange,
        Column(Space(16),
               Stack(Icon("store/coins_6").Size(kBannerWidth, 320).As(MainImage),
                     rate.Rotated(-10).At(Anchor::kTopRight, {-40, -30})),
               Paragraph("Popup_Description_CoinSale"),
               Counter("icons/clock", 300).Named("Time").As(timeText),
               Button("Button_ToTheShop", Hue::Green, &CoinSaleInfoPopup::Close)));
}

void CoinSaleInfoPopup::ShowPopup() {
  // A second call during the download would start another timer and another fetch.
  if (isTween || isGetImage) return;
  if (Globals().receiveSaleImage) return void(Open());
  isGetImage = true;
  // Holds the queue while the banner is on its way.
  POPUP_DEFINE::POPUP_STATE() = popupID;
  download = ServerWait::BehindDialogs();
  patience = AfterRealTime(this, kDownloadSeconds, &CoinSaleInfoPopup::EndDownload);
  const auto arrived = [this](std::shared_ptr<const Picture> banner) {
    if (banner) Globals().receiveSaleImage = std::move(banner);
    EndDownload();
  };
  FetchPicture(NetworkManager::coinSaleInfo().cont_imgsrc, kBannerWidth, {this, arrived});
}

void CoinSaleInfoPopup::EndDownload() {
  // Timer and picture both end up here, and only the first gets past. A banner that comes later is
  // still stored, ready for the next opening.
  if (!std::exchange(isGetImage, false)) return;
  patience.Cancel();
  Open();
  download.End();
}

void CoinSaleInfoPopup::InitPopup() {
  // May be empty if the download failed or took longer than five seconds.
  MainImage->picture = Globals().receiveSaleImage;
  SaleRateText->text = NetworkManager::coinSaleInfo().content_value + "%";
}

void CoinSaleInfoPopup::OnFrame() {
  if (!IsOpen()) return;
  const int seconds = NetworkManager::coinSaleInfo().remain_time;
  timeText->text = GameUtils::SecToHoursOrDays(std::max(seconds, 0));
  // Does not go through Close, which would send the player to the coin shop after the sale is
  // over.
  if (seconds < 1) Close_Only();
}

void CoinSaleInfoPopup::Close() {
  if (!CloseThen({})) return;
  Globals().CoinShopLocation = 0;
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_COINSHOP);
}
