/*
 * Checks how the game's data is loaded, cached, merged and repaired. Replies of the server go into
 * one store, which writes them to a compressed cache and reads them back when the game starts
 * offline. Levels come from a packed file and from a second file of downloaded ones, which are
 * joined by their gid. Most tests build a small reply, feed it to the store, often restart the
 * game, and then look at the player, the global settings or the files. Damaged input must leave
 * the old data in place or lead back to the first run.
 */
#include <gmock/gmock.h>

#include <cstdlib>

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "core/zip_codec.h"
#include "core/zip_util.h"
#include "engine/strings.h"
#include "features/store/offers/piggy_bank/piggy_bank_manager.h"
#include "net/network_manager.h"
#include "platform/files.h"
#include "puzzle/level/hard_level_manager.h"
#include "support/game.h"
#include "support/test_log.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

constexpr const char* kCache = GameDataManager::PATH_PREVIOUS_GAME_INIT;

GameDataManager& Store() { return *GameDataManager::Instance(); }
// Looked up afresh on each call, so it still fits after a restart or a new reply.
UserInfo_Jons& Player() { return *NetworkManager::userInfo(); }
int LevelCount() { return static_cast<int>(NetworkManager::levelInfoList().size()); }

// A successful reply as the server would send it: player "me" on level 4 with 77 coins, five of
// item 2 and one hard level. Tests recognise it by these values, since a first run starts on level
// 1. Options are added in the order given.
std::string Reply(const std::vector<std::pair<std::string, std::string>>& options = {}) {
  NewItems reply{.success = true};
  reply.result.userInfo = {.br_uid = "me", .game_level = 4, .coin = 77, .myItemList = {{2, 5}}};
  reply.result.hardLevelList = {{3, ItemId::kUfo}};
  for (const auto& [key, value] : options) reply.result.optionList.push_back({0, key, value});
  return ToJsonText(std::vector{reply});
}

// Levels with nothing but a gid, which is enough to test how they are counted and joined.
NewGameLevelDataContainer Downloaded(std::initializer_list<int> gids) {
  NewGameLevelDataContainer levels;
  for (const int gid : gids) levels.game.emplace_back().gid = gid;
  return levels;
}

class GameData : public testing::Test {
 protected:
  // Follows the order of an offline start: the packed levels, then the cached or first player,
  // then the downloaded levels.
  void StartOffline(const NewGameLevelDataContainer& sent = {}) {
    Store().SetGameLevelDataFromFile();
    Store().SetOfflineGameData();
    // The packed levels are decoded over several frames. The comparison on the next line needs
    // them complete, as downloaded levels must continue their numbering.
    game.Until(GameDataManager::IsDataInitialized);
    Store().CompareAndUpdateCachedLevelDataFile(sent);
  }

  Game game;
};

TEST_F(GameData, AFirstRunHasAPlayerACatalogueAndLevels) {
  StartOffline();
  EXPECT_EQ(Player().br_uid, "none");
  EXPECT_EQ(Player().game_level, 1);
  EXPECT_EQ(Globals().GameMaxLevel, LevelCount());
  EXPECT_EQ(Globals().showNewCoinShop, 1);
  // Each of these items needs both an entry with the player and one in the catalogue.
  for (const int iid : {2, 3, 4, 5, 6, 7, 8, 15}) {
    EXPECT_TRUE(Player().FindItem(iid) && GameDataManager::GameData()->FindCatalogueItem(iid))
        << iid;
  }
  EXPECT_THAT(NetworkManager::shopListInfo().shopCoinList, SizeIs(6));
  EXPECT_THAT(NetworkManager::shopListInfo().shopPackageList, SizeIs(5));
}

