/*
 * Builds the title screen and runs its login flow as a chain of callbacks and coroutines. OnStart
 * runs the family policy check, OnAgeKnown goes on to the consent check, and OnGDPRAccepted shows
 * either the buttons or the loading animation. A new player then presses a button, whose handler
 * leads to LogIn, while a returning one goes through moveToLobby. Both paths meet in
 * CoWaitingForMoveToLobby, which polls until there is game data and hands over to GoToMain. The
 * stored first-title mark decides between the two paths, and isLeaving lets a single pass through.
 */
#include "title/login.h"

#include "analytics/facebook_manager.h"
#include "analytics/initial_launch_funnel_manager.h"
#include "analytics/performance_checker.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "core/version_qf.h"
#include "engine/input/input.h"
#include "engine/random.h"
#include "engine/scene.h"
#include "features/ads/ad_manager.h"
#include "features/services/consent/google_family_policy_manager.h"
#include "features/services/coppa_gdpr_checker.h"
#include "features/services/force_update_popup.h"
#include "features/store/lives/life_manager.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "puzzle/dialogs/quit_popup.h"
#include "title/log_in_connection_lost_popup.h"
#include "title/title_scenery.h"
#include "ui/audio_manager.h"
#include "ui/widgets/pulse.h"
#include "ui/widgets/push_button.h"

namespace {

using EnterBy = PerformanceChecker::LobbyEnterBy;

constexpr float kBeforeConsent = 0.15f;
constexpr float kBeforeLogin = 0.3f;
constexpr float kPollSeconds = 0.1f;

// What the analytics call each of the two buttons.
struct ButtonReport {
  std::string_view loadingStep;
  EnterBy enterBy;
  std::string_view funnelParameter;
  int click;
};
constexpr ButtonReport kSocialButton{"11-1. FB Login Button Clicked", EnterBy::LOGIN_BUTTON,
                                     "Facebook", 1};
constexpr ButtonReport kGuestButton{"11-2. Guest Button Clicked", EnterBy::GUEST_BUTTON, "Guest",
                                    2};

void ReportPress(const ButtonReport& button) {
  PerformanceChecker::SendAppEvent(button.loadingStep);
  PerformanceChecker::SetEnterBy(button.enterBy);
  InitialLaunchFunnelManager::SetParameter(button.funnelParameter);
  InitialLaunchFunnelManager::SendAppEvent("02. Game Start Button Clicked");
  FacebookManager::SendAppEventFBLOGIN("Title", button.click);
}

// A stored 0 marks a new player, who has to press a button; with another value the title goes on
// by itself.
bool IsReturningPlayer() { return LocalDataManager::GetFirstTitleShow() != 0; }

bool IsOutOfDate() {
  // Without a successful version check, or with no forceUpdate to compare, the player counts as up
  // to date and may go on. An equal version passes: 120 against 120 is current, 119 is not.
  const auto client = NetworkManager::Instance();
  return client->InitialVersionCheckSuccessed && client->forceUpdate &&
         Version_QF::Instance()->versionAndroid < client->forceUpdate->version;
}

}  // namespace

void BuildLoginScene(Scene& scene) {
  AddTitleScenery(scene.backdrop);
  scene.interface.AddChild("Login").Add<Login>();
}

// The buttons and the loading animation start hidden, since the player may not choose before the
// age and consent checks have answered.
void Login::OnCreate() {
  node->fillsParent = true;
  const Widget play = Button("Button_Play", Hue::Green, &Login::LoginWithGuest);
  Stack(play.Width(320).Having<Pulse>())
      .Scaled(1.35f)
      .At(Anchor::kCenter, {0, -425})
      .Hidden()
      .As(GuestButton)
      .AddTo(*node);
  Stack(IconButton("glyphs/person", "Title_Button_SignIn", Hue::Blue, &Login::LoginWithFB)
            .Hidden()
            .As(LoginButton))
      .Scaled(0.85f)
      .At(Anchor::kCenter, {0, -565})
      .AddTo(*node);
  Column(BouncingPieces(), Outlined("Title_Loading", 40))
      .Named("LoadingAnimation")
      .At(Anchor::kCenter, {0, -480})
      .Hidden()
      .As(LoadingAnimation)
      .AddTo(*node);
  Tag(Verbatim("DEV " + Version_QF::Instance()->versionString))
      .Inside(Anchor::kTopLeft, {16, -16})
      .As(devObject)
      .AddTo(*node);
}

