// What the game remembers on the device between runs: the player's switches, things that happen
// once or once a day, counters, and the boosters spent on each level. Nothing is cached here, so
// every operation is static and still works while the game is quitting.
#pragma once

#include <array>
#include <map>
#include <string>
#include <string_view>

#include "core/game_constant.h"
#include "core/singleton.h"

// Gives remembered values named accessors over a handful of private helpers. Inline getters read
// through Int, Float or Text and answer 0 or an empty text when nothing is stored, unless they
// name another fallback; inline setters go through Put or Increment. Several setters take no value
// and either write 1 or add one to a counter. The keys are the saved format: renaming one makes
// the value already on a device unreachable.
struct GameVariables;

class LocalDataManager : public Singleton<LocalDataManager> {
 public:
  // An incomplete type is enough for this declaration; code that reads members of var has to
  // include the definition of GameVariables.
  static const GameVariables var;

  // The player and their switches.
  static std::string GetBRUID() { return Text("br_uid", GameConstant::EMPTY_BR_UID); }
  // Reads the same "br_uid" value, so the two ids cannot differ.
  static std::string GetCAUID() { return GetBRUID(); }
  static void SetBRUID(std::string_view id) { Put("br_uid", id); }
  static int GetRegSinceAgo() { return Int("RegSinceAgo"); }
  static void SetRegSinceAgo();
  // The answer is held between kShortestTimeout and kLongestTimeout, whatever SetTimeout stored,
  // so it can differ from the number last set.
  static int GetTimeout();
  static void SetTimeout(int seconds) { Put(GameConstant::OPTION_ID_TIMEOUT, seconds); }
  static int GetConnectionTimeout();
  static void SetConnectionTimeout(int seconds) {
    Put(GameConstant::OPTION_ID_CONNECTION_TIMEOUT, seconds);
  }
  static std::string GetLastSessionTime() { return Text("LastSessionTime"); }
  static void SetLastSessionTime();
  static int GetGameLevel() { return Int("gamelevel"); }
  static void SetGameLevel(int value) { Put("gamelevel", value); }
  static std::string GetCountryCode() { return Text(GameConstant::KEY_COUNTRY); }
  static void SetCountryCode(std::string_view value) { Put(GameConstant::KEY_COUNTRY, value); }
  static std::string GetFirstInstallTime() { return Text("InstallTime"); }
  static void SetFirstInstallTime(std::string_view value) { Put("InstallTime", value); }
  static int GetFirstPlayData() { return Int("FirstPlay"); }
  // Takes no value because the flag only goes from 0 to 1; nothing in this class sets it back.
  static void SetFirstPlayData() { Put("FirstPlay", 1); }
  static int GetFirstTitleShow() { return Int("firstTitleShow"); }
  static void SetFirstTitleShow(int value) { Put("firstTitleShow", value); }
  static int GetFirstSessionLogin() { return Int("firstSessionLogin"); }
  static void SetFirstSessionLogin(int value) { Put("firstSessionLogin", value); }
  // These three are 0 for on and 1 for off.
  static int GetBgmData() { return Int("BGMData"); }
  // With 0 as the answer for a missing key, a switch nobody has touched counts as on.
  static void SetBgmData(int value) { Put("BGMData", value); }
  static int GetEffectData() { return Int("EffectData"); }
  static void SetEffectData(int value) { Put("EffectData", value); }
  static int GetHintData() { return Int("HintData"); }
  static void SetHintData(int value) { Put("HintData", value); }
  static int GetIosPushAsked() { return Int("IOS_PUSH_ASKED"); }
  static void SetIosPushAsked() { Put("IOS_PUSH_ASKED", 1); }

  // Flags that are kept in step with the server.
  static bool GetFirstZeroLifeEarned() { return Int("FirstZeroLife") == 1; }
  // Written as 1 because the getter compares with exactly 1, so another number would read as not
  // earned.
  static void SetFirstZeroLifeEarned() { Put("FirstZeroLife", 1); }
  static bool GetFirstFreeMoveEarned() { return Int("free_move") == 1; }
  static void SetFirstFreeMoveEarned() { Put("free_move", 1); }
  static int GetDailyTutorial() { return Int("Daily_tuto"); }
  static void SetDailyTutorial() { Put("Daily_tuto", 1); }

