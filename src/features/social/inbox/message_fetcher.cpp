#include "features/social/inbox/message_fetcher.h"

#include "core/game_constant.h"
#include "core/game_global_data.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"

// Before the first level the list is as fresh as the game init that brought it.
void MessageFetcher::OnStart() {
  if (Globals().NowPlayLevel != 0 && !NetworkManager::IsOffLine()) Fetch();
}

void MessageFetcher::Fetch() {
  NetworkManager::Instance()->GetMessageList({this, &MessageFetcher::OnGetMessageListFinished});
}

void MessageFetcher::OnGetMessageListFinished() {
  Lobby::Instance()->UpdateMessageCount();
  if (!NetworkManager::IsOffLine()) FetchMessageList();
}

void MessageFetcher::FetchMessageList() {
  waiting.Stop();
  waiting = StartRoutine(getMessageListTimer());
}

Routine MessageFetcher::getMessageListTimer() {
  co_await Wait(GameConstant::MESSAGE_FETCH_TIME);
  Fetch();
}