TEST_F(GameData, TheCacheSurvivesARestartButIsNotWrittenOnTheTitle) {
  ASSERT_TRUE(Store().SetAllGameData(Reply()));
  Globals().CURRENT_SCENE = GameGlobalData::MAIN_SCENE;
  // Losing focus is a moment to save, but on the title scene no cache file may appear.
  game.LoseFocus().RegainFocus();
  EXPECT_FALSE(Service<Files>().Exists(kCache));

  Globals().CURRENT_SCENE = GameGlobalData::LOBBY_SCENE;
  // Earned after the reply, so finding it later shows that the cache holds the current state and
  // not the reply as it came.
  GameUtils::EarnItemByIID(ItemId::kNetGun, 2);
  game.Restart();
  StartOffline();
  EXPECT_EQ(Player().coin, 77);
  EXPECT_EQ(Player().ItemCount(ItemId::kPunchGun), 5);
  EXPECT_EQ(Player().ItemCount(ItemId::kNetGun), 2);
}

TEST_F(GameData, ABadReplyKeepsTheStore) {
  Store().SetAllGameData(Reply());
  for (const char* text :
       {"", "<html>", "[]", "{}", "[5]", R"([{"success":true,"result":[]}])",
        R"([{"success":false,"result":{"userInfo":{"game_level":9}}}])",
        R"([{"success":true,"result":{"userInfo":{"game_level":2000000000}}}])"}) {
    // The cases run from no text at all, through JSON of the wrong shape, to a reply without
    // success and one whose level is absurdly high. After each of them the 77 coins of the good
    // reply must remain.
    EXPECT_FALSE(Store().SetAllGameData(text)) << text;
    EXPECT_EQ(Player().coin, 77);
  }
}

TEST_F(GameData, ADamagedCacheFallsBackToTheFirstRun) {
  const std::string sound = Compress(Reply(), 1);
  // Returns a copy of the sound file with one byte changed. The length is stored lowest byte
  // first, so a change at 0 is off by one. Adding 0x70 at 3 claims nearly two thousand million
  // bytes, and adding 0xFF wraps a zero byte round to 0xFF, which makes the length negative. Byte
  // 99 lies in the packed data itself.
  const auto patched = [&sound](std::size_t at, int change) {
    std::string file = sound;
    file[at] = static_cast<char>(file[at] + change);
    return file;
  };
  // Bytes 0 to 3 are the length: one more, one less, absurd and negative.
  for (const std::string& file :
       {std::string(), sound.substr(0, sound.size() - 3), patched(0, 1), patched(0, -1),
        patched(3, 0x70), patched(3, 0xFF), patched(99, 1), Compress("[]", 1)}) {
    Service<Files>().Write(kCache, file);
    Store().SetOfflineGameData();
    // The cached player would be on level 4, so level 1 proves that nothing of the damaged file
    // was used.
    EXPECT_EQ(Player().game_level, 1);
  }
}

TEST_F(GameData, TheBzip2ProgramReadsOurStreamsAndWeReadItsOwn) {
  Files& files = Service<Files>();
  const std::string text = Reply();
  const std::string ours = Compress(text, 1);
  // Our format puts four bytes of length before an ordinary bzip2 stream. The program must not see
  // them.
  files.Write("ours.bz2", ours.substr(4));
  files.Write("theirs", text);
  // The program replaces each file by its result, so "ours" and "theirs.bz2" are what remains to
  // be read.
  const std::string command =
      "cd '" + game.DataFolder().string() + "' && bzip2 -d ours.bz2 && bzip2 theirs";
  ASSERT_EQ(std::system(command.c_str()), 0);
  EXPECT_EQ(files.Read("ours"), text);
  // The length of our own file fits here because both streams hold the same text.
  EXPECT_EQ(ZipUtil::DecompressBytes(ours.substr(0, 4) + files.Read("theirs.bz2").value()), text);
  EXPECT_EQ(ZipUtil::DecompressBytes(Compress("", 9)), "");
}

