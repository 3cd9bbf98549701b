/*
 * Stages the notices, the review and push questions, the older settings, the age policy and the
 * developer tools. The larger exhibits build on smaller ones: the console opens from the older
 * settings, and the pictures of the dialog lists start from the plain developer panels. Global
 * state and stored settings are prepared before the tap, scene or call that reads them.
 */
#include "core/game_global_data.h"
#include "engine/scene.h"
#include "features/services/consent/google_family_policy_manager.h"
#include "features/services/developer/screen_capture_and_send.h"
#include "features/services/notices/notice_info.h"
#include "features/services/notifications/ask_push_popup.h"
#include "features/services/policy/coppa_manager.h"
#include "features/services/review/review_popup.h"
#include "gallery.h"
#include "lobby/lobby.h"
#include "lobby/settings/option_popup.h"
#include "net/network_manager.h"
#include "platform/configuration.h"
#include "platform/settings_store.h"
#include "puzzle/level/game_play.h"
#include "support/play.h"
#include "support/quiet_lobby.h"

namespace {

void ShowBareNotice(Game& game) {
  OpenQuietLobby(game, 12);
  // A reference into the global list, so the changes reach the notice that the tap opens. They
  // have to wait for the lobby, after which the list has its entry.
  NoticeInfo_Json& notice = Globals().noticeInfo->listNoticeInfos.at(0);
  notice.desc_img_src.clear();
  notice.reward_1 = notice.reward_2 = notice.reward_3 = 0;
  game.Tap("Notice");
}

void ShowOlderSettings(Game& game) {
  GoogleFamilyPolicyManager::SaveAge(30);
  OpenQuietLobby(game, 3);
  Configuration& configuration = Service<Configuration>();
  configuration.helpDeskHost = "https://a.invalid";
  configuration.helpDeskFormId = "1";
  // Lists the player's own ID as a developer's; ShowConsole starts from here and taps the test
  // button.
  configuration.developerIds = NetworkManager::userInfo()->br_uid;
  Show<OptionPopup>(game);
}

void ShowConsole(Game& game) {
  ShowOlderSettings(game);
  // Lets the settings finish opening before the first of the five taps.
  game.Run(0.8);
  for (int tap = 0; tap < 5; ++tap) game.Tap("TestButton");
  LogInfo("[DEV] The newest lines of the log");
  // Set before the capture component is added, so that it finds a host from the start.
  Service<Configuration>().screenshotUploadHost = "https://a.invalid";
  CurrentScene().interface.AddChild("Camera").Add<ScreenCaptureAndSend>();
}

// Passes empty callbacks, since the exhibits only look at what Init shows. The policy variant
// stores an age answer first, which leads Init to a different result.
void ShowPolicy(Game& /*game*/) { LUMO_UTIL::COPPAManager::Instance()->Init(false, {}, {}); }

void ShowLobbyPanel(Game& game) {
  OpenQuietLobby(game, 12);
  // The panel is switched on by hand; a step passes before the tap, and another lets the opened
  // panel appear.
  Lobby::Instance()->cheatPanel->SetActive(true);
  game.Step().Tap("DEV").Step();
}

void ShowLevelPanel(Game& game) {
  OpenQuietLobby(game, 10);
  // Both values are needed before the scene loads, since the level is set up from them.
  Globals().isRealServerCheat = true;
  Globals().NowPlayLevel = 10;
  WaitForRest(game.Load("GamePlay"));
  game.Tap("DEV").Step();
}

const GalleryRoom kRoom{
    {"NoticePopup", [](Game& game) { OpenQuietLobby(game, 12).Tap("Notice"); }},
    {"NoticePopup-bare", ShowBareNotice},
    {"ReviewPopup", Show<ReviewPopup>},
    {"ReviewPopup-rated",
     [](Game& game) {
       Show<ReviewPopup>(game);
       game.Run(0.8).Tap("Star4");
     }},
    {"ReviewSorryPopup", Show<ReviewSorryPopup>},
    {"AskPushPopup", Show<AskPushPopup>},
    {"OptionPopup", ShowOlderSettings},
    {"DebugConsole", ShowConsole},
    {"COPPAManager", ShowPolicy},
    {"COPPAManager-policy",
     [](Game& game) {
       // Must be stored before Init runs inside ShowPolicy.
       Service<SettingsStore>().SetString("coppa_age_check", "age_upper");
       ShowPolicy(game);
     }},
    {"LobbyDeveloperPanel", ShowLobbyPanel},
    {"LobbyDeveloperPanel-dialogs",
     [](Game& game) {
       ShowLobbyPanel(game);
       game.Tap("Dialogs");
     }},
    {"LevelDeveloperPanel", ShowLevelPanel},
    {"LevelDeveloperPanel-dialogs",
     [](Game& game) {
       ShowLevelPanel(game);
       game.Tap("Dialogs");
     }},
};

}  // namespace