void Login::OnStart() {
  GameDataManager::Instance()->SetGameLevelDataFromFile();
  devObject->SetActive(Version_QF::Instance()->isDevVersion);

  GameGlobalData& globals = Globals();
  globals.CURRENT_SCENE = GameGlobalData::MAIN_SCENE;
  // For these three settings a stored 0 means on, so 0 gives true and 1 gives false.
  globals.isBGM = LocalDataManager::GetBgmData() == 0;
  globals.isEffect = LocalDataManager::GetEffectData() == 0;
  globals.isHint = LocalDataManager::GetHintData() == 0;
  globals.AppLaunchTime = LocalNow();
  globals.localpush4HourFlag = true;
  globals.lobbyBGMIDX = RandomInt(0, 2);
  AudioManager::PlayBGM(Lobby::MainMusic(), true);

  GoogleFamilyPolicyManager::CheckGoogleFamilyPolicy({this, &Login::OnAgeKnown});
}

void Login::OnFrame() {
  if (!Input::Get().BackPressed()) return;
  // An open popup gets the key first. Without one, the quit dialog opens only while the buttons
  // show; during loading the key does nothing.
  if (POPUP_DEFINE::IsDisplayed()) {
    if (Popup* dialog = Popup::Displayed()) dialog->OnBackKey();
  } else if (LoginButton->node->IsActive()) {
    QuitPopup::Instance()->ShowPopup();
  }
}

void Login::OnAgeKnown() {
  // For a player who is too young the sign-in button neither reacts nor pulses. The guest button
  // is left alone, so there is still a way in.
  const bool maySignIn = GoogleFamilyPolicyManager::IsOver13Age();
  LoginButton->SetInteractable(maySignIn);
  LoginButton->node->GetOrAdd<Pulse>().SetEnabled(maySignIn);
  StartRoutine(CheckConsent());
}

Routine Login::CheckConsent() {
  PerformanceChecker::SendAppEvent("03. Title Screen Shown and Scroll Started");
  co_await Wait(kBeforeConsent);
  // A slow network can keep the consent rules coming for a while.
  LoadingAnimation->SetActive(true);
  CoppaGDPRChecker::Instance()->CheckCoppaGDPR({this, &Login::OnGDPRAccepted});
}

void Login::OnGDPRAccepted() {
  AdManager::Instance()->InitAdMobMediation();
  if (!IsReturningPlayer()) {
    PerformanceChecker::SendAppEvent("10. FB Login / Guest Button Appeared");
  }
  // A new player gets the buttons; a returning one keeps the loading animation that CheckConsent
  // switched on.
  SetActiveButton(!IsReturningPlayer());
  // The flag is read and cleared in one step, so the event does not go out again unless the flag
  // is set anew.
  if (std::exchange(FacebookManager::Instance()->isLaunchFunnel, false)) {
    InitialLaunchFunnelManager::SendAppEvent("01. Title Screen is Disaplyed");
  }
  // With an update notice the way on hangs on the popup's callback, so moveToLobby is not called
  // here as well.
  if (IsOutOfDate()) {
    ForceUpdatePopup::Instance()->ShowPopup({this, &Login::moveToLobby});
  } else {
    moveToLobby();
  }
}

// A returning player's login is under way already: the social front starts it.
void Login::moveToLobby() {
  // A new player stops here, because the buttons lead to the same wait through LogIn.
  if (!IsReturningPlayer()) return;
  PerformanceChecker::SendAppEvent("20. Loading Started by default");
  PerformanceChecker::SetEnterBy(EnterBy::PREVIOUS_HISTORY);
  StartRoutine(CoWaitingForMoveToLobby());
}

void Login::SetActiveButton(bool showButtons) {
  LoadingAnimation->SetActive(!showButtons);
  LoginButton->node->SetActive(showButtons);
  GuestButton->SetActive(showButtons);
}

