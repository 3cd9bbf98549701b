// The start, the clear and the failure of a level.

#include <algorithm>
#include <numeric>

#include "analytics/catalogue/facts.h"
#include "analytics/facebook_manager.h"
#include "core/board/level_parts.h"
#include "core/local_data_manager.h"
#include "net/network_types.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_manager.h"

using namespace EventFacts;

namespace {

using UseType = GameGlobalData::ITEM_USE_HISTORY_TYPE;

// Failures in a row on the newest level that the player did not bring about by leaving.
struct FailStreak {
  // Raised by CountFailStreak, which also clears it on a replay or when the player leaves;
  // clearing a level sets it back to 0 as well.
  int continueFailCount = 0;
};

// The device counts the plays and failures of one level only: the newest that the player has begun.
struct AttemptCounters {
  // Function pointers let CountStart and the other helpers serve the map and the treasure hunt
  // with the same code. Several members have the same type, so a table entry in the wrong place
  // would compile and count the wrong thing.
  int (*level)();
  void (*setLevel)(int);
  int (*plays)();
  void (*addPlay)();
  void (*resetPlays)();
  int (*fails)();
  void (*addFail)();
  void (*resetFails)();
};

constexpr AttemptCounters kMapCounters = {
    LocalDataManager::GetLocalNowLevel,           LocalDataManager::SetLocalNowLevel,
    LocalDataManager::GetLocalNowLevelPlayCount,  LocalDataManager::SetLocalNowLevelPlayCount,
    LocalDataManager::InitLocalNowLevelPlayCount, LocalDataManager::GetLocalNowLevelFailCount,
    LocalDataManager::SetLocalNowLevelFailCount,  LocalDataManager::InitLocalNowLevelFailCount,
};

constexpr AttemptCounters kTreasureCounters = {
    LocalDataManager::GetLocalNowLevelTrasure,
    LocalDataManager::SetLocalNowLevelTrasure,
    LocalDataManager::GetLocalNowLevelPlayCountTrasure,
    LocalDataManager::SetLocalNowLevelPlayCountTrasure,
    LocalDataManager::InitLocalNowLevelPlayCountTrasure,
    LocalDataManager::GetLocalNowLevelFailCountTrasure,
    LocalDataManager::SetLocalNowLevelFailCountTrasure,
    LocalDataManager::InitLocalNowLevelFailCountTrasure,
};

// The table is chosen anew at each call, so the treasure flag must stay the same from the start of
// a level until its result is reported.
const AttemptCounters& Counters() {
  return Globals().isTreauseLevel ? kTreasureCounters : kMapCounters;
}

// -1 for a level whose attempts are not counted.
struct Attempts {
  int played = -1;
  int failed = -1;
};

// Answers with the attempts before this one.
Attempts CountStart() {
  const AttemptCounters& counters = Counters();
  const int level = LevelInPlay();
  // The newest level the player has reached, on the map or in the treasure hunt.
  const int frontier = Globals().isTreauseLevel ? Player().game_level_tbox : Player().game_level;
  // If the counters stand at 41 and the player begins level 42, which is also the newest, they
  // move to 42 and start afresh. Beginning 42 again leaves them alone, so the counts keep growing.
  if (counters.level() < level && level == frontier) {
    counters.setLevel(level);
    counters.resetPlays();
    counters.resetFails();
  }
  // Replaying level 10 while the counters stand at 42 answers -1 for both and leaves the counts of
  // 42 untouched.
  if (counters.level() != level) return {};
  // Copied before addPlay, since otherwise the attempt now beginning would be among the earlier
  // ones.
  const Attempts before = {counters.plays(), counters.fails()};
  counters.addPlay();
  return before;
}

// A treasure level never counts as a replay. On the map, every level other than the record's
// game_level does, so the answer changes once the record moves on.
bool IsReplay() {
  return !Globals().isTreauseLevel && Globals().NowPlayLevel != Player().game_level;
}

// Only reads the counters. By now the play count already includes the attempt that CountStart
// added, unlike the count sent with the level's start.
Attempts AttemptsSoFar() {
  return IsReplay() ? Attempts{} : Attempts{Counters().plays(), Counters().fails()};
}

// The defaults describe a level without a usable goal: "N/A" with a count of 0.
struct MainGoal {
  std::string text = kNotApplicable;
  int count = 0;
};

MainGoal MainGoalOf(FacebookManager::Goals goals) {
  const CollectObject* largest = FacebookManager::GetLargestCollectItem(goals);
  if (!largest) return {};
  return {FacebookManager::GetStringGoal(*largest), largest->collectCount};
}

// In tile mode paper planes compete with the main goal. The start and the failure break ties
// differently.
using PlaneRule = std::string (*)(const MainGoal& goal, int white, int coloured);

// Coloured planes win as soon as they outnumber the white ones. Otherwise white planes must exceed
// the main goal: 5 white against a goal of 4 gives "PaperPlane", while 4 against 4 keeps the
// goal's text.
std::string GoalAtStart(const MainGoal& goal, int white, int coloured) {
  if (coloured > white) return "ColorPaperPlane";
  return white > goal.count ? "PaperPlane" : goal.text;
}

// Here a tie goes to the planes. With 4 of each kind the answer is "PaperPlane"; with a goal of 5,
// 4 white and 5 coloured it is "ColorPaperPlane". The goal is named only when it exceeds both.
std::string GoalAtFailure(const MainGoal& goal, int white, int coloured) {
  if (goal.count <= white) return white >= coloured ? "PaperPlane" : "ColorPaperPlane";
  return goal.count > coloured ? goal.text : "ColorPaperPlane";
}

// Modes are numbered from 0, and outside 0 to 3 both rows are left out. The rows are built before
// OnlyIf looks at the condition, so the mode is passed on as an optional and not unwrapped.
EventParams ModeAndGoal(const std::string& goal) {
  const auto mode =
      Pick(Globals().GAME_MODE, {"Collect Mode", "Tile Mode", "Splash Mode", "BringDown Mode"});
  return OnlyIf(mode.has_value(), {{"LEVEL_GAME_MODE", mode}, {"LEVEL_GAME_GOAL", goal}});
}

// Gives no rows in modes other than collect and tile. The clear event calls ModeAndGoal directly
// and so reports all four modes, without weighing paper planes.
EventParams CollectOrTileGoal(FacebookManager::Goals goals, PlaneRule planeRule) {
  const MainGoal goal = MainGoalOf(goals);
  if (Globals().GAME_MODE == GameGlobalData::GAME_COLLECT) return ModeAndGoal(goal.text);
  if (Globals().GAME_MODE != GameGlobalData::GAME_TILE) return {};
  // Without a goal manager there are no plane counts to compare, and the main goal is named.
  const auto planes = GoalManager::Existing();
  return ModeAndGoal(planes ? planeRule(goal, planes->whitePaperCount, planes->colorPaperCount)
                            : goal.text);
}

// Adds up the counts of all items held by the game manager, or gives 0 when there is none.
int ItemsReportedToServer() {
  const auto game = GameManager::Existing();
  return game ? std::reduce(game->itemCnt.begin(), game->itemCnt.end()) : 0;
}

// Changes the streak as well as building rows, so it must run once for each failure. As it runs
// while the rows are gathered, the streak advances even if SendAppEvent then drops the event.
EventParams CountFailStreak(int resultReason) {
  const bool hasLeft = resultReason == static_cast<int>(ResultReason::Quit);
  int& streak = RunState<FailStreak>().continueFailCount;
  if (IsReplay() || hasLeft) streak = 0;
  const auto didQuit = DidPlayerQuit(resultReason, Globals().QuitIdx == GameGlobalData::QUIT);
  // When it cannot be told whether the player quit, both rows are left out and the streak is not
  // raised.
  if (!didQuit) return {};
  // Reports the failures before this one and then adds it: the third in a row sends 2 and stores
  // 3. Leaving sends 0 and adds nothing.
  const int before = hasLeft ? 0 : streak++;
  return {{"DID_PLAYER_QUIT", didQuit}, {"CONTINUES_FAILED", before}};
}

}  // namespace

