/*
 * Picks quests from a fixed deck and turns them into the records that the game reads. A card
 * passes through CanBeDone, which compares it with the player's progress, and then through
 * QuestOf, which fills in the record. Both public functions raise the board's `dealt` count first;
 * that number names the quest and, in DealQuest, also seeds the draw. The caller must put each
 * quest on the board before asking for another, or the check against repeated types misses it.
 */
#include "standins/server/quest_deck.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/random.h"
#include "standins/server/call.h"
#include "standins/server/stable_hash.h"

namespace {

// Kinds of reward, as `q_reward_1` carries them.
constexpr int kMedals = 1, kCoins = 9;
// Only the goals that the code below treats in a special way have names; the deck gives the others
// as plain numbers.
constexpr int kReachLevel = 1, kWinLevels = 31, kGoldTrophies = 49, kCrystalTrophies = 50,
              kCatchTheBunny = 52;

// A quest's `q_type`. A board never holds two of one.
enum Type { kLevels = 1, kPieces, kSpecials, kPairs, kObstacles, kItems, kTrophies };

// QuestOf copies `goal`, `amount` and `reward` into `q_goal`, `q_goal_num` and `q_reward_1_num`.
// `fromLevel` stays here: it is the lowest `game_level` at which the card may be dealt.
struct Card {
  Type type;
  int goal;
  const char* script;
  int amount;
  int reward;
  int fromLevel = 0;  // For what comes later than the league.
};

// Each takes some two to five levels.
constexpr Card kDeck[] = {
    {kLevels, kReachLevel, "Quest_Task_ReachLevel", 4, 30},
    {kLevels, kWinLevels, "Quest_Task_WinLevels", 4, 20},
    {kPieces, 2, "Quest_Task_Pieces", 150, 20},
    {kPieces, 3, "Quest_Task_Pieces", 100, 20},
    {kPieces, 4, "Quest_Task_Pieces", 150, 20},
    {kPieces, 5, "Quest_Task_Pieces", 150, 20},
    {kPieces, 6, "Quest_Task_Pieces", 150, 20},
    {kPieces, 7, "Quest_Task_Pieces", 150, 20},
    {kPieces, 61, "Quest_Task_Pieces", 100, 20},
    {kSpecials, 8, "Quest_Task_Rockets", 15, 20},
    {kSpecials, 9, "Quest_Task_Boomerangs", 15, 20},
    {kSpecials, 10, "Quest_Task_Tnt", 10, 24},
    {kSpecials, 12, "Quest_Task_Ufos", 3, 30},
    {kSpecials, 56, "Quest_Task_SetOff", 40, 20},
    {kSpecials, 57, "Quest_Task_SetOff", 15, 20},
    {kSpecials, 58, "Quest_Task_SetOff", 10, 24},
    {kSpecials, 60, "Quest_Task_SetOff", 3, 30},
    {kPairs, 13, "Quest_Task_Pair", 2, 30},
    {kPairs, 14, "Quest_Task_Pair", 2, 30},
    {kPairs, 15, "Quest_Task_Pair", 1, 24},
    {kPairs, 18, "Quest_Task_Pair", 1, 24},
    {kPairs, 19, "Quest_Task_Pair", 1, 24},
    {kPairs, 17, "Quest_Task_Pair", 1, 40, 38},
    {kPairs, 21, "Quest_Task_Pair", 1, 40, 38},
    {kObstacles, 29, "Quest_Task_Jacks", 30, 20},
    {kObstacles, 35, "Quest_Task_Bricks", 25, 20},
    {kObstacles, 32, "Quest_Task_Sand", 30, 20},
    {kObstacles, 34, "Quest_Task_Ropes", 15, 20, 17},
    {kObstacles, 36, "Quest_Task_Boxes", 25, 24, 24},
    {kObstacles, 37, "Quest_Task_Teddies", 12, 24, 25},
    {kObstacles, 51, "Quest_Task_Bubbles", 40, 24, 34},
    {kObstacles, 48, "Quest_Task_Shields", 25, 24, 36},
    {kObstacles, 55, "Quest_Task_Grass", 40, 24, 48},
    {kObstacles, 54, "Quest_Task_Nibs", 6, 30, 48},
    {kObstacles, 30, "Quest_Task_PoolBalls", 10, 30, 61},
    {kItems, 41, "Quest_Task_Item", 1, 24},
    {kItems, 42, "Quest_Task_Item", 1, 24},
    {kItems, 43, "Quest_Task_Item", 1, 30, 20},
    {kItems, 44, "Quest_Task_Item", 1, 30, 28},
    {kItems, 39, "Quest_Task_Item", 1, 24, 38},
    {kTrophies, kGoldTrophies, "Quest_Task_Gold", 2, 30},
    {kTrophies, kCrystalTrophies, "Quest_Task_Crystal", 1, 40, 31},
};

// Kept out of kDeck so that DealQuest cannot draw it.
constexpr Card kBunnyChase{kLevels, kCatchTheBunny, "Quest_Task_CatchNibs", 10, 30};

bool CanBeDone(Call& call, const Card& card) {
  const UserInfo_Jons& player = call.Player();
  if (player.game_level < card.fromLevel) return false;
  switch (card.goal) {
    case kReachLevel:
    case kCatchTheBunny:
    case kGoldTrophies:
      // With 100 levels, a card for 4 levels can be dealt up to level 96.
      return player.game_level + card.amount <= call.world.LevelCount();
    // Its Go button leads to an old level with boats, so it waits until there are too few new ones.
    case kWinLevels:
      // The exact opposite of the test for kReachLevel. As both cards ask for 4 levels, one of the
      // two can be done at any level: with 100 levels, this one takes over at 97. Different
      // amounts would open a gap or let both in.
      return player.game_level + card.amount > call.world.LevelCount();
    case kCrystalTrophies:
      // The difference must cover the amount: 12 gold and 12 crystal points leave nothing to do,
      // 12 and 11 leave one.
      return player.gold_star_point - player.crystal_star_point >= card.amount;
    default:
      return true;
  }
}

// The goal alone decides whether this is the opening quest, which pays coins and cannot be
// cancelled. All others pay medals and can be. The player's present level is stored along with it.
QuestInfo_Json QuestOf(Call& call, const Card& card, int number) {
  const bool isFirst = card.goal == kCatchTheBunny;
  return {.qid = fmt::format("q{}", number),
          .q_script = card.script,
          .q_order = number,
          .q_type = card.type,
          .q_goal = card.goal,
          .q_goal_num = card.amount,
          .q_limit_level_s = call.Player().game_level,
          .q_activation = 1,
          .q_reward_1 = isFirst ? kCoins : kMedals,
          .q_reward_1_num = card.reward,
          .q_cancelable = isFirst ? 0 : 1};
}

}  // namespace

