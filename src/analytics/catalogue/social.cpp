// Logging in, friends, sharing and the chat of the player's team.

#include "analytics/catalogue/facts.h"
#include "analytics/facebook_manager.h"

using namespace EventFacts;

namespace {

// Reports logins, friend permissions, sharing and the team's chat and life requests. Related
// events share a helper: the three friend events use FriendsPermission, and the fan page and
// hardware share events use SharingStep, so within such a group only the event name and the
// caller's text differ. The four team events build on Team and have no sum. No call is filtered or
// remembered here, so each one hands a single event to SendAppEvent.
EventParams FriendsPermission(std::string_view scene) {
  return {{"user_id", RecordId()}, {"scene", scene}};
}

EventParams SharingStep(std::string_view step) {
  return {{"STEPS", step},
          StoredUid(),
          PLAYER_LEVEL_HIGHEST_PLAYABLE,
          DID_PLAYER_EVER_PAY,
          {"PLAYER_MINUTES_SINCE_SESSION_START", SessionMinutes()}};
}

}  // namespace

void FacebookManager::SendAppEventFBLOGIN(Text locationString, int clicked) {
  SendAppEvent("FB_LOGIN_INDUCEMENT_FUNNEL_M", 0,
               {{"LOCATION_NAME", locationString},
                {"LEVEL_INFO", Globals().NowPlayLevel},
                {"LIFE_INFO", Lives().life},
                {"LOGIN_BUTTON_CLICKED", clicked}});
}

void FacebookManager::SendAppEvent_AddFriendsInited(Text scene) {
  SendAppEvent("FB_Add_Friends_Initiated_M", 0, FriendsPermission(scene));
}

void FacebookManager::SendAppEvent_AddFriendsAccepted(Text scene) {
  SendAppEvent("FB_Add_Friends_Accepted_M", 0, FriendsPermission(scene));
}

void FacebookManager::SendAppEvent_AddFriendsRejected(Text scene) {
  SendAppEvent("FB_Add_Friends_Rejected_M", 0, FriendsPermission(scene));
}

void FacebookManager::SendAppEventShareStatus(Text status) {
  const auto social = Existing();
  // Existing can give a null pointer, so it is checked before the permission is read; without an
  // object the permission is reported as missing.
  SendAppEvent("SHARE_BUTTON_EVENT_M", 0,
               {StoredUid(),
                {"SHARE_STATUS", status},
                {"LOCATION_LEVEL", Globals().NowPlayLevel},
                {"LOGIN_AS", IsSocialLogin() ? "FaceBook" : "Guest"},
                {"HAS_PERMISSION", UpperYesNo(social && social->Permission_Publish_Actions)}});
}

void FacebookManager::SendAppEventShareLogin() {
  SendAppEvent("SHARE_BUTTON_LOGIN_COMPLETE_M", 0,
               {StoredUid(), {"LOCATION_LEVEL", Globals().NowPlayLevel}});
}

// LEVEL_INFO is the level in the player's record, while the two share events above report the
// level in play.
void FacebookManager::SendAppEventShareButton(Text inpressionStr) {
  SendAppEvent("GUEST_SHARE_LOGIN_M", 0,
               {{"LEVEL_INFO", Player().game_level}, {"POPUP_INFO", inpressionStr}});
}

void FacebookManager::FanPageAppEvent(Text step) {
  SendAppEvent("LIKE_BUTTON_CLICK_M", 0, SharingStep(step));
}

void FacebookManager::HardwareShareAppEvent(Text step) {
  SendAppEvent("HARDWARE_SHARE_M", 0, SharingStep(step));
}

// std::nullopt means that the event has no sum, which is not the same as 0. This name is also on
// the development mirror's list, as are the two life events, so renaming one here means changing
// that list too.
void FacebookManager::SendAppEventTeamChatTalk() {
  SendAppEvent("TEAM_CHAT_TALK_M", std::nullopt, Team());
}

void FacebookManager::SendAppEventTeamChatLoadError() {
  SendAppEvent("TEAM_CHAT_LOAD_ERROR_M", std::nullopt, Team());
}

void FacebookManager::SendAppEventTeamAskLife() {
  SendAppEvent("TEAM_ASKLIFE_M", std::nullopt, Team());
}

// The number of lives is sent as a parameter and not as the sum, so this event has no sum either.
void FacebookManager::SendAppEventTeamHelpLife(int count) {
  SendAppEvent("TEAM_ASKLIFE_HELP_M", std::nullopt, {Team(), {"HOW_MANY_LIVES", count}});
}
