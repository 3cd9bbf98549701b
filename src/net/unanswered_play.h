// The one place that knows whether the server has heard of all that the player has done.
//
// Game init and the riders "user_info" and "user_item" replace the player's level and stock with
// the server's, so they would undo any play that the server has not heard of. They therefore wait
// here, until what is on its way has been answered and the offline queue has been sent; and when
// the player has played on before their answer comes, it is asked for again. What is judged by
// play, such as the end of a league's season, waits too. NetworkManager sees to that for every
// command.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "core/singleton.h"
#include "engine/callback.h"
#include "net/offline_data_manager.h"

class Command;
class Reply;

class UnansweredPlay final : public Singleton<UnansweredPlay> {
 public:
  using ReplyCallback = Callback<const Reply&>;

  // Each opens a ticket for play that is being sent. What is kept joins the offline queue if it is
  // not accepted, or at the next start if this run ends first; the rest is only waited for.
  int KeepUntilAnswered(EnumOfflineDataType type, Json data);
  int AwaitAnswer();
  void Settle(int ticket, bool isAccepted);

  bool IsAllHeard() const;
  // Exactly one of the two runs: `onHeard` at once if it is so already, `onFailed` never at once.
  // If the player waits for it behind the network blocker, `onFailed` comes after a minute at most.
  void WhenAllIsHeard(const Action& onHeard, const Action& onFailed);
  // Rises with all play. An answer is out of date if this has risen since it was asked for.
  int Count() const;
  // Has `send` send the command when it may go, and hands on its reply with up-to-date riders.
  void Pass(const Command& command, const Callback<ReplyCallback>& send,
            const ReplyCallback& onReply, const Action& onFailed);

  // Moves, lives and a level's start booster exist only on the device, so a purchase whose answers
  // are all lost has been paid for nothing. Its hash is kept, and asking again then repeats it at
  // no further charge. Items need none of this: they are in the stock that the server sends next.
  enum class Purchase { Moves, Lives, StartBooster };
  static std::string KeptHashOf(Purchase purchase);
  // It may have been paid, so the next try may be free.
  static bool IsKept(Purchase purchase);
  static void ForgetKeptHash(const std::string& hash);

 private:
  using Play = std::pair<EnumOfflineDataType, Json>;

  void OnCreate() override;

  void QueueThoseOfLastRun();
  void Store() const;
  void Await(const Action& onHeard, const Action& onFailed);
  void RenewRiders(const Command& command, const Reply& reply, const ReplyCallback& onReply);

  std::map<int, std::optional<Play>> tickets;
  int lastTicket = 0;
  std::vector<std::pair<Action, Action>> waiting;
};
