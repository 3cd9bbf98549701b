// What the stand-in server is asked.
#include <nlohmann/json.hpp>

#include "engine/clock.h"
#include "engine/log.h"
#include "fuzz/fuzz_target.h"
#include "platform/http_client.h"
#include "standins/server/stand_in_server.h"
#include "standins/server/world.h"
#include "support/temporary_folder.h"

namespace {

// Commands that get somewhere only after others, each with the parameters that matter.
constexpr const char* kVisits[] = {
    R"([["league_check"], ["league_join"], ["game_end", {"gid": 50, "result": "success"}],
        ["league_rank"], ["league_check_reward"],
        ["get_world_rank", {"rank_key": "magic_world_rank_game_level"}]])",
    R"([["get_team_recommend"], ["get_team_search", {"team_name": "Club"}], ["set_team_join"],
        ["set_team_life_request"], ["set_team_life_help"], ["get_team_info"], ["get_team_rank"],
        ["get_world_rank", {"rank_key": "team_rank_level"}], ["set_team_leave"]])",
    R"([["set_team_create", {"team_name": "Foxes", "team_describe": "Hello", "team_emblem": "3"}],
        ["set_team_edit", {"team_name": "Foxes", "team_describe": "Welcome", "team_emblem": "4"}],
        ["set_team_ban"], ["get_team_myinfo"], ["set_team_leave"]])",
    R"([["quest_process"], ["quest_cancel", {"qid": "q2"}],
        ["game_end", {"gid": 50, "result": "success", "quest": [{"qid": "q1", "value": 9999}]}],
        ["quest_claim", {"qid": "q1", "ad_watch": 1}], ["quest_extra_claim"], ["quest_view_ad"]])",
    R"([["get_dulcie_happiness"], ["set_dulcie_happiness_start"],
        ["game_end", {"gid": 50, "result": "success"}], ["game_end", {"gid": 51, "result": "success"}],
        ["set_dulcie_happiness_reward"]])",
    R"([["set_gacha", {"flag": 0}], ["set_gacha", {"flag": 1}], ["set_gacha", {"flag": 2}],
        ["get_gacha_info"]])",
    R"([["get_tbox_info"], ["game_start_tbox"], ["game_end_tbox", {"result": "success"}]])",
    R"([["game_init_v2"], ["message_get"], ["message_receipt"], ["get_piggy_info"],
        ["get_coin_sale"], ["get_dormant_info"], ["set_claim_dormant"]])",
};

// Every input meets the same server, with one player on it, who is old enough for everything.
class ServerRequests final : public FuzzTarget {
  static constexpr const char* kCommandPath = "/fennelwick/api.php";
  static constexpr const char* kPlayer = "7";

  std::vector<std::string> Seeds() override {
    // Probing for parameters runs the commands for real, so it needs the player to exist.
    Reset();
    std::vector<std::string> seeds = {"/json/", "/language/dev/en.txt",
                                      "commands=%5B%7B%7D%5D&a+b"};
    for (const auto& [name, handler] : server.GetWorld().commands.handlers) {
      seeds.push_back(DumpJson(Json::array({WithItsParameters(name)})));
    }
    // The offline queue is one command that carries lists of other commands' parameters, here one
    // entry for each kind.
    Json queue = WithItsParameters("game_offline_sync");
    for (const char* kind : {"game_start", "game_end", "item_use"}) {
      queue["params"][kind].push_back(WithItsParameters(kind)["params"]);
    }
    // Probing can fill in nothing but the number 1, so a result that counts as a win has to be set
    // by hand.
    queue["params"]["game_end"][0]["result"] = "success";
    seeds.push_back(DumpJson(queue));
    for (const char* visit : kVisits) {
      Json commands = Json::array();
      for (const Json& step : Json::parse(visit)) {
        Json& command = commands.emplace_back(WithItsParameters(step[0]));
        // The visit's own values go over the probed ones, so a "gid" of 50 replaces a 1.
        if (step.size() > 1) command["params"].update(step[1]);
      }
      seeds.push_back(DumpJson(commands));
    }
    return seeds;
  }

  // The server names the parameter that it misses, so a new command needs no seed written for it.
  Json WithItsParameters(const std::string& name) {
    constexpr std::string_view kMissing = "bad ";
    Json command = {{"cmd", name}, {"id", 1}, {"params", {{"br_uid", kPlayer}}}};
    // Sends the command again and again, adding what the server misses. A reason of "bad qid", for
    // example, adds "qid": 1 and asks once more. Any other reason, or none, ends the search.
    while (true) {
      const std::string reason = server.Execute(command)[0].value("reason", "");
      if (!reason.starts_with(kMissing)) return command;
      // The parameter is there already, so the server objects to its value and not to its absence.
      // Another round would get the same answer for ever.
      if (!command["params"].emplace(reason.substr(kMissing.size()), 1).second) return command;
    }
  }

  // Empties both tables and saves the same player anew, so that a failure depends on its input
  // alone and not on the inputs before it. The player is a copy, which leaves the catalogue's own
  // user info as it was.
  void Reset() {
    World& world = server.GetWorld();
    world.database.Run("DELETE FROM records");
    world.database.Run("DELETE FROM shared");
    UserInfo_Jons player = world.Catalogue().userInfo;
    player.br_uid = kPlayer;
    player.coin = 1000;
    player.game_level = 50;
    world.SavePlayer(player);
  }

  void Feed(std::string_view input) override {
    // Captures from before the reset, so errors logged by the reset or by the first request are
    // reported too, with the first form below.
    LogCapture log;
    Reset();
    // The input serves three times: here as the path, then as a whole form, and last as the value
    // of "commands" in a well-formed form. The last lets a plain JSON seed reach the commands
    // without being encoded itself. The answer to a path is not looked at, but errors that it logs
    // are.
    server.Answer(input, "");
    for (const std::string& form :
         {std::string(input), EncodeForm({{"commands", std::string(input)}})}) {
      const HttpResponse response = server.Answer(kCommandPath, form);
      for (const std::string& error : log.TakeErrors()) Require(false, error);
      // Even nonsense has to be answered with success and a list; a refusal belongs inside the
      // list.
      Require(response.IsSuccess() && response.body.starts_with('['), "the answer is a list");
    }
    // The check is skipped if no player can be loaded after the commands.
    if (const auto player = server.GetWorld().LoadPlayer(kPlayer)) {
      Require(player->coin >= 0, "coins never go below 0");
    }
  }

  TemporaryFolder folder;
  DrivenClock clock;
  // Built from the folder and the clock, so it has to be declared after them; it is also destroyed
  // before them.
  StandInServer server{folder.Path(), clock};
};

}  // namespace

std::unique_ptr<FuzzTarget> MakeServerRequests() { return std::make_unique<ServerRequests>(); }
