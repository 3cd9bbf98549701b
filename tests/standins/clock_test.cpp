// A device whose clock was once a year ahead. Whatever was begun then must not stay shut for a
// year.
#include "engine/clock.h"

#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "core/records/user_records.h"
#include "features/leagues/league_tiers.h"
#include "standins/server/league_season.h"
#include "standins/server/stand_in_server.h"
#include "standins/server/world.h"
#include "support/temporary_folder.h"

namespace {

constexpr int kHour = 3600;
// 31,536,000 seconds, which still fits an int and can be negated for the jump back.
constexpr int kYear = 365 * 24 * kHour;

class WrongClock : public testing::Test {
 protected:
  WrongClock() {
    // The id is still empty in this first request; the reply supplies the one that Ask puts into
    // all later requests.
    id = Ask("check_auth", {{"device_id", "phone"}, {"access_token", "ada"}})["result"]["br_uid"];
    UserInfo_Jons player = server.GetWorld().LoadPlayer(id).value();
    player.game_level = 45;
    server.GetWorld().SavePlayer(player);
    server.GetWorld().Save(id, LeagueSeason::kRecord, LeagueSeason{.tier = Tier::kBronze});
  }

  // Takes the parameters by value, so adding the id does not touch the caller's object.
  Json Ask(const char* command, Json params = Json::object()) {
    params["br_uid"] = id;
    return server.Execute({{"cmd", command}, {"id", 0}, {"params", params}}).at(0);
  }
  // All that a player looks at and begins in one visit.
  void Visit() {
    Ask("game_init_v2", {{"MAX_LEVEL", 9999}});
    for (const char* command :
         {"league_check_reward", "league_check", "league_join", "quest_process", "get_gacha_info",
          "get_dulcie_happiness", "get_dormant_info", "message_get"}) {
      Ask(command);
    }
    Ask("set_gacha", {{"flag", 0}});
    Ask("set_claim_dormant");
    // Cancels the last quest on offer, which uses up some of the cancels that the test later
    // expects back.
    Ask("quest_cancel", {{"qid", Ask("quest_process")["questProcessInfo"].back()["qid"]}});
  }

  // The server is built from the folder and the clock, so both must be declared before it.
  TemporaryFolder folder;
  DrivenClock clock;
  StandInServer server{folder.Path(), clock};
  std::string id;
};

TEST_F(WrongClock, NothingStaysShutForLongerThanItsOwnWait) {
  Visit();
  // Visits a year ahead, then returns to the right time, so that everything begun on the second
  // visit has a start that lies in the future.
  for (const int jump : {kYear, -kYear}) {
    clock.unixStart += jump;
    Visit();
  }
  const std::int64_t now = server.GetWorld().Now();
  // Each limit is that feature's own full wait, counted from the corrected time.
  EXPECT_LE(Ask("league_check")["league_end_time"].get<std::int64_t>(), now + 48 * kHour);
  EXPECT_LE(Ask("get_gacha_info")["gacha_remain_time"], 8 * kHour);
  EXPECT_LE(Ask("get_dulcie_happiness")["happinessInfo"]["happinessRemainTime"], 20 * kHour);
  EXPECT_LE(Ask("get_dormant_info")["result"]["remain_time"], 24 * kHour);

  const auto letters = Ask("message_get")["result"].size();
  // The waits run out in turn: 8 hours for the gacha, 8 + 16 = 24 for the dormant reward and the
  // quest cancels, and 24 more to reach the 48 of the league.
  clock.Advance(8 * kHour);
  EXPECT_EQ(Ask("set_gacha", {{"flag", 0}})["success"], true);
  clock.Advance(16 * kHour);
  EXPECT_EQ(Ask("set_claim_dormant")["success"], true);
  EXPECT_EQ(Ask("quest_process")["questBasicInfo"]["quest_cancel_able_cnt"], 3);
  Ask("message_get");
  clock.Advance(24 * kHour);
  EXPECT_GT(Ask("message_get")["result"].size(), letters);
  EXPECT_TRUE(Ask("league_check_reward").contains("league_rank"));
  EXPECT_EQ(Ask("league_join")["result"], 1);
}

}  // namespace
