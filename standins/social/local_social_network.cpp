#include "standins/social/local_social_network.h"

#include <nlohmann/json.hpp>

#include "core/player_state.h"
#include "engine/record.h"
#include "engine/run.h"
#include "engine/timer.h"
#include "platform/device.h"
#include "platform/http_client.h"
#include "platform/settings_store.h"
#include "standins/server/social_host.h"
#include "standins/social/request_sheet.h"
#include "standins/social/sign_in_sheet.h"

namespace {

// A JSON object from permission to status, which is there while the player is signed in.
constexpr std::string_view kSession = "StandInSocialSession";
// LogOut leaves this key alone, so the next sign-in sheet can offer the name again.
constexpr std::string_view kName = "StandInSocialName";
// Cancelling is a result, not an error, so it travels in `rawResult`.
constexpr const char* kCancelled = R"({"cancelled":true})";
constexpr double kPatienceSeconds = 10;

// Missing or unreadable text, or JSON of another kind, gives an empty object, so that Grant can
// always add to it by name.
Json Permissions() {
  const auto stored = ParseJson(Service<SettingsStore>().GetString(kSession));
  return stored && stored->is_object() ? *stored : Json::object();
}

// The name at the last sign-in, or else the one that the player chose as a guest.
std::string NameSoFar() {
  const UserInfo_Jons* player = PlayerState::userInfo();
  return Service<SettingsStore>().GetString(kName, player ? player->user_name : "");
}

void Answer(const Callback<const SocialResult&>& onResult, SocialResult result) {
  // The lambda keeps its own callback and result, because those of the caller may be gone when the
  // timer fires.
  AfterRealTime(WholeRun(), 0, [onResult, result = std::move(result)] { onResult(result); });
}

}  // namespace

// `onCompleted` runs even if this fails, so the caller has to look at `isInitialized`, which is
// set just before.
void LocalSocialNetwork::Init(Action onCompleted, Callback<bool> /*onGameShown*/) {
  AfterRealTime(WholeRun(), 0, [this, onCompleted] {
    isInitialized = !failsToInitialize;
    onCompleted();
  });
}

void LocalSocialNetwork::LogIn(const std::vector<std::string>& readPermissions,
                               Callback<const SocialResult&> onResult) {
  // The preset outcome comes first, even for a player who is already signed in.
  switch (loginOutcome) {
    case LoginOutcome::Cancelled:
      return Answer(onResult, {.rawResult = kCancelled});
    case LoginOutcome::Error:
      return Answer(onResult, {.error = "The login failed"});
    case LoginOutcome::NoUser:
      // Grant answers a successful login with the same "{}". The difference is that no session is
      // written here, so only IsLoggedIn tells the two apart.
      return Answer(onResult, {.rawResult = "{}"});
    case LoginOutcome::Success:
      break;
  }
  // Somebody signed in sees no sheet; the new permissions are just added to the session.
  if (IsLoggedIn()) return Grant(readPermissions, onResult);
  const auto named = [=, this](const std::string& name) {
    if (name.empty()) return Answer(onResult, {.rawResult = kCancelled});
    Service<SettingsStore>().SetString(kName, name);
    Grant(readPermissions, onResult);
  };
  SignInSheet::Show(NameSoFar(), {WholeRun(), named});
}

// Adds to what is stored and overwrites only the names asked for: with "a" granted before, asking
// for "b" while permissions are declined leaves "a" granted and "b" declined.
void LocalSocialNetwork::Grant(const std::vector<std::string>& permissionNames,
                               Callback<const SocialResult&> onResult) {
  Json permissions = Permissions();
  for (const std::string& name : permissionNames) {
    permissions[name] = declinesPermissions ? "declined" : "granted";
  }
  // This write is what signs the player in, even with no permission in the list.
  Service<SettingsStore>().SetString(kSession, DumpJson(permissions));
  Answer(onResult, {.rawResult = "{}"});
}

void LocalSocialNetwork::LogOut() { Service<SettingsStore>().DeleteKey(kSession); }