  // Things that happen once.
  static int GetQuestShow(const std::string& questId) { return Int(questId + "QU"); }
  // Quest "15" is stored under "15QU"; the ending keeps an id from meeting a key of the same text.
  static void SetQuestShow(const std::string& questId) { Put(questId + "QU", 1); }
  // The caller's key is used unchanged and shares one store with all the keys here, so it must not
  // equal one of them.
  static int GetFBQuestAppEventLog(std::string_view key) { return Int(key); }
  static void SetFBQuestAppEventLog(std::string_view key) { Put(key, 1); }
  static int GetAppsFlyerEventLog(std::string_view eventName) { return Int(eventName); }
  static void SetAppsFlyerEventLog(std::string_view eventName) { Put(eventName, 1); }
  static bool IsEverShowShareIntroPopup() { return Int("EverShowShareIntroPopup") != 0; }
  static void SetEverShowShareIntroPopup() { Put("EverShowShareIntroPopup", 1); }
  // Asks PlayerState rather than the store: the reward can be claimed while receiveHWShareReward
  // is 0.
  static bool IsAbleToClaimShareReward();
  static int GetFirst4Hours() { return Int("4HoursPush"); }
  static void SetFirst4Hours() { Put("4HoursPush", 1); }
  // Kept under "4HoursPush_DT", apart from the 0 or 1 in "4HoursPush", so flag and time are
  // written independently.
  static std::string GetDT4HourAfterInstall() { return Text("4HoursPush_DT"); }
  static void SetDT4HourAfterInstall(std::string_view value) { Put("4HoursPush_DT", value); }
  static int GetFirstCoin() { return Int("First_coin"); }
  static void SetFirstCoin() { Put("First_coin", 1); }
  static int GetFirstFBCoin() { return Int("First_coinfb"); }
  static void SetFirstFBCoin() { Put("First_coinfb", 1); }
  static int GetQuestTutoStart() { return Int("Quest_tuto_start"); }
  static void SetQuestTutoStart() { Put("Quest_tuto_start", 1); }
  static int getAppEventFirstLaunchFunnel() { return Int("FirstAppEvnet"); }
  static void SetAppEventFirstLaunchFunnel() { Put("FirstAppEvnet", 1); }
  static int GetInputTuto() { return Int("inputtuto"); }
  static void SetInputTuto() { Put("inputtuto", 1); }
  static int GetFreeLifeUp() { return Int("FreeLifeUp"); }
  static void SetFreeLifeUp(int value) { Put("FreeLifeUp", value); }
  static int GetFanPageClickInfo() { return Int("FanPageClickInfo"); }
  static void SetFanPageClickInfo() { Put("FanPageClickInfo", 1); }
  static bool IsTeamTutorialDone() { return Int("TeamTutorial") == 1; }
  static void SetTeamTutorialDone() { Put("TeamTutorial", 1); }
  static int GetShowSheildTutorial() { return Int("ShowSheildTutorial"); }
  static void SetShowSheildTutorial() { Put("ShowSheildTutorial", 1); }
  static int GetShowColorPaperTutorial() { return Int("ShowColorPaperTutorial"); }
  static void SetShowColorPaperTutorial() { Put("ShowColorPaperTutorial", 1); }
  // Paired with its setter by the key "ShieldPaperTutorial", which does not follow the method
  // names; both must change together.
  static int GetShowSheildColorPaperTutorial() { return Int("ShieldPaperTutorial"); }
  static void SetShowSheildColorPaperTutorial() { Put("ShieldPaperTutorial", 1); }
  static int GetHaveExchangeCostume() { return Int("CostumeChange"); }
  static void SetHaveExchangeCostume() { Put("CostumeChange", 1); }

