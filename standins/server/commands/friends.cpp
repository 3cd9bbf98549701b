// The inbox, and what the game reports of the requests that it has sent over the social network.
#include "standins/server/friends.h"

#include <algorithm>

#include "standins/server/call.h"
#include "standins/server/computer_players.h"
#include "standins/server/inbox.h"
#include "standins/server/social_host.h"
#include "standins/server/teams/life_requests.h"

namespace {

// `recvURL` is the social network's answer, or only the list of recipients from it.
std::vector<UserInfo_Jons> Recipients(const Call& call, std::vector<UserInfo_Jons> candidates) {
  // Both {"to": ["a", "b"]} and ["a", "b"] are accepted.
  const auto answer = ParseJson(call.Param<std::string>("recvURL"));
  const Json* list = answer && answer->is_object() ? FindMember(*answer, "to") : answer.get();
  // Text that does not parse and an object without a "to" list are refused too, and not taken for
  // an empty choice.
  if (!list || !list->is_array()) throw Refusal("bad recvURL");
  const auto ids = FromJson<std::vector<std::string>>(*list);
  // The list only narrows the candidates that the caller allows: with candidates a, b and c, the
  // ids c, c and x leave just c, once.
  std::erase_if(candidates, [&](const UserInfo_Jons& candidate) {
    return std::ranges::count(ids, candidate.fb_uid) == 0;
  });
  return candidates;
}

// The inbox is read last, so that the reply includes whatever the two calls before it have put
// there.
std::vector<MessageInfo_Json> Messages(Call& call) {
  CollectTeamHelp(call.world, call.playerId);
  PlanSurprise(call.world, call.Player());
  return ReadInbox(call.world, call.playerId);
}

void GetMessages(Call& call) { call.answer["result"] = ToJson(Messages(call)); }

// The life itself is added on the device.
void ConfirmMessage(Call& call) {
  RemoveFromInbox(call.world, call.Player().br_uid, call.Param<int>("mid"));
}

void SendMessage(Call& call) {
  const int form = call.Param<int>("message_form");
  // The whole request is refused before anyone is handled. Past this check the form is a gift or a
  // request, which is why the loop below needs to test only for a gift.
  if (call.Param<int>("message_type") != LifeMessage::kType ||
      (form != LifeMessage::kGift && form != LifeMessage::kRequest)) {
    throw Refusal("unknown kind of message");
  }
  UserInfo_Jons& player = call.Player();
  for (const UserInfo_Jons& other : Recipients(call, FriendsOf(call.world, player))) {
    form == LifeMessage::kGift ? GiveLife(call.world, player, other)
                               : AskForLife(call.world, player, other);
  }
}

void SendInvitations(Call& call) {
  // The candidates are those who can be invited, not the friends, so naming a friend has an effect
  // only if InvitableBy lists them too.
  for (const UserInfo_Jons& other : Recipients(call, InvitableBy(call.world, call.Player())))
    Invite(call.world, call.Player(), other);
}

void SendLife(Call& call) {
  const auto friends = FriendsOf(call.world, call.Player());
  // The recipient is named by br_uid here, whereas the lists in recvURL hold social ids.
  const auto to = std::ranges::find(friends, call.Param<std::string>("to"), &UserInfo_Jons::br_uid);
  if (to == friends.end()) throw Refusal("not a friend");
  GiveLife(call.world, call.Player(), *to);
}

void SetPace(Call& call, const EndedLevel& /*ended*/) { KeepPaceWith(call.world, call.Player()); }

void AddFriends(Call& call, UserGameDataContainer& data) {
  KeepPaceWith(call.world, call.Player());
  data.messageInfo = Messages(call);
  // Without a linked social account the player still gets the messages set above, but no friends
  // are introduced.
  if (call.Player().fb_uid.empty()) return;
  data.friendsList = IntroduceFriends(call.world, call.Player());
  // The player's own entry comes last, after the friends.
  data.friendsList.push_back(call.Player());
}

}  // namespace

void AddFriendCommands(CommandTable& table) {
  table.handlers.insert({
      {"message_get", GetMessages},
      {"message_receipt", ConfirmMessage},
      {"message_send", SendMessage},
      {"message_invite", SendInvitations},
      {"social_life", SendLife},
  });
  table.onGameInit.push_back(AddFriends);
  // The hooks for the end of a level are skipped for a repeated result, so SetPace does not run
  // again for one.
  table.onLevelEnd.push_back(SetPace);
  table.pictures.push_back(FaceAt);
}
