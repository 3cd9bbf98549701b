// What the game says to its server, and what it hears back. A whole command reads:
//
//   void NetworkManager::ClaimGift(int gift, Action onSuccess, Action onFail) {
//     Send(Command("claim_gift").Set("gid", gift).Then("user_info").Then("user_item"),
//          {this, [=, this](const Reply& reply) {
//             if (!reply.Succeeded()) return onFail();
//             ApplyRiders(reply);
//             onSuccess();
//           }},
//          {this, onFail});
//   }
//
// A message that gets no answer is repeated, though the server may have acted on it. Mark one that
// would then pay or charge again with Once().
#pragma once

#include <cstddef>
#include <nlohmann/json.hpp>
#include <string>
#include <string_view>
#include <utility>

#include "engine/record.h"

// Which of the player's fields open a command's `params`.
enum class Identity {
  // Id, device and version, unless the player has no id yet.
  WhenKnown,
  // The same three, even when the id is a placeholder.
  Always,
  // Only the stored id, placeholder or not.
  PlainId,
  // Only the id, unless the player has none yet.
  IdWhenKnown,
  None,
};

// One message: a command, and the riders that travel behind it.
class Command {
 public:
  explicit Command(std::string_view name, Identity identity = Identity::WhenKnown, int id = 0);

  // Adds a parameter to the command named last.
  Command& Set(const std::string& key, Json value);
  // Adds a key beside `cmd` and `id` of the command named last.
  Command& SetOutsideParams(const std::string& key, Json value);
  // Puts `"sandbox": true` between `id` and `params` of the command named last.
  Command& Sandboxed();
  // Makes the message an array even without a rider.
  Command& AsList();
  // Appends a rider, whose id is its position.
  Command& Then(std::string_view name, Identity identity = Identity::WhenKnown);
  // The message is never repeated.
  Command& Once();
  // Whether an earlier message that asked for the same went unanswered.
  Command& Again(bool isAgain);

  bool IsSentOnce() const { return isSentOnce; }
  bool IsRepeat() const { return isRepeat; }
  // Empty past the last rider.
  std::string NameAt(std::size_t position) const;
  // It holds "user_info" or "user_item", whose answers replace what the device has.
  bool AsksForPlayer() const;
  // Its answer follows from what has been played, so the server must have heard of all of it.
  bool DependsOnPlay() const;

  // The parameters of the first command.
  Json& Params() { return commands.front()["params"]; }
  const Json& Params() const { return commands.front()["params"]; }

  // A lone command is an object; with riders it is an array.
  const Json& Document() const {
    return commands.size() == 1 && !isList ? commands.front() : commands;
  }
  std::string Text() const { return DumpJson(Document()); }

 private:
  void Append(std::string_view name, Identity identity, int id);

  Json commands = Json::array();
  bool isSentOnce = false;
  bool isRepeat = false;
  bool isList = false;
};

// The server's answer, one element for each command. Nothing in it is trusted: whatever is missing
// or of the wrong kind reads as null, false or the default.
class Reply {
 public:
  explicit Reply(Json document, bool isToRepeat = false)
      : document(std::move(document)), isToRepeat(isToRepeat) {}

  // An earlier try went unanswered, so the server may have granted it.
  bool IsToRepeat() const { return isToRepeat; }
  const Json& Document() const { return document; }
  std::size_t Size() const { return document.is_array() ? document.size() : 0; }
  // JSON null when there is no such element.
  const Json& operator[](std::size_t position) const;
  const Json* Find(std::size_t position, std::string_view key) const;
  // The first element that has this key.
  const Json* ElementWith(std::string_view key) const;

  // The element says `"success": true`.
  bool Succeeded(std::size_t position = 0) const;
  // The server itself has said no, and has granted nothing: what it says to a repeat does not tell.
  // GenerateErrorJson(), which stands for silence, has no id.
  bool IsRefused(std::size_t position = 0) const;
  // There is an answer, and no element of it refuses.
  bool AllSucceeded() const;
  // The `result` of an element that repeats its position as its id.
  const Json* Result(std::size_t position = 0) const;

  template <class T>
  T Get(std::size_t position, std::string_view key, T fallback = {}) const {
    if (const Json* value = Find(position, key)) ReadJson(*value, fallback);
    return fallback;
  }

 private:
  Json document;
  bool isToRepeat;
};

namespace JSONObjectExtend {

void SetCMD(Json& command, std::string_view name, int id);
// Adds id, device and version, unless the player has no id yet.
void SetBRUID(Json& params);
void SetAWSChallengeGroupID(Json& params);
// False when an element carries a `success` other than true, or when the document is no list.
bool HasSuccess(const Json& reply);

}  // namespace JSONObjectExtend
