// The settings, the map overview, and the dialogs that ask for consent, an update or a review.

#include "analytics/catalogue/facts.h"
#include "analytics/facebook_manager.h"
#include "features/services/coppa_gdpr_checker.h"

using namespace EventFacts;

// The option texts are sent exactly as the caller words them. The player's id comes from device
// storage, so it does not depend on loaded game data.
void FacebookManager::SendAppEventOptionPopup(Text hints, Text bgms, Text sfxs, Text fbs,
                                              Text menus) {
  SendAppEvent("OPTION_POPUP_M_1", 0,
               {SceneWhere(),
                {"HINT_OPTION", hints},
                {"BGM_OPTION", bgms},
                {"SFX_OPTION", sfxs},
                {"FACEBOOK_OPTION", fbs},
                {"CLICK_MENU", menus},
                {"MOBILE_VERSION", AppVersion()},
                StoredUid(),
                PLAYER_LEVEL_HIGHEST_PLAYABLE});
}

// Sends the enumerator's number, not its name, so reordering LOCALE_CODE would change the meaning
// of the reported values.
void FacebookManager::SendAppEventClickOptionLanguage(LOCALE_CODE language) {
  SendAppEvent("CLICK_LANGUAGE", 0,
               {StoredUid(), PLATFORM, {"LANGUAGE", static_cast<int>(language)}});
}

void FacebookManager::SendAppEventMiniMap(Text playerStage, Text action, Text moveTo) {
  // Only a one-character action can select a text: "2" becomes 2 and gives "Click move stage". An
  // empty or longer action becomes -1, and that, like a character outside 0 to 3, is reported as
  // "Null".
  const int digit = action.size() == 1 ? action.front() - '0' : -1;
  const auto click = Pick(
      digit, {"Click exit button", "Click empty space", "Click move stage", "Click home button"});
  SendAppEvent("Minimap_Action_Tracking_M", 0,
               {RecordUid(),
                {"INTO_MINIMAP", playerStage},
                {"CLICK_INFO", click.value_or("Null")},
                {"MAP_MOVE", moveTo}});
}

void FacebookManager::SendAppEventUpdatePopup(Text type, Text clicked) {
  SendAppEvent("FB_FORCE_UPDATE_STATE_M", 0, {{"UPDATE_TPYE", type}, {"CLICK_BUTTON", clicked}});
}

// Takes both the id and the level from the game data, so before that has loaded the id is the
// not-applicable text.
void FacebookManager::SendAppEventReviewPopup(Text inpressionStr) {
  SendAppEvent("REVIEW_POPUP_2_M", 0,
               {RecordUid(), {"LEVEL_INFO", Player().game_level}, {"POPUP_INFO", inpressionStr}});
}

// Five of the values come from the record, so the caller has to fill in nid, levelNumber,
// location, allowed and viewCount beforehand.
void FacebookManager::SendAppEventIosPush(const AppEvtInfo& info) {
  SendAppEvent("IOS_PUSH_PERMISSION", 0,
               {{"NID", info.nid},
                {"LEVEL_NUMBER", info.levelNumber},
                PLAYER_LEVEL_HIGHEST_PLAYABLE,
                {"POPUP_LOCATION", info.location},
                {"IS_ALLOWED", info.allowed},
                {"VIEW_COUNT", info.viewCount},
                PLATFORM,
                PLAYER_DAYS_SINCE_INSTALL,
                IS_FIRST_SESSION});
}

// The new-member flag is converted to a number, so the report holds 0 or 1 rather than a boolean.
void FacebookManager::SendAppEventGDPR(Text country, bool isNew, int actionType) {
  SendAppEvent(
      "GDPR_USER_CHECKED", 0,
      {{"COUNTRY_INFO", country}, {"IS_NEWMEMBER", int{isNew}}, {"GDPR_POPUP", actionType}});
}

// Uses the id stored on the device, which can be read whether or not game data has arrived.
void FacebookManager::SendAppEventPolicyUpdate(Text status) {
  SendAppEvent("GDPR_CONFIRMED_M", 0,
               {StoredUid(),
                PLAYER_LOGGED_IN_AS,
                PLAYER_APP_VERSION,
                LanguageAndCountry(),
                {"POPUP_INFO", status}});
}

// The popup state is 0 for opened and 1 for the OK button; other numbers select no text. An age of
// 0 is also what is sent when no consent checker exists.
void FacebookManager::SendAppEventCoppa(int popupState) {
  const auto consent = CoppaGDPRChecker::Existing();
  SendAppEvent(
      "AGE_POPUP_M", 0,
      {PLAYER_UID,
       PLAYER_LOGGED_IN_AS,
       PLAYER_APP_VERSION,
       LanguageAndCountry(),
       {"PLAYER_AGE", consent ? consent->UserAge() : 0},
       {"POPUP_INFO", Pick(popupState, {"Age Popup Opened", "Age Popup OK Button Clicked"})}});
}
