/*
 * Maps a path and a form body to a reply, over a world that is opened at the first need. Route
 * picks the answer by path, and commands pass through AnswerCommands and Execute to ExecuteOne,
 * where each well-formed one gets a transaction of its own. A Refusal becomes part of an ordinary
 * reply, and damage to the database leads to a fresh start. What still escapes ends in Answer as a
 * 500. `world` is null until Open has run, so code goes through GetWorld first.
 */
#include "standins/server/stand_in_server.h"

#include <nlohmann/json.hpp>
#include <utility>

#include "engine/log.h"
#include "platform/http_client.h"
#include "standins/server/call.h"
#include "standins/server/cross_promotion.h"
#include "standins/server/languages.h"
#include "standins/server/pictures.h"
#include "standins/server/recovery.h"
#include "standins/server/social_host.h"

namespace {

constexpr int kOk = 200;
constexpr int kNoContent = 204;
constexpr int kNotFound = 404;
constexpr int kTooLarge = 413;
constexpr int kServerError = 500;

// The game sends up to four. Its whole offline queue is one.
constexpr std::size_t kMostCommands = 20;

template <class T>
T MemberOr(const Json& object, std::string_view key) {
  const Json* member = FindMember(object, key);
  return member ? FromJson<T>(*member) : T{};
}

// The offline queue names its player beside its parameters, every other command among them.
std::string PlayerIdOf(const Json& command, const Json& params) {
  return MemberOr<std::string>(FindMember(command, "br_uid") ? command : params, "br_uid");
}

}  // namespace

StandInServer::StandInServer(std::filesystem::path dataFolder, const Clock& clock)
    : dataFolder(std::move(dataFolder)), clock(clock) {}

StandInServer::~StandInServer() = default;

// The World object outlives a restart and only its database is opened again, so references to it
// stay good. isOpen is set last: if a step throws, the next GetWorld tries again.
void StandInServer::Open() {
  if (!world) {
    world = std::make_unique<World>(clock);
    world->hasPolicyPage = hasPolicyPage;
  }
  world->Open(dataFolder);
  RebuildLostPlayer(*world, dataFolder);
  isOpen = true;
}

void StandInServer::StartOver() {
  isOpen = false;
  // Closed first, so that no open connection still points at the file being set aside.
  world->database.Close();
  SetDatabaseAside(dataFolder);
  Open();
}

World& StandInServer::GetWorld() {
  try {
    if (!isOpen) Open();
  } catch (const DatabaseError& error) {
    if (!error.isDamaged) throw;
    StartOver();
  }
  // Copied on each call, because whoever serves this may set `host` after the world was made.
  world->host = host;
  return *world;
}

HttpResponse StandInServer::Answer(std::string_view path, std::string_view body) {
  try {
    return Route(path, body);
  } catch (const std::exception& error) {
    LogError("[StandInServer] {}", error.what());
    return HttpResponse::Answered(kServerError);
  }
}

HttpResponse StandInServer::Route(std::string_view path, std::string_view body) {
  if (path == "/fennelwick/api.php") return AnswerCommands(body);
  if (path == "/probe") return HttpResponse::Answered(kNoContent);
  if (path == "/json/") {
    return HttpResponse::Answered(
        kOk, DumpJson({{"status", "success"}, {"country", ""}, {"countryCode", countryCode}}));
  }
  if (auto table = LanguageTableAt(path)) return HttpResponse::Answered(kOk, std::move(*table));
  // From here on the world gets opened, even for a path that ends as a 404.
  if (auto list = FriendListAt(GetWorld(), path, body))
    return HttpResponse::Answered(kOk, std::move(*list));
  if (auto list = CrossPromotionAt(GetWorld(), path)) return HttpResponse::Answered(kOk, *list);
  if (auto png = PictureAt(GetWorld(), path)) return HttpResponse::Answered(kOk, std::move(*png));
  return HttpResponse::Answered(kNotFound);
}

HttpResponse StandInServer::AnswerCommands(std::string_view form) {
  // Stays null without a "commands" field; Execute then gets a null value and still answers with
  // one element. If the field comes twice, the last one counts.
  std::shared_ptr<Json> message;
  for (const auto& [field, text] : DecodeForm(form)) {
    if (field == "commands") message = ParseJson(text);
  }
  // Twenty commands pass; twenty-one are turned away before the first has run.
  if (message && message->is_array() && message->size() > kMostCommands) {
    return HttpResponse::Answered(kTooLarge);
  }
  return HttpResponse::Answered(kOk, DumpJson(Execute(message ? *message : Json())));
}

Json StandInServer::Execute(const Json& message) {
  Json reply = Json::array();
  if (message.is_array()) {
    for (const Json& command : message) reply.push_back(ExecuteOrRecover(command));
  } else {
    reply.push_back(ExecuteOrRecover(message));
  }
  return reply;
}

Json StandInServer::ExecuteOrRecover(const Json& command) {
  try {
    return ExecuteOne(command);
  } catch (const DatabaseError& error) {
    if (!error.isDamaged) throw;
  }
  // Outside the try, so the failed attempt's transaction is already gone when the database is
  // closed, and a second failure goes to the caller instead of looping.
  StartOver();
  return ExecuteOne(command);
}

Json StandInServer::ExecuteOne(const Json& command) {
  Json element = {{"id", MemberOr<int>(command, "id")}, {"success", false}, {"result", nullptr}};
  try {
    const Json* params = FindMember(command, "params");
    if (!params || !params->is_object()) throw Refusal("malformed command");
    // GetWorld also makes sure that `world` is set for the next line. A Refusal from Run skips
    // Commit.
    Database::Transaction transaction(GetWorld().database);
    Call call(*world, *params, PlayerIdOf(command, *params));
    call.Run(MemberOr<std::string>(command, "cmd"));
    transaction.Commit();
    element["success"] = true;
    element.erase("result");
    element.update(call.answer);
  } catch (const Refusal& refusal) {
    element["reason"] = refusal.what();
    // Indexing the null "result" turns it into an object, giving {"result": {"code": 7}} for code
    // 7; otherwise the code stands beside "reason".
    Json& holder = refusal.place == Refusal::CodeIn::Result ? element["result"] : element;
    if (refusal.code) holder["code"] = *refusal.code;
  }
  return element;
}
