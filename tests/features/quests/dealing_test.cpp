// What the stand-in server hands out, held against the real levels.
#include <set>

#include "core/game_data_manager.h"
#include "features/quests/quest.h"
#include "features/quests/quest_goals.h"
#include "support/online_game.h"
#include "support/quests.h"
#include "ui/locale_manager.h"

namespace {

class QuestDealing : public OnlineGame {
 protected:
  // Returns the live list, not a copy: the next request changes it, so a quest needed later has to
  // be copied first.
  const std::vector<QuestInfo_Json>& AskAt(int level) {
    ChangePlayer([level](UserInfo_Jons& player) { player.game_level = level; });
    Client().AskNewQuestForServer();
    Settle();
    return NetworkManager::questInfoList();
  }
};

TEST_F(QuestDealing, TheChaseComesAtLevelSevenAndMedalsWithTheLeague) {
  EXPECT_TRUE(AskAt(6).empty());
  ASSERT_EQ(AskAt(7).size(), 1u);
  // Copied, because the requests at level 16 below refill the list and this quest is handed out
  // again afterwards.
  const QuestInfo_Json first = AskAt(15).back();
  EXPECT_EQ(first.q_goal, QuestGoal::kCatchTheBunny);
  EXPECT_EQ(first.q_goal_num, 10);
  EXPECT_TRUE(PaysCoins(first));
  ASSERT_EQ(AskAt(16).size(), 3u);
  EXPECT_FALSE(PaysCoins(AskAt(16).back()));

  GiveQuests({first});
  // Two slots stay empty for the rest of the day, although a player at this level can hold three
  // quests; they are filled after 24 hours.
  EXPECT_EQ(AskAt(20).size(), 1u);
  game.SkipHours(24);
  EXPECT_EQ(AskAt(20).size(), 3u);
}

TEST_F(QuestDealing, EveryQuestCanBeDoneByThePlayerWhoGetsIt) {
  // Kinds of goal that must not be dealt at any of the levels tried.
  const std::set kNever{11, 16, 20, 23, 25, 26, 28, 33, 38, 40, 45, 46, 47, 53, 59, 62, 63, 64, 65};
  const int lastLevel = Globals().GameMaxLevel;
  // The levels at which more kinds of quest begin, and the end of the map.
  for (const int level : {16, 17, 21, 24, 25, 34, 36, 48, 61, lastLevel - 1}) {
    AskAt(level);
    std::set<int> checked;
    // Deals vary, so many are drawn to meet as many kinds as possible; each kind is examined once
    // per level.
    for (int deal = 0; deal < 40; ++deal) {
      Client().TestQuestNetwork();
      Settle();
      for (const QuestInfo_Json& quest : NetworkManager::questInfoList()) {
        if (!checked.insert(quest.q_goal).second) continue;
        SCOPED_TRACE(testing::Message() << "goal " << quest.q_goal << " at level " << level);
        EXPECT_FALSE(kNever.contains(quest.q_goal));
        EXPECT_GT(FindLevelForGoal(quest.q_goal), 0);
        EXPECT_TRUE(LocaleManager::Instance()->HasKey(quest.q_script));
        // The target is relative to the player's level and must not lie beyond the end of the map.
        // At the last level but one, only a target of 1 fits.
        if (quest.q_goal == QuestGoal::kReachLevel) EXPECT_LE(level + quest.q_goal_num, lastLevel);
        // Any level counts, but Go would lead back to an old one.
        if (quest.q_goal == QuestGoal::kWinLevels) EXPECT_GT(level + quest.q_goal_num, lastLevel);
      }
    }
  }
}

TEST_F(QuestDealing, GoLooksForTheKindThatTheGoalCounts) {
  // Each goal, and the first level of the map that has its kind.
  const std::pair<int, int> kFirstLevels[] = {{29, 6},  {35, 9},  {32, 11}, {37, 25},
                                              {51, 34}, {48, 36}, {54, 48}, {30, 61}};
  for (const auto& [goal, level] : kFirstLevels) {
    // One level short there is nothing to find, which proves that the next level is the first of
    // its kind.
    Player().game_level = level - 1;
    EXPECT_EQ(FindLevelForGoal(goal), 0) << goal;
    Player().game_level = level;
    EXPECT_EQ(FindLevelForGoal(goal), level) << goal;
  }
}

TEST_F(QuestDealing, OnlyAWinCountsAndOnlyOnce) {
  GiveQuests({MedalQuest("a", 2, 0, 50)});
  // Sends the end of the same play each time, always with gid 1, and returns the progress that the
  // server then holds.
  const auto report = [this](const char* result, int value) {
    Command end("game_end");
    end.Set("gid", 1).Set("score", 5).Set("result", result);
    Client().Send(end.Set("quest", Json::array({{{"qid", "a"}, {"value", value}}})), {});
    Settle();
    return QuestsOnServer().at(0).process_value;
  };
  EXPECT_EQ(report("fail", 7), 0);
  EXPECT_EQ(report("success", 7), 7);
  // A repeated report must not make it 14, and the negative value below must not take anything
  // back.
  EXPECT_EQ(report("success", 7), 7);
  EXPECT_EQ(report("success", -3), 7);

  Outcome early;
  // Progress is 7 of 50, so the server has to turn this claim down.
  Client().ClaimQuestForNetwork("a", early.Success(), false, early.Failure());
  Settle();
  EXPECT_EQ(early.failures, 1);
}

TEST_F(QuestDealing, DoublingEndsWithTheDaysAllowance) {
  const int allowance = NetworkManager::ad_honor_double_available_cnt();
  ASSERT_GT(allowance, 0);
  // Runs once more than the allowance. Doubled claims pay 40 and the last one 20, so an allowance
  // of 2 would give 100.
  for (int claim = 0; claim <= allowance; ++claim) {
    GiveQuests({MedalQuest("a", 2, 9, 9)});
    Client().ClaimQuestForNetwork("a", {}, true, {});
    Settle();
  }
  EXPECT_EQ(PlayerOnServer().league_honor_point, allowance * 40 + 20);
  SignIn(game.Restart());
  EXPECT_EQ(NetworkManager::ad_honor_double_available_cnt(), 0);
}

TEST(QuestRebuild, ALostServerFileKeepsTheBoardAndDealsNoSecondChase) {
  // Declared before both games, so that the second one finds the device's files of the first.
  const TemporaryFolder folder;
  {
    Game game({.dataFolder = folder.Path()});
    SignIn(game);
    ChangePlayer([](UserInfo_Jons& player) { player.game_level = 12; });
    GiveQuests({MedalQuest("kept", 2, 4, 9)}, 2);
    // The device's copy is all that is left to rebuild from, so it must be written before the game
    // ends with this block.
    GameDataManager::Instance()->SaveTextFileFromJsonData();
  }
  std::filesystem::remove(folder.Path() / "server.db");
  Game game({.dataFolder = folder.Path()});
  SignIn(game);
  // Level 12 is high enough for the chase, yet the restored board keeps only its own quest.
  ASSERT_EQ(QuestsOnServer().size(), 1u);
  EXPECT_EQ(QuestsOnServer()[0].qid, "kept");
  EXPECT_EQ(QuestsOnServer()[0].process_value, 4);
  EXPECT_EQ(NetworkManager::questExtraInfo().extraGoalProcess, 2);
}

}  // namespace
