// From a login to a filled game-data store: authentication, then game init, with the copy on the
// device to fall back on. A slow login runs on after the title has given up on it, so any of these
// answers may arrive in the lobby or in the middle of a level.
#include "analytics/facebook_manager.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "engine/clock.h"
#include "engine/scene.h"
#include "features/store/offers/offer_checkout.h"
#include "features/store/receipt_stash.h"
#include "net/command.h"
#include "net/network_manager.h"
#include "net/server_wait.h"
#include "net/unanswered_play.h"
#include "platform/http_client.h"
#include "title/login.h"
#include "ui/popup.h"
#include "ui/popup_layer.h"
#include "ui/popup_manager.h"

namespace {

constexpr int kMostAuthResends = 9;
// A player who signs in waits behind the blocker, and ten time-outs would keep them for minutes.
constexpr double kSlowAuthFailureSeconds = 5;

bool IsStartingUp() { return !NetworkManager::IsLobbyScene() && !NetworkManager::IsPlayScene(); }

// In a level, what waits in the queue is the player's way on.
void ResetPopups() {
  if (!NetworkManager::IsPlayScene()) POPUP_DEFINE::Clear();
}

// The level's number is set well before its scene loads, by the title or by a dialog of the lobby.
bool IsLevelUnderWay() {
  if (const auto title = Login::Existing()) return title->IsLeaving();
  return NetworkManager::IsPlayScene() || IsSceneLoadPending() || Popup::Displayed();
}

Command GameInitCommand(const std::string& token, const std::string& mapVersion) {
  Command command("game_init_v2", Identity::None);
  if (!mapVersion.empty()) command.Set("ab_flag", mapVersion);
  command.Set("MAX_LEVEL", GameDataManager::GetCachedLevelDataCount())
      .Set("locale", LocaleManager::NameOf(LocaleManager::GetSystemLanguageCode()));
  if (NetworkManager::HasUserId()) {
    NetworkManager::AddDeviceAndVersionAndBRUID(command.Params());
    if (!token.empty()) command.Set("access_token", token);
  }
  return command;
}

// A sign-in hands the device to the account before any of its data arrives. Should none arrive, the
// guest must not find somebody else's progress at the next start.
void ReturnDeviceTo(const std::string& guest) {
  Globals().SetBRUID(guest);
  LocalDataManager::SetBRUID(guest);
}

}  // namespace

void ServerProxy::SendCheckAuth(Callback<bool> onSuccessCallback, Action onGaveUp) {
  if (NetworkManager::IsOffLine()) return onSuccessCallback(false);
  const auto ended = [=, this, sentAt = RealTime()](NETWORK_ERROR_CODE code) {
    if (code == NETWORK_ERROR_CODE::SUCCESS) {
      nRetryCounter = 0;
      onSuccessCallback(true);
      NetworkManager::Instance()->CheckAuthSuccessed = true;
      return;
    }
    LogInfo("send_check_auth error : {}", static_cast<int>(code));
    if (NetworkManager::IsOffLine()) return onSuccessCallback(false);
    const bool keepsPlayerWaiting = onGaveUp && RealTime() - sentAt > kSlowAuthFailureSeconds;
    if (!keepsPlayerWaiting && ++nRetryCounter <= kMostAuthResends) {
      return SendCheckAuth(onSuccessCallback, onGaveUp);
    }
    nRetryCounter = 0;
    onGaveUp();
  };
  send_check_auth({this, ended});
}

void ServerProxy::SetGameInitDataAfterSendAuth(Callback<bool> onComplete) {
  const auto answered = [onComplete](bool isAuthenticated) {
    if (!isAuthenticated || NetworkManager::IsOffLine()) {
      return Login::StartWithPreviousGameInitData();
    }
    NetworkManager::Instance()->SendGameInit("", false, 0, onComplete);
  };
  SendCheckAuth({this, answered});
}

void NetworkManager::SendCheckAuthWithFB(bool isShowConnectPopup) {
  const ServerWait wait = ServerWait::Full();
  const bool isKnown = HasUserId();
  const Action failed(this, [this, isKnown, guest = LocalDataManager::GetBRUID()] {
    if (isKnown) ReturnDeviceTo(guest);
    OnFailedWithFBLogin();
  });
  const auto initialized = [this, isShowConnectPopup, wait, failed](bool isApplied) {
    if (!isApplied) return failed();
    isShowSuccessLogin = isShowConnectPopup;
    Globals().NowPlayLevel = 0;
    POPUP_DEFINE::Clear();
    LoadScene("Lobby");
  };
  const auto answered = [this, initialized, failed](bool isAuthenticated) {
    const int displayed = POPUP_DEFINE::POPUP_STATE();
    ResetPopups();
    PopupManager::Instance()->ClosePopup(displayed);
    if (!isAuthenticated || IsOffLine()) return failed();
    SendGameInit("", true, 0, {this, initialized});
  };
  const auto authenticate = [=, this] { proxy.SendCheckAuth({this, answered}, failed); };
  // What the guest has played stays theirs.
  isKnown ? UnansweredPlay::Instance()->WhenAllIsHeard({this, authenticate}, failed)
          : authenticate();
}

