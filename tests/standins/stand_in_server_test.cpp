/*
 * Drives a StandInServer in process, with no network between. Each test sends commands through
 * Ask, reads the JSON reply or the parsed start-up data, and in places reaches into the server's
 * World to prepare what a command will find. The fixture owns the folder, the clock and the server
 * built on both, so a test can put a new server on the same folder and see what was kept. SetUp
 * authenticates one device first, and commands go to its player unless they name another.
 */
#include "standins/server/stand_in_server.h"

#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "engine/clock.h"
#include "platform/http_client.h"
#include "standins/server/world.h"
#include "support/temporary_folder.h"
#include "ui/language_table.h"

namespace {

using testing::ElementsAre;

class StandIn : public testing::Test {
 protected:
  // Fills in the fixture's player only when the caller gives no br_uid, so a test can pass an
  // empty or made-up one. Taking the first reply with at(0) throws if there is none.
  Json Ask(const char* command, Json params = Json::object()) {
    if (!params.contains("br_uid")) params["br_uid"] = id;
    return server->Execute({{"cmd", command}, {"id", 0}, {"params", params}}).at(0);
  }

  // The explicit empty br_uid keeps Ask from adding `id`, so the server has only the device and
  // the token to go by.
  std::string Authenticate(const char* device, const char* token = "") {
    return Ask("check_auth", {{"br_uid", ""}, {"device_id", device}, {"access_token", token}})
        .at("result")
        .at("br_uid");
  }

  static Json Win(int level, int score, int crystal = 0) {
    return {{"gid", level}, {"score", score}, {"result", "success"}, {"crystal", crystal}};
  }

  UserGameDataContainer Init(int levelsOnDevice = 9999) {
    return FromJson<NewItems>(Ask("game_init_v2", {{"MAX_LEVEL", levelsOnDevice}})).result;
  }

  World& GetWorld() { return server->GetWorld(); }

  TemporaryFolder folder;
  DrivenClock clock;
  // Declared after the folder and the clock, which must exist before it and outlive it. It is
  // optional so that a test can emplace a new one; references taken from GetWorld() before that
  // are then dead.
  std::optional<StandInServer> server{std::in_place, folder.Path(), clock};
  std::string id;

