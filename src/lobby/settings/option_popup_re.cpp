#include "lobby/settings/option_popup_re.h"

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "core/version_qf.h"
#include "engine/tween.h"
#include "features/services/consent/google_family_policy_manager.h"
#include "features/services/customer_support_manager.h"
#include "lobby/lobby.h"
#include "lobby/settings/language_popup.h"
#include "lobby/settings/profile_name_popup.h"
#include "lobby/settings/profile_picture_popup.h"
#include "net/network_manager.h"
#include "platform/configuration.h"
#include "platform/device.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"
#include "ui/ui_portrait.h"
#include "ui/widgets/push_button.h"
#include "ui/widgets/toggle_button.h"

namespace {

constexpr float kFadeSeconds = 0.5f;
constexpr const char* kLoginLocation = "Lobby_Option";

// The fields of the report, in its order.
enum class Topic { Hints, Music, Effects, Social, Menu };

void Report(Topic topic, std::string_view value) {
  std::array<std::string_view, 5> fields;
  fields.fill("NOT");
  fields[static_cast<std::size_t>(topic)] = value;
  std::apply(FacebookManager::SendAppEventOptionPopup, fields);
}

struct Setting {
  const char* label;
  const char* glyph;
  bool GameGlobalData::* isOn;
  void (*store)(int isOff);
  Topic topic;
  const char* saidWhenOn;
  const char* saidWhenOff;
};

constexpr Setting kSettings[] = {
    {"Option_Music", "glyphs/music", &GameGlobalData::isBGM, LocalDataManager::SetBgmData,
     Topic::Music, "Popup_Description_BGM_Option_ON", "Popup_Description_BGM_Option_OFF"},
    {"Option_Sound", "glyphs/sound", &GameGlobalData::isEffect, LocalDataManager::SetEffectData,
     Topic::Effects, "Popup_Description_Sound_Option_ON", "Popup_Description_Sound_Option_OFF"},
    {"Option_Hints", "glyphs/hint", &GameGlobalData::isHint, LocalDataManager::SetHintData,
     Topic::Hints, "Popup_Description_Hint_Option_ON", "Popup_Description_Hint_Option_OFF"},
};

void SwitchMusic(bool on) {
  on ? AudioManager::PlayBGM(Lobby::MainMusic(), true) : AudioManager::StopAll();
}

const std::string& StorePage() {
  const Configuration& configuration = Service<Configuration>();
  return Version_QF::Instance()->isAmazon ? configuration.alternativeStorePageUrl
                                          : configuration.storePageUrl;
}

Popup* OpenPanel() {
  const Ref<Popup> panels[] = {LanguagePopup::Existing(), ProfileNamePopup::Existing(),
                               ProfilePicturePopup::Existing()};
  for (const Ref<Popup>& panel : panels) {
    if (panel && panel->IsOpen()) return panel.Get();
  }
  return nullptr;
}

}  // namespace

void OptionPopup_Re::Build() {
  const Widget ids =
      Column(Caption().As(BR_UidText), Caption().As(FB_UidText)).Gap(0).Stretch(false);
  Panel("Popup_Title_Settings", Hue::Blue,
        Column(Profile(), Switches(),
               Row(IconButton("glyphs/globe", "Button_Language", Hue::Orange,
                              &OptionPopup_Re::OnLanguageButtonClick)
                       .Grow(),
                   IconButton("glyphs/people", {}, Hue::Blue, &OptionPopup_Re::FacebookButton)
                       .Named("Social")
                       .Grow()
                       .As(FBButton)
                       .As(FaceBookText)),
               Links(),
               Row(ids, Link("Button_Copy", &OptionPopup_Re::ClickCopyClipBoard), Spring(),
                   Caption().As(VersionText))
                   .Pad(8, 0))
            .Gap(18))
      .With(Tile(Hue::Purple, Outlined({}, 32).As(ShowText))
                .MinSize(360, 90)
                .MaxWidth(620)
                .At(Anchor::kBottom, {0, -56})
                .Named("Confirmation")
                .As(confirmation));
}

