/*
 * Drives the ad manager against a local ad network and a local server. The tests follow a video
 * from its request, with retries, through showing it to the single result its caller gets, and
 * look at what the network and the server were sent. Most use a game that is already online; the
 * lobby and reward table tests build their own.
 */
#include <map>

#include "features/ads/ad_reward_table.h"
#include "features/services/consent/google_family_policy_manager.h"
#include "support/online_game.h"
#include "support/start.h"
#include "support/videos.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

using testing::ElementsAre;

AdManager& Ads() { return *AdManager::Instance(); }

using AdService = OnlineGame;

TEST_F(AdService, GivesUpAfterThreeRetriesUntilALoadSucceeds) {
  LocalAd& video = AdNetwork().RewardedVideo();
  StartAds(game, false);
  game.Run(1);
  // The first request and three retries make four.
  EXPECT_EQ(video.requests.size(), 4u);
  EXPECT_TRUE(Ads().IsAdBlocked());

  video.failsToLoad = false;
  Ads().RequestRewardBasedVideo();
  // The second call comes while the first load is still under way and adds no request: 4 + 1 = 5.
  Ads().RequestRewardBasedVideo();
  game.Step(2);
  EXPECT_EQ(video.requests.size(), 5u);
  EXPECT_FALSE(Ads().IsAdBlocked());
  EXPECT_TRUE(Ads().IsAdLoaded());
}

TEST(Videos, ComeBackWithTheNextLobby) {
  Game game;
  // The failure must be set before the game starts, so that its first loads fail and block the
  // ads.
  AdNetwork().RewardedVideo().failsToLoad = true;
  StartAsReturningPlayer(game).Run(1);
  ASSERT_TRUE(Ads().IsAdBlocked());
  AdNetwork().RewardedVideo().failsToLoad = false;
  game.Load("Lobby").Run(1);
  EXPECT_TRUE(Ads().IsAdLoaded());
  EXPECT_FALSE(Ads().IsAdBlocked());
}

TEST_F(AdService, EachVideoHasOneResultAndIsReported) {
  StartAds(game);
  std::vector<bool> results;
  // Watch tells at once whether a video was started; the outcome comes later through the callback.
  // The refused second call gets no callback, so three calls leave two results.
  const auto watch = [&] {
    return Ads().Watch({GameConstant::ADType::R_BOOSTER, 7},
                       {WholeRun(), [&](bool ok) { results.push_back(ok); }});
  };
  EXPECT_TRUE(watch());
  EXPECT_FALSE(watch());
  CloseVideoEarly(game);
  EXPECT_TRUE(watch());
  WatchVideoToItsEnd(game);
  EXPECT_THAT(results, ElementsAre(false, true));

  std::vector<int> acts;
  for (const Json& report : Wire().Sent("action_ad"))
    acts.push_back(report["params"]["action_act"]);
  EXPECT_THAT(acts, ElementsAre(2, 3, 2));
}

TEST_F(AdService, TheGameIsSilentOnlyDuringAVideo) {
  StartAds(game);
  AudioManager::PlayBGM(SoundCommon::INGAME_BGM);
  Ads().ShowAd();
  EXPECT_FALSE(game.audio->IsPlaying(SoundCommon::INGAME_BGM));
  CloseVideoEarly(game);
  EXPECT_TRUE(game.audio->IsPlaying(SoundCommon::INGAME_BGM));
}

TEST_F(AdService, RequestsSuitThePlayersAge) {
  StartAds(game);
  // The ages lie at the edges of the groups: 12 is the last child-directed one, 15 still gets T
  // and 16 gets MA.
  for (const auto& [age, rating] : {std::pair{12, ""}, {15, "T"}, {16, "MA"}}) {
    GoogleFamilyPolicyManager::SaveAge(age);
    Ads().RequestRewardBasedVideo();
    game.Step(2);
    // A copy, because looking up a key in extras may need to change it.
    AdRequest request = AdNetwork().RewardedVideo().requests.back();
    EXPECT_EQ(request.isChildDirected, age < 13);
    EXPECT_EQ(request.extras["max_ad_content_rating"], rating);
  }
}

TEST_F(AdService, NobodyWaitsForAnInterstitialThatIsNotThere) {
  Outcome outcome;
  // Ads have not been started yet, so success is reported at once and the caller can go on.
  Ads().ShowInterstitial("test", outcome.Success());
  EXPECT_EQ(outcome.successes, 1);

  StartAds(game);
  Ads().ShowInterstitial("test", outcome.Success());
  // With an interstitial on the screen the caller has to wait, so the count stays at 1 until it is
  // over.
  EXPECT_EQ(outcome.successes, 1);
  WatchVideoToItsEnd(game);
  EXPECT_EQ(outcome.successes, 2);
  EXPECT_TRUE(Ads().IsInterstitialReady());
}

TEST_F(AdService, TheServerAllowsSoManyViewsADay) {
  // Read before the views use it up, as the later checks need the full number.
  const int allowance = NetworkManager::ad_life_available_cnt();
  Outcome outcome;
  // One view more than allowed, so that the last one has to fail.
  for (int i = 0; i <= allowance; ++i)
    Client().WatchingAdForLife(outcome.Success(), outcome.Failure());
  Settle();
  EXPECT_EQ(outcome.successes, allowance);
  // A restart within the day must not refill the allowance; one 24 hours later does.
  SignIn(game.Restart());
  EXPECT_EQ(NetworkManager::ad_life_available_cnt(), 0);
  SignIn(game.Restart(24));
  EXPECT_EQ(NetworkManager::ad_life_available_cnt(), allowance);
}

TEST(AdRewardTables, SkipBadRowsAndDrawByWeight) {
  Game game;
  AdRewardTable table;
  EXPECT_EQ(table.GetRandomBooster(), -1);
  // Weights that add up to 0 leave nothing to draw by, and the first row is taken.
  table.Initialize({.rid = "3,2", .count = "1,1", .rate = "0,0"});
  EXPECT_EQ(table.GetRandomBooster(), 3);

  // Row x has no valid id, row 1 no valid rate and row 2 no rate at all. That leaves 0 with weight
  // 70 and 4 with weight 30, so about 700 of 1000 draws give 0. The margin of 50 is over three
  // standard deviations, each about 14.5.
  table.Initialize({.rid = "0,x,1, 4,2", .count = "1,1,1,1,1", .rate = "70,50,?,30"});
  std::map<int, int> drawn;
  for (int i = 0; i < 1000; ++i) ++drawn[table.GetRandomBooster()];
  EXPECT_NEAR(drawn[0], 700, 50);
  EXPECT_EQ(drawn[0] + drawn[4], 1000);
}

}  // namespace