  // Things that happen once a day.
  static int GetOneDaySTM() { return Int(Today("DulcieSTM")); }
  // Today is worked out on each call, so a flag set before midnight is not found by a getter asked
  // after it.
  static void SetOneDaySTM() { Put(Today("DulcieSTM"), 1); }
  static int GetOneDaySTMRefuse() { return Int(Today("DulcieSTMResfuse")); }
  static void SetOneDaySTMRefuse() { Put(Today("DulcieSTMResfuse"), 1); }
  static int GetOneDayFBData() { return Int(Today("FBOneDay")); }
  static void SetOneDayFBData() { Put(Today("FBOneDay"), 1); }
  // Writes 0 under today's key, which lets the daily action count as not yet done within the same
  // day.
  static void InitOneDayFBData() { Put(Today("FBOneDay"), 0); }
  static int GetOneDayLeagueData() { return Int(Today("LeagueOneDay")); }
  static void SetOneDayLeagueData() { Put(Today("LeagueOneDay"), 1); }
  static int GetOneDaySPData() { return Int(Today("SPOneDay")); }
  static void SetOneDaySPData() { Put(Today("SPOneDay"), 1); }
  static void InitOneDaySPData() { Put(Today("SPOneDay"), 0); }
  static int GetOneDayTreasureOpenData() { return Int(Today("TreasureOpen")); }
  static void SetOneDayTreasureOpenData() { Put(Today("TreasureOpen"), 1); }
  static int GetOneDayOneClearShowFlag() { return Int(Today("OneClearPopup")); }
  static void SetOneDayOneClearShowFlag() { Put(Today("OneClearPopup"), 1); }