// An obstacle takes precedence over a block. Both lists are numbered from 1, so an obstacleType of
// 0 falls through to the block: with a blockType of 5 the answer is "TNT Block". Types 3 and 4
// share one text, and a type outside both lists gives an empty string.
std::string FacebookManager::GetStringGoal(const CollectObject& obj) {
  const ObjectType type = obj.collectObjectType;
  const auto obstacle = Pick(static_cast<int>(type.obstacleType),
                             {"WoodenBlocks", "JackIntheBox", "Nibs dolls", "Toy Shield"}, 1);
  const auto block = Pick(static_cast<int>(type.blockType),
                          {"Normal Block", "Boomerang Block", "Rocket Block", "Rocket Block",
                           "TNT Block", "", "UFO Block"},
                          1);
  return std::string(obstacle.value_or(block.value_or("")));
}

// Among equal counts the first in the list wins. The pointer leads into the list's own elements,
// so it must not be used after they are gone.
const CollectObject* FacebookManager::GetLargestCollectItem(Goals collectList) {
  const auto largest = std::ranges::max_element(collectList, {}, &CollectObject::collectCount);
  // The test for the end comes first because an empty list has no element to read. A largest count
  // below 0 also means no goal, while 0 is accepted.
  return largest == collectList.end() || largest->collectCount < 0 ? nullptr : &*largest;
}

