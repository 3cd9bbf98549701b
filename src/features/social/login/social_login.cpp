// Signing in to the social network and out of it, and the permissions that come with that.
#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "engine/record.h"
#include "net/network_manager.h"
#include "net/server_wait.h"
#include "platform/social_sdk.h"
#include "title/login.h"

namespace {

constexpr const char* kFriends = "user_friends";
constexpr const char* kEmail = "email";
constexpr const char* kPublish = "publish_actions";
constexpr const char* kPermissionsPath = "/me/permissions";

struct FBPermissionStatusPair {
  std::string permission;
  std::string status;
  RECORD_FIELDS(permission, status)
};

struct FBPermission {
  std::vector<FBPermissionStatusPair> data;
  RECORD_FIELDS(data)

  bool Grants(std::string_view permission) const {
    // Only the first entry with this name is looked at. A permission that is not listed counts as
    // not granted, and so does one listed with another status, such as "declined".
    const auto found = std::ranges::find(data, permission, &FBPermissionStatusPair::permission);
    return found != data.end() && found->status == "granted";
  }
};

// An error or a reply that cannot be parsed becomes an empty list, for which Grants is false
// whatever it is asked.
FBPermission ParsingPermissions(const SocialResult& reply) {
  if (!reply.error.empty()) return {};
  return ParseRecord<FBPermission>(reply.rawResult).value_or(FBPermission{});
}

void ShowTitleButtons() {
  if (const auto title = Login::Existing()) title->SetActiveButton(true);
}

}  // namespace

// A reply can carry its failure inside the raw JSON while the error text is empty, so both are
// looked at. A raw result that does not parse is no failure by itself; ReadLoginResult then goes
// by what the SDK says.
bool FacebookManager::IsFailure(const SocialResult& result) {
  if (!result.error.empty()) return true;
  const auto raw = ParseJson(result.rawResult);
  return raw && (FindMember(*raw, "error_code") || FindMember(*raw, "error") ||
                 FindMember(*raw, "cancelled"));
}

// A result with neither a failure nor a user counts as cancelled.
bool FacebookManager::ReadLoginResult(const SocialResult& result) {
  // Only an error text signs the player out here. A cancellation found in the raw reply returns
  // false but leaves isFBLogin as it was, so somebody who is signed in and cancels a further
  // request stays signed in.
  if (!result.error.empty()) isFBLogin = false;
  if (IsFailure(result)) return false;
  isFBLogin = Service<SocialSdk>().IsLoggedIn();
  return isFBLogin;
}

// This raises the two permission flags but does not lower them; FBLogOut does that.
void FacebookManager::CheckPermissions(Action then) {
  const auto answered = [this, then](const SocialResult& reply) {
    const FBPermission permissions = ParsingPermissions(reply);
    if (permissions.Grants(kPublish)) {
      Permission_Publish_Actions = true;
      LogInfo("Permission_Publish_Actions OK");
    }
    if (permissions.Grants(kFriends)) {
      Permission_User_Friends = true;
      LogInfo("Permission_User_Friends OK");
    }
    // Runs after a failed reply too, because LoginCallback depends on it to finish the sign-in and
    // end its wait.
    then();
  };
  Service<SocialSdk>().GraphGet(kPermissionsPath, {this, answered});
}

void FacebookManager::CallFBLoginByTitle(Action loginCallback) {
  _LoginCallBack = std::move(loginCallback);
  Service<SocialSdk>().LogIn({kFriends, kEmail}, {this, &FacebookManager::LoginCallbackWithTitle});
}

void FacebookManager::LoginCallbackWithTitle(const SocialResult& result) {
  isLoginAction = false;
  if (!ReadLoginResult(result)) return ShowTitleButtons();
  // The token is stored before the callback runs, so the callback can use it. The permissions are
  // asked for only afterwards, so the callback must not count on the permission flags being up to
  // date.
  fbAccessToken = Service<SocialSdk>().AccessToken();
  _LoginCallBack();
  CheckPermissions();
}