bool LocalSocialNetwork::IsLoggedIn() const { return Service<SettingsStore>().HasKey(kSession); }

// One account for each device, so that two players on one stand-in server stay apart.
std::string LocalSocialNetwork::AccessToken() const {
  if (!IsLoggedIn()) return {};
  // Device "d1" with the name "Ann" gives "local-d1:Ann".
  return "local-" + Service<Device>().UniqueIdentifier() + ":" +
         Service<SettingsStore>().GetString(kName);
}

void LocalSocialNetwork::GraphGet(std::string_view path, Callback<const SocialResult&> onResult) {
  if (!IsLoggedIn()) return Answer(onResult, {.error = "Nobody is signed in"});
  // Drops the query, so "/me/friends?limit=5" becomes "/me/friends". Without a '?', find gives
  // npos and the path stays whole.
  path = path.substr(0, path.find('?'));
  if (path == "/me/friends") return FetchPeople(kFriendsPath, onResult);
  if (path == "/me/invitable_friends") return FetchPeople(kInvitableFriendsPath, onResult);
  if (path != "/me/permissions") return Answer(onResult, {.error = "Unknown path"});
  // Needs a name of its own, because items() only refers to the object that the loop walks
  // through.
  const Json permissions = Permissions();
  Json data = Json::array();
  for (const auto& [name, status] : permissions.items()) {
    data.push_back({{"permission", name}, {"status", status}});
  }
  Answer(onResult, {.rawResult = DumpJson({{"data", data}})});
}

void LocalSocialNetwork::FetchPeople(std::string_view path,
                                     Callback<const SocialResult&> onResult) const {
  HttpRequest request =
      HttpRequest::PostForm(serverHost + std::string(path), {{"access_token", AccessToken()}});
  request.timeout = kPatienceSeconds;
  // Calls back directly instead of through Answer, as the response comes later anyway. A failure
  // arrives as an error text, never as a raw result.
  const auto answered = [onResult](const HttpResponse& response) {
    onResult(response.IsSuccess() ? SocialResult{.rawResult = response.body}
                                  : SocialResult{.error = response.Problem()});
  };
  Service<HttpClient>().Send(std::move(request), {WholeRun(), answered});
}

// Delivering the request is the server's job, once the game has reported this answer to it.
void LocalSocialNetwork::AppRequest(const SocialRequest& request,
                                    Callback<const SocialResult&> onResult) {
  if (!IsLoggedIn()) return Answer(onResult, {.error = "Nobody is signed in"});
  if (!Service<Device>().IsInternetReachable()) return Answer(onResult, {.error = "No connection"});
  const auto answered = [this, onResult](const std::vector<std::string>& recipients) {
    // Nobody chosen counts as cancelled, and uses up no request number.
    if (recipients.empty()) return Answer(onResult, {.rawResult = kCancelled});
    const Json sent = {{"request", std::to_string(++requestsSent)}, {"to", recipients}};
    Answer(onResult, {.rawResult = DumpJson(sent)});
  };
  RequestSheet* sheet = &RequestSheet::Show(request, {WholeRun(), answered});
  // Both callbacks hold a bare pointer to the sheet. That is why the sheet, and not the whole run,
  // is named as their owner below.
  const auto addPlayers = [sheet](const SocialResult& list) { sheet->AddPeople(list, true); };
  const auto addEverybody = [=, this](const SocialResult& invitable) {
    sheet->AddPeople(invitable, false);
    // Starts only when the first list has been answered, so the invitable friends are always added
    // before the players. It goes ahead even if the first list failed.
    FetchPeople(kFriendsPath, {sheet, addPlayers});
  };
  FetchPeople(kInvitableFriendsPath, {sheet, addEverybody});
}

void LocalSocialNetwork::LogAppEvent(std::string_view name, std::optional<float> valueToSum,
                                     const EventFields& parameters) {
  // Copies the name, since the view need not outlive this call.
  Record({std::string(name), valueToSum, parameters});
}
