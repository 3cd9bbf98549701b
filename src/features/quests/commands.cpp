// The quest board.
#include "net/network_manager.h"

void NetworkManager::AskNewQuestForServer() { NotBuiltYet(); }
