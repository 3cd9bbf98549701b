#include <gmock/gmock.h>

#include "core/local_data_manager.h"
#include "features/ads/ad_manager.h"
#include "features/services/consent/coppa_popup2.h"
#include "features/services/consent/google_family_policy_manager.h"
#include "features/services/consent/popup_brindles_gdpr.h"
#include "features/services/coppa_gdpr_checker.h"
#include "features/services/policy/coppa_manager.h"
#include "platform/settings_store.h"
#include "standins/server/call.h"
#include "standins/server/stand_in_http_client.h"
#include "standins/server/stand_in_server.h"
#include "support/game.h"
#include "support/quiet_lobby.h"
#include "support/server_world.h"

namespace {

using AgeGate = GoogleFamilyPolicyManager;

constexpr const char* kConsentForm = "GDPR_Popup/Accept";
constexpr const char* kBirthdayForm = "CoppaPopup2/Years";

// Boots an adult in that country, with that answer to get_gdpr, until the title has settled.
void BootIn(Game& game, const char* country, const std::string& rules) {
  // With an age already saved, the boot skips the question that the last test answers by typing.
  AgeGate::SaveAge(30);
  Service<StandInServer>().countryCode = country;
  ServerWorld().Save("test", "rules", rules);
  // Reads the rules from the server's world when the request arrives, so it needs no reference to
  // the argument. They are merged into the prepared answer, and fields they don't name stay as
  // they were.
  ServerWorld().commands.handlers["get_gdpr"] = [](Call& call) {
    call.answer.update(*ParseJson(call.world.Load<std::string>("test", "rules")));
  };
  game.Boot().Run(1.5);
}

// Drags from the wheel's middle by 72 units per row, the sign giving the direction: -2 makes a
// drag of -144.
void TurnWheel(Game& game, const char* wheel, int rows) {
  const Vec2 middle = game.Get(wheel).ScreenRect().Center();
  game.Drag(middle, middle + Vec2{0, 72.f * static_cast<float>(rows)}, 90).Run(2);
}

TEST(Consent, DependsOnTheCountryAndTheServersRule) {
  // Asked shows the form and keeps Play away. Implied stores consent without a form, and Untouched
  // does neither.
  enum Result { Asked, Implied, Untouched };
  // Policy 2 asks in DE, is taken as consent in the US and does nothing when the country is empty.
  const struct {
    const char* country;
    const char* rules;
    bool hasAccount;
    Result result;
  } cases[] = {
      {"DE", R"({"gdpr_policy":2})", true, Asked},
      {"UK", R"({"gdpr_policy":1})", false, Asked},
      {"DE", R"({"gdpr_policy":1})", true, Untouched},
      {"DE", R"({"gdpr_policy":3})", false, Untouched},
      {"DE", R"({"gdpr_policy":0})", true, Asked},
      {"DE", R"({"gdpr_brindles":{"status":0}})", false, Untouched},
      {"DE", R"({"gdpr_brindles":{"status":1}})", true, Untouched},
      {"US", R"({"gdpr_policy":2})", false, Implied},
      {"", R"({"gdpr_policy":2})", false, Untouched},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(fmt::format("{} {}", test.country, test.rules));
    Game game;
    // Has to come before the boot, which must already find the account.
    if (test.hasAccount) LocalDataManager::SetBRUID("42");
    BootIn(game, test.country, test.rules);
    EXPECT_EQ(game.IsShown(kConsentForm), test.result == Asked);
    EXPECT_EQ(game.IsShown("Button_Play"), test.result != Asked);
    EXPECT_EQ(CoppaGDPRChecker::CheckAcceptPP_Local(), test.result == Implied);
  }
}

TEST(Consent, IsAskedOnlyForAPolicyThatCanBeRead) {
  for (const std::string host : {"", "https://policy.example"}) {
    Game game({.configuration = {.policyHost = host}});
    AgeGate::SaveAge(30);
    Service<StandInServer>().countryCode = "DE";
    game.Boot().Run(1.5);
    ASSERT_EQ(game.IsShown(kConsentForm), !host.empty());
    EXPECT_EQ(game.CanTap("Button_Play"), host.empty());
    // Leaving the form out for want of a policy must not count as consent.
    EXPECT_FALSE(CoppaGDPRChecker::CheckAcceptPP_Local());
    if (host.empty()) continue;
    game.Tap("GDPR_Popup/Button_PrivacyPolicy");
    EXPECT_THAT(game.device->openedAddresses, testing::ElementsAre(testing::StartsWith(host)));
  }
}

TEST(Consent, NeedsTheTickAndReachesTheServer) {
  Game game;
  BootIn(game, "FR", R"({"gdpr_brindles":{"status":2,"text_1":"Bonjour"}})");
  // Two taps set the tick and clear it again, so OK finds none. Neither it nor the back key may
  // then pass for consent.
  game.Tap(kConsentForm).Tap(kConsentForm).Tap("Button_OK").PressBack().Run(1);
  EXPECT_FALSE(CoppaGDPRChecker::CheckAcceptPP_Local());

  game.Tap("Accept/Toggle").Tap("Button_OK").Run(1).Tap("Button_Play").UntilScene("GamePlay");
  EXPECT_EQ(ServerWorld().Load<int>(LocalDataManager::GetBRUID(), "consent"), 1);
}

TEST(Consent, TheStandAloneDialogOutlivesTheScene) {
  Game game;
  Service<StandInServer>().countryCode = "AT";
  PopupBrindlesGDPR::Instance();
  game.Run(1)
      .Load("Boot")
      .Tap("PopupBrindlesGDPR/Accept")
      .Tap("PopupBrindlesGDPR/Button_OK")
      .Run(1);
  EXPECT_TRUE(CoppaGDPRChecker::CheckAcceptPP_Local());
  // Existing is asked because Instance would create the dialog anew, as it does above.
  EXPECT_FALSE(PopupBrindlesGDPR::Existing());
}

TEST(Birthday, IsChosenOnTheWheelsAndThenConsentFollows) {
  Game game;
  BootIn(game, "FR", R"({"gdpr_policy":2,"coppa_policy":1})");
  TurnWheel(game, "Months", -2);
  game.Tap("Button_OK").Run(1);
  ASSERT_TRUE(game.IsShown(kBirthdayForm));
  // Seventy rows run the wheel to its end, where the current year stands.
  TurnWheel(game, "Years", 70);
  game.Tap("Button_OK").Run(1);
  EXPECT_EQ(Service<SettingsStore>().GetInt("COPPA_MONTH"), 11);
  EXPECT_EQ(Service<SettingsStore>().GetInt("COPPA_YEAR"), LocalNow().year);
  EXPECT_TRUE(game.CanTap(kConsentForm));
}

TEST(Birthday, ComesFromTheServerOrIsPutOff) {
  // Birth in month 7 gives 8 years and in month 6 gives 9, so the age goes by month and not by
  // year alone. Month 13 and a text that is no date give age 0 and leave the question owed,
  // without blocking Play.
  const struct {
    const char* rules;
    int age;
    bool isOwed;
  } cases[] = {
      {R"({"coppa_policy":1,"coppa_birth":"2017,7"})", 8, false},
      {R"({"coppa_policy":1,"coppa_birth":"2017,6"})", 9, false},
      {R"({"coppa_policy":2,"coppa_birth":"2017,13"})", 0, true},
      {R"({"coppa_policy":2,"coppa_birth":"soon"})", 0, true},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.rules);
    Game game;
    BootIn(game, "US", test.rules);
    EXPECT_TRUE(game.CanTap("Button_Play"));
    EXPECT_EQ(CoppaGDPRChecker::Instance()->UserAge(), test.age);
    EXPECT_EQ(CoppaGDPRChecker::Instance()->NeedToAgreeCoppaPolicy(), test.isOwed);
  }
}

