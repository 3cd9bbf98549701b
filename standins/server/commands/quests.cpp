// The quest board. The first quest comes with the board itself; from the league on, each day fills
// its empty places. A cancelled quest is exchanged for another, and every third claim earns an
// item.
#include <fmt/format.h>

#include <algorithm>

#include "core/game_constant.h"
#include "standins/server/call.h"
#include "standins/server/commands/advertisements.h"
#include "standins/server/medals.h"
#include "standins/server/quest_deck.h"
#include "standins/server/stable_hash.h"

namespace {

// Keeps a player's quest board as one stored record and answers the quest commands from it. A
// handler usually loads it through CurrentBoard, which deals whatever has come due, then changes
// its own copy and saves that at the end. A refusal thrown on the way therefore leaves the stored
// board as it was. Progress arrives with ended levels, a claim turns a full quest into coins or
// medals, and claims add up towards a gift. Game start and account rebuild join in through hooks
// on the command table.
constexpr int kPlaces = 3;
constexpr int kClaimsForGift = 3;
constexpr int kCancelsADay = 3;
constexpr int kCoinReward = 9;

using Board = QuestBoard;

auto Find(Board& board, const std::string& qid) {
  return std::ranges::find(board.quests, qid, &QuestInfo_Json::qid);
}

// Gives an iterator into the board's own list, so callers can change the quest in place. Use it
// before anything is added to or erased from that list.
auto NamedQuest(Call& call, Board& board) {
  const auto quest = Find(board, call.Param<std::string>("qid"));
  if (quest == board.quests.end()) throw Refusal("no such quest");
  return quest;
}

// Tops up to three and does nothing on a full board, so quests left over from yesterday keep their
// places and progress.
void FillUp(Call& call, Board& board) {
  while (std::ssize(board.quests) < kPlaces) board.quests.push_back(DealQuest(call, board));
}

bool HasQuests(Call& call) {
  // The limit is inclusive, and 7 stands in when the option is not set.
  return call.Player().game_level >= call.world.Option("quest_min_level").value_or(7);
}
bool HasDailyQuests(Call& call) { return call.Player().game_level >= LeagueStartLevel(call); }

// With whatever has come due since it was last looked at.
Board CurrentBoard(Call& call) {
  auto board = call.Load<Board>(Board::kRecordName);
  // A board that has been dealt nothing yet gets the first quest, if there is one. It comes before
  // the daily filling and takes one of the three places.
  if (board.dealt == 0 && HasQuests(call)) {
    if (const auto first = FirstQuest(call, board)) board.quests.push_back(*first);
  }
  const std::int64_t today = call.world.Today();
  // Any difference in the day counts, so several days away still bring one filling, not one for
  // each day missed.
  if (board.day != today && HasDailyQuests(call)) {
    board.day = today;
    board.cancels = board.videos = 0;
    FillUp(call, board);
  }
  // The changes are only in this copy. A caller that does not save it loses them, and the next
  // call works them out again.
  return board;
}

int VideosLeft(Call& call, const Board& board) {
  // Without a placement in the catalogue there are no videos. The floor of 0 covers a limit that
  // was lowered below what has been watched: a limit of 2 after 3 videos gives 0, not -1.
  const ADList_Json* placement =
      call.world.Catalogue().FindAdPlacement(GameConstant::ADType::R_QUEST_ADD_1);
  return placement && HasDailyQuests(call) ? std::max(placement->view_limit - board.videos, 0) : 0;
}

QuestResult_Json Records(Call& call) {
  const Board board = CurrentBoard(call);
  // A board with nothing dealt is not stored, so looking at it too early leaves no record behind.
  if (board.dealt > 0) call.Save(Board::kRecordName, board);
  // Runs from a full day at midnight down to 1 second, and is never 0.
  const auto untilTomorrow = GameConstant::ONE_DAY - call.world.Now() % GameConstant::ONE_DAY;
  return {board.quests,
          {.newQuestRemainTime = static_cast<float>(untilTomorrow),
           .ad_available_cnt = VideosLeft(call, board),
           .quest_cancel_able_cnt = kCancelsADay - board.cancels},
          {.extraGoalNum = kClaimsForGift, .extraGoalProcess = board.claimsTowardsGift}};
}

// The game reads the three records beside `result`, not in it.
void GetQuests(Call& call) { call.answer.update(ToJson(Records(call))); }

void AddQuests(Call& call, UserGameDataContainer& data) {
  const QuestResult_Json records = Records(call);
  data.questProcessList = records.questProcessInfo;
  data.questBasicInfo = records.questBasicInfo;
  data.questExtraInfo = records.questExtraInfo;
}

// Without this the first quest would be dealt, and paid, a second time.
void RebuildBoard(Call& call, const UserGameDataToSave& copy) {
  if (!HasQuests(call)) return;
  // Starts at 1 even if the copy has no quests, because CurrentBoard deals the first quest only
  // while this is 0.
  Board board{
      .dealt = 1,
      .claimsTowardsGift = std::clamp(copy.questExtraInfo.extraGoalProcess, 0, kClaimsForGift)};
  for (QuestInfo_Json quest : copy.questProcessList) {
    // Quests without a goal and those beyond the third place are dropped. The goal check must come
    // before the clamp below, which needs an upper bound of at least 0.
    if (quest.q_goal_num < 1 || std::ssize(board.quests) == kPlaces) continue;
    quest.process_value = std::clamp(quest.process_value, 0, quest.q_goal_num);
    // Takes the highest order among the kept quests, so that dealing goes on from there.
    board.dealt = std::max(board.dealt, quest.q_order);
    board.quests.push_back(quest);
  }
  call.Save(Board::kRecordName, board);
}

struct Count {
  std::string qid;
  int value = 0;
  RECORD_FIELDS(qid, value)
};

// A lost level may carry counts too.
void CountProgress(Call& call, const EndedLevel& ended) {
  const auto counts = call.Param<std::vector<Count>>("quest", {});
  if (ended.grade == 0 || counts.empty()) return;
  // Loads the record directly, so ending a level does not bring a new day's quests. Counts for
  // quests no longer on the board are skipped.
  auto board = call.Load<Board>(Board::kRecordName);
  for (const Count& count : counts) {
    const auto quest = Find(board, count.qid);
    if (quest == board.quests.end()) continue;
    // Adds at most what is missing: at 8 of 10, a count of 5 adds 2. A negative count adds 0, so
    // progress never goes back.
    quest->process_value += std::clamp(count.value, 0, quest->q_goal_num - quest->process_value);
  }
  call.Save(Board::kRecordName, board);
}

void Claim(Call& call) {
  Board board = CurrentBoard(call);
  // The answer was lost, and the game is trying again.
  if (call.Param<std::string>("qid") == board.lastClaimed && !board.lastClaimed.empty()) return;
  const auto quest = NamedQuest(call, board);
  if (quest->process_value < quest->q_goal_num) throw Refusal("the quest is not complete");
  const int amount = quest->q_reward_1_num;
  if (quest->q_reward_1 == kCoinReward) {
    call.Player().coin += amount;
  } else {
    // The right to double is asked about only when the game says that an advertisement was
    // watched.
    const bool isDoubled = call.Param<int>("ad_watch", 0) == 1 && MayDoubleMedals(call);
    // The buff adds half of the plain amount, rounded down, whether or not it is doubled: 5 medals
    // become 10 + 2 = 12 with both.
    call.Player().league_honor_point +=
        (isDoubled ? 2 * amount : amount) + (HasMedalBuff(call) ? amount / 2 : 0);
  }
  // Must be read before the erase, which ends the iterator's life. It also lets a repeated claim
  // be recognised above.
  board.lastClaimed = quest->qid;
  board.quests.erase(quest);
  ++board.claimsTowardsGift;
  call.Save(Board::kRecordName, board);
}

void Cancel(Call& call) {
  Board board = CurrentBoard(call);
  const auto quest = NamedQuest(call, board);
  // The count goes up only if the first two tests pass. With 2 cancelled it becomes 3 and is
  // allowed; with 3 it becomes 4 and is refused, and that 4 is never saved.
  if (quest->q_cancelable != 1 || quest->process_value >= quest->q_goal_num ||
      ++board.cancels > kCancelsADay) {
    throw Refusal("the quest cannot be cancelled");
  }
  *quest = DealQuest(call, board);
  call.Save(Board::kRecordName, board);
}

void AddForVideo(Call& call) {
  Board board = CurrentBoard(call);
  // A video brings a single quest, and only once the board is empty.
  if (!board.quests.empty() || VideosLeft(call, board) < 1) throw Refusal("no quest on offer");
  ++board.videos;
  board.quests.push_back(DealQuest(call, board));
  call.Save(Board::kRecordName, board);
}

void ClaimGift(Call& call) {
  Board board = CurrentBoard(call);
  if (board.claimsTowardsGift < kClaimsForGift) throw Refusal("no gift is due");
  // Subtracts instead of setting to 0, so claims beyond the third count towards the next gift: 4
  // leaves 1.
  board.claimsTowardsGift -= kClaimsForGift;
  // The first item is there whatever the player's level, so the list is never empty and the
  // remainder below has a divisor.
  std::vector<int> items{ItemId::kPunchGun};
  for (const ItemList_Json& item : call.world.Catalogue().itemList) {
    const bool isGift = item.iid > ItemId::kPunchGun && item.iid <= ItemId::kThreeMoves;
    if (isGift && item.unlock_level <= call.Player().game_level) items.push_back(item.iid);
  }
  // Picks by player and last claimed quest, not by chance, so the same claim with the same
  // unlocked items leads to the same gift.
  const int item =
      items[StableHash(fmt::format("{} gift {}", call.playerId, board.lastClaimed)) % items.size()];
  call.Player().AddItem(item, 1);
  call.Save(Board::kRecordName, board);
  call.answer["result"] = ToJson(ExtraQuestResult_Json{
      .q_box_id = 1, .q_box_probability = 100, .q_box_reward_1 = item, .q_box_reward_1_num = 1});
}

void DealAfresh(Call& call) {
  // Clears the quests and the day's counts, but keeps the claims towards a gift and the last
  // claimed quest. It fills the board at any level.
  Board board = CurrentBoard(call);
  board.quests.clear();
  board.cancels = board.videos = 0;
  FillUp(call, board);
  call.Save(Board::kRecordName, board);
}

}  // namespace

// Besides the commands, the board is sent at game start, restored from a device's copy on rebuild,
// and moved on at each level end.
void AddQuestCommands(CommandTable& table) {
  table.handlers.insert({
      {"quest_process", GetQuests},
      {"quest_claim", Claim},
      {"quest_cancel", Cancel},
      {"quest_view_ad", AddForVideo},
      {"quest_extra_claim", ClaimGift},
      {"quest_test", DealAfresh},
  });
  table.onGameInit.push_back(AddQuests);
  table.onRebuild.push_back(RebuildBoard);
  table.onLevelEnd.push_back(CountProgress);
}