Widget OptionPopup_Re::Profile() {
  const Widget picture =
      Avatar(132)
          .As(mainProfileImg)
          .OnTap(&OptionPopup_Re::ClickProfile)
          .With(RoundButton("glyphs/edit", Hue::Green, &OptionPopup_Re::ClickProfile, 54)
                    .Named("EditPicture")
                    .At(Anchor::kBottomRight, {-8, 14})
                    .As(picButtonObject));
  return Well(Row(picture, Heading().Named("PlayerName").Left().Grow().As(mainInputString),
                  RoundButton("glyphs/edit", Hue::Green, &OptionPopup_Re::ShowTextField, 72)
                      .Named("EditName")
                      .As(nameButtonObject))
                  .Gap(30)
                  .Pad(6, 0));
}

Widget OptionPopup_Re::Switches() {
  const Widget list = Column().Gap(8);
  for (std::size_t i = 0; i < std::size(kSettings); ++i) {
    const Setting& setting = kSettings[i];
    const Widget toggle = OnOffSwitch([this, i](bool on) { Flip(i, on); }).As(switches[i]);
    toggle.Named(setting.label).GetNode().Get<PushButton>()->isSilent = true;
    list.With(Card(Row(Icon(setting.glyph, 52).Tint(BodyOf(Hue::Purple)),
                       Label(setting.label).FontSize(34).Left().Grow(), toggle)
                       .Pad(10, 0)));
  }
  return list;
}

Widget OptionPopup_Re::Links() {
  const bool hasHelpDesk =
      !Service<Configuration>().helpDeskHost.empty() && CustomerSupportManager::IsAvailable();
  const bool hasStorePage = !StorePage().empty();
  const bool hasSocialPage = !Service<Configuration>().socialPageUrl.empty();
  const auto link = [](const char* key, const Handler<>& onTap, bool isOffered) {
    return SmallButton(key, Hue::Purple, onTap).Grow().Hidden(!isOffered);
  };
  return Column(Row(link("Button_Support", &OptionPopup_Re::HelpMessageButton, hasHelpDesk),
                    link("Button_FAQ", &OptionPopup_Re::FAQMessageButton, hasHelpDesk))
                    .Hidden(!hasHelpDesk),
                Row(link("Button_Rate", &OptionPopup_Re::RateButton, hasStorePage),
                    link("Button_Like", &OptionPopup_Re::LikeButton, hasSocialPage))
                    .Hidden(!hasStorePage && !hasSocialPage))
      .Gap(12)
      .Hidden(!hasHelpDesk && !hasStorePage && !hasSocialPage);
}

void OptionPopup_Re::InitPopup() {
  FacebookManager::HardwareShareAppEvent("0-1. Lobby Option Popup Opened");
  for (std::size_t i = 0; i < switches.size(); ++i) {
    switches[i]->SetIsOnWithoutNotify(Globals().*kSettings[i].isOn);
  }
  if (!FacebookManager::Instance()->isFBLogin)
    FacebookManager::SendAppEventFBLOGIN(kLoginLocation, 0);
  VersionText->text = Version_QF::Instance()->versionString;
  BR_UidText->text = "BR UID : " + LocalDataManager::GetBRUID();
  ShowProfile();
  confirmation->SetActive(false);
  FBButton->SetInteractable(GoogleFamilyPolicyManager::IsOver13Age());
  FacebookManager::SendAppEventOptionPopup("Open", "Open", "Open", "Open", "Open");
  ShowSocialCaption();
}

// A failed request closes the settings whatever lies over them.
void OptionPopup_Re::OnClosed() {
  if (Popup* panel = OpenPanel()) panel->Popup::Close();
}

void OptionPopup_Re::OnBackKey() {
  Popup* panel = OpenPanel();
  panel ? panel->Close() : Close();
}

void OptionPopup_Re::ShowProfile() {
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  const bool isLinked = !player.fb_uid.empty();
  mainProfileImg->ShowPlayer(player.fb_uid, player.user_pic);
  mainInputString->text = ProfileNamePopup::ShownName();
  FB_UidText->text = isLinked ? "FB UID : " + player.fb_uid : "";
  FB_UidText->node->SetActive(isLinked);
  nameButtonObject->SetActive(!isLinked);
  picButtonObject->SetActive(!isLinked);
}