void Login::LoginWithFB() {
  // Offline, the buttons stay as they are behind the popup, so the player can still enter as a
  // guest.
  if (NetworkManager::IsOffLine()) return LogInConnectionLostPopup::Instance()->ShowPopup();
  ReportPress(kSocialButton);
  SetActiveButton(false);
  FacebookManager::Instance()->CallFBLoginByTitle({this, &Login::FBCallBack});
}

void Login::FBCallBack() { StartRoutine(LogIn("12-1. Loading Started as FB User")); }

// No connection is needed: offline, the wait falls back on the device's copy once LoginTimeout has
// passed.
void Login::LoginWithGuest() {
  ReportPress(kGuestButton);
  SetActiveButton(false);
  StartRoutine(LogIn("12-2. Loading Started as Guest"));
}

// The text is taken by value because the coroutine reads it after its pause, when a caller's
// temporary would be gone.
Routine Login::LogIn(std::string loadingStep) {
  co_await Wait(kBeforeLogin);
  PerformanceChecker::SendAppEvent(loadingStep);
  StartRoutine(CoWaitingForMoveToLobby());
  NetworkManager::Instance()->proxy.SetGameInitDataAfterSendAuth();
}

void Login::StartWithPreviousGameInitData() {
  // Loaded data is left alone, so the wait can call this again at each poll after the time-out.
  if (GameDataManager::GameData()) return;
  GameDataManager::Instance()->SetOfflineGameData();
}

// Looks for data about ten times a second. After more than 20 seconds without authentication it
// asks for the device's copy, but it leaves only when the data counts as initialised. Once
// authentication has succeeded, the time-out no longer matters and it waits on for the data.
Routine Login::CoWaitingForMoveToLobby() {
  const double fStartWaitTime = RealTime();
  while (true) {
    const bool isOverdue = RealTime() - fStartWaitTime > LoginTimeout;
    if (isOverdue && !NetworkManager::Instance()->CheckAuthSuccessed) {
      StartWithPreviousGameInitData();
    }
    if (GameDataManager::IsDataInitialized()) break;
    co_await Wait(kPollSeconds);
  }
  co_await GoToMain();
}

Routine Login::GoToMain() {
  // If more than one wait gets this far, the first sets the flag and the others end here, so the
  // steps below run once.
  if (std::exchange(isLeaving, true)) co_return;
  FacebookManager::SendAppEventInitialLaunchFunnel("03. Loading Resources Finished");
  // Even with nothing new: this is also how levels downloaded in earlier runs rejoin the list.
  GameDataManager::Instance()->CompareAndUpdateCachedLevelDataFile(
      GameDataManager::GameData()->newLevelsInfo);
  if (NetworkManager::IsOffLine()) FacebookManager::Instance()->isFBLogin = false;
  LifeManager::Instance()->StartLifeManager();
  co_await NextFrame();

  // After a first win that the last run did not get to book, the map catches up with its stars.
  if (NetworkManager::userInfo()->game_level != 1 ||
      GameDataManager::Instance()->GetStarPoint(1) > 0) {
    // Level 5, or level 1 with 2 stars, comes here; level 1 without stars falls through to the
    // puzzle.
    co_await LoadScene("Lobby");
    co_return;
  }
  LocalDataManager::SetFirstPlayData();
  Globals().NowPlayLevel = 1;
  NetworkManager::Instance()->SendGameStart(
      1, {0, 0, 0}, {this, [this] { StartRoutine(LoadScene("GamePlay")); }});
}

// Holds either scene back until the locale is loaded. The offline test runs again on each frame,
// so a connection that drops during the wait still gets the setup started, and InProgress keeps it
// from starting twice. The last call needs its :: because the plain name would mean this method.
Routine Login::LoadScene(std::string sceneName) {
  const auto locale = LocaleManager::Instance();
  while (!locale->Loaded()) {
    // Otherwise the version check has started the setup, with the server's versions.
    const bool isOnItsOwn =
        NetworkManager::IsOffLine() || !NetworkManager::Instance()->InitialVersionCheckSuccessed;
    if (isOnItsOwn && !locale->InProgress()) locale->Initialize();
    co_await NextFrame();
  }
  ::LoadScene(sceneName);
}
