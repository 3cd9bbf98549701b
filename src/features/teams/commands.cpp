// The team commands. Unlike all others they are marked `sandbox`, name the player by id alone, and
// are judged by a numeric code.
#include <algorithm>

#include "core/time_manager.h"
#include "features/teams/team_data_storage.h"
#include "features/teams/ui_team_alert_message_controller.h"
#include "net/command.h"
#include "net/network_manager.h"
#include "ui/locale_manager.h"
#include "ui/popup_define.h"

namespace {

using Code = TEAM_SERVER_EXCEPTION_CODE;
using TeamFailure = NetworkManager::TeamFailure;
using TeamStaticVariables::LIFE_REQUEST_REMAIN_TIME;

// Each field of `fields` becomes a parameter of its own. The result can be extended with Set or
// chained with Then before it is sent.
Command TeamCommand(std::string_view name, const Json& fields = Json::object()) {
  Command command(name, Identity::IdWhenKnown);
  for (const auto& [key, value] : fields.items()) command.Set(key, value);
  return command.Sandboxed();
}

void ReportNoAnswer() {
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_CONNECTION);
  // The notice waits for the open dialog to close, and the player should not.
  if (POPUP_DEFINE::IsDisplayed()) ShowTeamToast("Popup_Title_NoConnection");
}

// Whatever its code, an answer goes to `onReply`.
void RequestForTeam(const Command& command, NetworkManager::ReplyCallback onReply,
                    const Action& onUnanswered) {
  // Nothing is sent while offline, but the caller still hears of it through `onUnanswered`, just
  // as after a failed request.
  if (NetworkManager::IsOffLine()) {
    ReportNoAnswer();
    return onUnanswered();
  }
  NetworkManager* network = NetworkManager::Instance().Get();
  const auto failed = [=](int code) {
    LogInfo("Team Network Error : {}", code);
    ReportNoAnswer();
    // An unreadable answer is shown to the player like any other failure, but is neither logged to
    // the server nor raised as an alert.
    if (code != kFailureUnreadable) {
      network->SendErrorLogToJandi(std::to_string(code), nullptr);
      network->AlertErrorExceptionCode("통신에러" + std::to_string(code));
    }
    onUnanswered();
  };
  network->SendAndWait(command, std::move(onReply), {network, failed});
}

// `read` takes the answer of a success into the store, before the caller hears of it.
void RequestForTeam(const Command& command, void (*read)(const Reply&), const Action& onSuccess,
                    const TeamFailure& onFail, const Action& onUnanswered = {}) {
  // An answer ends in exactly one of `onSuccess` and `onFail`. `onUnanswered` is for requests that
  // got none, and a caller that leaves it out is told nothing in that case.
  const auto judge = [=](const Reply& reply) {
    if (reply.Get<Code>(0, "code") == Code::SUCCESS) {
      // Null for commands whose success brings nothing to store.
      if (read) read(reply);
      return onSuccess();
    }
    const Json* code = reply.Find(0, "code");
    // The code is passed on as JSON text, so one sent as a string keeps its quotes. It is empty
    // when the answer has no code.
    const std::string text = code ? DumpJson(*code) : "";
    LogInfo("server Exception: {}", text);
    onFail(text);
  };
  RequestForTeam(command, {WholeRun(), judge}, onUnanswered);
}

const Json& MemberOrNull(const Json& object, std::string_view key) {
  // Static because a reference to it is returned. Lookups can be nested without checks, since a
  // missing member reads as null at every level.
  static const Json kNothing;
  const Json* member = FindMember(object, key);
  return member ? *member : kNothing;
}

TeamDetailInfo ReadTeam(const Json& info, const Json& members, const TeamMemberInfo& blank = {}) {
  TeamDetailInfo team{.team_info = FromJson<TeamInfo>(info)};
  // A computer team's description comes as a key, so that everybody reads it in their own language.
  const auto textKey = FromJson<std::string>(MemberOrNull(info, "text_key"));
  if (textKey.starts_with("Team_About_")) team.team_info.team_describe = Tr(textKey);
  // Runs to the first index without an element. An entry that cannot be read is left out and does
  // not end the loop.
  for (std::size_t i = 0; const Json* entry = FindElement(members, i); ++i) {
    // Each member starts as a copy of `blank`; ResMyInfo uses this to give a starting level of
    // "1".
    TeamMemberInfo member = blank;
    if (ReadJson(*entry, member)) team.member_info.push_back(std::move(member));
  }
  team.SortTeamMemberByLevel();
  team.SumTeamScoreNHelp();
  return team;
}

