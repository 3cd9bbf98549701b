// The coin sale's notice, and the promotion of sibling games.
#include "features/ads/cross_promotion/cross_promotion_manager.h"
#include "lobby/lobby.h"
#include "offer_game.h"
#include "platform/configuration.h"
#include "support/server_world.h"

namespace {

std::string AddressOf(const char* drawing) { return ServerWorld().PictureAddress(drawing); }

// Each test begins on the map with a returning player of level 33, since the constructor has
// already booted the game.
class CoinSale : public OfferGame {
 protected:
  CoinSale() { ReturnToMap(StartAsReturningPlayer(game, {.level = 33}).Run(1)); }

  // Puts a sale with its banner into the server's catalogue, clears the flag of a notice already
  // shown and has the client ask for it. The wait is limited, so a notice that stays away does not
  // hang the test.
  void Announce(int seconds) {
    ServerCatalogue().coinSaleInfo = {.cont_imgsrc = AddressOf("offers/coin_sale"),
                                      .content_value = "50",
                                      .remain_time = seconds};
    Globals().isShowCoinSaleInfo = false;
    Client().CheckSaleData();
    game.Until([this] { return game.IsShown("CoinSaleInfoPopup/Main"); }, 7);
  }
};

TEST_F(CoinSale, CountsDownAndLeadsToTheShop) {
  // 100 hours are 4 days and 4 hours. The extra 30 seconds cover the time until the notice is
  // read, so the minutes still stand at 00.
  Announce(100 * 3600 + 30);
  EXPECT_TRUE(game.Run(1).TextOf("CoinSaleInfoPopup/Time").starts_with("4D 04:00:"));
  EXPECT_EQ(game.TextOf("CoinSaleInfoPopup/Rate"), "50%");
  EXPECT_TRUE(Globals().receiveSaleImage);
  game.Tap("Button_ToTheShop").UntilShown("PackageCoinShop/Main");
}

TEST_F(CoinSale, OpensWithoutItsBannerAndClosesWhenItEnds) {
  Wire().SetFault(ServerFault::Timeout, "/pictures/");
  // Eight seconds are enough for the notice to open without its picture and, with the 5 run below,
  // to see the sale end.
  Announce(8);
  EXPECT_FALSE(Globals().receiveSaleImage);
  game.Run(5);
  EXPECT_FALSE(Id::IsDisplayed() || Client().isNetWorking);
  EXPECT_TRUE(game.CanTap("Settings"));
}

// Answers the list of banners with a text, and leaves the rest to the stand-in.
struct ListService : HttpClient {
  void Send(HttpRequest request, Callback<const HttpResponse&> onDone) override {
    if (request.url.find("list.php") == std::string::npos) return Wire().Send(request, onDone);
    onDone(HttpResponse::Answered(200, list));
  }
  void Poll() override { Wire().Poll(); }

  std::string list;
};

class CrossPromotion : public OfferGame {
 protected:
  static CrossPromotionManager& Promotion() { return *CrossPromotionManager::Instance(); }

