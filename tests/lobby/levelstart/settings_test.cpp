/*
 * Exercises the settings dialog and the panels it opens for language, name and picture. The
 * fixture brings up the lobby, Open shows the dialog for a player of a given age, and the tests
 * tap widgets by name. Effects are checked in the globals, the stored preferences, the client's
 * player and the server's copy of that player. Configuration, faults and player fields are set
 * before the step that depends on them.
 */
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "features/events/gacha/gacha_info_popup.h"
#include "features/services/consent/google_family_policy_manager.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "platform/configuration.h"
#include "standins/server/stand_in_http_client.h"
#include "support/game.h"
#include "support/quiet_lobby.h"
#include "support/reported.h"
#include "support/sign_in.h"
#include "support/start.h"
#include "support/wayfinder.h"
#include "ui/locale_manager.h"
#include "ui/popup_define.h"
#include "ui/popup_layer.h"
#include "ui/sound_common.h"
#include "ui/widgets/text_field.h"

namespace {

UserInfo_Jons& Player() { return *NetworkManager::userInfo(); }

class Settings : public testing::Test {
 protected:
  Settings() { OpenQuietLobby(game, 3); }

  // The age is saved before the dialog is shown, so it is in place when a test taps the login
  // button. The default of 30 is an adult; the child's test passes 12.
  Game& Open(int age = 30) {
    GoogleFamilyPolicyManager::SaveAge(age);
    Lobby::Instance()->ShowOption();
    return game.Run(0.8);
  }

  // Emptying the field first makes the typed name its whole content, whatever an earlier attempt
  // left there. Waiting for the server lets the caller read the outcome at once.
  void SaveName(std::string_view name) {
    game.Get("NameField").Get<TextField>()->SetText({});
    game.Tap("NameField").Type(name).Tap("Button_Save");
    UntilServerIsIdle(game);
  }