void OptionPopup_Re::ShowSocialCaption() {
  FaceBookText->text =
      Tr(FacebookManager::Instance()->isFBLogin ? "Button_Social_Logout" : "Button_Social_Login");
}

void OptionPopup_Re::Flip(std::size_t which, bool on) {
  const Setting& setting = kSettings[which];
  AudioManager::PlayEffect(SoundCommon::BUTTON_CLICK);
  Globals().*setting.isOn = on;
  setting.store(on ? 0 : 1);
  if (setting.topic == Topic::Music) SwitchMusic(on);
  StartRoutine(ShowTextAnimation(on ? setting.saidWhenOn : setting.saidWhenOff));
  Report(setting.topic, on ? "ON" : "OFF");
}

Routine OptionPopup_Re::ShowTextAnimation(std::string_view key) {
  isTween = true;
  ShowText->text = Tr(key);
  confirmation->alpha = 0;
  confirmation->SetActive(true);
  TweenFade(*confirmation, 1, kFadeSeconds).SetEase(Ease::OutCubic).InRealTime();
  co_await WaitRealTime(kFadeSeconds);
  TweenFade(*confirmation, 0, kFadeSeconds).SetEase(Ease::InCubic).InRealTime();
  co_await WaitRealTime(kFadeSeconds);
  confirmation->SetActive(false);
  isTween = false;
}

bool OptionPopup_Re::RequireConnection() {
  if (!NetworkManager::IsOffLine()) return true;
  StepAsideFor(POPUP_DEFINE::POPUP_CONNECTION);
  return false;
}

void OptionPopup_Re::FacebookButton() {
  if (!RequireConnection()) return;
  const Ref<FacebookManager> social = FacebookManager::Instance();
  if (social->isFBLogin) {
    NetworkManager::Instance()->fbLogoutFlag = true;
    social->CallFBLogout();
    NetworkManager::Instance()->ShowLoadingAnimation(false);
    Report(Topic::Social, "FACEBOOK_LOGOUT");
    Close();
  } else {
    FacebookManager::SendAppEventFBLOGIN(kLoginLocation, 1);
    social->CallFBLogin();
    Report(Topic::Social, "FACEBOOK_LOGIN");
  }
}

void OptionPopup_Re::HelpMessageButton() {
  if (RequireConnection()) CustomerSupportManager::ShowSupportRequest();
  Report(Topic::Menu, "CS");
}

void OptionPopup_Re::FAQMessageButton() {
  if (RequireConnection()) CustomerSupportManager::ShowHelpCenter();
  Report(Topic::Menu, "CS");
}

void OptionPopup_Re::RateButton() {
  Service<Device>().OpenURL(StorePage(), Service<Configuration>().storeScheme);
  Report(Topic::Menu, "RATE");
}

void OptionPopup_Re::LikeButton() {
  Service<Device>().OpenURL(Service<Configuration>().socialPageUrl);
  Report(Topic::Menu, "LIKE");
}

void OptionPopup_Re::ClickCopyClipBoard() {
  StartRoutine(ShowTextAnimation("Slide_Description_Copy_Bruid"));
  Service<Device>().SetClipboard(BR_UidText->text);
  Report(Topic::Menu, "COPY");
}

void OptionPopup_Re::OnLanguageButtonClick() {
  LanguagePopup::Instance()->onChanged = {this, &OptionPopup_Re::ShowSocialCaption};
  LanguagePopup::Instance()->ShowPopup();
  Report(Topic::Menu, "LANGUAGE");
}

void OptionPopup_Re::ClickProfile() {
  if (FacebookManager::Instance()->isFBLogin || !NetworkManager::userInfo()->fb_uid.empty()) return;
  ProfilePicturePopup::Instance()->ShowPopup({this, &OptionPopup_Re::ShowProfile});
  Report(Topic::Menu, "PROFILE");
}

void OptionPopup_Re::ShowTextField() {
  ProfileNamePopup::Instance()->ShowPopup({this, &OptionPopup_Re::ShowProfile});
}
