#include "standins/server/friends.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <set>

#include "engine/clock.h"
#include "standins/server/computer_players.h"
#include "standins/server/inbox.h"
#include "standins/server/stand_in_server.h"
#include "standins/server/world.h"
#include "support/temporary_folder.h"

namespace {

constexpr int kHour = 3600;
constexpr int kGift = 1, kRequest = 2;

// Has the shape of one entry in the stored inbox, so that a test can write such a record itself.
struct Letter {
  MessageInfo_Json message;
  RECORD_FIELDS(message)
};

class StandInFriends : public testing::Test {
 protected:
  Json Ask(const UserInfo_Jons& player, const char* command, Json params = Json::object()) {
    params["br_uid"] = player.br_uid;
    return server.Execute({{"cmd", command}, {"id", 0}, {"params", params}}).at(0);
  }
  // Returns a copy of the account as it is at sign-in. Later changes on the server do not show in
  // it, which lets tests compare before and after.
  UserInfo_Jons Join(const char* device, const char* token) {
    const Json reply =
        Ask({.br_uid = ""}, "check_auth", {{"device_id", device}, {"access_token", token}});
    return world.LoadPlayer(reply["result"]["br_uid"]).value();
  }
  // Letters are addressed by fb_uid, not br_uid, and the list of receivers travels as JSON text
  // inside a string.
  void Send(const UserInfo_Jons& from, const UserInfo_Jons& to, int form) {
    const Json answer = {{"to", Json::array({to.fb_uid})}};
    Ask(from, "message_send",
        {{"recvURL", answer.dump()}, {"message_type", 1}, {"message_form", form}});
  }
  Json Inbox(const UserInfo_Jons& player) { return Ask(player, "message_get")["result"]; }
  // Looks in ada's inbox, so calling it counts as a visit of hers.
  auto Requests() {
    const Json inbox = Inbox(ada);
    return std::ranges::count_if(inbox,
                                 [](const Json& m) { return m["message_form"] == kRequest; });
  }