void StartCoolDown(int seconds) {
  // The counter drives the ticking display, and the stored copy is what RequestTeamChatAskLife
  // hands to its caller, so both have to be set.
  TimeManager::Add(LIFE_REQUEST_REMAIN_TIME, seconds);
  Teams().myTeamInfo.life_request_remain_time = seconds;
}

void ResMyInfo(const Json& data) {
  TeamDetailInfo team = ReadTeam(MemberOrNull(data, "teamInfo"), MemberOrNull(data, "teamMembers"),
                                 {.game_level = "1"});
  TeamDetailInfo& mine = Teams().myTeamInfo;
  // Only these two parts are replaced, so the stored cool-down survives an answer that does not
  // mention one.
  mine.team_info = std::move(team.team_info);
  mine.member_info = std::move(team.member_info);
  if (const auto& player = NetworkManager::userInfo()) {
    const auto me = std::ranges::find(mine.member_info, player->br_uid, &TeamMemberInfo::br_uid);
    // A player who is not in the list keeps the earlier member record.
    if (me != mine.member_info.end()) Teams().myMemberInfo = *me;
  }
  const int coolDown = FromJson<int>(MemberOrNull(data, LIFE_REQUEST_REMAIN_TIME));
  // Zero or a missing value does not stop a cool-down that is already running.
  if (coolDown > 0) StartCoolDown(coolDown);
  // Comes last, so that listeners find team, member and cool-down all up to date.
  TeamDataStorage::DispatchMyInfoChange();
}

std::vector<TeamDetailInfo> ReadTeamList(const Reply& reply) {
  std::vector<TeamDetailInfo> teams;
  // The number of teams read so far is also the next index: after two teams, element 2 is asked
  // for. Each pass therefore has to add a team or leave the loop; skipping an entry would read the
  // same one for ever.
  while (const Json* entry = FindElement(MemberOrNull(reply[0], "team_list"), teams.size())) {
    const Json* team = FindMember(*entry, "team");
    // An entry without a team is taken as an empty search result. Teams read before it are kept.
    if (!team) {
      ShowTeamToast("Popup_Description_Team_Noteam_Search_Noresult");
      break;
    }
    teams.push_back(ReadTeam(MemberOrNull(*team, "info"), MemberOrNull(*team, "members")));
  }
  return teams;
}

void ResponseSearchTeam(const Reply& reply) { Teams().SearchingResults = ReadTeamList(reply); }
void ResRecommendTeams(const Reply& reply) { Teams().RecommendTeams = ReadTeamList(reply); }
void ResponseTeamLeave(const Reply&) { Teams().myTeamInfo = {}; }

void ResTeamInfoDetail(const Reply& reply) {
  const Json& data = MemberOrNull(reply[0], "data");
  Teams().showingTeamInfo =
      ReadTeam(MemberOrNull(data, "teamInfo"), MemberOrNull(data, "teamMembers"));
}

void ResCreateTeam(const Reply& reply) {
  Teams().myTeamInfo.team_info.team_id = reply.Get<std::string>(0, "team_id");
  // Result 1 belongs to the "user_info" command that RequestCreateTeam chains behind the creation.
  NetworkManager::Instance()->UserInfoHandler(reply.Result(1));
}

void ResTeamChatAskLife(const Reply& reply) {
  StartCoolDown(reply.Get<int>(0, LIFE_REQUEST_REMAIN_TIME));
}

void ResponseTeamRanking(const Reply& reply) {
  if (!reply.Succeeded()) return;
  // Starts from an empty ranking, so nothing of an earlier one remains.
  TeamRankingData& ranking = Teams().teamRankingData.emplace();
  ranking.rank_my = reply.Get<int>(0, "rank_my");
  // The second result is there only when RequestTeamRanking has chained a request for the player's
  // own team. It is read before ParseRank, which needs that team.
  if (reply.Succeeded(1)) ResMyInfo(MemberOrNull(reply[1], "result"));
  ranking.ParseRank(MemberOrNull(reply[0], "rank_top_100"), Teams().myTeamInfo.team_info);
}

}  // namespace

bool NetworkManager::CheckBanFromTeam(const Reply& reply) {
  const std::string code = std::to_string(static_cast<int>(Code::NOT_JOIN_TEAM));
  // An answer without a code reads as null here and so does not count as a ban.
  if (MemberOrNull(reply[0], "code") != code) return false;
  ShowTeamToast("Popup_Description_Team_Kickedout_message");
  // Only the id is cleared; the other details of the team stay in the store.
  Teams().myTeamInfo.team_info.team_id.clear();
  LogInfo("server Exception {}", code);
  return true;
}

