/*
 * Boots the game on a folder that EarnReward has prepared and taps its way to one reward, until
 * the fate kills the process or nothing is left to do. Live looks at the screen every quarter of a
 * second and lets Act choose one action. EndFrame meanwhile runs after each frame, notes the time
 * in the diary, counts taps and paying commands, and calls Doom when the fate's frame comes. A run
 * that survives writes down what the player holds and, if it was online throughout, compares that
 * with the server.
 */
#include "claimant.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <stdexcept>

#include "core/game_global_data.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/run.h"
#include "features/store/lives/life_manager.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "rewards.h"
#include "standins/server/stand_in_http_client.h"
#include "support/move_chooser.h"
#include "support/play.h"
#include "support/sign_in.h"
#include "support/wayfinder.h"
#include "ui/popup_define.h"

namespace {

constexpr double kLookSeconds = 0.25;
constexpr int kLooksBeforeBackingOut = 6;
// Twelve looks of a quarter second make three quiet seconds in a row before the run counts as
// done.
constexpr int kLooksUntilAllIsQuiet = 12;
constexpr double kLongestLifeSeconds = 200;
// Without a network, or with a server that has fallen silent, there may be no end to reach.
constexpr double kLongestVainTry = 25;

StandInHttpClient& Wire() { return Service<StandInHttpClient>(); }

// Coins, medals and items come from the given player, lives and minutes from this device's
// LifeManager. A buff that is not active counts as zero, because its flag is multiplied in.
Holdings HoldingsOf(const UserInfo_Jons& player) {
  const LifeManager& lives = *LifeManager::Instance();
  Holdings holdings{.coins = player.coin, .medals = player.league_honor_point, .lives = lives.life};
  for (int iid = 0; iid < Holdings::kItemKinds; ++iid) holdings.items[iid] = player.ItemCount(iid);
  holdings.minutes = {
      lives.isFreeLife * lives.freeFeedTime,     lives.isMedalBuff * lives.medalBuffTime,
      lives.isTurtleBuff * lives.TurtleBuffTime, lives.isRocketBuff * lives.RocketBuffTime,
      lives.isUFOBuff * lives.UFOBuffTime,       lives.isOneMoveBuff * lives.OneMoveBuffTime};
  // One that is extended begins anew with what was left of it, and all come in fives.
  for (int& time : holdings.minutes) time = (time + 299) / 300 * 5;
  return holdings;
}

// The first match wins each, and no life is the worse for a kill in the middle of one.
void EaseHunt() {
  const GameInfo_Json small = Board("R R B R / G Y R G / B G Y B / goals red 3").record;
  for (tBoxGameInfo_Json& level : NetworkManager::tBoxlevelInfoList()) {
    // Kept aside because the next line overwrites the whole record, number included.
    const int number = level.gid;
    level = {small, "", 10, 1, small.is_drop};
    level.gid = number;
  }
  LifeManager::Instance()->AddLifeMax();
}

// Leaving now would cost the life that the level has taken, and rightly so.
bool IsLifeAtStake() { return Globals().isTreasureMap && !LifeManager::Instance()->IsLifeFull(); }

class Claimant {
 public:
  Claimant(const std::filesystem::path& folder, const Reward& reward, const Fate& fate,
           Diary& diary)
      : reward(reward), fate(fate), diary(diary), game({.seed = fate.seed, .dataFolder = folder}) {
    // Carries on from the last time noted by the run before, so the clock does not go backwards
    // after a kill.
    game.clock.unixStart = diary.time;
    game.device->isOnline = fate.network != Network::Offline;
    Wire().isRecording = true;
    Engine::Current().OnFrameEnd.Add(WholeRun(), [this] { EndFrame(); });
  }

  void Live() {
    game.Boot().UntilScene("Lobby");
    if (fate.network == Network::FallsSilent)
      Wire().SetFault(ServerFault::LostReply, reward.command);
    const bool isInVain = fate.network != Network::Online;
    // Any action or wait sets the count back to zero. The game runs between two looks, in the
    // loop's last clause.
    for (int quietLooks = 0; quietLooks < kLooksUntilAllIsQuiet; game.Run(kLookSeconds)) {
      quietLooks = Act() ? 0 : quietLooks + 1;
      for (const std::string& error : log.TakeErrors()) throw std::runtime_error(error);
      if (isInVain && game.clock.Seconds() > kLongestVainTry && !IsLifeAtStake()) break;
      if (game.clock.Seconds() > kLongestLifeSeconds) GiveUp();
    }
    diary.holdings = HoldingsOf(*NetworkManager::userInfo());
    // Runs without a dependable network still leave their holdings in the diary, but are not held
    // to the server's account.
    if (const Holdings stored = HoldingsOf(PlayerOnServer());
        !isInVain && stored != diary.holdings) {
      throw std::runtime_error(fmt::format("the device has\n  {}\nand the server\n  {}",
                                           diary.holdings.Text(), stored.Text()));
    }
  }