  // Counters and remembered values.
  static int GetClaimQuestNumber() { return Int("QUEST_NUM"); }
  // Counts the claims of the current local day, while GetClaimQuestNumber gives the total;
  // SetClaimedQuestNumber raises both together.
  static int GetClaimQuestOneNumber() { return Int(Today("QUEST_NUMONE")); }
  static void SetClaimedQuestNumber();
  // A move from 2 to 3 is kept under "LEAGUE_UP_2_3"; the order of the two numbers matters, since
  // 3 to 2 is another key.
  static int LoadLeagueRankUp(int from, int to) { return Int(PairKey("LEAGUE_UP_", from, to)); }
  // Replaces the count instead of adding to it, so the caller loads the old one first when it
  // wants a sum.
  static void SaveLeagueRankUp(int from, int to, int count) {
    Put(PairKey("LEAGUE_UP_", from, to), count);
  }
  static int LoadLeagueRankDown(int from, int to) { return Int(PairKey("LEAGUE_DOWN_", from, to)); }
  static void SaveLeagueRankDown(int from, int to, int count) {
    Put(PairKey("LEAGUE_DOWN_", from, to), count);
  }
  // The prefix separates the three outcomes, so one pair of numbers can have an up, a down and a
  // stay count.
  static int LoadLeagueRankStay(int from, int to) { return Int(PairKey("LEAGUE_STAY_", from, to)); }
  static void SaveLeagueRankStay(int from, int to, int count) {
    Put(PairKey("LEAGUE_STAY_", from, to), count);
  }
  // Counted per treasure box and level, so a box with a new id starts from 0 on each level.
  static int GetTreasureLevelPlayCount(int level) {
    return Int(TreasureKey("treasure_start_", level));
  }
  // Adds one play despite taking only the level; the key must be built as in the getter, from the
  // same prefix.
  static void SetTreasureLevelPlayCount(int level) {
    Increment(TreasureKey("treasure_start_", level));
  }
  static int GetTreasureLevelFailCount(int level) {
    return Int(TreasureKey("treasure_fail_", level));
  }
  static void SetTreasureLevelFailCount(int level) {
    Increment(TreasureKey("treasure_fail_", level));
  }
  static int GetTreasureTutoInfo(int level) {
    return Int(TreasureKey("viewTreasureInfo", level), 1);
  }
  static void SetTreasureTutoInfo(int level) { Increment(TreasureKey("viewTreasureInfo", level)); }
  static int GetTresureOpenAni();
  static void SetTresureOpenAni();
  static void SetPopupViewCountJson(std::string_view json) {
    Put(GameConstant::POPUP_VIEW_COUNT, json);
  }
  static void SetPurchaseReportPackage(int pid) { Put("PID", pid); }
  // Answers 0 both before anything is stored and after SetCostumeWearItem(0).
  static int GetCostumeWearItem() { return Int("CostumeWearItem"); }
  // An id of 0 also sends the costume reset notification, after the id is stored.
  static void SetCostumeWearItem(int id);
  static void SaveCostumeInfo(std::string_view jsonString);
  static int GetLocalNowLevel() { return Int("NowPlayLevel"); }
  static void SetLocalNowLevel(int value) { Put("NowPlayLevel", value); }
  static int GetLocalNowLevelPlayCount() { return Int("NowPlayLevelPlayCount"); }
  // Adds one; storing a new level with SetLocalNowLevel does not reset this count, so
  // InitLocalNowLevelPlayCount has to be called for that.
  static void SetLocalNowLevelPlayCount() { Increment("NowPlayLevelPlayCount"); }
  static void InitLocalNowLevelPlayCount() { Put("NowPlayLevelPlayCount", 0); }
  static int GetLocalNowLevelFailCount() { return Int("NowPlayLevelFailCount"); }
  static void SetLocalNowLevelFailCount() { Increment("NowPlayLevelFailCount"); }
  static void InitLocalNowLevelFailCount() { Put("NowPlayLevelFailCount", 0); }
  static int GetLocalNowLevelTrasure() { return Int("NowPlayLevelTrasure"); }
  // The treasure level and its counts have keys of their own, so changing them leaves the progress
  // of the ordinary level alone.
  static void SetLocalNowLevelTrasure(int value) { Put("NowPlayLevelTrasure", value); }
  static int GetLocalNowLevelPlayCountTrasure() { return Int("NowPlayLevelPlayCountTrasure"); }
  static void SetLocalNowLevelPlayCountTrasure() { Increment("NowPlayLevelPlayCountTrasure"); }
  static void InitLocalNowLevelPlayCountTrasure() { Put("NowPlayLevelPlayCountTrasure", 0); }
  static int GetLocalNowLevelFailCountTrasure() { return Int("NowPlayLevelFailCountTrasure"); }
  static void SetLocalNowLevelFailCountTrasure() { Increment("NowPlayLevelFailCountTrasure"); }
  static void InitLocalNowLevelFailCountTrasure() { Put("NowPlayLevelFailCountTrasure", 0); }
  static int GetFreeGachaCount() { return Int("FreeGachaCount"); }
  static void SetFreeGachaCount() { Increment("FreeGachaCount"); }
  static int GetGachaCount() { return Int("GachaCount"); }
  static void SetGachaCount() { Increment("GachaCount"); }
  static int GetGachaLessonCount() { return Int("GachaLessonCount"); }
  static void SetGachaLessonCount() { Increment("GachaLessonCount"); }
  static int GetWriteReviewState() { return Int(GameConstant::REVIEW_WRITE_STATE); }
  static void SetWriteReviewState(int value) { Put(GameConstant::REVIEW_WRITE_STATE, value); }
  static int GetLastPlayDay() { return Int(GameConstant::POPUP_LAST_PLAY_DAY); }
  static void SetLastPlayDay(int value) { Put(GameConstant::POPUP_LAST_PLAY_DAY, value); }
  static int GetTodayLastSessionNumber() { return Int(GameConstant::POPUP_TODAY_SESSION); }
  static void SetTodayLastSessionNumber(int value) {
    Put(GameConstant::POPUP_TODAY_SESSION, value);
  }
  // A result of 0 can mean that no level was stored or that it was deleted.
  static int GetBeginnerEndLevel() { return Int("BeginnerLeagueEndLevel"); }
  static void SetBeginnerEndLevel(int value) { Put("BeginnerLeagueEndLevel", value); }
  // Removes the key rather than storing 0; GetBeginnerEndLevel answers 0 either way.
  static void DeleteBeginnerEndLevel();
  static int GetPurchaseReportCoin() { return Int("CID"); }
  static void SetPurchaseReportCoin(int value) { Put("CID", value); }
  static std::string GetExCostumeEffect() { return Text("CostumeEffect"); }
  static void SetExCostumeEffect(std::string_view value) { Put("CostumeEffect", value); }

