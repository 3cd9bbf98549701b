/*
 * Routes both buttons through Answer, which brings up the system's own question only after a yes
 * and reports the choice either way.
 */
#include "features/services/notifications/ask_push_popup.h"

#include "analytics/facebook_manager.h"
#include "features/services/notifications/ios_push_manager.h"

void AskPushPopup::Build() {
  Panel("Popup_Title_AskPush", Hue::Blue,
        UIAskPush::Make([this] { Answer(true); }, &AskPushPopup::Close).As(ui));
}

void AskPushPopup::Answer(bool isAllowed) {
  // If the dialog does not close, nothing is asked or reported.
  if (!CloseThen({})) return;
  if (isAllowed) IosPushManager::ShowSystemAskingPopup();
  AppEvtInfo& appevt = IosPushManager::Instance()->appevt;
  appevt.allowed = isAllowed ? 1 : 0;
  FacebookManager::SendAppEventIosPush(appevt);
}