TEST(Birthday, ThatWasPutOffIsAskedBeforeTheFirstVideo) {
  Game game;
  BootIn(game, "US", R"({"coppa_policy":2})");
  // The video is requested once. It waits behind the wheels and starts by itself after OK.
  AdManager::Instance()->ShowAd();
  game.Run(1);
  EXPECT_FALSE(game.IsShown("AdCard"));
  TurnWheel(game, "Months", -2);
  TurnWheel(game, "Years", 70);
  game.Tap("Button_OK").Run(1);
  EXPECT_TRUE(game.IsShown("AdCard"));
}

TEST(Birthday, HoldsTheQueueAndIgnoresTheBackKey) {
  const std::pair<const char*, void (*)()> questions[] = {
      {kBirthdayForm, [] { CoppaPopup2::Instance()->ShowPopup({}); }},
      {"Year", [] { LUMO_UTIL::COPPAManager::Instance()->Init(false, {}, {}); }}};
  for (const auto& [question, ask] : questions) {
    SCOPED_TRACE(question);
    Game game;
    OpenQuietLobby(game, 5);
    ask();
    // Queues a dialog that must wait behind the question. The back key in turn may not bring up
    // the quit dialog.
    POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_FULLLIFE);
    game.Run(1).PressBack().Run(1);
    EXPECT_TRUE(game.IsShown(question));
    EXPECT_FALSE(game.IsShown("LifeFullPopup/Main") || game.IsShown("QuitPopup/Main"));
  }
}

TEST(FamilyPolicy, AChildCannotSignInAndGrowsUpByTheYear) {
  Game game;
  EXPECT_EQ(AgeGate::GetSavedAgeGrade(), Enum_AgeGrade::None);
  game.Boot().Run(1.5).Type("9").Tap("Erase").Type("12").Step(2).Tap("Button_OK").Run(1);
  game.Tap("Title_Button_SignIn");
  EXPECT_TRUE(game.CanTap("Button_Play"));

  // After 364 days the 12-year-old is still Unter13, and one more day completes the year. At 13
  // the grade is Teen, yet IsOver13Age stays false.
  game.Restart(364 * 24);
  EXPECT_EQ(AgeGate::GetSavedAgeGrade(), Enum_AgeGrade::Unter13);
  game.Restart(24);
  EXPECT_EQ(AgeGate::GetSavedAgeGrade(), Enum_AgeGrade::Teen);
  EXPECT_FALSE(AgeGate::IsOver13Age());

  // A date that can't be read falls back to Unter13, although the grade was Teen just before.
  Service<SettingsStore>().SetString(AgeGate::GFPRegDataKey, "last week");
  EXPECT_EQ(AgeGate::GetSavedAgeGrade(), Enum_AgeGrade::Unter13);
}

}  // namespace