void NetworkManager::OnFailedWithFBLogin() {
  EndLoginWait();
  const auto social = FacebookManager::Instance();
  if (!social->fbAccessToken.empty()) social->FBLogOut();
}

void NetworkManager::EndLoginWait() {
  if (!POPUP_DEFINE::IsDisplayed() && POPUP_DEFINE::IsEmpty()) PopupLayer::ShowBlocker(false);
}

void NetworkManager::SendGameInit(std::string token, bool isLobbyLogin, int mapId,
                                  Callback<bool> onComplete) {
  if (const auto social = FacebookManager::Instance(); social->isFBLogin) {
    token = social->fbAccessToken;
  }
  mapVersionStr = mapId == 1 ? "a" : mapId == 2 ? "b" : "";
  const auto heard = [=, this] {
    if (std::exchange(Globals().UploadGDPR, false)) UploadGDPRStatus(Globals().uploadGDPR_Status);
    CallforGameInitByCourier(GameInitCommand(token, mapVersionStr).Text(), onComplete);
  };
  const auto failed = [isLobbyLogin, onComplete] {
    if (IsStartingUp()) Login::StartWithPreviousGameInitData();
    if (isLobbyLogin) onComplete(false);
  };
  UnansweredPlay::Instance()->WhenAllIsHeard({this, heard}, {this, failed});
}

void NetworkManager::CallforGameInitByCourier(const std::string& message,
                                              Callback<bool> onComplete) {
  // The title's login has no callback, and must not disturb a level that began without it.
  const auto isUnnoticed = [onComplete] { return IsPlayScene() && !onComplete; };
  const auto failed = [=, this](int errorCode) {
    if (!isUnnoticed()) OnFailedInitGameData(errorCode);
    onComplete(false);
  };
  const auto play = UnansweredPlay::Instance();
  const auto answered = [=, this, count = play->Count()](const HttpResponse& response,
                                                         const std::string&, int) {
    LocalDataManager::SetFirstTitleShow(1);
    if (count != play->Count()) {
      return play->WhenAllIsHeard(
          {this, [=, this] { CallforGameInitByCourier(message, onComplete); }},
          {this, [failed] { failed(kFailureOther); }});
    }
    const bool isApplied = ApplyGameInit(response.body);
    if (isUnnoticed()) return;
    if (!isApplied) IsStartingUp() ? Login::StartWithPreviousGameInitData() : PostPopupProcess();
    onComplete(isApplied);
  };
  proxy.SendMessage(serverURL, message, retry, connectionTimeout, timeout, {this, answered},
                    {this, failed}, "8888_GAME_INIT");
}

bool NetworkManager::ApplyGameInit(std::string_view text) {
  const auto store = GameDataManager::Instance();
  if (IsResponseNull(text) || !store->SetAllGameData(text)) return false;
  store->CompareAndUpdateCachedLevelDataFile(GameDataManager::GameData()->newLevelsInfo);
  if (isSendStatusAppEvent) FacebookManager::SendAppEventPlayerState();
  downloadGameInitCompleted = true;
  ReceiptStash::Instance()->StartRestore();
  OfferCheckout::ResumeClaims();
  if (!IsLevelUnderWay()) {
    Globals().NowPlayLevel = 0;
    ResetPopups();
  }
  return true;
}

void NetworkManager::OnFailedInitGameData(int errorCode) {
  LogInfo("error gameInit : {0}", errorCode);
  if (IsStartingUp()) {
    Login::StartWithPreviousGameInitData();
  } else if (IsPlayScene()) {
    LoadScene("Lobby");
  } else {
    PostPopupProcess();
  }
}

void NetworkManager::PostPopupProcess() {
  if (IsStartingUp()) return;
  switch (POPUP_DEFINE::POPUP_STATE()) {
    case POPUP_DEFINE::POPUP_LOBBYOPTION:
    case POPUP_DEFINE::POPUP_LEVELINFO:
    case POPUP_DEFINE::POPUP_LIFESHOP:
    case POPUP_DEFINE::POPUP_MESSAGE:
    case POPUP_DEFINE::POPUP_RANKING:
      if (Popup* dialog = Popup::Displayed()) dialog->OnBackKey();
      break;
    default:
      break;
  }
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_CONNECTION);
}
