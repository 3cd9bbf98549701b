/*
 * Keeps account of play the server has not yet confirmed, and holds back commands that depend on
 * it. Each play in transit has a ticket; Settle closes it, moves refused play to the offline queue
 * and wakes those who wait. Pass sends a dependent command only after WhenAllIsHeard, then
 * compares Count before and after to see whether the player data in the reply is still current.
 * Tickets with data are mirrored in the settings store, so that they survive the end of the run.
 */
#include "net/unanswered_play.h"

#include <memory>

#include "engine/scene.h"
#include "engine/timer.h"
#include "net/command.h"
#include "net/network_manager.h"
#include "platform/device.h"
#include "platform/settings_store.h"

namespace {

constexpr std::string_view kUnansweredKey = "offlineDataUnanswered";
// In seconds of real time.
constexpr float kLongestWait = 60;
// By Purchase.
constexpr std::string_view kHashKeys[] = {"UnansweredMovePurchase", "UnansweredLifePurchase",
                                          "UnansweredBoosterPurchase"};

// Taken out of an outdated answer, so that it cannot set the player back.
constexpr const char* kProgressKeys[] = {"game_level", "star_point", "gold_star_point",
                                         "crystal_star_point"};

// `fresh` answers "user_info" and "user_item". Without it the player at least keeps their progress.
Reply WithRiders(const Command& command, const Reply& reply, const Reply* fresh) {
  Json document = reply.Document();
  for (std::size_t position = 0; position < reply.Size(); ++position) {
    const bool isInfo = command.NameAt(position) == "user_info";
    if ((!isInfo && command.NameAt(position) != "user_item") || !reply.Result(position)) continue;
    Json& result = document[position]["result"];
    // RenewRiders asks for "user_info" first and "user_item" second, hence results 0 and 1. The
    // two orders must stay the same.
    if (const Json* renewed = fresh ? fresh->Result(isInfo ? 0 : 1) : nullptr) {
      result = *renewed;
    } else if (result.is_object()) {
      for (const char* key : kProgressKeys) result.erase(key);
    }
  }
  return Reply(std::move(document), reply.IsToRepeat());
}

}  // namespace

void UnansweredPlay::OnCreate() {
  KeepAcrossScenes(*node);
  // Made now, so that play queued in an earlier run goes out whoever else asks for the queue.
  OfflineDataManager::Instance();
  QueueThoseOfLastRun();
}

void UnansweredPlay::QueueThoseOfLastRun() {
  if (!Service<SettingsStore>().HasKey(kUnansweredKey)) return;
  const auto lists = ParseJson(Service<SettingsStore>().GetString(kUnansweredKey));
  for (std::size_t kind = 0; lists && kind < NET_game_offline_sync::kKinds; ++kind) {
    const Json* list = FindMember(*lists, NET_game_offline_sync::kKindNames[kind]);
    if (!list) continue;
    for (const Json& data : *list) {
      OfflineDataManager::Instance()->AddUnanswered(static_cast<EnumOfflineDataType>(kind), data);
    }
  }
  // No ticket is open yet, so this deletes the stored record. It comes after the loop, when its
  // plays have joined the queue.
  Store();
}

// Writes the open tickets as one list for each kind of play. Those from AwaitAnswer hold no data
// and are left out. When nothing remains the key is deleted, which is what QueueThoseOfLastRun
// checks for.
void UnansweredPlay::Store() const {
  Json lists;
  for (const auto& [ticket, play] : tickets) {
    if (!play) continue;
    const char* kind = NET_game_offline_sync::kKindNames[static_cast<std::size_t>(play->first)];
    lists[kind].push_back(play->second);
  }
  if (lists.is_null()) return Service<SettingsStore>().DeleteKey(kUnansweredKey);
  Service<SettingsStore>().SetString(kUnansweredKey, DumpJson(lists));
}

// Stored before the ticket is returned, so the play is on record by the time the caller can send
// it. Numbers start at 1 and are not used twice in a run.
int UnansweredPlay::KeepUntilAnswered(EnumOfflineDataType type, Json data) {
  tickets.emplace(++lastTicket, Play(type, std::move(data)));
  Store();
  return lastTicket;
}

int UnansweredPlay::AwaitAnswer() {
  tickets.emplace(++lastTicket, std::nullopt);
  return lastTicket;
}