 private:
  void EndFrame() {
    // Written every frame, since SIGKILL leaves no chance to do it later.
    diary.time = UnixSeconds() + 1;
    // Taking the list away empties it, so a request is counted in one frame and not again in the
    // next.
    for (const HttpRequest& request : std::exchange(Wire().recorded, {})) {
      stepsToGo -= request.body.find(reward.command) != std::string::npos;
    }
    // Counting starts either when the steps are used up or at the first frame in the lobby. In the
    // second case a count above zero keeps it going after the player leaves the lobby.
    const bool hasBegun =
        fate.countsFromGain ? stepsToGo <= 0 : CurrentScene().name == "Lobby" || frames > 0;
    if (hasBegun && ++frames == fate.frame) Doom(fate, game.DataFolder());
  }

  // The first path that can be tapped wins, so the order of a list is its order of preference.
  // Each tap brings the fate one step closer.
  bool TapOneOf(const std::vector<const char*>& paths) {
    const auto path = std::ranges::find_if(paths, [this](auto one) { return game.CanTap(one); });
    if (path == paths.end()) return false;
    --stepsToGo;
    game.Tap(*path);
    return true;
  }

  // Answers whether there is anything left to do or to wait for.
  bool Act() {
    const bool isInLobby = CurrentScene().name == "Lobby";
    if (isInLobby && Globals().isTreasureMap) EaseHunt();
    const std::string ball =
        fmt::format("TreasureLevel{}", NetworkManager::userInfo()->game_level_tbox);
    // The reward's own buttons come first, so an open claim is finished before an entrance is
    // tapped again.
    if (TapOneOf(reward.buttons) ||
        (reward.isDue() && (TapOneOf(reward.entrances) || TapOneOf({ball.c_str()})))) {
      looksAtDialog = 0;
    } else if (game.IsShown("AdCard")) {
      return true;
    } else if (POPUP_DEFINE::IsDisplayed()) {
      // Dialogs get six looks, or a second and a half, to offer a known button before they are
      // dismissed.
      if (++looksAtDialog % kLooksBeforeBackingOut == 0) Dismiss(game);
    } else if (!isInLobby && IsAwaitingMove()) {
      const Move move = RankMoves().at(0);
      game.Drag(ScreenPositionOf(move.from), ScreenPositionOf(move.to), 1);
    } else {
      // In the lobby the answer is no only when nothing is due, the lobby is not busy and no
      // request is under way.
      return !isInLobby || reward.isDue() || Lobby::IsBusy() || !Wire().IsIdle();
    }
    return true;
  }

  [[noreturn]] void GiveUp() {
    game.SavePicture(std::filesystem::temp_directory_path() / "crashtest.png", 0.5f);
    throw std::runtime_error(fmt::format("it got nowhere in scene {}, dialog {}",
                                         CurrentScene().name, POPUP_DEFINE::POPUP_STATE()));
  }

  const Reward& reward;
  const Fate& fate;
  Diary& diary;
  // Declared before the game, so it is already capturing while the game is built.
  LogCapture log;
  Game game;
  // Taps and paying commands, until the fate's frames begin to count.
  int stepsToGo = Random(fate.seed).Int(1, reward.steps + 1);
  int frames = 0;
  int looksAtDialog = 0;
};

}  // namespace

std::string Holdings::Text() const {
  return fmt::format("{} coins, {} medals, items {}, {} lives, minutes {}", coins, medals, items,
                     lives, minutes);
}

void EarnReward(const std::filesystem::path& folder, const Reward& reward, Diary& diary) {
  Game game({.dataFolder = folder});
  UntilServerIsIdle(StartAsReturningPlayer(game, reward.player).Run(1));
  reward.earn();
  game.Step().Restart(reward.hoursAway);
  // Taken after the restart, so the first claimant begins when the absence is over.
  diary.time = UnixSeconds() + 1;
}

void ClaimAndDie(const std::filesystem::path& folder, const Reward& reward, const Fate& fate,
                 Diary& diary) {
  Claimant(folder, reward, fate, diary).Live();
}
