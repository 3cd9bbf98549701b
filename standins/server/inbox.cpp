#include "standins/server/inbox.h"

#include <algorithm>

#include "standins/server/computer_players.h"
#include "standins/server/world.h"

namespace {

constexpr const char* kInbox = "inbox";
constexpr std::size_t kCapacity = 100;

struct Letter {
  MessageInfo_Json message;
  std::int64_t dueAt = 0;
  RECORD_FIELDS(message, dueAt)
};
using Letters = std::vector<Letter>;

MessageInfo_Json MessageFrom(const UserInfo_Jons& sender, int form) {
  MessageInfo_Json message;
  message.message_type = 1;
  message.message_form = form;
  message.sender = sender.br_uid;
  message.fb_uid = sender.fb_uid;
  message.name = sender.user_name.empty() ? sender.name : sender.user_name;
  message.fname = sender.fname;
  message.user_pic = std::to_string(sender.user_pic);
  return message;
}

// One series for the whole server, so that not even a player who starts afresh meets an id twice.
int NextMessageId(World& world) {
  const int mid = world.LoadShared<int>("messages", "last id") + 1;
  world.SaveShared("messages", "last id", mid);
  return mid;
}

}  // namespace

MessageInfo_Json LifeFrom(const UserInfo_Jons& sender) { return MessageFrom(sender, 1); }
MessageInfo_Json RequestFrom(const UserInfo_Jons& sender) { return MessageFrom(sender, 2); }

void PutInInbox(World& world, const std::string& playerId, MessageInfo_Json message,
                std::int64_t dueAt) {
  if (FindComputerPlayer(world, playerId)) return;
  auto letters = world.Load<Letters>(playerId, kInbox);
  if (letters.size() >= kCapacity) return;
  message.mid = NextMessageId(world);
  letters.push_back({std::move(message), dueAt});
  world.Save(playerId, kInbox, letters);
}

std::vector<MessageInfo_Json> ReadInbox(World& world, const std::string& playerId) {
  std::vector<MessageInfo_Json> due;
  for (Letter& letter : world.Load<Letters>(playerId, kInbox)) {
    if (letter.dueAt <= world.Now()) due.push_back(std::move(letter.message));
  }
  return due;
}

void RemoveFromInbox(World& world, const std::string& playerId, int mid) {
  auto letters = world.Load<Letters>(playerId, kInbox);
  if (std::erase_if(letters, [mid](const Letter& letter) { return letter.message.mid == mid; }))
    world.Save(playerId, kInbox, letters);
}
