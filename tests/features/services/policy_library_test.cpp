/*
 * Drives the age question and the policy notice with scripted web answers, and checks the table of
 * month lengths. Start queues the answers, adds one more manager to the same scene and runs it for
 * a second. The tests then read what was posted to log.php and how many runs have ended. Requests
 * and ends add up over the Starts of one test, so later expectations include the earlier runs.
 */
#include <gmock/gmock.h>

#include "engine/scene.h"
#include "features/services/policy/coppa_manager.h"
#include "features/services/policy/poilcy_manager.h"
#include "features/services/policy/policy_connector.h"
#include "support/game.h"
#include "support/scripted_web.h"
#include "support/test_log.h"
#include "ui/widgets/drop_down.h"

namespace {

using namespace LUMO_UTIL;

class PolicyLibrary : public testing::Test {
 protected:
  static constexpr const char* kHost = "https://policy.invalid";

  void Start(std::deque<std::string> answers, bool isReset = false) {
    web.bodies = std::move(answers);
    auto& manager = CurrentScene().root.AddChild("Policy").Add<PoilcyManager>();
    // The flag and the callback are set before any frame runs, so a run that ends at once is
    // counted too.
    manager.isReset = isReset;
    manager._endCallback.Add(WholeRun(), [this] { ++ends; });
    game.Run(1);
  }
  DropDown& List(const char* name) { return *game.Get(name).Get<DropDown>(); }
  // Joins the last character of each body posted to log.php, in the order of sending.
  std::string Statuses() const {
    std::string statuses;
    for (const HttpRequest& request : web.requests) {
      if (request.url.ends_with("log.php")) statuses += request.body.back();
    }
    return statuses;
  }

  Game game{{.configuration = {.policyHost = kHost}}};
  ScriptedWeb& web = ScriptedWeb::Install(kHost);
  int ends = 0;
};

TEST_F(PolicyLibrary, AsksForTheBirthdayAndThePolicyOnce) {
  Start({R"({"coppa": "1"})"});
  game.Tap("Button_Next").Tap("Year").Tap("DropDownList/2023");
  // The day is set before the month, so choosing month 2 of 2023, not a leap year, has to pull 30
  // down to 28.
  List("Day").SetValue(30);
  game.Tap("Month").Tap("DropDownList/2");
  EXPECT_EQ(game.TextOf("Day"), "28");
  game.Tap("Button_Next").Run(0.5).Tap("Button_PrivacyPolicy").Tap("Button_OK").Run(1);
  EXPECT_EQ(game.device->openedAddresses.at(0), "https://policy.invalid/coppa_pp.html");
  EXPECT_EQ(PolicyConnector::Instance()->COPPA_AgeType, PolicyConnector::COPPA_AGE_TYPE::LOW_AGE);
  EXPECT_EQ(Statuses(), "134");

  Start({R"({"coppa": "1"})"});
  EXPECT_EQ(ends, 2);
  Start({R"({"coppa": "1"})"}, true);
  EXPECT_TRUE(game.IsShown("Year"));
  EXPECT_EQ(Statuses(), "13441");
}

TEST_F(PolicyLibrary, EndsAtOnceUnlessTheNoticeIsDue) {
  Start({R"({"coppa": "0"})"});
  Start({"<html>"});
  Start({});
  EXPECT_EQ(ends, 3);
  EXPECT_EQ(Statuses(), "");
  EXPECT_THAT(TestLog().TakeErrors(), testing::ElementsAre(testing::HasSubstr("WWW Faild")));
}

TEST_F(PolicyLibrary, KnowsTheLengthsOfTheMonths) {
  // Year 0 stands for a year not yet chosen and gives February 28 days; month 0 gives 30. 1900 is
  // divisible by 100 but not by 400, so it has 28, while 2000 has 29.
  constexpr std::array<int, 3> kCases[] = {{2, 2000, 29}, {2, 1900, 28}, {2, 0, 28}, {0, 0, 30},
                                           {7, 0, 31},    {8, 0, 31},    {9, 0, 30}, {12, 0, 31}};
  for (const auto [month, year, days] : kCases) {
    EXPECT_EQ(COPPAManager::DaysIn(month, year), days) << month << "/" << year;
  }
}

}  // namespace