// Each ticket may be settled once: at() throws for a number that is unknown or already closed.
void UnansweredPlay::Settle(int ticket, bool isAccepted) {
  std::optional<Play> play = std::move(tickets.at(ticket));
  tickets.erase(ticket);
  if (play) Store();
  if (play && !isAccepted) {
    OfflineDataManager::Instance()->AddUnanswered(play->first, std::move(play->second));
  }
  // The list is taken out first, because Await puts a waiter back into it while other tickets are
  // still open.
  for (const auto& [onHeard, onFailed] : std::exchange(waiting, {})) Await(onHeard, onFailed);
}

bool UnansweredPlay::IsAllHeard() const {
  return tickets.empty() && !OfflineDataManager::Instance()->IsOfflineDataExist();
}

void UnansweredPlay::WhenAllIsHeard(const Action& onHeard, const Action& onFailed) {
  if (IsAllHeard()) return onHeard();
  const auto isOver = std::make_shared<bool>(false);
  // Both outcomes share one flag. Whichever comes first sets it, and the other, or the timer, then
  // does nothing.
  const auto unlessOver = [this, isOver](const Action& next) {
    return Action(this, [=] {
      if (!std::exchange(*isOver, true)) next();
    });
  };
  const Action giveUp = unlessOver(onFailed);
  Await(unlessOver(onHeard), giveUp);
  AfterRealTime(this, kLongestWait, [giveUp] {
    // Checked once, when the minute is up. If nothing is blocking the player at that moment, the
    // wait goes on until the answers decide it.
    if (NetworkManager::Instance()->isNetWorking) giveUp();
  });
}

// Goes round until nothing is left: open tickets park the pair until Settle, then the offline
// queue is sent, and then everything is checked again, as more play may have come in meanwhile.
void UnansweredPlay::Await(const Action& onHeard, const Action& onFailed) {
  if (!tickets.empty()) return waiting.push_back({onHeard, onFailed});
  const auto queue = OfflineDataManager::Instance();
  if (!queue->IsOfflineDataExist()) return onHeard();
  if (!NetworkManager::HasUserId()) {
    // Put off by a delay of 0, because onFailed must not run inside the caller's own call.
    AfterRealTime(this, 0, [onFailed] { onFailed(); });
    return;
  }
  queue->SyncOfflineData({this, [=, this] { Await(onHeard, onFailed); }}, onFailed);
}

int UnansweredPlay::Count() const {
  return lastTicket + OfflineDataManager::Instance()->AddedCount();
}

void UnansweredPlay::Pass(const Command& command, const Callback<ReplyCallback>& send,
                          const ReplyCallback& onReply, const Action& onFailed) {
  if (!command.DependsOnPlay()) return send(onReply);
  const auto heard = [=, this] {
    // The count is taken as the command goes out, after any waiting. If it is 7 then and the
    // player's next move opens a ticket, it is 8 when the reply comes, and a command that asks for
    // player data has that part renewed.
    send({this, [=, this, count = Count()](const Reply& reply) {
            const bool isCurrent = count == Count() || !command.AsksForPlayer();
            isCurrent ? onReply(reply) : RenewRiders(command, reply, onReply);
          }});
  };
  WhenAllIsHeard({this, heard}, onFailed);
}

// The command itself has had its effect, and must not go again.
void UnansweredPlay::RenewRiders(const Command& command, const Reply& reply,
                                 const ReplyCallback& onReply) {
  NetworkManager::Instance()->Send(
      Command("user_info").Then("user_item"),
      {this, [=](const Reply& fresh) { onReply(WithRiders(command, reply, &fresh)); }},
      {this, [=] { onReply(WithRiders(command, reply, nullptr)); }});
}

// Returns the hash kept for this purchase, or makes one and keeps it. It is committed before the
// caller gets it, so a purchase cut short can be repeated under the same hash. The keys are
// indexed by the enum's value, so both must keep the same order.
std::string UnansweredPlay::KeptHashOf(Purchase purchase) {
  const std::string_view key = kHashKeys[static_cast<std::size_t>(purchase)];
  SettingsStore& settings = Service<SettingsStore>();
  std::string hash = settings.GetString(key, NewGuid());
  settings.SetString(key, hash);
  settings.Commit();
  return hash;
}

bool UnansweredPlay::IsKept(Purchase purchase) {
  return Service<SettingsStore>().HasKey(kHashKeys[static_cast<std::size_t>(purchase)]);
}

// Searches by value, as the caller passes the hash and not the purchase. A hash that is not kept
// deletes nothing.
void UnansweredPlay::ForgetKeptHash(const std::string& hash) {
  SettingsStore& settings = Service<SettingsStore>();
  for (const std::string_view key : kHashKeys) {
    if (settings.GetString(key) == hash) settings.DeleteKey(key);
  }
}
