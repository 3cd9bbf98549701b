/*
 * Keeps a stored list of letters for each player and shows a message once its time has come.
 * PutInInbox numbers and appends, ReadInbox only looks, and the two removing functions take
 * letters out. They all load through LoadLetters, which leaves out repeated requests from computer
 * players; that trimming reaches the store when one of them next saves.
 */
#include "standins/server/inbox.h"

#include <algorithm>
#include <set>

#include "standins/server/computer_players.h"
#include "standins/server/world.h"

namespace {

constexpr const char* kInbox = "inbox";
// Letters that are not due yet count as well.
constexpr std::size_t kCapacity = 100;

struct Letter {
  MessageInfo_Json message;
  Moment<kLongestDelivery> dueAt;
  RECORD_FIELDS(message, dueAt)
};
using Letters = std::vector<Letter>;

MessageInfo_Json MessageFrom(const UserInfo_Jons& sender, int form) {
  MessageInfo_Json message;
  message.message_type = LifeMessage::kType;
  message.message_form = form;
  message.sender = sender.br_uid;
  message.fb_uid = sender.fb_uid;
  message.name = sender.user_name.empty() ? sender.name : sender.user_name;
  message.fname = sender.fname;
  message.user_pic = std::to_string(sender.user_pic);
  return message;
}

// The game pays each id once. So the series keeps up with the clock, and not even a server that has
// lost its file hands one out again.
int NextMessageId(World& world) {
  constexpr std::int64_t kStartOf2024 = 1'704'067'200;
  // Two messages in the same second get consecutive numbers, and after a pause the clock takes the
  // lead again. Counting seconds from 2024 fits an `int` for about 68 years.
  const int mid = std::max(world.LoadShared<int>("messages", "last id") + 1,
                           static_cast<int>(world.Now() - kStartOf2024));
  world.SaveShared("messages", "last id", mid);
  return mid;
}

bool IsComputerRequest(World& world, const MessageInfo_Json& message) {
  // While computer players are switched off the look-up finds nobody, so their old requests are
  // treated like a person's.
  return message.message_form == LifeMessage::kRequest &&
         FindComputerPlayer(world, message.sender) != nullptr;
}

// Keeps only the first request of each computer player. Whoever answers none would otherwise have
// an inbox full of them, and older games have left such inboxes.
Letters LoadLetters(World& world, const std::string& playerId) {
  auto letters = world.Load<Letters>(playerId, kInbox);
  std::set<std::string> askers;
  std::erase_if(letters, [&](const Letter& letter) {
    // The insertion fails for an asker already met, which marks the later letter for removal.
    // Requests from people and all gifts never get that far.
    return IsComputerRequest(world, letter.message) && !askers.insert(letter.message.sender).second;
  });
  return letters;
}

}  // namespace

MessageInfo_Json LifeFrom(const UserInfo_Jons& sender) {
  return MessageFrom(sender, LifeMessage::kGift);
}
MessageInfo_Json RequestFrom(const UserInfo_Jons& sender) {
  return MessageFrom(sender, LifeMessage::kRequest);
}

void PutInInbox(World& world, const std::string& playerId, MessageInfo_Json message,
                std::int64_t dueAt) {
  if (FindComputerPlayer(world, playerId)) return;
  auto letters = LoadLetters(world, playerId);
  // Checked before a number is taken. The sender is not told, and a limit already saved by the
  // caller stays in force.
  if (letters.size() >= kCapacity) return;
  message.mid = NextMessageId(world);
  letters.push_back({std::move(message), dueAt});
  world.Save(playerId, kInbox, letters);
}

std::vector<MessageInfo_Json> ReadInbox(World& world, const std::string& playerId) {
  std::vector<MessageInfo_Json> due;
  for (Letter& letter : LoadLetters(world, playerId)) {
    // The letters are this call's own copy, so moving a message out leaves the stored one in place
    // until it is removed.
    if (letter.dueAt <= world.Now()) due.push_back(std::move(letter.message));
  }
  return due;
}

void RemoveFromInbox(World& world, const std::string& playerId, int mid) {
  auto letters = LoadLetters(world, playerId);
  // An unknown `mid` writes nothing.
  if (std::erase_if(letters, [mid](const Letter& letter) { return letter.message.mid == mid; }))
    world.Save(playerId, kInbox, letters);
}

void RemoveComputerRequests(World& world, const std::string& playerId) {
  auto letters = LoadLetters(world, playerId);
  // Also matches requests that are not due yet, so none turns up later.
  const auto isOne = [&](const Letter& letter) { return IsComputerRequest(world, letter.message); };
  if (std::erase_if(letters, isOne)) world.Save(playerId, kInbox, letters);
}
