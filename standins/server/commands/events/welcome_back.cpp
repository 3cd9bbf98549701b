// Coming back: one gift after four to six days away, and a calendar of three after a week or more.
#include <array>

#include "core/game_constant.h"
#include "standins/server/commands/events/events.h"

namespace {

using namespace ItemId;
using GameConstant::ONE_DAY;
using GameConstant::ONE_HOUR;

constexpr const char* kRecord = "welcome back";
constexpr int kShortAbsenceDays = 4;
constexpr int kLongAbsenceDays = 7;
constexpr int kTurtleBuff = 17;

// ClaimBox picks a row by its place, the number of boxes already claimed, so the rows must stay in
// the order of the days. The size also sets how many boxes a long absence brings.
constexpr std::array<RewardInfo, 3> kCalendar{{
    {1, kPunchGun, 1, kSandShovel, 1, kThreeMoves, 1, kUfo, 1, kTurtle, 1},
    {2, kPunchGun, 1, kCrossDart, 1, kNetGun, 1, kThreeMoves, 1, kTurtle, 1},
    {3, kPunchGun, 2, kSandShovel, 1, kCrossDart, 1, kNetGun, 1, kThreeMoves, 1, kUfo, 1, kTurtle,
     1},
}};

// With boxesLeft at 0 there is no calendar, whether it never began or all of it was claimed.
struct Welcome {
  Moment<ONE_DAY> giftEndsAt;
  int boxesLeft = 0;
  Moment<ONE_DAY> nextBoxAt;
  RECORD_FIELDS(giftEndsAt, boxesLeft, nextBoxAt)

  int Claimed() const { return static_cast<int>(kCalendar.size()) - boxesLeft; }
};

// The days away come from CountVisit, which GameInit runs before this hook.
void Greet(Call& call, UserGameDataContainer& data) {
  auto welcome = call.Load<Welcome>(kRecord);
  const int daysAway = call.Player().last_login_since_ago;
  if (daysAway >= kLongAbsenceDays) {
    // The whole record is replaced, so a gift still open ends and the boxes left of an older
    // calendar give way to three new ones.
    welcome = {.boxesLeft = kCalendar.size()};
  } else if (daysAway >= kShortAbsenceDays) {
    // Only the gift changes here, so boxes left from an earlier calendar can still be claimed.
    welcome.giftEndsAt = call.world.Now() + ONE_DAY;
  }
  if (daysAway >= kShortAbsenceDays) call.Save(kRecord, welcome);
  if (const int left = SecondsUntil(call, welcome.giftEndsAt)) {
    // The id derives from the saved end, so it stays the same at each game init while this gift
    // runs.
    data.welcomeback = {.sid = static_cast<int>(welcome.giftEndsAt / ONE_DAY),
                        .name = "Welcome back",
                        .remain_time = left,
                        .reward_1 = kLives,
                        .reward_1_num = 2 * ONE_HOUR};
    if (HasUnlocked(call, kTurtle)) {
      data.welcomeback.reward_2 = kTurtleBuff;
      data.welcomeback.reward_2_num = ONE_HOUR;
    }
  }
}

// The device has granted the gift by now, and only says so.
void TakeGift(Call& call) {
  auto welcome = call.Load<Welcome>(kRecord);
  welcome.giftEndsAt = 0;
  call.Save(kRecord, welcome);
}

void GetCalendar(Call& call) {
  const auto welcome = call.Load<Welcome>(kRecord);
  const int wait = SecondsUntil(call, welcome.nextBoxAt);
  const int isDue = wait == 0 ? 1 : 0;
  // After one claim, days_num is 1 and can_receive 0 while the wait runs; once it is over they are
  // 2 and 1.
  call.answer["result"] =
      welcome.boxesLeft == 0
          ? Json::array()
          : ToJson(WelcomebackRewardInfo{.rewardInfo = {kCalendar.begin(), kCalendar.end()},
                                         .days_num = welcome.Claimed() + isDue,
                                         .can_receive = isDue,
                                         .remain_time = wait});
}

void ClaimBox(Call& call) {
  auto welcome = call.Load<Welcome>(kRecord);
  // This must come before the lookup below: with no boxes left, Claimed() is 3, one past the last
  // row.
  if (welcome.boxesLeft == 0 || SecondsUntil(call, welcome.nextBoxAt) > 0) {
    throw Refusal("no box is due");
  }
  // Claimed() must be read before boxesLeft drops, or the player would get the following day's
  // box.
  GrantItems(call, kCalendar.at(welcome.Claimed()).Rewards());
  --welcome.boxesLeft;
  // The day counts from the claim, so a late claim delays the remaining boxes but loses none.
  welcome.nextBoxAt = call.world.Now() + ONE_DAY;
  call.Save(kRecord, welcome);
}

}  // namespace

void AddWelcomeBackCommands(CommandTable& table) {
  table.handlers.insert({{"set_ev_welcomeback_reward", TakeGift},
                         {"get_dormant_info", GetCalendar},
                         {"set_claim_dormant", ClaimBox}});
  table.onGameInit.push_back(Greet);
}
