// The version check, the authentication and a level's ranking: requests that end in one code.
#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "core/version_qf.h"
#include "engine/timer.h"
#include "net/command.h"
#include "net/network_manager.h"
#include "platform/device.h"
#include "platform/http_client.h"
#include "ui/locale_manager.h"

namespace {

using enum NETWORK_ERROR_CODE;
using Ranking = std::vector<GameRank_Json>;

constexpr float kVersionCheckPause = 5;

// Applies a successful reply; false when it lacks what it is for.
using ResponeHandler = bool (*)(const Reply& reply);

// Read from the "result" of the first answer in the list. ApplyVersion hands the fields over by
// position, so their order there must follow that of forceUpdate.
struct VersionResult {
  int version = 0;
  int force_update = 0;
  std::string title;
  std::string message;
  std::string link;
  RECORD_FIELDS(version, force_update, title, message, link)
};

struct AuthResult {
  std::string br_uid;
  RECORD_FIELDS(br_uid)
};

struct RankingResult {
  Ranking ranking;
  RECORD_FIELDS(ranking)
};

// Turns a response into the one code the caller gets. A body that is a bare null is well-formed
// JSON without a first element, so it is tested before the list check, which would otherwise
// report it as JSON_PARSING_FAILED.
NETWORK_ERROR_CODE Read(const HttpResponse& response, ResponeHandler handler) {
  if (!response.IsSuccess()) return ERROR;
  const auto document = ParseJson(response.body);
  if (document && document->is_null()) return EMPTY_RESPONSE;
  if (!document || !FindElement(*document, 0)) {
    LogWarning("[QF_NET] Request exception : the reply is no list of answers");
    return JSON_PARSING_FAILED;
  }
  const Reply reply(std::move(*document));
  // The handler runs only for a reply that succeeded. A refused reply and one the handler turns
  // down both end as RESULT_FAILED.
  return reply.Succeeded() && handler(reply) ? SUCCESS : RESULT_FAILED;
}

// When offline, onEnd runs before Send returns, so a caller must have its own state ready first.
// The lambda copies handler and onEnd because the reply comes after this call has ended.
void Send(const Command& request, ResponeHandler handler, ServerProxy::CodeCallback onEnd) {
  if (NetworkManager::IsOffLine()) return onEnd(NETWORK_NOT_REACHABLE);
  const auto client = NetworkManager::Instance();
  client->PostWWW(
      request.Text(), {}, GameConstant::NETWORK_DEFAULT_TIMEOUT,
      GameConstant::NETWORK_DEFAULT_RETRY_COUNT,
      {client, [=](const HttpResponse& response, int) { onEnd(Read(response, handler)); }});
}

std::string_view SystemLanguage() {
  return LocaleManager::NameOf(LocaleManager::GetSystemLanguageCode());
}

bool ApplyVersion(const Reply& reply) {
  const auto client = NetworkManager::Instance();
  const auto newest = reply.Get<VersionResult>(0, "result");
  client->forceUpdate = {newest.version, newest.force_update, newest.title, newest.message,
                         newest.link};
  LocaleManager::Instance()->Initialize_v2(
      reply.Get<std::optional<LocaleManager::LocaleVersions>>(0, "lang"));
  // Set last, so that whoever sees the flag finds forceUpdate and the languages already in place.
  client->InitialVersionCheckSuccessed = true;
  return true;
}

bool ApplyAuthentication(const Reply& reply) {
  const std::string id = reply.Get<AuthResult>(0, "result").br_uid;
  // Leaves before anything is stored, so an earlier id is kept and the check does not count as
  // finished.
  if (id.empty()) return false;
  Globals().SetBRUID(id);
  LocalDataManager::SetBRUID(id);
  const auto client = NetworkManager::Instance();
  // The id and the flag come before the notification, since listeners may read both.
  client->checkAuthFinished = true;
  client->authFinishNotification();
  return true;
}

// Carries the list from ApplyRanking to RequestLevelRankingData, because a CodeCallback passes
// only a code. There is one slot, and the next ranking reply overwrites it.
struct LastRanking {
  Ranking lastResponseData;
};

bool ApplyRanking(const Reply& reply) {
  RunState<LastRanking>().lastResponseData = reply.Get<RankingResult>(0, "result").ranking;
  Globals().onRankingUpdated(reply.Get<int>(0, "gid"));
  return true;
}

}  // namespace

void ServerProxy::SendCheckVersion() {
  const auto ended = [this](NETWORK_ERROR_CODE code) {
    // Any failure while online starts another try after the pause, with no limit on their number.
    // Being offline when the request ends stops the chain, and SendCheckVersion must then be
    // called anew.
    if (code == SUCCESS || NetworkManager::IsOffLine()) return;
    AfterRealTime(this, kVersionCheckPause, &ServerProxy::SendCheckVersion);
  };
  send_check_version({this, ended});
}

void ServerProxy::send_check_version(CodeCallback onEnd) {
  const auto build = Version_QF::Instance();
  Send(Command("check_version", Identity::None)
           .Set("device", build->Device_Text())
           .Set("version", std::to_string(build->versionAndroid))
           .Set("locale", SystemLanguage()),
       ApplyVersion, std::move(onEnd));
}

// Sends either the known br_uid or the device id, and leaves the other one empty.
void ServerProxy::send_check_auth(CodeCallback onEnd) {
  const auto build = Version_QF::Instance();
  const bool isKnown = NetworkManager::HasUserId();
  Send(Command("check_auth", Identity::None)
           .Set("br_uid", isKnown ? LocalDataManager::GetBRUID() : "")
           .Set("access_token", FacebookManager::Instance()->fbAccessToken)
           .Set("device_id", isKnown ? "" : Service<Device>().UniqueIdentifier())
           .Set("locale", SystemLanguage())
           .Set("ad_id", NetworkManager::Instance()->AdvertisingID)
           .Set("device", build->Device_Text())
           .Set("version", build->versionAndroid),
       ApplyAuthentication, std::move(onEnd));
}

void ServerProxy::send_game_level_rank(int level, CodeCallback onEnd) {
  Send(Command("game_level_rank", Identity::PlainId)
           .Set("gid", level)
           .Set("access_token", FacebookManager::Instance()->fbAccessToken),
       ApplyRanking, std::move(onEnd));
}

void ServerProxy::RequestLevelRankingData(int level, Callback<bool, const Ranking&> onAnswer) {
  const auto ended = [onAnswer](NETWORK_ERROR_CODE code) {
    if (code == SUCCESS) {
      // Takes the list out and leaves the slot empty. It lives only until onAnswer returns, so a
      // listener that wants to keep it must copy it.
      return onAnswer(true, std::exchange(RunState<LastRanking>().lastResponseData, {}));
    }
    LogInfo("send_game_level_rank error : {}", static_cast<int>(code));
    onAnswer(false, {});
  };
  send_game_level_rank(level, {this, ended});
}
