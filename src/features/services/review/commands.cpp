// Telling the server how the player rates the game.
#include "net/command.h"
#include "net/network_manager.h"

void NetworkManager::SendReviewEvent(int rate) {
  RequestSend(Command("action_rate").Set("rate", rate));
}
