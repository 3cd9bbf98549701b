#include "support/friends.h"

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/local_data_manager.h"
#include "platform/social_sdk.h"
#include "standins/server/computer_players.h"
#include "standins/server/inbox.h"
#include "standins/server/social_host.h"
#include "support/game.h"
#include "support/server_world.h"
#include "support/sign_in.h"
#include "support/start.h"

namespace {

int Post(const MessageInfo_Json& message) {
  PutInInbox(ServerWorld(), LocalDataManager::GetBRUID(), message);
  // The id is that of the last entry read back, and 0 stands for an empty inbox.
  const auto inbox = ReadInbox(ServerWorld(), LocalDataManager::GetBRUID());
  return inbox.empty() ? 0 : inbox.back().mid;
}

}  // namespace

Game& SignInAs(Game& game, std::string_view name) {
  return game.UntilShown("SignInSheet").Step().Type(name).Step().Tap("SignInSheet/Button_OK");
}

void SignInToSocialNetwork(Game& game) {
  AnswerTitleQuestions();
  const Ref<FacebookManager> social = FacebookManager::Instance();
  game.Until([] { return Service<SocialSdk>().IsInitialized(); });
  // Has to be read before the login call, which changes the answer. The sheet is filled in only
  // when nobody was logged in.
  const bool isFirstTime = !Service<SocialSdk>().IsLoggedIn();
  social->CallFBLoginByTitle({});
  if (isFirstTime) SignInAs(game, "Robin");
  game.Until([social] { return social->Permission_User_Friends; });
}

void LinkSocialAccountOnServer() {
  UserInfo_Jons player = PlayerOnServer();
  LinkSocialAccount(ServerWorld(), player, {.id = "555"});
}

UserInfo_Jons ComputerFriend(int index) {
  // The index must lie within the list of computer players.
  return ComputerPlayers(ServerWorld())[index].Profile(ServerWorld());
}

int PostLife(const UserInfo_Jons& sender) { return Post(LifeFrom(sender)); }
int PostRequest(const UserInfo_Jons& sender) { return Post(RequestFrom(sender)); }

int MessagesFrom(const UserInfo_Jons& sender) {
  return static_cast<int>(std::ranges::count(ReadInbox(ServerWorld(), LocalDataManager::GetBRUID()),
                                             sender.br_uid, &MessageInfo_Json::sender));
}