  void SetUp() override { id = Authenticate("phone"); }
};

TEST_F(StandIn, KnowsAPlayerByDeviceOrBySocialAccount) {
  EXPECT_EQ(Authenticate("phone"), id);
  EXPECT_NE(Authenticate("tablet"), id);

  const int coins = Init().userInfo.coin;
  // The tablet has just been given a player of its own, but the token outranks the device and
  // leads it to the phone's player. Two sign-ins with the token add 30 coins, not 60, so linking
  // pays once.
  EXPECT_EQ(Authenticate("phone", "token"), id);
  EXPECT_EQ(Authenticate("tablet", "token"), id);
  EXPECT_EQ(Init().userInfo.coin, coins + 30);
}

TEST_F(StandIn, ResultsOnlyEverRaiseAndOutliveARestart) {
  // Copied, because the server that it comes from is replaced below while the scores are still
  // needed.
  const GameInfo_Json second = *GetWorld().FindLevel(2);
  Ask("game_end", Win(2, second.star_point_3));
  Ask("game_end", Win(2, second.star_point_3));
  Ask("game_end", Win(1, 0));
  Ask("game_end", Win(2, second.star_point_2));
  // Were this failure taken for a win, game_level would come out as 4 instead of 3.
  Ask("game_end", {{"gid", 3}, {"score", 1'000'000}, {"result", "fail"}});

  server.emplace(folder.Path(), clock);
  clock.Advance(60);
  const auto data = Init();
  EXPECT_EQ(data.userInfo.game_level, 3);
  // Level 1 was won with one star and level 2 with three, which makes 4. Neither the repeated win
  // nor the later one with a lower score changes that.
  EXPECT_EQ(data.userInfo.star_point, 4);
  EXPECT_EQ(data.userInfo.gold_star_point, 1);
  EXPECT_THAT(data.starPointList, ElementsAre(1, 3));
  EXPECT_EQ(Ask("game_level_rank", {{"gid", 2}})["result"]["ranking"][0]["best_score"],
            std::to_string(second.star_point_3));

  // The same score again, now with a crystal, lifts the entry for level 2 from 3 to 4.
  Ask("game_end", Win(2, second.star_point_3, 1));
  EXPECT_THAT(Init().starPointList, ElementsAre(1, 4));
  Ask("user_reset");
  EXPECT_EQ(Init().userInfo.game_level, 1);
  EXPECT_THAT(Init().starPointList, testing::IsEmpty());
}

TEST_F(StandIn, APurchaseIsChargedOnceAndOnlyWhenItCanBePaid) {
  const ItemList_Json gun = *GetWorld().Catalogue().FindCatalogueItem(ItemId::kPunchGun);
  const Json purchase = {{"iid", gun.iid}, {"bundle_id", 2}, {"hash", "once"}};
  UserInfo_Jons before = Init().userInfo;
  // One coin short is the nearest case that must be refused. The refusal must not use up the hash
  // either, because the same purchase has to succeed further down.
  before.coin = gun.bundle_2_price - 1;
  GetWorld().SavePlayer(before);
  EXPECT_EQ(Ask("item_buy", purchase)["success"], false);

  // Enough for two, so that only the repeated hash can stop the second purchase. One price is left
  // over, and the items go up by one bundle.
  before.coin = 2 * gun.bundle_2_price;
  GetWorld().SavePlayer(before);
  EXPECT_EQ(Ask("item_buy", purchase)["result_code"], "1");
  EXPECT_EQ(Ask("item_buy", purchase)["result_code"], "0");
  EXPECT_EQ(Ask("user_info")["result"]["coin"], std::to_string(gun.bundle_2_price));
  EXPECT_EQ(Init().userInfo.ItemCount(gun.iid), before.ItemCount(gun.iid) + gun.bundle_2_cnt);
}

TEST_F(StandIn, OneBadEntryDoesNotHoldUpAQueue) {
  // Good wins stand on both sides of the bad entries. Reaching level 3 proves that the win on
  // level 2, the last in the queue, was still handled.
  const Json queue = {{"game_start", nullptr},
                      {"game_end", {Win(1, 0), "rubbish", Win(-5, 0), Win(2, 0)}}};
  EXPECT_EQ(Ask("game_offline_sync", queue)["success"], true);
  EXPECT_EQ(Init().userInfo.game_level, 3);
}

TEST_F(StandIn, NoPlayersIdReachesTheSharedRecords) {
  // Acts as a player whose id is "devices" and wipes that player. The phone must still lead to its
  // own player, so a reset must not touch the records that tie devices to players.
  Ask("check_auth", {{"br_uid", "devices"}});
  Ask("user_reset", {{"br_uid", "devices"}});
  EXPECT_EQ(Authenticate("phone"), id);
}

TEST_F(StandIn, AnOlderFileKeepsItsSharedRecords) {
  // Gives the file the older form by moving the shared rows in with the others and dropping their
  // table. The server that opens it next has to find them there.
  GetWorld().database.Run("INSERT INTO records SELECT * FROM shared");
  GetWorld().database.Run("DROP TABLE shared");
  server.emplace(folder.Path(), clock);
  EXPECT_EQ(Authenticate("phone"), id);
}

TEST_F(StandIn, TheLastWinLeadsPastTheLastLevel) {
  Ask("game_end", Win(GetWorld().LevelCount(), 0));
  EXPECT_EQ(Init().userInfo.game_level, GetWorld().LevelCount() + 1);
}

TEST_F(StandIn, OnlyTheVideosThatTheGameCountsRunOut) {
  // The clock stands still throughout, so no allowance can be renewed between views. The sixth
  // life_view_ad is refused, while game_fail_view_ad still succeeds.
  for (int view = 1; view <= 6; ++view) {
    EXPECT_EQ(Ask("game_fail_view_ad")["success"], true);
    EXPECT_EQ(Ask("life_view_ad")["success"], view <= 5);
  }
}

TEST_F(StandIn, SendsTheLevelsThatADeviceLacks) {
  const int count = GetWorld().LevelCount();
  EXPECT_THAT(Init(count).newLevelsInfo.game, testing::IsEmpty());
  EXPECT_THAT(Init(count - 1).newLevelsInfo.game,
              ElementsAre(testing::Field(&GameInfo_Json::gid, count)));
}

TEST_F(StandIn, NonsenseIsRefusedInTheUsualForm) {
  for (const char* message :
       {"", "<html>", "7", R"({"cmd":"fly","params":{}})", R"({"cmd":5,"id":"x","params":[]})",
        R"([{"cmd":"user_info","params":{"br_uid":"nobody"}}])"}) {
    // Goes in through Answer and not Ask, so that decoding the form and parsing the text are
    // tested too.
    const Json reply = Json::parse(
        server->Answer("/fennelwick/api.php", EncodeForm({{"commands", message}})).body);
    ASSERT_EQ(reply.size(), 1u) << message;
    EXPECT_EQ(reply[0]["success"], false) << message;
  }
  const Json hostile = {{"gid", 2147483647}, {"iid", {1}},      {"score", "many"}, {"result", 3},
                        {"hash", "h"},       {"bundle_id", -1}, {"MAX_LEVEL", -1}};
  // Walks the handlers that are registered, so a new command is covered without a change here. Ask
  // throws on an empty reply, so each command must also answer something.
  for (const auto& [name, handler] : GetWorld().commands.handlers) {
    EXPECT_NO_THROW(Ask(name.c_str(), hostile)) << name;
    EXPECT_NO_THROW(Ask(name.c_str())) << name;
  }
}

TEST_F(StandIn, ServesTheTextsOfEveryLanguageThatItAnnounces) {
  EXPECT_GT(Ask("check_language")["lang"]["lang_en_ver"], 0);
  const auto served = ParseLanguageTable(server->Answer("/language/real/en.txt", "").body);
  ASSERT_TRUE(served);
  for (const auto& [key, text] : ReadBuiltInTable("en")) {
    // A key that was not served makes at() throw, which fails the test as well.
    if (text.find('"') == std::string::npos) EXPECT_EQ(served->at(key), text);
  }
  EXPECT_EQ(server->Answer("/language/real/../../../play", "").status, 404);
}

}  // namespace
