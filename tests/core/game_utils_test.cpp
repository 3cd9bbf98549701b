/*
 * Checks the texts for times and rewards, the stored session date, buff time, flags and histories
 * kept in settings, and the clear-streak event. Tests that need the running game create a Game
 * first, then write through one interface and read back through the same one or straight from
 * SettingsStore by key. Time is moved by hand, through SkipHours, the fields of game.clock or a
 * direct call of the ticking event.
 */
#include "core/game_utils.h"

#include <gmock/gmock.h>

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/store/lives/life_manager.h"
#include "platform/settings_store.h"
#include "support/game.h"
#include "title/persistent_root.h"
#include "ui/locale_manager.h"

namespace {

using namespace GameUtils;
using testing::ElementsAre;

TEST(GameUtils, ClockTexts) {
  // Parts that do not fit are dropped, not rounded: 3599 seconds show as 00:59. The day part
  // appears from 86400 on, so 90061 is 1 day plus 3661 seconds. Minutes and hours otherwise run
  // on, as in 62:05 and 100:00:00.
  const std::pair<std::string, const char*> kCases[] = {
      {SecToDHMS(86399), "23:59:59"},
      {SecToDHMS(90061), "1D 01:01:01"},
      {SecToHM(3599), "00:59"},
      {SecToMinSec(3725), "62:05"},
      {MakeHourTimeString(360000), "100:00:00"},
  };
  for (const auto& [text, expected] : kCases) EXPECT_EQ(text, expected);
}

TEST(GameUtils, RewardsAreCountedOrTimedInThePlayersLanguage) {
  Game game;
  for (const auto& [language, minutes, hour] :
       {std::tuple{LOCALE_CODE::en, "5min", "1hr"}, {LOCALE_CODE::ru, "5 мин", "1 ч"}}) {
    LocaleManager::Instance()->ChangeLocale(language, false);
    // 299 is still a count, while 300 is taken as seconds and becomes 5 minutes. 7199 is one
    // second short of two hours and is rounded down to 1.
    EXPECT_EQ(RewardCountToString(299), "x299");
    EXPECT_EQ(RewardCountToString(300), minutes);
    EXPECT_EQ(RewardCountToString(7199), hour);
  }
}

TEST(GameUtils, TheLastSessionIsStoredAsABinaryDate) {
  // The sum of 2^62, which marks UTC, and 621355968000000000, the ticks of 100 nanoseconds from
  // the year 1 to 1970.
  EXPECT_EQ(ToBinaryDateText(0, DateKind::Utc), "5233041986427387904");
  EXPECT_EQ(UnixMillisecondsOfBinaryDate(ToBinaryDateText(1234, DateKind::Local)), 1234);

  Game game;
  EXPECT_EQ(GetPlayerHoursSinceLastSession(), -100);
  LocalDataManager::SetLastSessionTime();
  game.SkipHours(1.5);
  EXPECT_EQ(GetPlayerHoursSinceLastSession(), 1);
  // The stored session now lies ahead of the clock, which gives a marker of its own, apart from
  // the -100 for no stored session.
  game.clock.unixStart -= GameConstant::ONE_DAY;
  EXPECT_EQ(GetPlayerDaysSinceLastSession(), -101);
}

TEST(GameUtils, BuffGrantsAddUp) {
  Game game;
  EarnItemByIID(10, 600);
  SetInfinityLife(60);
  EXPECT_EQ(LifeManager::Instance()->freeFeedTime, 660);
  EXPECT_EQ(GetAppEventCurrentLife(), -1);
}

TEST(GameUtils, LongScreens) {
  EXPECT_TRUE(PersistentRoot::IsLongScreen({1080, 2122}));
  EXPECT_FALSE(PersistentRoot::IsLongScreen({1080, 2119}));
}

TEST(LocalData, DayFlagsFollowTheLocalDay) {
  Game game;
  LocalDataManager::SetOneDayFBData();
  EXPECT_TRUE(Service<SettingsStore>().HasKey("FBOneDay166"));
  game.Restart(11);
  EXPECT_EQ(LocalDataManager::GetOneDayFBData(), 1);
  // Just the offset from UTC changes, yet the flag is gone, so the day is reckoned in local time.
  game.clock.utcOffset = 2 * GameConstant::ONE_HOUR;
  EXPECT_EQ(LocalDataManager::GetOneDayFBData(), 0);
}

TEST(LocalData, HistoriesCountPerLevelAndOverwriteNonsense) {
  Game game;
  // Two fields are too few, so the record starts again from five zeros. Item 1 then gains 5, and
  // item 5 is ignored because the indices end at 4.
  Service<SettingsStore>().SetString("INGAME_ITEM_PURCHASE_HISTORY_7", "1_2");
  LocalDataManager::UpdateInGameItemPurchaseHistory(7, 1, 5);
  LocalDataManager::UpdateInGameItemPurchaseHistory(7, 5, 5);
  EXPECT_EQ(Service<SettingsStore>().GetString("INGAME_ITEM_PURCHASE_HISTORY_7"), "0_5_0_0_0");
  LocalDataManager::UpdateStartItemUseHistory(7, true, false, true);
  EXPECT_THAT(LocalDataManager::GetStartItemUseHistory(7), ElementsAre(1, 0, 1));
  EXPECT_THAT(LocalDataManager::GetStartItemUseHistory(8), ElementsAre(0, 0, 0));
}

TEST(GameWideState, TheGoalRateLeavesOutTheScissors) {
  using enum GameGlobalData::ITEM_USE_HISTORY_TYPE;
  GameGlobalData state;
  for (const auto item : {DART, NET_GUN, SISSORS}) state.AddItemUseHistory(item);
  EXPECT_EQ(state.CalcItemHistoryPrice(), 135);
  EXPECT_EQ(state.CalcItemHistoryPriceforGoalRate(), 100);
}

class OneClear : public testing::Test {
 protected:
  OneClear() {
    GameDataManager::Instance()->SetOfflineGameData();
    Globals().NowPlayLevel = 1;
    event.startLevel.Set(1);
    // The tests start at step 2 with 5 seconds left.
    event.UpdateValues({.oneClearStep = 2, .oneClearReainTime = 5});
  }

