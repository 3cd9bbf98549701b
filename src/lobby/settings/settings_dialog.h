// What both forms of the lobby's settings have: the switches for music, effects and hints, the
// language, the social login, the help desk and the player's ids. Every change is stored at once.
#pragma once

#include <array>

#include "ui/popup.h"

class ToggleButton;
struct GameGlobalData;

class SettingsDialog : public Popup {
 protected:
  // The fields of the analytics report, in its order.
  enum class Topic { Hints, Music, Effects, Social, Menu };

  struct Setting {
    const char* label;
    const char* glyph;
    bool GameGlobalData::* isOn;
    void (*store)(int isOff);
    Topic topic;
    const char* saidWhenOn;
    const char* saidWhenOff;
  };

  Widget Switches();
  void InitPopup() override;
  void OnClosed() override;
  // After a switch has been flipped and stored.
  virtual void OnFlipped(const Setting& setting, bool on) = 0;

  void ShowSocialCaption();
  void ShowLanguages();
  // Signs in or out. Answers false, and does neither, when offline.
  bool SwitchSocialLogin();
  // Offline, makes way for the connection dialog and answers false.
  bool RequireConnection();

  Ref<Text> FaceBookText;
  Ref<Text> VersionText, BR_UidText, FB_UidText;

 private:
  void Flip(const Setting& setting, bool on);

  static const std::array<Setting, 3> kSettings;
  std::array<Ref<ToggleButton>, 3> switches;
};
