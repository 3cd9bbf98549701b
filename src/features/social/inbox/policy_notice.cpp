/*
 * Tells the player about a policy update inside the inbox, in two steps: a notice, then an
 * information card with the link. InitGDPR decides whether the notice appears, ReadMore swaps it
 * for the card and CloseInformation hides that. All of them go through Show, which alone switches
 * the parts on and off. A development build also gets a row with the acceptance state.
 */
#include "features/social/inbox/policy_notice.h"

#include "analytics/facebook_manager.h"
#include "core/game_constant.h"
#include "core/version_qf.h"
#include "features/services/coppa_gdpr_checker.h"
#include "platform/device.h"
#include "platform/settings_store.h"
#include "ui/theme.h"

namespace {

constexpr const char* APPEVT_POPUP_OPEN = "Privacy Policy Update Popup Opened";
constexpr const char* APPEVT_POPUP_URL_LINK = "Privacy Policy Update Popup URL Clicked";
constexpr const char* APPEVT_POPUP_CLOSE = "Privacy Policy Update Popup URL Closed";

void OpenPolicy() {
  Service<Device>().OpenURL(GameConstant::urlPolicy());
  FacebookManager::SendAppEventPolicyUpdate(APPEVT_POPUP_URL_LINK);
}

}  // namespace

// Without a policy address there is nothing to read, so InitGDPR keeps the notice hidden even when
// it is due.
bool PolicyNotice::HasPolicy() { return !GameConstant::urlPolicy().empty(); }

// The component must exist before its blocks are built, since they store their nodes in its
// members and bind their buttons to its methods.
Widget PolicyNotice::Make() {
  const Widget block = Column().Named("PolicyNotice").Gap(6).Having<PolicyNotice>();
  PolicyNotice& view = *block.GetNode().Get<PolicyNotice>();
  return block.With(view.DeveloperBlock(), view.Notice(), view.Information());
}

Widget PolicyNotice::Notice() {
  return Card(Hue::Yellow,
              Row(Icon("icons/bell", 60),
                  Label("Popup_Description_Policy_Update").FontSize(24).Lines(2).Left().Grow(),
                  SmallButton("Button_ReadMore", Hue::Blue, &PolicyNotice::ReadMore).Width(190))
                  .Gap(10))
      .As(goTopGDPRNotice);
}

Widget PolicyNotice::Information() {
  return Card(Hue::Yellow,
              Column(Caption("Popup_Description_Policy_Information").Tint(kInk),
                     Row(Link("Button_PrivacyPolicy", [] { OpenPolicy(); }), Spring(),
                         SmallButton("Button_OK", Hue::Green, &PolicyNotice::CloseInformation)))
                  .Gap(0))
      .As(goGDPRInfo);
}

Widget PolicyNotice::DeveloperBlock() {
  return Row(Caption().As(txtStatus), Link(Verbatim("Delete"), &PolicyNotice::ForgetAcceptance))
      .As(goTestRoot);
}

// Each opening starts with the information card hidden, wherever the last visit stopped.
void PolicyNotice::InitGDPR(bool isDue) { Show(isDue && HasPolicy(), false); }

// Sets the whole view from its two flags. Show(false, false) hides the node itself, except in a
// development build, where the status row remains. The status text is read afresh on each call.
void PolicyNotice::Show(bool notice, bool information) {
  const bool isDevelopment = Version_QF::Instance()->isDevVersion;
  goTopGDPRNotice->SetActive(notice);
  goGDPRInfo->SetActive(information);
  goTestRoot->SetActive(isDevelopment);
  txtStatus->text = CoppaGDPRChecker::CheckAcceptPP_Local() ? "Accepted" : "Not Accept";
  node->SetActive(notice || information || isDevelopment);
}

// Saving the acceptance also uploads it, as soon as there is a connection.
void PolicyNotice::ReadMore() {
  // The acceptance is saved on opening the information, not on its OK button, which only closes
  // the card.
  CoppaGDPRChecker::SaveAcceptPP();
  Show(false, true);
  FacebookManager::SendAppEventPolicyUpdate(APPEVT_POPUP_OPEN);
}

void PolicyNotice::CloseInformation() {
  FacebookManager::SendAppEventPolicyUpdate(APPEVT_POPUP_CLOSE);
  Show(false, false);
}

// Deletes the local record and then calls Show with the present flags, just to refresh the status
// text. The notice can return only when InitGDPR runs again.
void PolicyNotice::ForgetAcceptance() {
  Service<SettingsStore>().DeleteKey(CoppaGDPRChecker::SavePPKey);
  Show(goTopGDPRNotice->IsActiveSelf(), goGDPRInfo->IsActiveSelf());
}