void FacebookManager::SendAppEventLevelStart(Goals collectLists) {
  // Counts this attempt as a side effect, so the event must be sent exactly once per start. The
  // result is kept because a second call would count another play.
  const Attempts before = CountStart();
  SendAppEvent("LEVEL_STARTED_M_1", std::nullopt,
               {OnlyIf(!Globals().isTreauseLevel, {IS_HARD_LEVEL}),
                {"PREVIOUSLY_PLAYED_COUNT", before.played},
                {"PREVIOUSLY_FAIL_COUNT", before.failed},
                InLevel({LEVEL_PLAY_TYPE, LEVEL_NUMBER, STAGE_NUMBER}),
                PLAYER_LOGGED_IN_AS,
                PLAYER_VIP_TIER,
                IS_PARTY_TIME,
                IS_HARD_LEVEL,
                PLAYER_WHICH_LEAGUE,
                PLATFORM,
                CollectOrTileGoal(collectLists, GoalAtStart),
                {"PREVIOUSLY_RECORD_NUMBER_OF_TROPHY", Player().star_point},
                PLAYER_LIFE_REMAINS,
                PLAYER_DAYS_SINCE_INSTALL,
                StoredUid(),
                LocalTimeStamp(),
                PLAYER_COIN_BALANCE_BEFORE_EVENT,
                TeamJoined()});
}

void FacebookManager::SendAppEventLevelClear(Goals collectLists, int leftMove, int score,
                                             int starPoint) {
  // Both this and the first-clear row compare the level with the player's record, so the event
  // must be sent before the record advances. Afterwards a first clear would look like a replay,
  // with -1 for both counts.
  const Attempts attempts = AttemptsSoFar();
  // The score is rounded down to hundreds by integer division, so 12345 is sent as 12300.
  SendAppEvent("LEVEL_CLEARED_M_3", Globals().CalcItemHistoryPrice(),
               {LEVEL_NUMBER,
                LEVEL_PLAY_TYPE,
                {"IS_FIRST_CLEAR", UpperYesNo(!IsReplay())},
                {"PREVIOUSLY_PLAYER_COUNT", attempts.played},
                {"PREVIOUSLY_FAIL_COUNT", attempts.failed},
                {"PREVIOUSLY_RECORD_NUMBER_OF_TROPHY", Player().star_point},
                ModeAndGoal(MainGoalOf(collectLists).text),
                {"GAME_RESULT_NUMBER_OF_TROPHY", starPoint},
                {"GAME_RESULT_SCORE", score / 100 * 100},
                PlayTime(),
                {"NUMBER_OF_MOVES_LEFT", leftMove},
                {"NUMBER_OF_BOOSTER_USED", Globals().startBoosterCount},
                {"NUMBER_OF_INGAME_ITEMS_USED", ItemsReportedToServer()},
                {"NUMBER_OF_MOVE_PACK_USED", Globals().GetItemUseCount(UseType::MOVE_PACK)},
                LivesOrText100(),
                StoredUid(),
                LocalTimeStamp(),
                {"IS_SKIP", YesNo(Globals().isOnSkip)},
                IS_PARTY_TIME,
                STAGE_NUMBER,
                NUMBER_OF_SHUFFLES});
  RunState<FailStreak>().continueFailCount = 0;
  // Cleared only after sending, because the event reports this count; the next level then starts
  // from 0.
  Globals().startBoosterCount = 0;
}

