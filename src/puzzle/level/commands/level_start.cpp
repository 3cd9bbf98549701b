// Telling the server that a level starts. It may answer with a newer layout, but it cannot keep the
// player waiting for long, nor from playing.
#include <fmt/format.h>

#include <utility>

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "net/command.h"
#include "net/network_manager.h"
#include "net/offline_data_manager.h"
#include "net/unanswered_play.h"
#include "puzzle/cascade/level_check.h"

namespace {

// Map and treasure levels answer in the same form and differ only in the type of the layout.
template <class Level>
struct StartReply {
  bool success = false;
  std::optional<Level> gameInfo;
  int move_handle = 0;
  RECORD_FIELDS(success, gameInfo, move_handle)
};

using GameStart_Json = StartReply<GameInfo_Json>;
using GameStartTbox_Json = StartReply<tBoxGameInfo_Json>;

void AddBoosters(Command& command, const std::vector<int>& boosters) {
  int slot = 0;
  // Numbered from 1 in slot order. An empty slot is sent as 0, so that the later ones keep their
  // numbers.
  for (const int iid : boosters) command.Set(fmt::format("special_ball_{}", ++slot), iid);
}

// Only for a start that is still waited for: a level that runs must not change under the player. A
// partial or damaged layout would leave it unplayable, so the one held is kept then.
template <class Level>
void Replace(std::vector<Level>& levels, int number, StartReply<Level> reply) {
  // The level number counts from 1, so number 1 replaces levels[0], and one beyond the list is
  // ignored.
  if (!reply.success || !reply.gameInfo || number < 1 || number > std::ssize(levels)) return;
  Level& sent = *reply.gameInfo;
  Level& held = levels[number - 1];
  // These three stay as the device has them. They are copied before the check, so that the layout
  // is judged in the form in which it would be stored.
  sent.gid = held.gid;
  sent.random_data = held.random_data;
  sent.tile_collect = held.tile_collect;
  if (sent.moves > 0 && !FindLevelFault(sent, {})) held = std::move(sent);
}

}  // namespace

void NetworkManager::SendGameStart(int gid, const std::vector<int>& boosters, Action onStart) {
  Command command("game_start");
  AddBoosters(command.Set("gid", gid), boosters);
  command.Set("crystal", Globals().isChallenge ? 1 : 0);

  const auto readLevel = [this](const Reply& reply) {
    const Json* element = reply.ElementWith("gameInfo");
    if (!element) return;
    const auto start = FromJson<GameStart_Json>(*element);
    // The callback is emptied when the level starts, so one that is still set means that the
    // player is waiting and the layout may change.
    if (gameStartCallback) Replace(levelInfoList(), Globals().NowPlayLevel, start);
    // Taken from a late answer too, unlike the layout.
    Globals().gameLevelMoveHandle = start.move_handle;
  };
  // Set before the call, because StartLevel keeps a reference to this member and runs whatever it
  // holds.
  gameStartCallback = std::move(onStart);
  StartLevel(command, EnumOfflineDataType::game_start, gameStartCallback, {this, readLevel});
}

void NetworkManager::SendGameStarttBox(int gid, const std::vector<int>& boosters, Action onStart) {
  Command command("game_start_tbox");
  AddBoosters(command.Set("gid", gid).Set("tboxID", tboxID()), boosters);

  const auto readLevel = [this](const Reply& reply) {
    const Json* element = reply.ElementWith("gameInfo");
    // As on the map, an emptied callback means that the level is already running.
    if (element && tBoxgameStartCallback) {
      Replace(tBoxlevelInfoList(), Globals().NowPlayTreasureLevel,
              FromJson<GameStartTbox_Json>(*element));
    }
  };
  tBoxgameStartCallback = std::move(onStart);
  StartLevel(command, EnumOfflineDataType::game_start_tbox, tBoxgameStartCallback,
             {this, readLevel});
}

void NetworkManager::StartLevel(const Command& command, EnumOfflineDataType kind, Action& waiting,
                                ReplyCallback readLevel) {
  // Empties the member before running the action, so that the action may set up another start
  // without having it wiped afterwards.
  const auto start = [&waiting] { std::exchange(waiting, {})(); };
  // Keeps the handle of the previous level from being used if this start brings none.
  Globals().gameLevelMoveHandle = 0;
  // Without a connection the start is stored for later and the level begins at once, with the
  // layout on the device.
  if (!CanSendPlay()) {
    OfflineDataManager::Instance()->AddOfflineData(kind, command.Params());
    return start();
  }

  // A start spends its boosters.
  const auto play = UnansweredPlay::Instance();
  // Settled by both callbacks below, whichever of them runs.
  const int ticket = play->AwaitAnswer();
  const auto answered = [=, this](const Reply& reply) {
    play->Settle(ticket, reply.Succeeded());
    downloadGameInitCompleted = true;
    // The layout has to be read before the start, which empties the callback that readLevel checks
    // and lets the level run.
    readLevel(reply);
    start();
  };
  // A failed request still starts the level, so the server cannot keep the player out.
  const auto failed = [=, this](int code) {
    play->Settle(ticket, false);
    OnFailed(code);
    start();
  };
  // No retries and timeouts of its own, as the player is waiting during this request.
  SendText(command.Text(),
           {.retries = 0,
            .connectTimeout = GameConstant::NETWORK_GAME_START_CONNECTION_TIMEOUT,
            .totalTimeout = GameConstant::NETWORK_GAME_START_TIMEOUT,
            .mayBeEmpty = true},
           {this, answered}, {this, failed}, "8888_GAME_START");
}
