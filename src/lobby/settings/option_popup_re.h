// The lobby's settings: the player's name and picture, the switches for music, effects and hints,
// the language, the social login and the ways to get help. Every change is stored at once.
#pragma once

#include <array>
#include <cstddef>
#include <string_view>

#include "ui/popup_singleton.h"

class PushButton;
class ToggleButton;
class UIPortrait;

class OptionPopup_Re final : public PopupSingleton<OptionPopup_Re> {
 public:
  OptionPopup_Re() : PopupSingleton(POPUP_DEFINE::POPUP_LOBBYOPTION) {}

  void OnBackKey() override;

 private:
  void Build() override;
  Widget Profile();
  Widget Switches();
  Widget Links();
  void InitPopup() override;
  void OnClosed() override;
  void ShowProfile();
  void ShowSocialCaption();

  void Flip(std::size_t which, bool on);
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
  // Offline, makes way for the connection dialog and answers false.
  bool RequireConnection();

  std::array<Ref<ToggleButton>, 3> switches;
  Ref<UIPortrait> mainProfileImg;
  Ref<Text> mainInputString;
  Ref<Node> nameButtonObject, picButtonObject;
  Ref<PushButton> FBButton;
  Ref<Text> FaceBookText;
  Ref<Text> VersionText, BR_UidText, FB_UidText;
  Ref<Node> confirmation;
  Ref<Text> ShowText;
};