  // The host has to be set before the game boots, because without it the button stays hidden.
  // Recording keeps the requests for the test that reads the log.
  void Start(int level) {
    Service<Configuration>().crossPromotionHost = StandInHttpClient::kHost;
    Wire().isRecording = true;
    ReturnToMap(StartAsReturningPlayer(game, {.level = level}).Run(1));
  }
  // An empty stock of lives together with the flag makes closing the shop the moment at which the
  // studio's game may be offered.
  Game& LeaveLifeShopWithoutLives() {
    LifeManager::Instance()->life = 0;
    Globals().lifeshopBecauseNoLife = true;
    Id::Add(Id::POPUP_LIFESHOP);
    return game.Run(1).Tap("LifeShopPopup/Close").Run(2);
  }
};

TEST_F(CrossPromotion, IsHiddenUnlessConfigured) {
  ReturnToMap(StartAsReturningPlayer(game, {.level = 55}).Run(1));
  EXPECT_FALSE(game.IsShown("MoreGames"));
  // Even when the dialog is requested directly, it must not stay and block the map.
  Id::Add(Id::POPUP_STUDIO_CROSSPROMOTION);
  EXPECT_TRUE(game.Run(1).CanTap("Settings"));
}

TEST_F(CrossPromotion, TheBannerLogsItsImpressionAndItsHit) {
  Start(5);
  game.Tap("MoreGames").Run(1).Tap("CrossPromotionPopup/Button_GetGame");
  // After the visit to the store a further click opens no dialog. The expected lists below hold
  // one address, one impression and one hit, so a repeated report would fail.
  Lobby::Instance()->ClickCrossPromotion();
  EXPECT_TRUE(Id::IsEmpty());
  EXPECT_EQ(game.device->openedAddresses, Texts{Promotion().TargetAppUrl});
  Texts logged;
  for (const HttpRequest& request : Wire().recorded) {
    if (request.url.ends_with("/mobile_xpromo/log.php")) logged.push_back(request.body);
  }
  const auto line = [](const char* action) {
    return fmt::format("origin=QF&target=PPD&id=1&platform=android&action={}&device_key={}", action,
                       Player().br_uid);
  };
  EXPECT_EQ(logged, (Texts{line("impression"), line("hit")}));
}

TEST_F(CrossPromotion, OnlyAWholeBannerWithBothPicturesShows) {
  Start(5);
  // The cast gives access to the list of the very service the game now uses, so each case can
  // change the answer.
  ListService& service =
      dynamic_cast<ListService&>(Provide<HttpClient>(std::make_shared<ListService>()));
  const std::string good = AddressOf("offers/sibling_duck_icon");
  // The first banner is whole but for the picture under test, and the empty second one must not
  // spoil it.
  const auto xml = [&](const std::string& image) {
    return fmt::format(
        "<LIST><BANNER><store_url>https://store.example/a</store_url><icon_url>{}</icon_url>"
        "<image_url>{}</image_url></BANNER><BANNER/></LIST>",
        good, image);
  };
  // Unusable are a missing picture, an address that is no web address, an empty list and a banner
  // without a store_url. The usable case comes first, so the later ones also show that an old
  // banner does not linger. In the last text the doubled braces are fmt's escape for single ones.
  const struct {
    const char* format;
    std::string list;
    bool isUsable;
  } cases[] = {
      {"xml", xml(good), true},
      {"xml", xml(AddressOf("no/such")), false},
      {"xml", xml("file:///etc/passwd"), false},
      {"xml", "<LIST/>", false},
      {"json", "[]", false},
      {"json", fmt::format(R"([{{"icon_url": "{0}", "image_url": "{0}"}}])", good), false},
  };
  for (const auto& c : cases) {
    service.list = c.list;
    Promotion().callAppInfo("FWK", "all", "android", c.format);
    EXPECT_EQ(game.Load("Lobby").Run(0.5).IsShown("MoreGames"), c.isUsable) << c.list;
  }
}

TEST_F(CrossPromotion, TheStudiosGameFollowsTheLifeShopFromLevel50) {
  constexpr const char* kDialog = "AmbermothCrossPromotionPopup";
  Start(49);
  Id::Add(Id::POPUP_STUDIO_CROSSPROMOTION);
  EXPECT_TRUE(game.Run(1).CanTap("Settings"));

  // One level decides: at 49 the requested dialog gave way to the map, at 50 it follows the life
  // shop.
  ChangePlayer([](UserInfo_Jons& player) { player.game_level = 50; });
  BackOutTo(LeaveLifeShopWithoutLives(), kDialog).Tap("Button_GetGame");
  EXPECT_THAT(game.device->openedAddresses, testing::ElementsAre(testing::EndsWith("c=quillfest")));
  // Offline the same button leads to the connection notice instead of the store.
  game.GoOffline().Tap("Button_GetGame").UntilShown("ConnetionPopup/Main");
  EXPECT_EQ(ReportedValues("STUDIO_CROSS_PROMOITON_FWK", "STEP").size(), 3u);
}

}  // namespace