  // For analytics.
  static void SetAdSourceData(std::string_view mediaSource, std::string_view isOrganic,
                              std::string_view adCampaign);
  // Answers under other names than the stored keys: "AppEventAdMediaSource" comes back as
  // "ad_media_source". All three entries are present even when their texts are empty.
  static std::map<std::string, std::string> GetAdSourceData();
  static bool GetIsPayer() { return Int("AppEventIsPayer") == 1; }
  static void SetIsPayer(bool isPayer) { Put("AppEventIsPayer", isPayer ? 1 : 0); }
  static int GetTotalPaymentCount() { return Int("AppEventTotalPaymentCount"); }
  static void SetTotalPaymentCount(int value) { Put("AppEventTotalPaymentCount", value); }
  static float GetTotalPaymentAmount() { return Float("AppEventTotalPaymentAmount"); }
  static void SetTotalPaymentAmount(float value) { Put("AppEventTotalPaymentAmount", value); }
  static int GetLastSessionGameLevel() { return Int("AppEventtLastSessionGameLevel"); }
  static void SetLastSessionGameLevel(int value) { Put("AppEventtLastSessionGameLevel", value); }
  static std::string GetUserGroup() { return Text("AppEventUserGroup"); }
  static void SetUserGroup(std::string_view value) { Put("AppEventUserGroup", value); }

  // Start boosters used on a level: three moves, UFO, turtle.
  static std::array<int, 3> GetStartItemUseHistory(int level);
  // Each true flag adds one to its slot and false leaves it; three false flags still write the
  // text.
  static void UpdateStartItemUseHistory(int level, bool move3Used, bool ufoUsed, bool turtleUsed);
  static void ClearStartItemUseHistory(int level);

  // Items used and bought on a level: punch gun, sand shovel, cross dart, net gun, scissors.
  static std::array<int, 5> GetInGameItemUseHistory(int level);
  // The index follows the order above, 0 for the punch gun to 4 for the scissors, and one use is
  // added per call.
  static void UpdateInGameItemUseHistory(int level, int index);
  static void ClearInGameItemUseHistory(int level);
  static std::array<int, 5> GetInGameItemPurchaseHistory(int level);
  // Adds count to what is stored, so two purchases of 3 read back as 6.
  static void UpdateInGameItemPurchaseHistory(int level, int index, int count);
  static void ClearInGameItemPurchaseHistory(int level);

  // Move packs bought on a level since its last result.
  static std::string GetKeyBuyingMove5Histroy(int level, bool isTreasure);
  static int GetBuyingMove5History(int level, bool isTreasure);
  static void UpdateBuyingMove5History(int level, bool isTreasure);
  // Must get the same isTreasure as the updates, or it clears the other count.
  static void ClearBuyingMove5History(int level, bool isTreasure);

 private:
  static int Int(std::string_view key, int fallback = 0);
  static float Float(std::string_view key);
  static std::string Text(std::string_view key, std::string_view fallback = {});
  static void Put(std::string_view key, int value);
  // A double converts equally well to int and float, so passing one does not compile; callers need
  // a float.
  static void Put(std::string_view key, float value);
  static void Put(std::string_view key, std::string_view value);
  static void Increment(std::string_view key);

  // The prefix followed by the local day of the year.
  static std::string Today(std::string_view prefix);
  // Puts an underscore only between the numbers, so the prefix brings its own in front of the
  // first.
  static std::string PairKey(std::string_view prefix, int first, int second);
  // The key of a level of the current treasure hunt.
  static std::string TreasureKey(std::string_view prefix, int level);
};