void NetworkManager::RequestMyTeamInfo(Action onSuccess, TeamFailure onFail, Action onUnanswered) {
  const auto refused = [onFail](std::string code) {
    // A refusal empties the stored team before the caller hears of it. When no answer comes the
    // store is left as it was, since that says nothing about membership.
    Teams().ClearMyTeamInfo();
    onFail(std::move(code));
  };
  RequestForTeam(
      TeamCommand("get_team_info"),
      [](const Reply& reply) { ResMyInfo(MemberOrNull(reply[0], "data")); }, onSuccess,
      {this, refused}, onUnanswered);
}

void NetworkManager::RequestSearchTeam(const std::string& name, Action onSuccess, Action onFail) {
  // The caller learns that the search was refused, but not the code. Without an answer neither
  // callback runs.
  RequestForTeam(TeamCommand("get_team_search").Set("team_name", name), ResponseSearchTeam,
                 onSuccess, {this, onFail});
}

void NetworkManager::ReqRecommendTeams(Action onSuccess, Action onFail) {
  RequestForTeam(TeamCommand("get_team_recommend"), ResRecommendTeams, onSuccess, {this, onFail});
}

void NetworkManager::RequestTeamInfoDetail(int teamId, Action onSuccess, TeamFailure onFail,
                                           Action onUnanswered) {
  RequestForTeam(TeamCommand("get_team_info_detail").Set("team_id", teamId), ResTeamInfoDetail,
                 onSuccess, onFail, onUnanswered);
}

void NetworkManager::RequestCreateTeam(const Json& fields, Action onSuccess, TeamFailure onFail,
                                       Action onUnanswered) {
  // The player's data is asked for in the same request, because ResCreateTeam passes it on to
  // UserInfoHandler.
  RequestForTeam(TeamCommand("set_team_create", fields).Then("user_info", Identity::IdWhenKnown),
                 ResCreateTeam, onSuccess, onFail, onUnanswered);
}

void NetworkManager::RequestTeamEdit(const Json& fields, Action onSuccess, TeamFailure onFail,
                                     Action onUnanswered) {
  // Success leaves the stored team as it was; the new details come with the next team info.
  RequestForTeam(TeamCommand("set_team_edit", fields), nullptr, onSuccess, onFail, onUnanswered);
}

void NetworkManager::RequestTeamJoin(const std::string& teamId, Action onSuccess,
                                     TeamFailure onFail) {
  // Joining does not fill the store either, so the caller has to fetch the team afterwards.
  RequestForTeam(TeamCommand("set_team_join").Set("team_id", teamId), nullptr, onSuccess, onFail);
}

void NetworkManager::RequestTeamLeave(Action onSuccess, TeamFailure onFail) {
  RequestForTeam(TeamCommand("set_team_leave"), ResponseTeamLeave, onSuccess, onFail);
}

void NetworkManager::RequestTeamBanish(const std::string& memberId, Action onSuccess,
                                       TeamFailure onFail, Action onUnanswered) {
  RequestForTeam(TeamCommand("set_team_ban").Set("target_br_uid", memberId), nullptr, onSuccess,
                 onFail, onUnanswered);
}

void NetworkManager::RequestTeamChatHelpLife(const std::string& chatId, Action onSuccess,
                                             TeamFailure onFail, Action onUnanswered) {
  RequestForTeam(TeamCommand("set_team_life_help").Set("chat_id", chatId), nullptr, onSuccess,
                 onFail, onUnanswered);
}

void NetworkManager::RequestTeamChatAskLife(Callback<int> onSuccess, TeamFailure onFail) {
  // ResTeamChatAskLife stores the cool-down before the callback runs, so the value read here is
  // the new one. No callback is given for a missing answer, and the chat page relies on that to
  // keep its request open for another try.
  RequestForTeam(TeamCommand("set_team_life_request"), ResTeamChatAskLife,
                 {this, [onSuccess] { onSuccess(Teams().myTeamInfo.life_request_remain_time); }},
                 onFail);
}

void NetworkManager::RequestTeamRanking(Action onSuccess) {
  Command command = TeamCommand("get_world_rank").Set("rank_key", "team_rank_level").AsList();
  // The player's own team is fetched along with the ranking only when the store has none.
  if (Teams().noMyTeamData()) command.Then("get_team_myinfo", Identity::IdWhenKnown).Sandboxed();
  // Goes past the check of the code, so `onSuccess` runs after any answer, even a refused one.
  // ResponseTeamRanking then leaves the earlier ranking in place.
  const auto read = [onSuccess](const Reply& reply) {
    ResponseTeamRanking(reply);
    onSuccess();
  };
  RequestForTeam(command, {this, read}, {});
}
