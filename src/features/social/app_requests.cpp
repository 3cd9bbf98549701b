/*
 * Asks the social network for lists of friends, opens its request dialog, and tells the game
 * server about requests that went out. A list request stores its callback in the FacebookManager
 * first, and the reply is delivered through that stored callback. A request's send type travels
 * with it until the answer comes, where it picks the server command. Both kinds of list share one
 * wait, which dialogs can reach through AppRequests.
 */
#include "features/social/app_requests.h"

#include <nlohmann/json.hpp>

#include "analytics/facebook_manager.h"
#include "features/social/life_message.h"
#include "net/network_manager.h"
#include "platform/social_sdk.h"
#include "ui/locale_manager.h"

namespace {

constexpr const char* kFriendsPath =
    "/me/friends?fields=id,name,first_name,picture&width=50&height=50&offset=0&limit=1000";
constexpr const char* kInvitablePath =
    "/me/"
    "invitable_friends?fields=id,name,first_name,picture&width=50&height=50&offset=0&limit=1000";

// `latestCaller` must be a member that outlives the request, since the lambda keeps a reference to
// it. A reply therefore goes to whichever callback is stored when it arrives, not to the one
// stored when the request left.
void FetchFriends(FacebookManager& social, const char* path,
                  const Callback<const FB_Friends&>& latestCaller) {
  const auto answered = [&latestCaller](const SocialResult& reply) {
    const auto friends = ParseRecord<FB_Friends>(reply.rawResult);
    // A failed or unreadable reply never reaches the caller, so callers can't count on an answer.
    if (friends && !FacebookManager::IsFailure(reply)) latestCaller(*friends);
  };
  ServerWait& wait = AppRequests::WaitForFriends();
  // The new wait has to be in place before Then is called on it, as the callback must belong to
  // this request and not to the one before.
  wait = ServerWait::BehindDialogs();
  Service<SocialSdk>().GraphGet(path, wait.Then(Callback<const SocialResult&>(&social, answered)));
}

// Taking the type as a string_view makes == compare text rather than pointers. Asking for a life
// and giving one share a message type and differ in form only; an unknown send type reports
// nothing.
void ReportToServer(std::string_view sendType, const std::string& result) {
  NetworkManager& network = *NetworkManager::Instance();
  if (sendType == GameConstant::FB_SENDTYPE_REQUEST_LIFE) {
    network.FaceBookAppRequestServer(result, LifeMessage::kType, LifeMessage::kRequest);
  } else if (sendType == GameConstant::FB_SENDTYPE_SEND_LIFE) {
    network.FaceBookAppRequestServer(result, LifeMessage::kType, LifeMessage::kGift);
  } else if (sendType == GameConstant::FB_SENDTYPE_INVITE) {
    network.FaceBookInviteAppRequestServer(result);
  }
}

void SendTestRequest(FacebookManager& social, const SocialRequest& request, const char* sendType) {
  // Only the pointer is captured, so `sendType` must outlive the dialog. The callers pass
  // constants.
  const auto answered = [sendType](const SocialResult& result) {
    if (FacebookManager::IsFailure(result)) return;
    const auto document = ParseJson(result.rawResult);
    const Json* to = document ? FindMember(*document, "to") : nullptr;
    // A text goes out as it is, so "to":"12,34" reports 12,34, while a list such as ["12","34"] is
    // reported as JSON text. Without the member, the report is empty but still sent.
    ReportToServer(sendType, !to ? "" : to->is_string() ? to->get<std::string>() : DumpJson(*to));
  };
  Service<SocialSdk>().AppRequest(request, {&social, answered});
}

}  // namespace

// The type is local, so this function is the only way to the shared wait.
ServerWait& AppRequests::WaitForFriends() {
  struct Latest {
    ServerWait wait;
  };
  return RunState<Latest>().wait;
}

// The kinds are compile-time constants that hold text keys, so translation happens here, at each
// send.
void AppRequestKind::SendTo(std::vector<std::string> friends, Callback<bool> onSent) const {
  FacebookManager::Instance()->CallAPI_AppRequest(std::move(friends), Tr(titleKey), Tr(messageKey),
                                                  sendType, std::move(onSent));
}

void FacebookManager::CallAPI_game_friends(Callback<const FB_Friends&> onList) {
  CallAPI_game_friends_CallBack = std::move(onList);
  FetchFriends(*this, kFriendsPath, CallAPI_game_friends_CallBack);
}

void FacebookManager::CallAPI_invitable_friends(Callback<const FB_Friends&> onList) {
  CallAPI_invitable_friends_CallBack = std::move(onList);
  FetchFriends(*this, kInvitablePath, CallAPI_invitable_friends_CallBack);
}

void FacebookManager::CallAPI_AppRequest(std::vector<std::string> friends, std::string title,
                                         std::string msg, std::string sendType,
                                         Callback<bool> onSent) {
  // There is one slot for the callback. A second request before the first is answered replaces it,
  // and both answers then go to the newer one.
  CallAPI_AppRequest_CallBack = std::move(onSent);
  const auto answered = [this, sendType = std::move(sendType)](const SocialResult& result) {
    const bool isSent = !IsFailure(result);
    // Here the whole raw result is reported, not just its "to" member as in SendTestRequest. The
    // report comes before the callback, which also runs with false after a failure.
    if (isSent) ReportToServer(sendType, result.rawResult);
    CallAPI_AppRequest_CallBack(isSent);
  };
  Service<SocialSdk>().AppRequest(
      {.title = std::move(title), .message = std::move(msg), .recipients = std::move(friends)},
      {this, answered});
}

void FacebookManager::RequestHeartAppRequest() {
  SendTestRequest(*this, {.title = "Request Heart Title", .message = "Request Heart"},
                  GameConstant::FB_SENDTYPE_REQUEST_LIFE);
}

void FacebookManager::SendHeartAppRequest() {
  SendTestRequest(*this, {.title = "Send Heart Title", .message = "Send Heart"},
                  GameConstant::FB_SENDTYPE_SEND_LIFE);
}
