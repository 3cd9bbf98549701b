// Asking how the treasure hunt stands.
#include "lobby/lobby.h"
#include "net/command.h"
#include "net/network_manager.h"

void NetworkManager::SendCheckTreasure() {
  const auto answered = [this](const Reply& reply) {
    // Cleared on an answer and on a failure alike, or the check would seem to be running for good.
    isCheckTreasureNetwork = false;
    ApplyRiders(reply);
    // Without a box id the treasure records stay as they are, though the riders have been applied.
    if (!reply.Find(0, "tboxID")) return;
    DataParseForNimbus_treasureCheck(reply[0]);
    if (IsLobbyScene()) Lobby::Instance()->CheckTbox();
  };
  isCheckTreasureNetwork = true;
  Send(Command("get_tbox_info").Then("user_info"), {this, answered},
       {this, [this] { isCheckTreasureNetwork = false; }}, "check_treasure");
}
