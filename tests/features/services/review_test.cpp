// The request for a rating, and the help desk to which it and the settings lead.
#include "core/local_data_manager.h"
#include "features/events/event_game.h"
#include "platform/configuration.h"
#include "puzzle/level/game_play.h"
#include "support/play.h"

namespace {

using testing::ElementsAre;

constexpr const char* kStore =
    "https://store.invalid/store/apps/details?id=com.brindles.fennelwick";

class Review : public EventGame {
 protected:
  // Kept apart from WinLevel35, so a test can first see what happens with no help desk and then
  // add one.
  static void OfferHelpDesk() {
    Service<Configuration>().helpDeskHost = "https://help.invalid";
    Service<Configuration>().helpDeskFormId = "77";
  }

  // The store page is set before the game starts. The win at level 35 is then closed into the
  // lobby, where the tests wait for the request.
  void WinLevel35(const char* storePage) {
    Service<Configuration>().storePageUrl = storePage;
    Start({.level = 35});
    Globals().isRealServerCheat = true;
    GoOnTo(game, 35);
    WaitForRest(game);
    game.Tap("DEV").Step().Tap("3 stars").Run(3).Tap("LevelClearPopup/Close").UntilScene("Lobby");
  }
};

TEST_F(Review, AnyRatingLeadsToTheStoreAndEndsTheAsking) {
  WinLevel35(kStore);
  // The button to rate stays hidden until a star has been tapped.
  EXPECT_FALSE(UntilDialog(Id::POPUP_REVIEW).IsShown("ReviewPopup/Button_Rate"));
  // Tapping the second star also fills the first and leaves the third empty.
  game.Tap("Star2").Run(0.5);
  EXPECT_TRUE(game.IsShown("Star1/Filled") && !game.IsShown("Star3/Filled"));
  game.Tap("ReviewPopup/Button_Rate");
  UntilScreenIsFree();
  EXPECT_THAT(game.device->openedAddresses, ElementsAre(kStore));
  EXPECT_EQ(LocalDataManager::GetWriteReviewState(), GameConstant::REVIEW_STATE_WRITE_COMPLETE);
  EXPECT_EQ(Reported("REVIEW_POPUP_2_M"), 2);
}

TEST_F(Review, DecliningOffersTheHelpDeskIfThereIsOne) {
  WinLevel35(kStore);
  UntilDialog(Id::POPUP_REVIEW);
  // No star is tapped, so leaving the dialog counts as declining. Without a help desk the state
  // stays at not reviewed.
  UntilScreenIsFree();
  EXPECT_EQ(Reported("REVIEW_POPUP_2_M"), 2);
  EXPECT_EQ(LocalDataManager::GetWriteReviewState(), GameConstant::REVIEW_STATE_NOT_WRITE_REVIEW);

  OfferHelpDesk();
  Id::Add(Id::POPUP_REVIEW);
  UntilDialog(Id::POPUP_REVIEW_SORRY).Tap("Button_Sure");
  // The single opened address belongs to the help desk, as the store was never visited. The state
  // is now the same as after a rating.
  EXPECT_EQ(game.device->openedAddresses.size(), 1);
  EXPECT_EQ(LocalDataManager::GetWriteReviewState(), GameConstant::REVIEW_STATE_WRITE_COMPLETE);
}

TEST_F(Review, NobodyIsAskedWithoutAStorePage) {
  WinLevel35("");
  UntilScreenIsFree();
  EXPECT_EQ(Reported("REVIEW_POPUP_2_M"), 0);
}

TEST_F(Review, SupportAndFAQOpenTheFormWithThePlayersDetails) {
  OfferHelpDesk();
  Start({.level = 5});
  UntilScreenIsFree().Tap("Settings").Run(0.8).Tap("Button_Support");
  // The price and the grade change between the two taps, so the second address shows that the form
  // is built anew from the player at each tap.
  Player().pay_price = 199;
  Player().vip_grade = "3 &";
  game.Tap("Button_FAQ");
  const auto form = [](const char* grade) {
    return fmt::format(
        "https://help.invalid/hc/en-us/requests/new?br_uid={}&fb_uid=&vip_grade={}"
        "&platform=br-android&g_version=1.0.0&os_version=None&dvid=&login_type=Guest"
        "&ticket_form_id=77&game=Fennelwick",
        Player().br_uid, grade);
  };
  // Before the change the grade reads non-payer. Afterwards "3 &" becomes vip_3%20%26, with the
  // space and the ampersand escaped so that they cannot split the query.
  EXPECT_THAT(game.device->openedAddresses, ElementsAre(form("non-payer"), form("vip_3%20%26")));
}

}  // namespace
