// The levels of the treasure hunt, reported beside the events of every level.

#include <fmt/format.h>

#include <numeric>
#include <utility>

#include "analytics/catalogue/facts.h"
#include "analytics/facebook_manager.h"
#include "core/local_data_manager.h"
#include "puzzle/level/goal_manager.h"

using namespace EventFacts;

namespace {

// Names joined by " / ", or "NONE".
class ItemList {
 public:
  // The separator goes in before every name but the first, because IsEmpty is asked before the
  // append: "UFO" and then "TURTLE" give "UFO / TURTLE".
  void Add(std::string_view name) { text.append(IsEmpty() ? "" : " / ").append(name); }
  bool IsEmpty() const { return text.empty(); }
  std::string Text() const { return IsEmpty() ? "NONE" : text; }

 private:
  std::string text;
};

// Builds the two rows that the clear and fail events share. It reads the use counters in Globals
// as they stand at the call, so the event must be sent while they still hold the counts of the
// level being reported.
EventParams ItemsUsed() {
  const auto& game = Globals();
  const std::pair<const char*, int> uses[] = {
      {"Punch_Gun", game.quest_punchgun_use},   {"Sand_Shovel", game.quest_sandshovel_use},
      {"Cross_Dart", game.quest_crossdart_use}, {"Net_Gun", game.quest_netgun_use},
      {"Scissors", game.quest_scissors_use},
  };
  // Names come out in the order of the table above, each with its count, and a tool with a count
  // of 0 is left out.
  ItemList used;
  for (const auto& [name, count] : uses) {
    if (count > 0) used.Add(fmt::format("{} {}", name, count));
  }
  // Move packs are added last because their label depends on what came before. Two scissors and
  // one pack give "Scissors 2 / +5Moves 1", while one pack alone gives "5Moves 1".
  const int movePacks = game.move5ItemCount;
  if (movePacks > 0)
    used.Add(fmt::format("{} {}", used.IsEmpty() ? "5Moves" : "+5Moves", movePacks));
  // Continuing is judged by the move packs alone; the tools have no say in it.
  return {{"INGAME_ITEM_USED_TYPE", used.Text()},
          {"DID_PLAYER_CONTINUE", UpperYesNo(movePacks > 0)}};
}

// Returned as a group, which takes a single row in a table and is spread there into its two keys.
EventParams TreasureLevel(int level) { return {StoredUid(), {"TREASUREHUNT_LEVEL_NUMBER", level}}; }

}  // namespace

void FacebookManager::SendAppEventTreasureLevelStart(int level, bool isRestry, bool is3move,
                                                     bool isUfo, bool isTurtle) {
  constexpr int kUnlimitedTreasureLives = 9999;
  // Taken once, so that the turtle's label and the number of lives come from the same reading.
  const LivesClock lives = Lives();
  // Several start items can be chosen together: all three give "3 MOVE / UFO / TURTLE", and none
  // gives "NONE".
  ItemList chosen;
  if (is3move) chosen.Add("3 MOVE");
  if (isUfo) chosen.Add("UFO");
  if (isTurtle) chosen.Add(lives.isTurtleBuff ? "FREE TURTLE" : "TURTLE");
  // The 0 is a value to sum that is present, which the destinations tell apart from an absent one.
  // The lives are reported as 9999 while isFreeLife is 1, and as the real count otherwise.
  SendAppEvent(
      "TREASUREHUNT_LEVEL_STARTED_M", 0,
      {TreasureLevel(level),
       PLATFORM,
       {"START_ITEM_USED_TYPE", chosen.Text()},
       {"PLAYER_LIFE_REMAINS", lives.isFreeLife == 1 ? kUnlimitedTreasureLives : lives.life},
       {"PREVIOUSLY_PLAYED_COUNT", LocalDataManager::GetTreasureLevelPlayCount(level)},
       {"PREVIOUSLY_FAIL_COUNT", LocalDataManager::GetTreasureLevelFailCount(level)},
       PLAYER_DAYS_SINCE_INSTALL,
       PLAYER_DAYS_SINCE_LAST_LOGIN,
       DID_PLAYER_EVER_PAY,
       {"WAS_IT_RETRY", UpperYesNo(isRestry)},
       {"PLAYER_LEVEL", Player().game_level},
       TIME_STAMP_DAY});
}

void FacebookManager::SendAppEventTreasureLevelClear(int level, int moves) {
  SendAppEvent("TREASUREHUNT_LEVEL_CLEARED_M", 0,
               {TreasureLevel(level),
                {"PREVIOUSLY_PLAYED_COUNT", LocalDataManager::GetTreasureLevelPlayCount(level)},
                {"NUMBER_OF_MOVES_LEFT", moves},
                ItemsUsed(),
                {"PLAYER_LEVEL", Player().game_level},
                LocalTimeStamp()});
}

void FacebookManager::SendAppEventTreasureLevelFail(int level, int moves, int resultReason,
                                                    bool isQuit) {
  // Without a goal manager the event still goes out, with 0 objectives left. Otherwise the entries
  // of colCount are added up, so counts of 3 and 4 are reported as 7, and an empty list as 0.
  const auto goals = GoalManager::Existing();
  const int goalsLeft = goals ? std::reduce(goals->colCount.begin(), goals->colCount.end()) : 0;
  SendAppEvent("TREASUREHUNT_LEVEL_FAILED_M", 0,
               {TreasureLevel(level),
                {"LEVEL_OBJECTIVE_LEFT", goalsLeft},
                {"NUMBER_OF_MOVES_LEFT", moves},
                ItemsUsed(),
                {"DID_PLAYER_QUIT", DidPlayerQuit(resultReason, isQuit)},
                PlayTime(),
                {"PLAYER_LEVEL", Player().game_level},
                LocalTimeStamp()});
}

void FacebookManager::SendAppeventTreasureTutorial(Text tutoInfoStr, int /*id*/, bool isFirst) {
  // The level comes from Globals and not from the caller, so NowPlayTreasureLevel must be set
  // before this is called.
  const int level = Globals().NowPlayTreasureLevel;
  // Read before the next line writes, so that VIEW_COUNT holds what was stored before this view.
  const int views = LocalDataManager::GetTreasureTutoInfo(level);
  LocalDataManager::SetTreasureTutoInfo(level);
  SendAppEvent("TREASYREHUNT_TUTORIAL_INFO_M", 0,
               {StoredUid(),
                {"PLAYER_LEVEL", Player().game_level},
                {"TREASUREHUNT_LEVEL_NUMBER", level},
                {"TUTORIAL_INFO", tutoInfoStr},
                {"VIEW_COUNT", views},
                {"IS_FIRST_VIEW", UpperYesNo(isFirst)}});
}
