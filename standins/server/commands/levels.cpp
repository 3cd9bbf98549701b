// Playing the levels of the map, as it happens or reported afterwards.
#include <algorithm>

#include "engine/log.h"
#include "standins/server/call.h"
#include "standins/server/computer_players.h"
#include "standins/server/friends.h"

namespace {

constexpr int kGold = 3;
constexpr int kCrystal = 4;

// The best of each level; level n is element n - 1.
struct Bests {
  std::vector<int> grades;
  std::vector<int> scores;
  RECORD_FIELDS(grades, scores)

  void MakeRoomFor(int level) {
    const auto count = std::max(grades.size(), static_cast<std::size_t>(level));
    grades.resize(count);
    scores.resize(count);
  }
};

struct LastResult {
  std::string params;
  std::string answer;
  RECORD_FIELDS(params, answer)
};

const GameInfo_Json& NamedLevel(Call& call) {
  const GameInfo_Json* level = call.world.FindLevel(call.Param<int>("gid"));
  if (!level) throw Refusal("no such level");
  return *level;
}

// The item has had its effect by now, so an empty stock is no reason to refuse.
void UseOne(UserInfo_Jons& player, int iid) {
  if (player.ItemCount(iid) > 0) player.AddItem(iid, -1);
}

// No `gameInfo` goes back: the game has the very same levels.
void StartLevel(Call& call) {
  UserInfo_Jons& player = call.Player();
  ++player.total_play;
  for (const char* slot : {"special_ball_1", "special_ball_2", "special_ball_3"}) {
    UseOne(player, call.Param<int>(slot, 0));
  }
}

void UseItem(Call& call) { UseOne(call.Player(), call.Param<int>("iid")); }

int GradeOfWin(const GameInfo_Json& level, int score, bool isChallenge) {
  if (isChallenge) return kCrystal;
  if (score >= level.star_point_3) return kGold;
  return score >= level.star_point_2 ? 2 : 1;
}

// Only ever raises, so a result that comes twice, or after a later one, does no harm.
void RecordWin(Call& call, const EndedLevel& win, int score, Bests& bests) {
  UserInfo_Jons& player = call.Player();
  player.game_level = std::max(player.game_level, win.level + 1);
  if (win.grade > win.previousGrade) {
    bests.grades[win.level - 1] = win.grade;
    player.star_point += std::min(win.grade, kGold) - std::min(win.previousGrade, kGold);
    player.gold_star_point += win.grade == kGold;
    player.crystal_star_point += win.grade == kCrystal;
  }
  bests.scores[win.level - 1] = std::max(bests.scores[win.level - 1], score);
  call.Save("bests", bests);
}

// A result comes again because its answer was lost, so the latest one gets that answer again.
void TellFeaturesOnce(Call& call, const EndedLevel& ended) {
  if (call.IsRepeatedResult()) {
    const auto last = call.Load<LastResult>("last result");
    const auto answer = ParseJson(last.answer);
    if (answer && last.params == DumpJson(call.params)) call.answer = *answer;
    return;
  }
  for (const auto hear : call.world.commands.onLevelEnd) hear(call, ended);
  call.Save("last result", LastResult{DumpJson(call.params), DumpJson(call.answer)});
}

void EndLevel(Call& call) {
  const GameInfo_Json& level = NamedLevel(call);
  const int score = call.Param<int>("score");
  auto bests = call.Load<Bests>("bests");
  bests.MakeRoomFor(level.gid);
  EndedLevel ended{.level = level.gid, .previousGrade = bests.grades[level.gid - 1]};
  if (call.Param<std::string>("result") == "success") {
    ended.grade = GradeOfWin(level, score, call.Param<int>("crystal", 0) == 1);
    RecordWin(call, ended, score, bests);
  }
  call.answer["check_update"] = "0";
  TellFeaturesOnce(call, ended);
}

// The lists come in the order in which they are to be applied.
void SyncOfflinePlay(Call& call) {
  if (!call.world.LoadPlayer(call.playerId)) throw Refusal("unknown player");
  for (const char* kind :
       {"game_start", "game_end", "game_start_tbox", "game_end_tbox", "item_use"}) {
    const Json* entries = FindMember(call.params, kind);
    if (!entries || !entries->is_array()) continue;
    for (const Json& params : *entries) {
      try {
        Call(call.world, params, call.playerId).Run(kind);
      } catch (const Refusal& refusal) {
        // Refusing the whole list for one bad entry would keep it on the device for ever.
        LogInfo("[StandInServer] Dropped a queued {}: {}", kind, refusal.what());
      }
    }
  }
}

void GetCollectData(Call& call) { call.answer["result"] = NamedLevel(call).collect_data; }

// Its grade is 0 while the player has not cleared the level.
GameRank_Json BestOf(World& world, const std::string& id, int level) {
  GameRank_Json row{.br_uid = id};
  if (const ComputerPlayer* computer = FindComputerPlayer(world, id)) {
    if (!computer->HasCleared(world, level)) return row;
    row.fb_uid = computer->socialId;
    row.nBestScore = computer->ScoreOn(world, level);
    row.star_point = computer->GradeOn(level);
  } else if (const auto player = world.LoadPlayer(id)) {
    auto bests = world.Load<Bests>(id, "bests");
    bests.MakeRoomFor(level);
    row.fb_uid = player->fb_uid;
    row.nBestScore = bests.scores[level - 1];
    row.star_point = bests.grades[level - 1];
  }
  row.best_score = std::to_string(row.nBestScore);
  return row;
}

void GetLevelRanking(Call& call) {
  const int level = NamedLevel(call).gid;
  std::vector<std::string> ids = IntroducedFriends(call.world, call.playerId);
  ids.push_back(call.playerId);
  std::vector<GameRank_Json> ranking;
  for (const std::string& id : ids) {
    GameRank_Json row = BestOf(call.world, id, level);
    if (row.star_point > 0) ranking.push_back(std::move(row));
  }
  std::ranges::sort(ranking, std::greater(), &GameRank_Json::nBestScore);
  int rank = 0;
  for (GameRank_Json& row : ranking) row.rank = ++rank;
  call.answer["result"]["ranking"] = ToJson(ranking);
  call.answer["gid"] = level;
}

void AddGrades(Call& call, UserGameDataContainer& data) {
  data.starPointList = call.Load<Bests>("bests").grades;
}

// The copy may have been made between a clear and the map's move to the next level.
void RebuildGrades(Call& call, const UserGameDataToSave& copy) {
  Bests bests;
  for (const int grade : copy.starPointList) {
    bests.grades.push_back(std::clamp(grade, 0, kCrystal));
    const int next = static_cast<int>(bests.grades.size()) + 1;
    if (grade > 0) call.Player().game_level = std::max(call.Player().game_level, next);
  }
  call.Save("bests", bests);
}

}  // namespace

void AddLevelCommands(CommandTable& table) {
  table.handlers.insert({
      {"game_start", StartLevel},
      {"game_start_tbox", StartLevel},
      {"game_end", EndLevel},
      {"item_use", UseItem},
      {"game_offline_sync", SyncOfflinePlay},
      {"get_game_collect_data", GetCollectData},
      {"game_level_rank", GetLevelRanking},
  });
  table.onGameInit.push_back(AddGrades);
  table.onRebuild.push_back(RebuildGrades);
}
