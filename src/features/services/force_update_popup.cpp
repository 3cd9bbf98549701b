/*
 * Fills the update notice from the server's latest ForceUpdate and reports to analytics when it is
 * shown, followed or closed. Newest is asked afresh each time and gives an empty record when the
 * server sent none.
 */
#include "features/services/force_update_popup.h"

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "net/network_manager.h"
#include "platform/configuration.h"
#include "platform/device.h"
#include "ui/popup_tween.h"

namespace {

ForceUpdate Newest() { return NetworkManager::Instance()->forceUpdate.value_or(ForceUpdate{}); }

}  // namespace

void ForceUpdatePopup::Build() {
  Panel({}, Hue::Purple,
        Column(Shining(Portrait(Mascot::Cheer, 260)), Paragraph().As(desText),
               Button("Button_Update", Hue::Green, &ForceUpdatePopup::UpdateButton)));
  CloseObject = popupTween->CloseButton;
}

// An empty title or message falls back to the game's own text. Only a force of exactly 1 is
// compulsory, and that must be settled before Report, which reads it.
void ForceUpdatePopup::InitPopup() {
  const ForceUpdate update = Newest();
  titleText->text = Tr(update.title.empty() ? "Popup_Title_Update" : update.title);
  desText->text = Tr(update.message.empty() ? "Popup_Description_Update" : update.message);
  isCompulsory = update.force == 1;
  CloseObject->SetActive(!isCompulsory);
  Report("NULL");
}

// Leaves the notice open behind the store.
void ForceUpdatePopup::UpdateButton() {
  Report("OPEN");
  Service<Device>().OpenURL(Newest().link, Service<Configuration>().storeScheme);
}

void ForceUpdatePopup::Close() {
  // The cancellation is noted and reported only if the notice really closes.
  if (isCompulsory || !CloseThen({})) return;
  Globals().updateUserCanceled = true;
  Report("CLOSE");
}

void ForceUpdatePopup::Report(std::string_view button) const {
  FacebookManager::SendAppEventUpdatePopup(isCompulsory ? "FORCE" : "CHOISE", button);
}