  Game game;
  OneClearBoosterInfo& event = *Globals().oneClearInfo;
};

TEST_F(OneClear, ClearsRaiseTheStepAndAFailureDropsIt) {
  event.UpdateOnGameResult(true);
  EXPECT_TRUE(event.step.Get() == 3 && event.showHatFX && event.stepUp.isStepUp);
  // Step 3 is the top, so another clear leaves it there and sets isStayMax instead of the hat
  // effect. A reported step of 99 is likewise held to 3 below.
  event.UpdateOnGameResult(true);
  EXPECT_TRUE(event.step.Get() == 3 && event.isStayMax && !event.showHatFX);
  event.UpdateOnGameEnd({});
  EXPECT_EQ(event.step.Get(), 3);
  event.UpdateOnGameResult(false);
  EXPECT_EQ(event.step.Get(), 0);
  event.UpdateOnGameEnd({0, JsonOneClearStatus{.step = 99}});
  EXPECT_EQ(event.step.Get(), 3);
}

TEST_F(OneClear, EndsOnceWhenTheTimeFallsBelowZero) {
  int endings = 0;
  event.OnEventFinish.Add(WholeRun(), [&endings] { ++endings; });
  const auto& tick = LifeManager::Instance()->OnTicking;
  // This brings the time to exactly 0: the event is off but its end is not announced. The next
  // tick goes below zero and announces it, and the one after must not do so again.
  tick(5);
  EXPECT_TRUE(!event.IsEventOn() && endings == 0);
  tick(1);
  tick(1);
  EXPECT_EQ(endings, 1);
  EXPECT_EQ(event.step.Get(), 0);
}

TEST_F(OneClear, UnreadableRewardsAreSkipped) {
  // Ids and counts are paired by position: 2 with 1, x with 1, 3 with 5. The pair with x is
  // dropped whole, and so is the 4, which has no count.
  event.UpdateRewards({{2, "2,x,3,4", "1,1,5"}});
  EXPECT_THAT(event.rewardInfo.at(0).listID, ElementsAre(2, 3));
  EXPECT_THAT(event.rewardInfo.at(0).listCount, ElementsAre(1, 5));
}

}  // namespace
