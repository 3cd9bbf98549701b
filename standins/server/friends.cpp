/*
 * Decides who is friends with whom, and passes lives and requests between them by way of the
 * inbox. Each player has one stored Circle, whose ties hold the waiting times and marks that limit
 * invitations, requests and gifts. The functions load it, check the limit, and save the change
 * before they post a message. Computer players answer after a delay, while what a person sends can
 * be seen at once. NoteSignIn keeps the mark that stops PlanSurprise from sending requests to
 * somebody signed out.
 */
#include "standins/server/friends.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "core/game_constant.h"
#include "standins/server/computer_players.h"
#include "standins/server/inbox.h"
#include "standins/server/world.h"

namespace {

using GameConstant::ONE_DAY;
using GameConstant::ONE_MINUTE;

constexpr const char* kCircle = "friends";
// PlanSurprise also picks its sender by this number, so it must not exceed the count of computer
// players with a social id, or somebody who is no friend would write.
constexpr std::size_t kFriendsAtFirst = 8;
// As long as the ranking keeps a friend's button ticked off.
constexpr int kSecondsBetweenGifts = 12000;

// What has passed from the player to one friend.
struct Tie {
  std::string id;
  bool isInvited = false;
  Moment<ONE_DAY> nextRequestAt;
  Moment<kSecondsBetweenGifts> nextGiftAt;
  // The friend has asked, and the answer must get through whenever the last gift was.
  bool owesLife = false;
  RECORD_FIELDS(id, isInvited, nextRequestAt, nextGiftAt, owesLife)
};

// One player's side only. What the other person may send back is kept in that person's own record.
struct Circle {
  std::vector<Tie> ties;
  // The ids from the last IntroduceFriends, replaced as a whole each time.
  std::vector<std::string> introduced;
  std::int64_t lastSurpriseDay = 0;
  bool isSignedOut = false;
  RECORD_FIELDS(ties, introduced, lastSurpriseDay, isSignedOut)

  Tie& With(const std::string& id) {
    // Adds a tie when there is none, so even a look-up can grow the list. That may move the ties,
    // so a reference from an earlier call must not be used after another one.
    const auto found = std::ranges::find(ties, id, &Tie::id);
    return found != ties.end() ? *found : ties.emplace_back(Tie{.id = id});
  }
};

std::vector<UserInfo_Jons> ComputerAcquaintances(World& world, const UserInfo_Jons& player,
                                                 bool areFriends) {
  std::vector<UserInfo_Jons> found;
  if (player.fb_uid.empty()) return found;
  // Never saved here, so the empty ties that With adds during the walk are dropped again.
  auto circle = world.Load<Circle>(player.br_uid, kCircle);
  std::size_t met = 0;
  for (const ComputerPlayer& other : ComputerPlayers(world)) {
    if (other.socialId.empty()) continue;
    // The first eight with a social id are friends without any look-up; the rest become friends
    // once invited. Both lists come from this one test, so nobody is in both or missing from both.
    const bool isFriend = met++ < kFriendsAtFirst || circle.With(other.id).isInvited;
    if (isFriend == areFriends) found.push_back(other.Profile(world));
  }
  return found;
}

std::int64_t SoonAfterNow(const World& world, const ComputerPlayer& sender, int mostSeconds) {
  constexpr int kLeastSeconds = 15;
  const std::int64_t now = world.Now();
  // The current time is part of the key, so one sender's delays vary. A limit of two minutes gives
  // 15 to 134 seconds.
  return now + kLeastSeconds + sender.Roll(fmt::format("delay {}", now), mostSeconds);
}

}  // namespace

std::vector<UserInfo_Jons> FriendsOf(World& world, const UserInfo_Jons& player) {
  if (player.fb_uid.empty()) return {};
  std::vector<UserInfo_Jons> friends = ComputerAcquaintances(world, player, true);
  for (const std::string& id : world.PlayerIds()) {
    auto other = world.LoadPlayer(id);
    // An id may have no record to load, and guests are friends with nobody.
    if (other && id != player.br_uid && !other->fb_uid.empty())
      friends.push_back(std::move(*other));
  }
  return friends;
}

std::vector<UserInfo_Jons> InvitableBy(World& world, const UserInfo_Jons& player) {
  return ComputerAcquaintances(world, player, false);
}

std::vector<UserInfo_Jons> IntroduceFriends(World& world, const UserInfo_Jons& player) {
  std::vector<UserInfo_Jons> friends = FriendsOf(world, player);
  auto circle = world.Load<Circle>(player.br_uid, kCircle);
  circle.introduced.clear();
  for (UserInfo_Jons& other : friends) {
    circle.introduced.push_back(other.br_uid);
    // The field for a life's remaining time carries the wait for the next gift here. A gift sent
    // 2000 seconds ago leaves 10000, and one long past leaves 0.
    other.life_remain_time = static_cast<int>(std::clamp<std::int64_t>(
        circle.With(other.br_uid).nextGiftAt - world.Now(), 0, kSecondsBetweenGifts));
  }
  world.Save(player.br_uid, kCircle, circle);
  return friends;
}