TEST_F(GameData, PackedLevelsAreDecodedAChunkAFrame) {
  std::string text = R"([{"gameRankList":[{"gid":1}]}])";
  // Spaces after the JSON are harmless but make the text long enough to need two frames, so the
  // first step must still show no levels.
  text.resize(131'072, ' ');
  ZipUtil::Instance()->AsyncLoadFileData(Compress(text, 9));
  game.Step();
  EXPECT_FALSE(GameDataManager::LevelData());
  game.Step();
  EXPECT_TRUE(GameDataManager::FindLevel(1));

  // A file that cannot be decoded logs one error and leaves the levels already loaded in place.
  ZipUtil::Instance()->AsyncLoadFileData("garbage");
  EXPECT_THAT(TestLog().TakeErrors(), ElementsAre(HasSubstr("damaged")));
  EXPECT_TRUE(GameDataManager::FindLevel(1));
}

TEST_F(GameData, DownloadedLevelsJoinThePackedOnesUntilTheirFileIsDamaged) {
  const int packed = GameDataManager::LoadFirstInitDataCount();
  // Their numbers follow directly on the packed ones, which is the condition for joining them.
  StartOffline(Downloaded({packed + 1, packed + 2}));
  Store().SetOffLineMaxLevel(packed + 2);
  game.Restart();
  StartOffline();
  EXPECT_EQ(LevelCount(), packed + 2);
  EXPECT_EQ(GameDataManager::GetCachedLevelDataCount(), packed + 2);

  // JSON that breaks off in the middle. The downloaded levels are then given up as a whole, and
  // the highest level falls back to the packed count although a higher one was stored above.
  Service<Files>().Write(GameDataManager::PATH_UPDATED_LEVEL_DATA, "{\"game\":[");
  game.Restart();
  StartOffline();
  EXPECT_EQ(LevelCount(), packed);
  EXPECT_EQ(Globals().GameMaxLevel, packed);
  EXPECT_EQ(GameDataManager::GetCachedLevelDataCount(), packed);
}

TEST_F(GameData, LevelsThatAreOfferedAgainAreNeitherDoubledNorLost) {
  const int packed = GameDataManager::LoadFirstInitDataCount();
  StartOffline();
  // A reference to the store's own list, so the save below writes the offered level into the cache
  // as well.
  NewGameLevelDataContainer& offered = GameDataManager::GameData()->newLevelsInfo;
  offered = Downloaded({packed + 1});
  Store().SaveTextFileFromJsonData();
  Store().CompareAndUpdateCachedLevelDataFile(offered);

  // After the crash the same level is known from two places, the cache and the file of downloaded
  // levels. It is then sent a third time together with a new one.
  game.Crash();
  StartOffline(Downloaded({packed + 1, packed + 2}));
  // Once joined, offered levels must leave the cache, or each start would offer them again.
  EXPECT_THAT(Store().LoadSavedGameInitFileData(), HasSubstr(R"("game":[])"));
  // As after a social login in the lobby.
  Store().CompareAndUpdateCachedLevelDataFile({});
  EXPECT_EQ(LevelCount(), packed + 2);
  EXPECT_EQ(GameDataManager::GetCachedLevelDataCount(), packed + 2);
}

TEST_F(GameData, DownloadedLevelsWithAGapAreDiscarded) {
  const int packed = GameDataManager::LoadFirstInitDataCount();
  // The level after the last packed one is missing, so the whole download is dropped and its
  // stored count is 0.
  StartOffline(Downloaded({packed + 2}));
  EXPECT_EQ(LevelCount(), packed);
  EXPECT_EQ(Service<Files>().Read(GameDataManager::PATH_UPDATED_LEVEL_DATA_COUNT), "0");
}

TEST_F(GameData, OptionsOverrideFallBackOrStay) {
  // Sets each option away from its default, so the second reply can show which ones return. A
  // value of "2" does not switch the piggy bank on, and the popup numbers are split at the
  // underscores.
  Store().SetAllGameData(Reply({{"MAX_LEVEL", "61"},
                                {"coin_gacha_price", "70"},
                                {"quest_min_level", "3"},
                                {"piggy_on", "2"},
                                {"connection_timeout", "7.9"},
                                {"popup_order_num", "65_33_1"},
                                {"challenge_level", "5"}}));
  EXPECT_EQ(Globals().GameMaxStage, 5);
  EXPECT_EQ(Globals().coin_gacha_price, 70);
  EXPECT_EQ(Globals().quest_min_level, 3);
  EXPECT_FALSE(RunState<PiggyBankSettings>().IsOn);
  EXPECT_EQ(NetworkManager::Instance()->connectionTimeout, 7.9);
  EXPECT_THAT(Globals().listGameStartUpPopupIDs, ElementsAre(65, 33, 1));

  // An option that is left out or unreadable goes back to its default, as the price does from 70
  // to 59 and the minimum level from 3 to 7. The challenge level is the exception: an unreadable
  // value leaves it at 5.
  Store().SetAllGameData(
      Reply({{"coin_gacha_price", "abc"}, {"piggy_on", "x"}, {"challenge_level", "soon"}}));
  EXPECT_EQ(Globals().GameMaxLevel, 60);
  EXPECT_EQ(Globals().coin_gacha_price, 59);
  EXPECT_EQ(Globals().quest_min_level, 7);
  EXPECT_EQ(Globals().challengeLevel, 5);
  EXPECT_TRUE(RunState<PiggyBankSettings>().IsOn);
  EXPECT_EQ(NetworkManager::Instance()->connectionTimeout, 7);
}

TEST_F(GameData, NoOptionCutsThePlayerOffOrKeepsThemWaiting) {
  // Sends the same value for both timeouts and expects the stored and the active ones to agree.
  // The huge number of retries that goes with it must be held at 5.
  const auto timeoutsAfter = [](const char* option) {
    Store().SetAllGameData(Reply(
        {{"connection_timeout", option}, {"timeout", option}, {"network_retry", "2000000000"}}));
    EXPECT_EQ(LocalDataManager::GetTimeout(), LocalDataManager::GetConnectionTimeout());
    EXPECT_EQ(NetworkManager::Instance()->timeout, LocalDataManager::GetTimeout());
    EXPECT_EQ(NetworkManager::Instance()->timeout, NetworkManager::Instance()->connectionTimeout);
    return LocalDataManager::GetTimeout();
  };
  // Timeouts are kept between 1 and 60 seconds: half a second goes up to 1, and a whole day comes
  // down to 60.
  EXPECT_EQ(timeoutsAfter("0.5"), 1);
  EXPECT_EQ(timeoutsAfter("86400"), 60);
  EXPECT_EQ(NetworkManager::Instance()->retry, 5);
  // Stored by an earlier version.
  for (const auto& [stored, held] : {std::pair(0, 1), std::pair(86400, 60)}) {
    // The limits also apply when a stored value is read, so an old one cannot get past them.
    LocalDataManager::SetTimeout(stored);
    EXPECT_EQ(LocalDataManager::GetTimeout(), held);
  }
}

TEST_F(GameData, InterstitialsNeedExactlyTwoRows) {
  const ADList_Json row{
      .ad_type = 6, .ad_activation = 1, .play_count = 9, .exclude_country = "DE,fr"};
  // A single row is not enough, and interstitials during play stay off.
  GameDataManager::InitADInfo({row});
  EXPECT_EQ(Globals().ad_interstitial_play_use, 0);
  // The count for afterwards comes from the second row, while the excluded countries come from the
  // first, split at the comma and put in lower case.
  GameDataManager::InitADInfo({row, {.ad_type = 6, .play_count = 4}});
  EXPECT_EQ(Globals().ad_interstitial_play_count_after, 4);
  EXPECT_THAT(Globals().listInterstitialExcludeCountryPlay, ElementsAre("de", "fr"));
}

TEST_F(GameData, HardLevelsOutliveTheScene) {
  Store().SetAllGameData(Reply());
  // Booting goes through new scenes, and the hard levels from the reply must still be known there.
  game.Boot().Step(2);
  EXPECT_TRUE(HardLevelManager::Instance()->IsHardLevel(3));
  EXPECT_FALSE(HardLevelManager::Instance()->IsHardLevel(2));
}

TEST_F(GameData, HardLevelsStayWhenAReplyLeavesThemOut) {
  // Renaming the key makes the list unknown to the parser while the rest of the reply stays the
  // same. A missing list is thus tested, not an empty one.
  const std::string silent = ReplaceAll(Reply(), "hardLevelList", "nothing");
  Store().SetAllGameData(Reply());
  Store().SetAllGameData(silent);
  EXPECT_TRUE(HardLevelManager::Instance()->IsHardLevel(3));
  // Saved before the restart, so the hard levels must come back from the cache when the next reply
  // is silent about them too.
  Store().SaveTextFileFromJsonData();
  game.Restart();
  Store().SetAllGameData(silent);
  EXPECT_TRUE(HardLevelManager::Instance()->IsHardLevel(3));
}

TEST_F(GameData, ALevelKeepsItsBestGradeAtItsOwnIndex) {
  StartOffline();
  std::vector<int>& grades = GameDataManager::GameData()->starPointList;
  grades = {3};
  LevelRankingInfo& ranking = *GameDataManager::LevelRnakingManager();
  // Index 0 already holds grade 3, and a new grade of 1 does not lower it.
  EXPECT_EQ(ranking.CheckAndAddRankData(0, 100, 1).star_point, 3);
  ranking.CheckAndAddRankData(2, 900, 1);
  // Score and grade are kept apart: 500 does not replace the 900, but grade 2 replaces grade 1.
  // Index 1, which was never played, was filled with -1 when index 2 was added.
  EXPECT_EQ(ranking.CheckAndAddRankData(2, 500, 2).best_score, "900");
  EXPECT_THAT(grades, ElementsAre(3, -1, 2));
  // An index past the end of the list answers -1, the same as a level without a grade.
  EXPECT_EQ(Store().GetStarPoint(4), -1);
}

TEST_F(GameData, ARankingIsPaddedAndOnlyAnsweredForTheLevelAsked) {
  StartOffline();
  LevelRankingInfo& ranking = *GameDataManager::LevelRnakingManager();
  std::vector<LevelRankingInfo::Rows> answers;
  const Callback<const LevelRankingInfo::Rows&> collect{
      WholeRun(), [&](const auto& rows) { answers.push_back(rows); }};
  // The second request follows before the first is answered, so only the second may reach the
  // callback.
  ranking.SetFriendList(1, collect);
  ranking.SetFriendList(2, collect);
  game.Run(2);
  ASSERT_THAT(answers, SizeIs(1));
  // Rows are filled up to five. The one at the top scores exactly what the level asks for three
  // stars.
  ASSERT_THAT(answers[0], SizeIs(5));
  EXPECT_EQ(answers[0].front().fb_uid, "Wilmet");
  EXPECT_EQ(answers[0].front().nBestScore, GameDataManager::FindLevel(2)->star_point_3);
  EXPECT_THAT(ranking.rankingList[0].ranking, SizeIs(5));
}

TEST_F(GameData, UserRepliesChangeOnlyWhatTheyMayAndCanRead) {
  Store().SetAllGameData(Reply());
  NetworkManager& network = *NetworkManager::Instance();
  network.leagueMemberList = {{.br_uid = "other"}, {.br_uid = "me"}};
  // Numbers may arrive as texts. "lots" cannot be read and leaves the coins at 77, and the life is
  // ignored although it could be read. The league points go to the member whose id is the player's
  // own, here the second.
  network.SetUserInfo(*ParseJson(
      R"({"coin":"lots","game_level":"9","life":"3","league_honor_point":"12","vip_grade":"null"})"));
  EXPECT_EQ(Player().coin, 77);
  EXPECT_EQ(Player().game_level, 9);
  EXPECT_EQ(Player().life, 0);
  EXPECT_FALSE(Player().IsVIP());
  EXPECT_EQ(network.leagueMemberList[1].honor_point, 12);

  // Items must come as a list; an object is refused.
  EXPECT_FALSE(NetworkManager::SetMyItems(*ParseJson("{}")));
  NetworkManager::SetMyItems(*ParseJson(R"([{"iid":"3","item_cnt":"4"},{"iid":"15"}])"));
  std::vector<int> ids;
  for (const MyItem_Json& item : Player().myItemList) ids.push_back(item.iid);
  // The items sent come first and in their order, even the one without a count. The remaining ones
  // follow after them.
  EXPECT_THAT(ids, ElementsAre(3, 15, 2, 4, 5));
  EXPECT_EQ(Player().ItemCount(3), 4);
}

}  // namespace
