// The requests of the quest board. Each has "quest_process" behind it, whose answer replaces the
// quest records.
#include "features/quests/quest_popup.h"
#include "net/command.h"
#include "net/network_manager.h"

namespace {

NetworkManager& Network() { return *NetworkManager::Instance(); }

// The position is the place of "quest_process" in the command's chain, counted from 0. If that
// part failed or brought no result, the old records stay.
void ReadQuests(const Reply& reply, std::size_t position) {
  if (reply.Succeeded(position) && reply.Result(position)) {
    Network().DataParseForNimbus_GameResultForQuest(reply[position]);
  }
}

// The riders of a refusal are read too: it may mean that the device's records are out of date.
void Ask(const Command& command, void (*readRiders)(const Reply&), const Action& onDone,
         const Action& onFail) {
  // Everything is captured by value, since the reply comes after Ask has returned. The riders are
  // read before either callback runs, so a screen that redraws itself there already finds the new
  // records.
  const auto answered = [=](const Reply& reply) {
    readRiders(reply);
    reply.Succeeded() ? onDone() : onFail();
  };
  // onFail is handed over here as well, so callers end up in the same place whether the server
  // refuses or the request itself fails.
  Network().SendAndWait(command, {&Network(), answered}, {&Network(), onFail});
}

// For commands with "quest_process" directly behind them.
void ReadQuestRider(const Reply& reply) { ReadQuests(reply, 1); }

// The positions follow the chain built in ClaimQuestForNetwork: the claim is 0, "user_info" 1 and
// "quest_process" 2.
void ReadClaim(const Reply& reply) {
  if (const Json* player = reply.Result(1)) Network().SetUserInfo(*player);
  ReadQuests(reply, 2);
}

void ReadExtraClaim(const Reply& reply) {
  // Cleared first, so that a gift left from an earlier claim can't pass for the answer to this
  // one.
  Network().extraQuestreward.reset();
  if (const Json* gift = reply.Result(0)) Network().DataParseForNimbus_ExtraQuestReward(*gift);
  Network().ApplyRiders(reply);
  // "user_info" and "user_item" take positions 1 and 2 here, which moves the quests to 3.
  ReadQuests(reply, 3);
}

}  // namespace

void NetworkManager::AskNewQuestForServer() {
  const auto answered = [](const Reply& reply) {
    ReadQuests(reply, 0);
    // The answer may arrive after the player has moved on, so the board is redrawn only while it
    // is the popup on show.
    if (IsLobbyScene() && POPUP_DEFINE::POPUP_STATE() == POPUP_DEFINE::POPUP_QUEST) {
      QuestPopup::Instance()->Refresh();
    }
  };
  Send(Command("quest_process"), {this, answered});
}

void NetworkManager::AdViewAndCallNetwork(Action questAction, Action onFail) {
  Ask(Command("quest_view_ad").Then("quest_process"), ReadQuestRider, questAction, onFail);
}

void NetworkManager::ClaimQuestForNetwork(const std::string& qid, Action questAction, bool isDouble,
                                          Action onFail) {
  Command command("quest_claim");
  command.Set("qid", qid);
  if (isDouble) command.Set("ad_watch", 1);
  command.Then("user_info").Then("quest_process");
  // Goes last, so that a doubled claim leaves the positions read by ReadClaim as they are.
  if (isDouble) command.Then("honor_double_view_ad");
  Ask(command, ReadClaim, questAction, onFail);
}

void NetworkManager::CancelQuestForNetwork(const std::string& qid, Action questAction,
                                           Action onFail) {
  Ask(Command("quest_cancel").Set("qid", qid).Then("quest_process"), ReadQuestRider, questAction,
      onFail);
}

void NetworkManager::ExtraClaimQuestForNetwork(Action questAction, Action onFail) {
  // A reply can succeed and still bring no gift. That counts as a failure, and it can be tested
  // here because ReadExtraClaim has run by then.
  const Action answered(this, [=, this] { extraQuestreward ? questAction() : onFail(); });
  Ask(Command("quest_extra_claim").Then("user_info").Then("user_item").Then("quest_process"),
      ReadExtraClaim, answered, onFail);
}

void NetworkManager::TestQuestNetwork() {
  Ask(Command("quest_test").Then("quest_process"), ReadQuestRider, {}, {});
}