std::vector<std::string> IntroducedFriends(World& world, const std::string& playerId) {
  return world.Load<Circle>(playerId, kCircle).introduced;
}

// The new friend says hello with a life.
void Invite(World& world, const UserInfo_Jons& player, const UserInfo_Jons& invited) {
  const ComputerPlayer* computer = FindComputerPlayer(world, invited.br_uid);
  auto circle = world.Load<Circle>(player.br_uid, kCircle);
  // The exchange sets the mark and returns the old one, so a second invitation ends here and
  // brings no second life. Only computer players can be invited.
  if (!computer || std::exchange(circle.With(invited.br_uid).isInvited, true)) return;
  world.Save(player.br_uid, kCircle, circle);
  PutInInbox(world, player.br_uid, LifeFrom(invited),
             SoonAfterNow(world, *computer, 2 * ONE_MINUTE));
}

void AskForLife(World& world, const UserInfo_Jons& player, const UserInfo_Jons& asked) {
  auto circle = world.Load<Circle>(player.br_uid, kCircle);
  Tie& tie = circle.With(asked.br_uid);
  if (world.Now() < tie.nextRequestAt) return;
  // `tie` points into `circle`, so this must come before the save.
  tie.nextRequestAt = world.Now() + ONE_DAY;
  world.Save(player.br_uid, kCircle, circle);

  if (const ComputerPlayer* computer = FindComputerPlayer(world, asked.br_uid)) {
    PutInInbox(world, player.br_uid, LifeFrom(asked),
               SoonAfterNow(world, *computer, 3 * ONE_MINUTE));
    return;
  }
  auto theirs = world.Load<Circle>(asked.br_uid, kCircle);
  // Noted in the record of the person asked, where their next GiveLife finds and clears it.
  theirs.With(player.br_uid).owesLife = true;
  world.Save(asked.br_uid, kCircle, theirs);
  PutInInbox(world, asked.br_uid, RequestFrom(player));
}

// Accepting a life sends one back. So the limit, and that computer players never answer a gift, is
// all that keeps lives from being endless.
void GiveLife(World& world, const UserInfo_Jons& player, const UserInfo_Jons& receiver) {
  auto circle = world.Load<Circle>(player.br_uid, kCircle);
  Tie& tie = circle.With(receiver.br_uid);
  // A life that is owed skips the wait, but uses up the mark and starts a new wait. After a gift
  // at 0 and an answer at 5000, the next free gift is possible at 17000.
  if (!std::exchange(tie.owesLife, false) && world.Now() < tie.nextGiftAt) return;
  tie.nextGiftAt = world.Now() + kSecondsBetweenGifts;
  world.Save(player.br_uid, kCircle, circle);
  PutInInbox(world, receiver.br_uid, LifeFrom(player));
}

void PlanSurprise(World& world, const UserInfo_Jons& player) {
  const auto roster = ComputerPlayers(world);
  if (player.fb_uid.empty() || roster.empty()) return;
  auto circle = world.Load<Circle>(player.br_uid, kCircle);
  const std::int64_t today = world.Today();
  if (today == circle.lastSurpriseDay) return;
  // Saved before the choice below, so the day counts as used even if a request is then held back.
  circle.lastSurpriseDay = today;
  world.Save(player.br_uid, kCircle, circle);

  // The first eight take turns by day: day 20001 leaves a remainder of 1 and picks the second.
  const ComputerPlayer& sender = roster[static_cast<std::size_t>(today) % kFriendsAtFirst];
  const UserInfo_Jons profile = sender.Profile(world);
  const bool asks = sender.Roll(fmt::format("surprise {}", today), 2) == 0;
  if (asks && circle.isSignedOut) return;
  PutInInbox(world, player.br_uid, asks ? RequestFrom(profile) : LifeFrom(profile),
             5 * ONE_MINUTE + SoonAfterNow(world, sender, 15 * ONE_MINUTE));
}

void NoteSignIn(World& world, const std::string& playerId, bool isSignedIn) {
  auto circle = world.Load<Circle>(playerId, kCircle);
  // The two flags are opposites, so when they differ the record is already right. Requests are
  // thus cleared only on the change to signed out.
  if (circle.isSignedOut != isSignedIn) return;
  circle.isSignedOut = !isSignedIn;
  world.Save(playerId, kCircle, circle);
  if (!isSignedIn) RemoveComputerRequests(world, playerId);
}
