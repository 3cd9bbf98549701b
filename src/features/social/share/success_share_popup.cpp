/*
 * Presents one of three share invitations and handles its two buttons. ShowPopup fills in the
 * picture and the text for the type before the base class opens the dialog with the closing
 * action. A tap on the share button sends the postcard to the share sheet, and a missing network
 * or picture takes the same way out as a real result, through OnShareCompleted.
 */
#include "features/social/share/success_share_popup.h"

#include "analytics/facebook_manager.h"
#include "features/social/share/native_share_manager.h"
#include "net/network_manager.h"
#include "net/server_wait.h"

namespace {

// An entry's position in the table is its ShareType value, 0 to 2. A new type needs an entry here
// and a picture at the same index of m_texture.
struct Occasion {
  const char* textKey;
  const char* funnelStep;
};

// By ShareType, like the pictures.
constexpr Occasion kOccasions[] = {
    {"Popup_Description_Hardware_Share_Message_Successive_Success",
     "0-7. Successive Success Popup Opened"},
    {"Popup_Description_Hardware_Share_Message_Success_After_Failure",
     "0-8. Continuous Failure Popup Opened"},
    {"Popup_Description_Hardware_Share_Message_Success_Last_Move",
     "0-9. Move Zero Success Popup Opened"},
};

}  // namespace

void SuccessSharePopup::Build() {
  Panel("Popup_Title_Share_Success", Hue::Purple,
        Column(
            Image(NativeShareManager::m_texture[0]).As(img), Paragraph().As(txtDesc),
            IconButton("glyphs/share", "Button_Share", Hue::Green, &SuccessSharePopup::OnShareClick)
                .Width(420)),
        {.onClose = &SuccessSharePopup::OnCloseClick});
}

void SuccessSharePopup::ShowPopup(ShareType type, int achiveCount, const Action& onClose) {
  if (isTween) return;
  // NONE is -1 and would become a huge index, so it is raised to 0. The dialog then shows the
  // first picture and text, but no opening is reported.
  const auto index = static_cast<std::size_t>(std::max(type, ShareType::CONTINUOUS_SUCCESS));
  if (type == ShareType::NONE) {
    LogError("Unknown Share type...");
  } else {
    FacebookManager::HardwareShareAppEvent(kOccasions[index].funnelStep);
  }
  img->name = NativeShareManager::m_texture[index];
  txtDesc->text = Tr(kOccasions[index].textKey, achiveCount);
  // The qualified name is needed because this class's own ShowPopup hides the inherited one.
  Popup::ShowPopup(onClose);
}

void SuccessSharePopup::OnCloseClick() {
  FacebookManager::HardwareShareAppEvent("3. Close Button Click");
  Close();
}

void SuccessSharePopup::OnShareClick() {
  NetworkManager& network = *NetworkManager::Instance();
  if (!network.IsConnectedNetworkWithConnectionPopUp())
    return OnShareCompleted(ShareResult::NotwrkNotReachable);
  // Loaded before the click is reported, so a missing postcard leaves no click in the funnel.
  auto postcard = NativeShareManager::LoadPicture(NativeShareManager::kPostcard);
  if (!postcard) return OnShareCompleted(ShareResult::Fail);
  FacebookManager::HardwareShareAppEvent("1. Share Button Click");
  const ServerWait wait = ServerWait::Full();
  NativeShareManager::Instance()->ShareTexture(
      wait.Then(Callback<ShareResult>(this, &SuccessSharePopup::OnShareCompleted)),
      std::move(postcard));
}

void SuccessSharePopup::OnShareCompleted(ShareResult result) {
  const bool isShared = result == ShareResult::Unknown || result == ShareResult::SuccessWithReward;
  if (isShared) FacebookManager::HardwareShareAppEvent("4. Share Completed");
  // Without a network the dialog closes to make room for the connection notice. After Fail it
  // stays open for another try.
  if (isShared || result == ShareResult::NotwrkNotReachable) Close();
}
