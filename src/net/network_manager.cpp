/*
 * Carries commands to the game server and turns what comes back into replies. Send and SendAndWait
 * pass a command through UnansweredPlay to SendText, which gives the text to the proxy and parses
 * the answer; the event reports call SendText directly, and RequestSend posts the form without the
 * proxy. They share the server address, set in OnCreate, and the proxied messages also use the
 * time limits, which OnStart loads from local data. ApplyRiders and the handlers near the end
 * bring the results into the player's state.
 */
#include "net/network_manager.h"

#include <fmt/format.h>

#include <stdexcept>

#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "core/version_qf.h"
#include "engine/clock.h"
#include "engine/scene.h"
#include "net/command.h"
#include "net/server_wait.h"
#include "net/unanswered_play.h"
#include "platform/configuration.h"
#include "platform/device.h"
#include "platform/http_client.h"

void NetworkManager::OnCreate() {
  KeepAcrossScenes(*node);
  const bool isDevelopment = Version_QF::Instance()->isDevVersion;
  serverURL = Service<Configuration>().ServerHost(isDevelopment) + "/fennelwick/api.php";
  proxy.bShowLog = isDevelopment;
}

void NetworkManager::OnStart() {
  // The stored limits replace the defaults before the requests below are started.
  connectionTimeout = LocalDataManager::GetConnectionTimeout();
  timeout = LocalDataManager::GetTimeout();
  proxy.SendCheckVersion();
  if (LocalDataManager::GetCountryCode().empty()) LookUpCountryUntilKnown();
  Service<Device>().RequestAdvertisingIdentifier(
      {this, [this](const std::string& identifier) { AdvertisingID = identifier; }});
  if (LocalDataManager::GetFirstPlayData() == 0) {
    const DateTime now = LocalNow();
    LocalDataManager::SetFirstInstallTime(fmt::format("{:04}-{:02}-{:02} {:02}:{:02}:{:02}",
                                                      now.year, now.month, now.day, now.hour,
                                                      now.minute, now.second));
  }
  ResumeGDPRUpload();
  // So that the play which an earlier run left unanswered goes out.
  UnansweredPlay::Instance();
}

void NetworkManager::OnQuit() { LocalDataManager::SetLastSessionTime(); }

bool NetworkManager::IsOffLine() { return !Service<Device>().IsInternetReachable(); }

bool NetworkManager::HasUserId() {
  const std::string id = LocalDataManager::GetBRUID();
  // An empty id and the two placeholders all mean that the server has not given one yet.
  return !id.empty() && id != GameConstant::EMPTY_BR_UID && id != GameConstant::OFF_BR_UID;
}

bool NetworkManager::IsLobbyScene() { return GameUtils::IsLobbyScene(); }

bool NetworkManager::IsPlayScene() {
  return Globals().CURRENT_SCENE == GameGlobalData::INGAME_SCENE;
}

// Writes the stored id even when it is a placeholder, and overwrites fields of the same name.
void NetworkManager::AddDeviceAndVersionAndBRUID(Json& params) {
  params["br_uid"] = LocalDataManager::GetBRUID();
  params["device"] = Version_QF::Instance()->Device_Text();
  params["version"] = Version_QF::Instance()->versionAndroid;
}

void NetworkManager::SendText(const std::string& message, Limits limits, ReplyCallback onReply,
                              Callback<int> onFailure, std::string_view label) {
  const auto read = [=, this](const HttpResponse& response, const std::string& cmd, int retries) {
    // This comes before parsing, because an empty body is not JSON and would otherwise end as a
    // failure.
    if (limits.mayBeEmpty && response.body.empty()) return onReply(Reply(Json::array()));
    const auto document = ParseJson(response.body);
    // Only a list counts as an answer, even to a lone command that was sent as an object. After
    // any retry the reply is marked, since the server may have acted on an earlier try.
    if (document && document->is_array())
      return onReply(Reply(std::move(*document), limits.isRepeat || retries > 0));
    // Nobody reads the answer to a mere report.
    if (!onReply && !onFailure) return;
    // The log takes a JSON value, so the raw body is wrapped as a JSON string.
    const Json text = response.body;
    SendErrorLogToJandi(cmd, &text);
    SendJsonListError(cmd, retries);
    onFailure(kFailureUnreadable);
  };
  proxy.SendMessage(serverURL, message, limits.retries, limits.connectTimeout, limits.totalTimeout,
                    {this, read}, onFailure, std::string(label));
}

