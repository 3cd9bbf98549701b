/*
 * Holds the behaviour that the settings dialogs share, driven by a table with one row for each
 * switch. Switches builds a toggle from each row, InitPopup sets the toggles from the global
 * flags, and Flip carries a tap back to the flag, to storage and to the derived dialog. The social
 * and help actions go through RequireConnection first, which stops them when offline.
 */
#include "lobby/settings/settings_dialog.h"

#include <ranges>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "core/version_qf.h"
#include "lobby/lobby.h"
#include "lobby/settings/language_popup.h"
#include "net/network_manager.h"
#include "ui/audio_manager.h"
#include "ui/popup_layer.h"
#include "ui/sound_common.h"
#include "ui/widgets/toggle_button.h"

namespace {

constexpr const char* kLoginLocation = "Lobby_Option";

void SwitchMusic(bool on) {
  on ? AudioManager::PlayBGM(Lobby::MainMusic(), true) : AudioManager::StopAll();
}

// The dialogs that open over the settings have no ids.
Popup* OpenPanel() {
  // Searched from the end of the list, so the dialog opened last is found first; empty references
  // are passed over.
  for (const Ref<Popup>& dialog : PopupLayer::OpenDialogs() | std::views::reverse) {
    if (dialog && !dialog->HasId()) return dialog.Get();
  }
  return nullptr;
}

}  // namespace

// The rows are in the order shown, and switches uses the same index. That is not the order of
// Topic: music is row 0 here but field 1 of the report, so the topic is named in each row.
const std::array<SettingsDialog::Setting, 3> SettingsDialog::kSettings{{
    {"Option_Music", "glyphs/music", &GameGlobalData::isBGM, LocalDataManager::SetBgmData,
     Topic::Music, "Popup_Description_BGM_Option_ON", "Popup_Description_BGM_Option_OFF"},
    {"Option_Sound", "glyphs/sound", &GameGlobalData::isEffect, LocalDataManager::SetEffectData,
     Topic::Effects, "Popup_Description_Sound_Option_ON", "Popup_Description_Sound_Option_OFF"},
    {"Option_Hints", "glyphs/hint", &GameGlobalData::isHint, LocalDataManager::SetHintData,
     Topic::Hints, "Popup_Description_Hint_Option_ON", "Popup_Description_Hint_Option_OFF"},
}};

Widget SettingsDialog::Switches() {
  const Widget list = Column().Gap(8);
  for (std::size_t i = 0; i < kSettings.size(); ++i) {
    const Setting& setting = kSettings[i];
    // Capturing the setting by reference is sound because the table is static and outlives the
    // toggle.
    const Widget toggle = OnOffSwitch([this, &setting](bool on) { Flip(setting, on); })
                              .Silent()
                              .Named(setting.label)
                              .As(switches[i]);
    list.With(Card(Row(Icon(setting.glyph, 52).Tint(BodyOf(Hue::Purple)),
                       Label(setting.label).FontSize(34).Left().Grow(), toggle)
                       .Pad(10, 0)));
  }
  return list;
}

void SettingsDialog::InitPopup() {
  FacebookManager::HardwareShareAppEvent("0-1. Lobby Option Popup Opened");
  for (std::size_t i = 0; i < switches.size(); ++i) {
    // Set without notifying, or merely opening the dialog would run Flip, with its click, its
    // write to storage and its report.
    switches[i]->SetIsOnWithoutNotify(Globals().*kSettings[i].isOn);
  }
  // The last argument is 0 when the login is merely offered and 1 when it is asked for, in
  // SwitchSocialLogin.
  if (!FacebookManager::Instance()->isFBLogin)
    FacebookManager::SendAppEventFBLOGIN(kLoginLocation, 0);
  VersionText->text = Version_QF::Instance()->versionString;
  BR_UidText->text = "BR UID : " + LocalDataManager::GetBRUID();
  ShowSocialCaption();
}

// A failed request closes the settings whatever lies over them.
void SettingsDialog::OnClosed() {
  // Named with its class so that an override is bypassed: ProfileNamePopup::Close would take away
  // a complaint and leave the dialog open.
  if (Popup* panel = OpenPanel()) panel->Popup::Close();
}

void SettingsDialog::Flip(const Setting& setting, bool on) {
  AudioManager::PlayEffect(SoundCommon::BUTTON_CLICK);
  Globals().*setting.isOn = on;
  // Storage keeps the opposite sense of the flag: on is written as 0 and off as 1.
  setting.store(on ? 0 : 1);
  if (setting.topic == Topic::Music) SwitchMusic(on);
  OnFlipped(setting, on);
}

void SettingsDialog::ShowSocialCaption() {
  FaceBookText->text =
      Tr(FacebookManager::Instance()->isFBLogin ? "Button_Social_Logout" : "Button_Social_Login");
}

void SettingsDialog::ShowLanguages() {
  // The caption was translated when it was set, so it has to be made again when the language
  // changes.
  LanguagePopup::Instance()->onChanged = {this, &SettingsDialog::ShowSocialCaption};
  LanguagePopup::Instance()->ShowPopup();
}

bool SettingsDialog::RequireConnection() {
  if (!NetworkManager::IsOffLine()) return true;
  StepAsideFor(POPUP_DEFINE::POPUP_CONNECTION);
  return false;
}

bool SettingsDialog::SwitchSocialLogin() {
  if (!RequireConnection()) return false;
  const Ref<FacebookManager> social = FacebookManager::Instance();
  if (social->isFBLogin) {
    // Set before the logout is called, so that the flag is already up for whatever the call sets
    // off.
    NetworkManager::Instance()->fbLogoutFlag = true;
    social->CallFBLogout();
    Close();
  } else {
    FacebookManager::SendAppEventFBLOGIN(kLoginLocation, 1);
    social->CallFBLogin();
  }
  // True means that the login or logout was asked for, not that it has finished. Only a logout
  // closes the dialog.
  return true;
}
