// The lobby's settings: the player's name and picture, the switches for music, effects and hints,
// the language, the social login and the ways to get help. Every change is stored at once.
#pragma once

#include <string_view>

#include "lobby/settings/settings_dialog.h"
#include "ui/popup_singleton.h"

class PushButton;
class UIPortrait;

class OptionPopup_Re final : public PopupSingleton<OptionPopup_Re, SettingsDialog> {
 public:
  OptionPopup_Re() : PopupSingleton(POPUP_DEFINE::POPUP_LOBBYOPTION) {}

 private:
  void Build() override;
  Widget Profile();
  Widget Links();
  void InitPopup() override;
  void ShowProfile();

  static void Report(Topic topic, std::string_view value);
  void OnFlipped(const Setting& setting, bool on) override;
  Routine ShowTextAnimation(std::string_view key);
  void FacebookButton();
  void HelpMessageButton();
  void FAQMessageButton();
  void RateButton();
  void LikeButton();
  void ClickCopyClipBoard();
  void OnLanguageButtonClick();
  void ClickProfile();
  void ShowTextField();

  Ref<UIPortrait> mainProfileImg;
  Ref<Text> mainInputString;
  Ref<Node> nameButtonObject, picButtonObject;
  Ref<PushButton> FBButton;
  Ref<Node> confirmation;
  Ref<Text> ShowText;
};
