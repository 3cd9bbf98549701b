// The earlier form of the lobby's settings, which nothing opens any more. Beside what it shares
// with OptionPopup_Re it has a drop-down of languages, a share button and, for the accounts of
// developers, a test button whose fifth tap opens their panels.
#pragma once

#include <string_view>

#include "lobby/settings/settings_dialog.h"
#include "net/server_wait.h"
#include "ui/popup_singleton.h"

class DropDown;
class UIShareButton;
enum class ShareResult;

class OptionPopup final : public PopupSingleton<OptionPopup, SettingsDialog> {
 public:
  OptionPopup() : PopupSingleton(POPUP_DEFINE::POPUP_LOBBYOPTION) {}

 private:
  void Build() override;
  Widget Links();
  void InitPopup() override;
  void OnClosed() override;
  void OnFlipped(const Setting& setting, bool on) override;

  void OnAfterSharingAction(ShareResult result);
  void HelpMessageButton();
  void FAQMessageButton();
  void LanguageDrop(int index);
  void OnLangChange();
  void UpdateLocaleText();

  static bool isAmbermothMember(std::string_view id);
  void InitTestButton();
  void ClickTestTouch();

  Ref<UIShareButton> shareButtonScript;
  Ref<DropDown> languageDrop;
  Ref<Node> presentObj, TestButton;
  ServerWait loading;
  int testTouchCount = 0;
};