void NetworkManager::Send(const Command& command, ReplyCallback onReply, Callback<int> onFailure,
                          std::string_view label) {
  // The command and the label are copied, because this may run after the caller's own have gone.
  const auto send = [=, this, label = std::string(label)](const ReplyCallback& onAnswer) {
    SendText(command.Text(),
             {.retries = command.IsSentOnce() ? 0 : retry,
              .connectTimeout = connectionTimeout,
              .totalTimeout = timeout,
              .isRepeat = command.IsRepeat()},
             onAnswer, onFailure, label);
  };
  // The last callback is for a command that was never sent because earlier play could not be
  // delivered.
  UnansweredPlay::Instance()->Pass(command, {this, send}, onReply,
                                   {this, [onFailure] { onFailure(kFailureOther); }});
}

void NetworkManager::SendAndWait(const Command& command, ReplyCallback onReply,
                                 Callback<int> onFailure, std::string_view label) {
  const ServerWait wait = ServerWait::Full();
  // Both callbacks are wrapped because only one of them will run, and either must be able to end
  // the wait.
  Send(command, wait.Then(std::move(onReply)), wait.Then(std::move(onFailure)), label);
}

void NetworkManager::CallforAppEventByCourier(const std::string& message) {
  // Without callbacks, SendText drops an unreadable answer instead of reporting it.
  SendText(message, {0, connectionTimeout, timeout}, {}, {}, {});
}

void NetworkManager::CallforAppEventByCourier_Reset(const std::string& message, Action onComplete) {
  const auto answered = [this, onComplete](const Reply& reply) {
    // A refusal and a missing answer both end in OnFailed, which only logs, so the caller hears of
    // success alone.
    reply.Succeeded() ? onComplete() : OnFailed(kFailureOther);
  };
  SendText(message, {0, connectionTimeout, timeout}, {this, answered},
           {this, &NetworkManager::OnFailed}, {});
}

void NetworkManager::RequestSend(const Command& command, Callback<const HttpResponse&> onComplete) {
  // This way bypasses UnansweredPlay, so the server could answer before it has heard of all the
  // play.
  if (command.DependsOnPlay()) throw std::logic_error("What depends on play goes through Send");
  RequestSend({{"commands", std::optional(command.Text())}}, std::move(onComplete));
}

// A field without a value is left out with a warning and the others are still posted; an empty
// string is sent. There is no retry.
void NetworkManager::RequestSend(const std::map<std::string, std::optional<std::string>>& fields,
                                 Callback<const HttpResponse&> onComplete) {
  HttpFields form;
  for (const auto& [key, value] : fields) {
    if (value) {
      form.emplace_back(key, *value);
    } else {
      LogWarning("{} value is null", key);
    }
  }
  Service<HttpClient>().Send(HttpRequest::PostForm(serverURL, form), std::move(onComplete));
}

void NetworkManager::SendOurServerCount(std::string_view step, std::string_view value) {
  // Identity::Always lets a step be counted even before the player has an id.
  CallforAppEventByCourier(
      Command("appevent", Identity::Always).Set("STEP", step).Set("valueToSum", value).Text());
}

// Position 0 is the command itself, so `user_info` must be its first rider and `user_item` its
// second. A missing one is skipped without affecting the other.
void NetworkManager::ApplyRiders(const Reply& reply) {
  UserInfoHandler(reply.Result(1));
  if (const Json* items = reply.Result(2); items && userInfo()) SetMyItems(*items);
}

// Only updates a player record that already exists. False means that nothing was changed.
bool NetworkManager::UserInfoHandler(const Json* result) {
  if (!result || !result->is_object() || result->empty() || !userInfo()) return false;
  SetUserInfo(*result);
  return true;
}

bool NetworkManager::UserItemHandler(const Json* result) {
  // An empty result is turned down here, while ApplyRiders passes one on to SetMyItems.
  return result && !result->empty() && userInfo() && SetMyItems(*result);
}

bool NetworkManager::NoticeHandler(const Json& element) {
  const Json* success = FindMember(element, "success");
  // Only the JSON value true counts, not 1 or the text "true".
  return success && *success == true;
}
