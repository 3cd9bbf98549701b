// The gift-card challenge. None runs unless it is opened, and its cards are worth nothing.
#include <algorithm>
#include <array>

#include "core/game_constant.h"
#include "standins/server/commands/events/events.h"

namespace {

constexpr const char* kShared = "events";
// Names two records: the challenge among the shared ones, and each player's own list of the goals
// whose cards they hold.
constexpr const char* kRecord = "gift cards";

// A goal is met once the player's next level lies beyond the target.
struct Goal {
  std::string_view name;
  int UserInfo_Jons::* nextLevel;
  int target;
  bool isForNewMembers;
};

// The order matters: the stock is counted by place in this list, and GetChallenge and GetStock
// pick the goals by number.
constexpr std::array kGoals{Goal{"level50", &UserInfo_Jons::game_level, 50, true},
                            Goal{"level150", &UserInfo_Jons::game_level, 150, true},
                            Goal{"treasure5", &UserInfo_Jons::game_level_tbox, 5, false}};

struct Challenge {
  std::int64_t startedAt = 0;
  std::int64_t endsAt = 0;
  // One count for each goal, all 0 until a challenge is opened, so there is no card to claim
  // before that.
  std::vector<int> stock = std::vector<int>(kGoals.size());
  RECORD_FIELDS(startedAt, endsAt, stock)
};

Challenge Current(Call& call) { return call.world.LoadShared<Challenge>(kShared, kRecord); }

// Compares whole days. In a challenge that has run for 3 days and 5 hours, a player who registered
// 3 days ago is new and one of 4 days is not.
bool IsNewMember(Call& call) {
  const std::int64_t daysRunning =
      (call.world.Now() - Current(call).startedAt) / GameConstant::ONE_DAY;
  return call.Player().reg_since_ago <= daysRunning;
}

int HasCard(Call& call, const Goal& goal) {
  return std::ranges::count(call.Load<std::vector<std::string>>(kRecord), goal.name) > 0 ? 1 : 0;
}

// The fields for level100 and level30 carry the goals at levels 150 and 50.
void GetChallenge(Call& call) {
  call.answer.update(
      ToJson(ResultAmazonChallengeInfo{.is_new_member = IsNewMember(call) ? 1 : 0,
                                       .remain_time = SecondsUntil(call, Current(call).endsAt),
                                       .is_reward_treasurehunt = HasCard(call, kGoals[2]),
                                       .is_reward_level100 = HasCard(call, kGoals[1]),
                                       .is_reward_level30 = HasCard(call, kGoals[0]),
                                       .id = 1}));
}

void GetStock(Call& call) {
  const std::vector<int> stock = Current(call).stock;
  call.answer.update(ToJson(ResultAmazonProductRemainInfo{stock.at(2), stock.at(1), stock.at(0)}));
}

// A repeat is answered with the same card.
void ClaimCard(Call& call) {
  const auto goal = std::ranges::find(kGoals, call.Param<std::string>("moment_id"), &Goal::name);
  if (goal == kGoals.end()) throw Refusal("no such goal");
  if (!HasCard(call, *goal)) {
    Challenge challenge = Current(call);
    // Refers into the local copy of the challenge, so the count taken off below reaches the other
    // players only through SaveShared.
    int& stock = challenge.stock.at(goal - kGoals.begin());
    if (SecondsUntil(call, challenge.endsAt) == 0 || stock < 1) throw Refusal("no cards left");
    // At game_level 50 the fiftieth level is still to be won, so level50 is earned from 51 on.
    if (call.Player().*goal->nextLevel <= goal->target ||
        (goal->isForNewMembers && !IsNewMember(call))) {
      throw Refusal("not earned");
    }
    // All the checks come before this first change, so a refused claim uses up no card.
    --stock;
    call.world.SaveShared(kShared, kRecord, challenge);
    auto cards = call.Load<std::vector<std::string>>(kRecord);
    cards.emplace_back(goal->name);
    call.Save(kRecord, cards);
  }
  call.answer["reward_notification_url"] =
      call.world.host + "/gift-cards/" + std::string(goal->name);
}

}  // namespace

// Opening again replaces the start, the end and the stock, but not the players' lists: whoever
// holds a card for a goal gets that one again and takes none from the new stock.
void OpenGiftCardChallenge(World& world, int seconds, int cardsForEachGoal) {
  world.SaveShared(
      kShared, kRecord,
      Challenge{world.Now(), world.Now() + seconds, std::vector(kGoals.size(), cardsForEachGoal)});
}

void AddGiftCardCommands(CommandTable& table) {
  table.handlers.insert({{"get_ev_amazon_info", GetChallenge},
                         {"get_ev_amazon_product", GetStock},
                         {"set_ev_amazon_reward", ClaimCard}});
}