  Game game;
};

TEST_F(Settings, SwitchesAreStoredAtOnceAndRestWhileTheyAreConfirmed) {
  // The Hints tap comes while the Music confirmation is still up and is ignored, so isHint stays
  // true. Further down, 1.2 is run between taps to let each confirmation pass.
  Open().Tap("Option_Music").Tap("Option_Hints");
  EXPECT_FALSE(Globals().isBGM);
  EXPECT_FALSE(game.audio->IsPlaying(SoundCommon::LOBBY_BGM));
  // The stored value is inverted: 1 means off, as the music has just been switched off.
  EXPECT_EQ(LocalDataManager::GetBgmData(), 1);
  EXPECT_EQ(game.TextOf("Confirmation"), "Music is off");
  EXPECT_TRUE(Globals().isHint);

  game.Run(1.2).Tap("Option_Hints").Run(1.2).Tap("Option_Sound").Run(1.2).Tap("Option_Music");
  EXPECT_EQ(LocalDataManager::GetHintData(), 1);
  EXPECT_EQ(LocalDataManager::GetEffectData(), 1);
  EXPECT_EQ(LocalDataManager::GetBgmData(), 0);
  EXPECT_TRUE(game.audio->IsPlaying(SoundCommon::LOBBY_BGM));
}

TEST_F(Settings, OnlyConfiguredLinksShowAndTheIdCanBeCopied) {
  Service<Configuration>().storePageUrl = "https://store.invalid/fennelwick";
  Open().audio->played.clear();
  game.Tap("Button_Copy").Tap("Button_Rate");
  EXPECT_FALSE(game.IsShown("Button_FAQ"));
  EXPECT_FALSE(game.IsShown("Button_Like"));
  EXPECT_THAT(game.device->openedAddresses,
              testing::ElementsAre("https://store.invalid/fennelwick"));
  EXPECT_EQ(game.device->clipboard, "BR UID : " + LocalDataManager::GetBRUID());
  EXPECT_TRUE(game.audio->played.empty());
}

TEST_F(Settings, AnAddressAloneDoesNotShowTheHelpDesk) {
  Configuration& addresses = Service<Configuration>();
  addresses.helpDeskHost = addresses.socialPageUrl = "https://fennelwick.invalid";
  EXPECT_TRUE(Open().IsShown("Button_Like"));
  EXPECT_FALSE(game.IsShown("Button_Support"));
  EXPECT_FALSE(game.IsShown("Button_FAQ"));
}

TEST_F(Settings, LoggingInOfflineComplainsAndComesBack) {
  Open().GoOffline().Tap("Social").UntilShown("ConnetionPopup/Main").Run(0.8).PressBack();
  game.UntilShown("OptionPopup_Re/Main");
}

TEST_F(Settings, AChildCannotLogIn) {
  // Being offline makes a login attempt visible: it would bring up the connection dialog, as in
  // the test above, instead of leaving the settings on display.
  Open(12).GoOffline().Tap("Social").Run(1);
  EXPECT_EQ(POPUP_DEFINE::POPUP_STATE(), POPUP_DEFINE::POPUP_LOBBYOPTION);
}

TEST_F(Settings, OnlyALanguageThatTheServerHasCanBeChosen) {
  const Ref<LocaleManager> locale = LocaleManager::Instance();
  // The server lists just English and German, so the Italian tap changes nothing. It is not
  // reported either: the count of 1 below belongs to the German tap.
  const Json versions{{"lang_en_ver", 1}, {"lang_de_ver", 1}};
  locale->Initialize(&versions);
  game.Until([&] { return locale->Loaded(); });
  Open().Tap("Button_Language").Run(0.8).Tap("Italiano").Run(0.5);
  EXPECT_EQ(locale->LocaleCode(), LOCALE_CODE::en);

  game.Tap("Deutsch").Until([&] { return !game.IsShown("LanguagePopup/Main"); });
  EXPECT_EQ(LocaleManager::LoadLocaleCode(), LOCALE_CODE::de);
  EXPECT_EQ(Reported("CLICK_LANGUAGE"), 1);
  EXPECT_TRUE(game.CanTap("Option_Music"));
}

TEST_F(Settings, TheBackKeyClosesOneLayerAtATime) {
  for (const char* button : {"Button_Language", "EditName", "EditPicture"}) {
    Open().Tap(button).Run(0.8).PressBack().Run(0.5);
    EXPECT_TRUE(game.CanTap("Option_Music")) << button;
    game.PressBack().Run(0.5);
    EXPECT_FALSE(POPUP_DEFINE::IsDisplayed());
    EXPECT_FALSE(PopupLayer::IsBlockerShown());
  }
}

TEST_F(Settings, AFailedRequestClosesThemWithTheirPanel) {
  const std::pair<const char*, std::function<void()>> kPanels[] = {
      {"ProfileNamePopup/Main", [&] { game.Tap("EditName"); }},
      {"GachaInfoPopup/Main",
       [] { GachaInfoPopup::Instance()->ShowPopup(GachaInfoPopup::TYPE::FREE); }}};
  for (const auto& [panel, open] : kPanels) {
    Open();
    open();
    game.UntilShown(panel).Run(0.8);
    // The fault is set once the panel is open, and removed at the end of the pass so that the next
    // panel opens with a working server.
    Service<StandInHttpClient>().SetFault(ServerFault::Absent);
    NetworkManager::Instance()->SendGameInit("", false, 0);
    game.UntilShown("ConnetionPopup/Main").Run(0.8).PressBack().Run(0.8);
    EXPECT_FALSE(game.IsShown(panel) || game.IsShown("OptionPopup_Re/Main")) << panel;
    EXPECT_FALSE(PopupLayer::IsBlockerShown());
    Service<StandInHttpClient>().SetFault(ServerFault::None);
  }
}

TEST_F(Settings, ANameIsCheckedHereAndByTheServer) {
  Open();
  EXPECT_EQ(game.TextOf("PlayerName"), "Bear" + Player().br_uid);
  game.Tap("EditName").Run(0.8);
  // "Twelve chars" has 12 characters and is refused, while the accented name accepted further down
  // has 11 characters but 14 bytes in UTF-8. The length must therefore be counted in characters,
  // not bytes.
  const std::pair<const char*, int> refused[] = {{"", 1}, {"Twelve chars", 2}, {"  ", 3}};
  for (const auto& [name, warning] : refused) {
    SaveName(name);
    EXPECT_EQ(game.TextOf("NameError"),
              Tr(fmt::format("Slide_Description_Profile_Warn_{}", warning)));
  }
  Service<StandInHttpClient>().SetFault(ServerFault::Refusal);
  SaveName("Marlo");
  EXPECT_EQ(game.TextOf("NameError"), Tr("Slide_Description_Profile_Warn_5"));
  game.Tap("ProfileNamePopup/Close").Run(0.5);
  EXPECT_FALSE(game.IsShown("NameError"));

  Service<StandInHttpClient>().SetFault(ServerFault::None);
  SaveName("Éléonore-Zé");
  EXPECT_EQ(game.Run(0.5).TextOf("PlayerName"), "Éléonore-Zé");
  EXPECT_EQ(PlayerOnServer().user_name, "Éléonore-Zé");
}

TEST_F(Settings, SavingWithoutAPickKeepsThePicture) {
  ChangePlayer([](UserInfo_Jons& player) { player.user_pic = -4; });
  Open().Tap("EditPicture").Run(0.8);
  // No picture has the number -4, so the first one is marked instead.
  EXPECT_TRUE(game.IsShown("Picture0/Picked"));
  game.Tap("Picture3").Tap("Button_Save").Run(0.8);
  EXPECT_EQ(PlayerOnServer().user_pic, 3);

  // Picture 5 is picked but abandoned with Back. Saving after reopening must not send that
  // leftover pick, so 3 stays on both sides.
  game.Tap("EditPicture").Run(0.8).Tap("Picture5").PressBack().Run(0.5);
  game.Tap("EditPicture").Run(0.8).Tap("Button_Save").Run(0.8);
  EXPECT_EQ(PlayerOnServer().user_pic, 3);
  EXPECT_EQ(Player().user_pic, 3);
}

TEST_F(Settings, ALinkedPlayerKeepsTheirSocialNameAndPicture) {
  Player().fb_uid = "77";
  Player().fname = "Ada";
  Open().Tap("OptionPopup_Re/Avatar").Run(0.5);
  EXPECT_EQ(game.TextOf("PlayerName"), "Ada");
  EXPECT_FALSE(game.IsShown("EditName"));
  EXPECT_FALSE(game.IsShown("ProfilePicturePopup/Main"));
}

// Has its own Game because the fixture would already have opened a lobby; here the restarted game
// has to boot without a connection.
TEST(SettingsOffline, ABuiltInLanguageCanBeChosenAndTakesEffectAtOnce) {
  Game game;
  StartAsReturningPlayer(game, {.level = 3}).Restart().GoOffline().Boot().UntilScene("Lobby");
  ReturnToMap(game);
  game.Tap("Settings").Run(0.8).Tap("Button_Language").Run(0.8).Tap("Deutsch").Run(1);
  EXPECT_EQ(LocaleManager::Instance()->LocaleCode(), LOCALE_CODE::de);
  // Guards the next check, which would also pass if the language had not changed and both texts
  // were still English.
  EXPECT_NE(Tr("Lobby_Button_Stages"), "Stages");
  EXPECT_EQ(game.TextOf("Stages"), Tr("Lobby_Button_Stages"));
  EXPECT_TRUE(game.CanTap("Option_Music"));
}

}  // namespace
