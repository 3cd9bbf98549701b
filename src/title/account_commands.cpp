// Once-only gifts, tutorial flags and the profile. Flags are set on the device first; the lobby
// tells the server again at a later start if it did not hear.
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "core/version_qf.h"
#include "net/command.h"
#include "net/network_manager.h"
#include "net/server_wait.h"
#include "platform/settings_store.h"

using GameConstant::FlagType;

bool NetworkManager::IsEarnFreeLifeForFirstZeroLife() {
  return userInfo()->life_once_received == 1;
}

// The send comes last and has empty callbacks: whatever the server answers,
// IsEarnFreeLifeForFirstZeroLife is true from here on, until another game init replaces the user
// info.
void NetworkManager::SetEarnFreeLifeForFirstZeroLife() {
  userInfo()->life_once_received = 1;
  LocalDataManager::SetFirstZeroLifeEarned();
  // The lives are only on the device, and must outlast a crash once the server takes them for
  // given.
  Service<SettingsStore>().Commit();
  Send(Command("set_life_once").Set("iid", Globals().iid_FIRST_FREE_LIFE), {});
}

bool NetworkManager::IsEarnFreeMoveForFirstFail() { return userInfo()->move_once_received == 1; }

// onFinished is handed over for the reply and for the failure alike, so the caller goes on either
// way and cannot tell which it was. The flag stays set even if the command fails.
void NetworkManager::SetEarnFreeMoveForFirstFail(Action onFinished) {
  userInfo()->move_once_received = 1;
  LocalDataManager::SetFirstFreeMoveEarned();
  Send(Command("set_move_once").Set("iid", ItemId::kMovePack).Set("bundle_id", 1),
       {this, onFinished}, {this, onFinished});
}

// A flag that was never stored gives nullopt, which differs from a stored 0; a comparison such as
// == 1 is false for both. Call it only once a game init has been applied, since GameData() is
// dereferenced without a test.
std::optional<int> NetworkManager::GetTutorialFlag(FlagType type) {
  const auto& flags = GameDataManager::GameData()->dicFlag;
  const auto entry = flags.find(type);
  return entry == flags.end() ? std::nullopt : std::optional(entry->second);
}

void NetworkManager::SendSetTutorialFlag(FlagType type, int flag,
                                         Callback<const HttpResponse&> onComplete) {
  // Written before the request leaves, so that GetTutorialFlag sees the new value at once and
  // keeps it if the request fails.
  GameDataManager::GameData()->dicFlag[type] = flag;
  RequestSend(Command("set_tutorial", Identity::PlainId).Set("type", type).Set("flag", flag),
              std::move(onComplete));
}

bool NetworkManager::IsShowDulcieDailyMissionTutorial() {
  return GetTutorialFlag(FlagType::DULCIE_DAYLY_MISSION_TUTORIAL) == 1;
}

void NetworkManager::SetShowDulcieDailyMissionTutorial() {
  LocalDataManager::SetDailyTutorial();
  SendSetTutorialFlag(FlagType::DULCIE_DAYLY_MISSION_TUTORIAL, 1);
}

// onFinished gets false both when the server refuses and when the request itself fails.
void NetworkManager::SendSetCoppa(int year, int month, Callback<bool> onFinished) {
  Send(Command("set_coppa", Identity::PlainId).Set("year", year).Set("month", month),
       {this, [onFinished](const Reply& reply) { onFinished(reply.Succeeded()); }},
       {this, [onFinished] { onFinished(false); }});
}

void NetworkManager::GetServerLangVerserion(Callback<const std::string&> onSuccessed,
                                            Action onFailed) {
  // Each outcome has to end in one of the caller's two callbacks: LocaleManager clears its
  // inProgress mark in them and would otherwise turn down later requests. A reply without a "lang"
  // object counts as a failure, so onSuccessed receives the text of a JSON object.
  const auto answered = [onSuccessed, onFailed](const Reply& reply) {
    const Json* element = reply.ElementWith("lang");
    if (!element || !element->at("lang").is_object()) return onFailed();
    onSuccessed(DumpJson(element->at("lang")));
  };
  const auto failed = [this, onFailed](int code) {
    OnFailed(code);
    onFailed();
  };
  Send(Command("check_language", Identity::None)
           .Set("device", Version_QF::Instance()->Device_Text()),
       {this, answered}, {this, failed});
}

void NetworkManager::ChangeUserProfileName(const std::string& userName,
                                           Callback<const UserChangeName&> onSuccess,
                                           Action onFail) {
  const auto answered = [onSuccess, onFail](const Reply& reply) {
    // The first element is read only after AllSucceeded, so a refused name reaches onFail without
    // being parsed.
    reply.AllSucceeded() ? onSuccess(FromJson<UserChangeName>(reply[0])) : onFail();
  };
  SendAndWait(Command("set_profile_name").Set("user_name", userName), {this, answered},
              {this, onFail});
}

void NetworkManager::ChangeUserPhoto(int pic, Action onSuccess, Action onFail) {
  const auto answered = [=](const Reply& reply) {
    if (!reply.AllSucceeded()) return onFail();
    // Unlike the once-only gifts above, the picture changes here only after the server has
    // accepted it; a refusal leaves the old one in place.
    userInfo()->user_pic = pic;
    onSuccess();
  };
  SendAndWait(Command("set_profile_pic").Set("user_pic", pic), {this, answered}, {this, onFail});
}

void NetworkManager::SendMakePureUser(Action action) {
  // `action` leaves the game, so the wait outlasts it.
  const auto answered = [wait = ServerWait::BehindDialogs(), action] { action(); };
  CallforAppEventByCourier_Reset(Command("user_reset").Text(), {WholeRun(), answered});
}