void FacebookManager::SendAppEventLevelClearedUsingMove() {
  const bool isTreasure = Globals().isTreauseLevel;
  const int level = LevelInPlay();
  // Treasure levels have no stages or hard levels here: they are always sent as stage 1 and not
  // hard, whatever their number.
  SendAppEvent("LEVEL_CLEARED_USINGMOVE5_M", 0,
               {{"STAGE_NUMBER", isTreasure ? 1 : StageOf(level)},
                {"LEVEL_NUMBER", level},
                {"IS_HARD_LEVEL", int{!isTreasure && IsHardLevel(level)}},
                {"BUY_NUMBER", LocalDataManager::GetBuyingMove5History(level, isTreasure)},
                {"IS_TREASURE", int{isTreasure}},
                StoredUid(),
                LocalTimeStamp(),
                IS_PARTY_TIME});
}

void FacebookManager::SendAppEventLevelFail(Goals collectLists, int leftMove, int score,
                                            int quitIdx) {
  // Read before addFail below, so that the failure being reported is not counted among the earlier
  // ones. A replay gives -1.
  const int failedBefore = AttemptsSoFar().failed;
  // Replays are left out, as the counters belong to the newest level alone.
  if (!IsReplay()) Counters().addFail();
  const auto goals = GoalManager::Existing();
  const int mode = Globals().GAME_MODE;
  // Without a goal manager the progress is 0. The fraction is kept in the value to sum, while the
  // row cuts it off: 62.7 is sent there as 62.
  const float progress = goals ? goals->GetProgressRatioFloat(mode, collectLists) : 0;
  // Scores are rounded down to thousands here, not to hundreds as for a clear: 12345 becomes
  // 12000. Move packs are added to the in-level items, whereas the clear event sends them in a row
  // of their own.
  SendAppEvent("LEVEL_FAILED_M_1", progress,
               {STAGE_NUMBER,
                LEVEL_NUMBER,
                LEVEL_PLAY_TYPE,
                IS_PARTY_TIME,
                {"PREVIOUSLY_FAIL_COUNT", failedBefore},
                {"IS_BEFORE_CLEAR", UpperYesNo(IsReplay())},
                CountFailStreak(quitIdx),
                CollectOrTileGoal(collectLists, GoalAtFailure),
                {"LEVEL_OBJECTIVE_LEFT", goals ? goals->GetLeftObjectCount(mode) : 0},
                {"LEVEL_OBJECTIVE_LEFT_PROGRESS", static_cast<int>(progress)},
                {"GAME_RESULT_SCORE", score / 1000 * 1000},
                PlayTime(),
                {"NUMBER_OF_MOVES_LEFT", leftMove},
                {"NUMBER_OF_START_ITEMS_USED", Globals().startItemUseCount},
                {"NUMBER_OF_INGAME_ITEMS_USED", ItemsReportedToServer() + Globals().move5ItemCount},
                LivesOrText100(),
                StoredUid(),
                {"IS_HARD_LEVEL", int{IsHardLevel(Globals().NowPlayLevel)}},
                NUMBER_OF_SHUFFLES});
}
