/*
 * Plays through the notices that the server hands out: when they open, what a claim pays and what
 * happens when its answer is refused or lost. The server's catalogue is filled before Start, since
 * the game fetches it on the way to the lobby. Open and Confirm then drive the dialog, and faults
 * on set_notice_reward bring about the failures. The rule behind these tests is that a reward is
 * paid once, however often it is claimed.
 */
#include "features/events/event_game.h"
#include "features/services/notices/notice_info.h"
#include "features/store/lives/life_manager.h"
#include "platform/settings_store.h"
#include "standins/server/world.h"
#include "support/payments.h"
#include "ui/popup_layer.h"

namespace {

class Notices : public EventGame {
 protected:
  static NoticeInfo& Store() { return *Globals().noticeInfo; }
  // Makes a notice that opens by itself and lasts ten minutes. In the tests reward 11 pays
  // unlimited lives in seconds, 13 a medal buff in seconds and 9 coins.
  static NoticeInfo_Json Forced(int nid, int reward, int count) {
    return {.nid = nid,
            .is_activate = 1,
            .is_force = 1,
            .reward_1 = reward,
            .reward_1_num = count,
            .remain_time = 600,
            .desc_title = fmt::format("Notice {}", nid)};
  }

  Game& Open() { return game.Tap("Notice").Run(0.8); }
  // Runs long enough for the next forced notice to take the place of this one.
  Game& Confirm() { return game.Tap("NoticePopup/Button_OK").Run(1.5); }
  std::string OnShow() const { return game.TextOf("NoticePopup/Subtitle"); }
};

TEST_F(Notices, TheShippedOneShowsItsPictureAndPaysOnce) {
  Start({.level = 5});
  const int items = ItemsOf(Player());
  UntilScreenIsFree();
  EXPECT_TRUE(Open().IsShown("NoticePopup/Picture"));
  // Hours and minutes: the 1800 seconds checked below.
  EXPECT_EQ(game.TextOf("NoticePopup/Rewards"), "00:30");

  Wire().latencySeconds = 0.5;
  // The spot is noted in advance so that the second tap lands there even if the button no longer
  // reacts. With half a second of latency, it and the back key fall before the answer.
  const Vec2 ok = game.Get("NoticePopup/Button_OK").ScreenRect().Center();
  game.TapAt(ok).TapAt(ok).PressBack().Run(2);
  EXPECT_EQ(Wire().Sent("set_notice_reward").size(), 1);
  EXPECT_EQ(ItemsOf(Player()), items + 2);
  EXPECT_EQ(ItemsOf(PlayerOnServer()), items + 2);
  EXPECT_NEAR(LifeManager::Instance()->GetFreeLifeRemainTimeSec(), 1800, 3);
  for (const char* event : {"NOTICE_SHOWED_M", "NOTICE_CLICKED_M", "NOTICE_EARNED_M"}) {
    EXPECT_EQ(Reported(event), 1) << event;
  }
  EXPECT_FALSE(game.IsShown("Notice") || PopupLayer::IsBlockerShown());

  game.GoOffline();
  ComeBack(0);
  EXPECT_FALSE(Store().noticeExist.Get());
  game.GoOnline();
  ComeBack(0);
  EXPECT_FALSE(Store().noticeExist.Get());
}

TEST_F(Notices, AClaimWhoseAnswerWasLostIsPaidInFullByTheNext) {
  Start({.level = 5});
  const int items = ItemsOf(Player());
  UntilScreenIsFree();
  Wire().SetFault(ServerFault::LostReply, "set_notice_reward");
  Open().Tap("NoticePopup/Button_OK");
  // Skips ahead ten seconds at a time, at most 100 times, until the dialog gives up on its answer.
  for (int wait = 0; wait < 100 && Id::IsDisplayed(); ++wait) game.SkipHours(10.0 / 3600);
  Wire().SetFault(ServerFault::None);
  UntilScreenIsFree();
  Open();
  Confirm();
  // Two claims were sent, but the two items arrive once.
  EXPECT_EQ(ItemsOf(Player()), items + 2);
  EXPECT_NEAR(LifeManager::Instance()->GetFreeLifeRemainTimeSec(), 1800, 3);
}

TEST_F(Notices, OnlyAClaimThatWentUnansweredIsPaidOnceItsNoticeIsOver) {
  // A refused claim pays nothing later, while one whose reply was lost is made good with the full
  // 1800 seconds.
  for (const auto [fault, seconds] :
       {std::pair(ServerFault::Refusal, 0), std::pair(ServerFault::LostReply, 1800)}) {
    SCOPED_TRACE(seconds);
    // Both rounds share one game, so the settings of the first must go.
    Service<SettingsStore>().DeleteAll();
    ServerCatalogue().notice = {Forced(1, 11, 1800)};
    Start({.level = 5});
    UntilDialog(Id::POPUP_NOTICE);
    Wire().SetFault(fault, "set_notice_reward");
    game.Tap("NoticePopup/Button_OK");
    for (int wait = 0; wait < 100 && Id::IsDisplayed(); ++wait) game.SkipHours(10.0 / 3600);
    game.Restart();
    // The notice is gone from the server before the next boot, so the payment can't come from
    // claiming it again.
    ServerCatalogue().notice.clear();
    game.Boot().UntilScene("Lobby").Run(1);
    EXPECT_NEAR(LifeManager::Instance()->GetFreeLifeRemainTimeSec(), seconds, 3);
    game.Restart();
  }
}

TEST_F(Notices, RefusalsAfterAnUnansweredClaimDoNotEndIt) {
  Start({.level = 5});
  UntilScreenIsFree();
  Wire().SetFault(ServerFault::LostReply, "set_notice_reward");
  Open().Tap("NoticePopup/Button_OK");
  // Changed while the first claim is still waiting, so whatever is sent from here on is refused.
  // The lost reply must stay on record all the same.
  Wire().SetFault(ServerFault::Refusal, "set_notice_reward");
  for (int wait = 0; wait < 100 && Id::IsDisplayed(); ++wait) game.SkipHours(10.0 / 3600);
  UntilScreenIsFree();
  Open();
  Confirm();
  EXPECT_EQ(LifeManager::Instance()->isFreeLife, 0);
  ComeBack(0);
  EXPECT_NEAR(LifeManager::Instance()->GetFreeLifeRemainTimeSec(), 1800, 3);
}

TEST_F(Notices, ForcedOnesOpenInTurnAndOnlyOKMovesOn) {
  ServerCatalogue().notice = {Forced(1, 13, 5400), Forced(2, 999, 1), Forced(3, 9, 25)};
  Start({.level = 5, .coins = 100});
  UntilDialog(Id::POPUP_NOTICE).PressBack().Run(1.5);
  EXPECT_EQ(OnShow(), "Notice 1");
  EXPECT_EQ(game.TextOf("NoticePopup/Rewards"), "01:30");
  EXPECT_FALSE(game.IsShown("NoticePopup/Loading"));
  Confirm();
  EXPECT_EQ(LifeManager::Instance()->isMedalBuff, 1);

  EXPECT_EQ(OnShow(), "Notice 2");
  // Reward 999 is unknown to the dialog, which then shows no reward line.
  EXPECT_FALSE(game.IsShown("NoticePopup/Rewards"));
  // A refused notice doesn't stop the queue. It stays unclaimed, and that is why the button brings
  // up Notice 2 again later.
  Wire().SetFault(ServerFault::Refusal, "set_notice_reward");
  Confirm();
  Wire().SetFault(ServerFault::None);
  EXPECT_EQ(OnShow(), "Notice 3");
  Confirm();
  EXPECT_EQ(Player().coin, 125);

  UntilScreenIsFree();
  Open();
  EXPECT_EQ(OnShow(), "Notice 2");
  game.GoOffline().Tap("NoticePopup/Button_OK").Until([] { return !Id::IsDisplayed(); });
  EXPECT_FALSE(PopupLayer::IsBlockerShown());
}

TEST_F(Notices, TheButtonShowsWhileOneLives) {
  Start({.level = 5});
  UntilScreenIsFree();
  // All three start as copies, then one gets three seconds, one has run out and one is switched
  // off. Only the first is kept.
  NoticeInfo_Json brief = Forced(1, 0, 0), over = brief, off = brief;
  brief.remain_time = 3;
  over.remain_time = off.is_activate = 0;
  // The second round shows that a notice which ran out can be delivered again.
  for (int round = 0; round < 2; ++round) {
    Store().UpdateInfo({over, brief, off});
    EXPECT_EQ(Store().listNoticeInfos.size(), 1);
    EXPECT_TRUE(game.Run(1).IsShown("Notice"));
    EXPECT_FALSE(game.Run(3).IsShown("Notice"));
  }
  // With no notice left, the request must neither open a dialog nor leave the screen blocked.
  Id::Add(Id::POPUP_NOTICE);
  game.Run(1);
  EXPECT_FALSE(Id::IsDisplayed() || PopupLayer::IsBlockerShown());
}

}  // namespace