std::optional<QuestInfo_Json> FirstQuest(Call& call, QuestBoard& board) {
  // Counted before the check, so a number is used up even when no quest comes of it.
  const int number = ++board.dealt;
  if (!CanBeDone(call, kBunnyChase)) return std::nullopt;
  return QuestOf(call, kBunnyChase, number);
}

// Five types can always be done, and a board holds three at most.
QuestInfo_Json DealQuest(Call& call, QuestBoard& board) {
  const int number = ++board.dealt;
  std::vector<Card> hand;
  // Keeps the cards that can be done and whose type is not on the board yet. The hand follows the
  // order of kDeck, so adding or moving cards there changes what players are dealt.
  std::ranges::copy_if(kDeck, std::back_inserter(hand), [&](const Card& card) {
    return CanBeDone(call, card) && std::ranges::count(board.quests, static_cast<int>(card.type),
                                                       &QuestInfo_Json::q_type) == 0;
  });
  // The same player, number and hand give the same card again, while the raised number gives the
  // next deal a new seed. An empty hand would make at() throw, so the board must leave a type that
  // can be done.
  Random dice(StableHash(fmt::format("{} quest {}", call.playerId, number)));
  return QuestOf(call, hand.at(dice.Int(0, static_cast<int>(hand.size()))), number);
}