  TemporaryFolder folder;
  DrivenClock clock;
  // Needs the folder and the clock above it, while the world and both accounts below need the
  // server, so this order must stay.
  StandInServer server{folder.Path(), clock};
  World& world = server.GetWorld();
  UserInfo_Jons ada = Join("phone", "ada");
  UserInfo_Jons ben = Join("tablet", "ben");
};

TEST_F(StandInFriends, ComputerPlayersAreMarkedAndOnlyEverAdvance) {
  const std::int64_t start = world.Now(), end = start + 48 * kHour;
  std::set<std::string> names;
  std::map<std::string, std::pair<int, int>> reached;
  // Runs 12 hours past the end of the 48-hour season, where medals must still neither fall nor
  // pass 200.
  for (int hours = 0; hours <= 60; hours += 6, clock.Advance(6 * kHour)) {
    for (const ComputerPlayer& player : ComputerPlayers(world)) {
      names.insert(player.name);
      auto& [level, medals] = reached[player.id];
      // The exchange stores the new level and returns the one from six hours before; a player seen
      // for the first time is compared with 0.
      EXPECT_GE(player.Level(world), std::exchange(level, player.Level(world)));
      const int before = std::exchange(medals, player.Medals(world, start, end, 200));
      EXPECT_TRUE(medals >= before && medals <= 200 && level <= world.LevelCount());
    }
  }
  EXPECT_THAT(names,
              testing::AllOf(testing::SizeIs(60), testing::Each(testing::EndsWith(" (bot)"))));
}

TEST_F(StandInFriends, LeadThePlayerAlongAndStopOneByOneBeforeTheEndOfTheMap) {
  Ask(ada, "game_init_v2", {{"MAX_LEVEL", 9999}});
  for (int level = 1; level <= world.LevelCount(); ++level) {
    // With 100 levels, 8 friends are ranked up to level 93, then 7 at level 94 and so on down to 1
    // at level 100.
    const int stillGoing = std::min(8, world.LevelCount() - level + 1);
    EXPECT_EQ(Ask(ada, "game_level_rank", {{"gid", level}})["result"]["ranking"].size(), stillGoing)
        << "level " << level;
    Ask(ada, "game_end", {{"gid", level}, {"score", 900}, {"result", "success"}});
  }
  std::set<int> places;
  for (const UserInfo_Jons& other : FriendsOf(world, ada)) {
    // Ben is a real account and does not move with ada, so his place would spoil the count.
    if (other.br_uid != ben.br_uid) places.insert(other.game_level);
  }
  EXPECT_EQ(places.size(), 8);
  EXPECT_EQ(*places.rbegin(), world.LevelCount());
}

TEST_F(StandInFriends, AccountsGoByTheirNamesAndHavePicturesOfTheirOwn) {
  EXPECT_NE(ada.user_pic, ben.user_pic);
  EXPECT_NE(ada.user_pic, 0);
  // The part before the colon identifies the account and the part after it is the name shown.
  const UserInfo_Jons zoe = Join("desk", "zoe:Zoe");
  EXPECT_EQ(zoe.fname, "Zoe");
  // As somebody who signed in before accounts had names of their own.
  const UserInfo_Jons renamed = Join("phone", "ada:Ada");
  EXPECT_EQ(renamed.br_uid, ada.br_uid);
  EXPECT_EQ(renamed.fname, "Ada");
  EXPECT_EQ(renamed.user_pic, ada.user_pic);
  EXPECT_EQ(renamed.coin, ada.coin);
  // Names are cut to 20 characters, and the blank one below must be replaced by something that can
  // be shown.
  EXPECT_EQ(Join("phone", ("ada:" + std::string(999, 'a')).c_str()).fname.size(), 20u);
  EXPECT_FALSE(Join("desk", "eve: ").fname.empty());
}

TEST_F(StandInFriends, GiftsCannotGoBackAndForthButARequestIsAlwaysAnswered) {
  // Otherwise letters from computer players would upset the exact counts below.
  world.hasComputerPlayers = false;
  for (int i = 0; i < 3; ++i) Send(ada, ben, kGift);
  // Reports success, yet adds no fourth gift: the inbox still holds just one.
  EXPECT_EQ(Ask(ada, "social_life", {{"to", ben.br_uid}})["success"], true);
  EXPECT_EQ(Inbox(ben).size(), 1);

  // Ada's gift gets through once more because it answers a request. The second request and the
  // second answer on the same day are both dropped, leaving 1 letter with ada and 2 with ben.
  for (int i = 0; i < 2; ++i) {
    Send(ben, ada, kRequest);
    Send(ada, ben, kGift);
  }
  EXPECT_EQ(Inbox(ada).size(), 1);
  EXPECT_EQ(Inbox(ben).size(), 2);

  const Json receipt = {{"mid", Inbox(ben)[0]["mid"]}};
  // A repeated receipt succeeds too, but takes away only one letter, 2 - 1 = 1.
  for (int i = 0; i < 2; ++i) EXPECT_EQ(Ask(ben, "message_receipt", receipt)["success"], true);
  EXPECT_EQ(Inbox(ben).size(), 1);
  clock.Advance(24 * kHour);
  Send(ben, ada, kRequest);
  EXPECT_EQ(Inbox(ada).size(), 2);
}

TEST_F(StandInFriends, AGuestIsNobodysFriend) {
  // An empty token makes a guest. All three finish level 1, yet the guest is ranked alone and ada
  // only with ben.
  const UserInfo_Jons guest = Join("laptop", "");
  world.hasComputerPlayers = false;
  for (const UserInfo_Jons& player : {guest, ada, ben}) {
    Ask(player, "game_end", {{"gid", 1}, {"score", 900}, {"result", "success"}});
    Ask(player, "game_init_v2", {{"MAX_LEVEL", 9999}});
  }
  const auto ranked = [this](const UserInfo_Jons& player) {
    return Ask(player, "game_level_rank", {{"gid", 1}})["result"]["ranking"].size();
  };
  EXPECT_EQ(ranked(guest), 1);
  EXPECT_EQ(ranked(ada), 2);
  EXPECT_EQ(Ask(ada, "social_life", {{"to", guest.br_uid}})["success"], false);
}

TEST_F(StandInFriends, OnceADayAComputerFriendGivesOrAsksUnprompted) {
  // 28 visits, six hours apart, cover seven days and bring seven letters. The fetch after the loop
  // falls on the eighth day and brings the eighth.
  for (int visit = 0; visit < 28; ++visit, clock.Advance(6 * kHour)) Inbox(ada);
  std::multiset<int> forms;
  for (const Json& message : Inbox(ada)) forms.insert(message["message_form"].get<int>());
  EXPECT_EQ(forms.size(), 8);
  EXPECT_TRUE(forms.contains(kGift) && forms.contains(kRequest));
}

TEST_F(StandInFriends, RequestsThatAreNeverAnsweredLeaveRoomForLives) {
  const UserInfo_Jons pip = ComputerPlayers(world)[0].Profile(world);
  const auto acceptLives = [this] {
    int lives = 0;
    // Walks through a fetched copy, so the receipts may remove letters on the server meanwhile.
    for (const Json& message : Inbox(ada)) {
      if (message["message_form"] != kGift) continue;
      Ask(ada, "message_receipt", {{"mid", message["mid"]}});
      ++lives;
    }
    return lives;
  };
  // As an older game has left it.
  world.Save(ada.br_uid, "inbox", std::vector<Letter>(100, {RequestFrom(pip)}));
  for (int day = 0; day < 60; ++day, clock.Advance(24 * kHour)) {
    acceptLives();
    // The hundred old requests must be thinned out as well, not merely kept from growing.
    EXPECT_LE(Requests(), 8);
  }
  acceptLives();
  // An hour later pip's answer must have found room in the inbox.
  Send(ada, pip, kRequest);
  clock.Advance(kHour);
  EXPECT_GE(acceptLives(), 1);
}

TEST_F(StandInFriends, NoComputerFriendAsksWhoeverHasSignedOut) {
  const auto passDays = [this] {
    for (int day = 0; day < 12; ++day, clock.Advance(24 * kHour)) Inbox(ada);
  };
  const int coins = ada.coin;
  passDays();
  // A request from a real friend, which has to outlast the sign-out below while those from
  // computer friends go.
  Send(ben, ada, kRequest);
  EXPECT_GT(Requests(), 1);

  // Signs ada out on her own account. Signing in again on the same phone must find that account,
  // with its coins unchanged, and the requests start once more.
  Ask(ada, "check_auth", {{"access_token", ""}});
  passDays();
  EXPECT_EQ(Requests(), 1);
  EXPECT_EQ(Join("phone", "ada").coin, coins);
  passDays();
  EXPECT_GT(Requests(), 1);
}

}  // namespace