void FacebookManager::CallFBLogin(Action onLoginFinished) {
  // A second tap during a login stops here, before it can replace the callback of the first.
  // LoginCallback lowers the flag again.
  if (std::exchange(isLoginAction, true)) return;
  OnLoginFinishCallback = std::move(onLoginFinished);
  std::vector<std::string> permissions{kFriends};
  if (Globals().isOnEmailPermission) permissions.emplace_back(kEmail);
  // Signing in is one wait, from the tap to the new lobby: each step begins its own before the last
  // one's ends.
  const auto answered = [this, wait = ServerWait::Full()](const SocialResult& result) {
    LoginCallback(result);
    wait.End();
  };
  Service<SocialSdk>().LogIn(permissions, {this, answered});
}

void FacebookManager::LoginCallback(const SocialResult& result) {
  if (ReadLoginResult(result)) {
    // The wait starts when the lambda is created, before the permissions are asked for, and the
    // lambda carries it until Login_All_OK has sent the account check.
    const auto checked = [this, wait = ServerWait::Full()] {
      Login_All_OK();
      wait.End();
    };
    CheckPermissions({this, checked});
  } else {
    ShowTitleButtons();
    NetworkManager::Instance()->EndLoginWait();
    Globals().isNeedShowGameLevel = false;
  }
  // The member is emptied before the call, so one callback cannot run for two logins. During a
  // login begun by CallFBLogin the flag below is still up at this point, so a new CallFBLogin from
  // inside the callback is ignored.
  std::exchange(OnLoginFinishCallback, {})();
  isLoginAction = false;
}

void FacebookManager::Login_All_OK() {
  GameGlobalData& globals = Globals();
  globals.isClickLogout = false;
  fbAccessToken = Service<SocialSdk>().AccessToken();
  // The exchange uses the cleared level up, so it brings the game level back once and not again at
  // the next sign-in.
  if (std::exchange(globals.isClearLevel, false)) globals.isNeedShowGameLevel = true;
  globals.isLastStageLevelClear = false;
  NetworkManager::Instance()->SendCheckAuthWithFB(true);
}

void FacebookManager::GetPermission_UserFriends() {
  // The login's own result is ignored; the permission list fetched afterwards decides whether the
  // flag goes up.
  Service<SocialSdk>().LogIn({kFriends}, {this, [this] { CheckPermissions(); }});
}

// Shares LoginCallback with the ordinary sign-in, so a successful answer also renews the token and
// sends the account check again.
void FacebookManager::LoginWithPublishAction() {
  Service<SocialSdk>().LogIn({kPublish}, {this, &FacebookManager::LoginCallback});
}

void FacebookManager::FBLogInWithFriendsPermissions(std::string scene, Callback<bool> onAnswer) {
  SendAppEvent_AddFriendsInited(scene);
  const auto answer = [=](bool isGranted) {
    isGranted ? SendAppEvent_AddFriendsAccepted(scene) : SendAppEvent_AddFriendsRejected(scene);
    onAnswer(isGranted);
  };
  const auto listed = [=, this](const SocialResult& reply) {
    const FBPermission permissions = ParsingPermissions(reply);
    if (!std::ranges::count(permissions.data, kFriends, &FBPermissionStatusPair::permission))
      return;
    // An earlier grant is kept by the |=, while the caller is told only what this reply says.
    Permission_User_Friends |= permissions.Grants(kFriends);
    answer(permissions.Grants(kFriends));
  };
  const auto loggedIn = [=, this](const SocialResult& result) {
    // A login that ends in an error is reported as a refusal, without asking for the permission
    // list.
    if (!result.error.empty()) return answer(false);
    Service<SocialSdk>().GraphGet(kPermissionsPath, {this, listed});
  };
  Service<SocialSdk>().LogIn({kFriends}, {this, loggedIn});
}

// FBLogOut alone leaves isClickLogout untouched. Once set here, it stays up until Login_All_OK
// clears it.
void FacebookManager::CallFBLogout() {
  FBLogOut();
  Globals().isClickLogout = true;
}

void FacebookManager::FBLogOut() {
  Service<SocialSdk>().LogOut();
  // The permission flags have to be lowered here, since CheckPermissions only raises them and the
  // next account would inherit them.
  isFBLogin = Permission_Publish_Actions = Permission_User_Friends = false;
  fbAccessToken.clear();
}
