/*
 * Plays ordinary levels and buys things until the process is killed, and holds the next run to
 * what the player had seen by then. Promises lies outside the process and carries the wealth,
 * payments and grades from one run to the next. Live first checks the reloaded game against it,
 * and only then shortens the levels and lets Act do one thing every fifth of a second. EndFrame
 * updates the promises after each frame, since the kill gives no warning.
 */
#include "victim.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "engine/log.h"
#include "engine/run.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"
#include "platform/http_client.h"
#include "puzzle/level/score_manager.h"
#include "standins/server/stand_in_http_client.h"
#include "standins/server/stand_in_server.h"
#include "standins/server/world.h"
#include "support/move_chooser.h"
#include "support/play.h"
#include "support/sign_in.h"
#include "support/start.h"
#include "support/wayfinder.h"
#include "ui/popup_define.h"

namespace {

// Has to match what Coins1/Buy delivers, because it is added to the promise as soon as the payment
// is tapped.
constexpr int kCoinsInPack = 60;
// A purchase may have to sit out the time-outs of a result, and then those of the queue.
constexpr double kLongestLifeSeconds = 400;

// Counts punch guns at their bundle price, so that buying them does not look like a loss. If three
// cost 90, a player with 100 coins and 3 guns has 190, and after buying three more has 10 coins
// and 6 guns, again 190. Guns short of a full bundle count for nothing.
int Wealth() {
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  const int price =
      GameDataManager::GameData()->FindCatalogueItem(ItemId::kPunchGun)->bundle_1_price;
  const int count = GameDataManager::GameData()->FindCatalogueItem(ItemId::kPunchGun)->bundle_1_cnt;
  return player.coin + player.ItemCount(ItemId::kPunchGun) / count * price;
}

// Having more than was promised is fine, since a kill may come after something was saved but
// before it was noted.
void RequireAtLeast(int promised, int found, const std::string& what) {
  if (found >= promised) return;
  throw std::runtime_error(fmt::format("{} should be {}, but is {}", what, promised, found));
}

// So that a run gets through the ends of several levels, which is where things are saved.
void ShortenLevels() {
  NetworkManager::tutorialList().clear();
  NetworkManager::subLevelInfo().clear();
  World& server = Service<StandInServer>().GetWorld();
  for (GameInfo_Json& level : NetworkManager::levelInfoList()) {
    // Gives one to four moves by level number: level 7 gets 4, level 8 gets 1.
    const std::string text =
        fmt::format("R R B R / G Y R G\nmoves {}\ngoals red 3", 1 + level.gid % 4);
    GameInfo_Json shortened = Board(text, level.gid).record;
    // The star points stay those of the real level, since EndFrame grades a win by them. The same
    // record then goes to the server's copy, so that both sides play the same level.
    shortened.star_point_2 = level.star_point_2;
    shortened.star_point_3 = level.star_point_3;
    level = shortened;
    *const_cast<GameInfo_Json*>(server.FindLevel(level.gid)) = shortened;
  }
}

class Victim {
 public:
  Victim(const std::filesystem::path& folder, const Fate& fate, Promises& promises)
      : fate(fate),
        promises(promises),
        random(fate.seed),
        game({.seed = fate.seed, .dataFolder = folder}) {
    Engine::Current().OnFrameEnd.Add(WholeRun(), [this] { EndFrame(); });
  }

  void Live() {
    game.device->isOnline = fate.network != Network::Offline;
    game.Boot().UntilScene("Lobby").Run(1);
    UntilServerIsIdle(game);
    // Comes before any play, so that what is compared is what the last run left behind.
    Check();
    if (fate.frame == 0) return;
    ShortenLevels();
    LifeManager::Instance()->AddLifeMax();
    // Set after the check, so the start and the check still have a server that answers.
    if (fate.network == Network::FallsSilent) {
      Service<StandInHttpClient>().SetFault(ServerFault::Timeout, "game_end");
    }
    // There is no successful way out of this loop. Either the kill ends it, or the time runs out
    // and the run counts as stuck.
    while (game.clock.Seconds() < kLongestLifeSeconds) {
      Act();
      game.Run(0.2);
      for (const std::string& error : log.TakeErrors()) throw std::runtime_error(error);
    }
    game.SavePicture(std::filesystem::temp_directory_path() / "crashtest.png", 0.5f);
    throw std::runtime_error(fmt::format("it got nowhere in scene {}, dialog {}",
                                         CurrentScene().name, POPUP_DEFINE::POPUP_STATE()));
  }

 private:
  void Check() {
    for (int level = 1; level < Promises::kMostLevels; ++level) {
      // Zero means that no win was noted for this level. A noted win of level 7 promises that the
      // player now stands at level 8 or beyond.
      if (promises.grades[level] == 0) continue;
      RequireAtLeast(level + 1, NetworkManager::userInfo()->game_level, "the player's level");
      RequireAtLeast(promises.grades[level], GameDataManager::Instance()->GetStarPoint(level),
                     fmt::format("the grade of level {}", level));
    }
    RequireAtLeast(promises.wealthShown, Wealth(), "the wealth that was shown");
    // A payment may still be waiting to reach the server, so it is demanded only of a run that is
    // online.
    if (game.device->isOnline)
      RequireAtLeast(promises.wealthPaidFor, Wealth(), "the wealth paid for");
    for (const std::string& error : log.TakeErrors()) throw std::runtime_error(error);
    ++promises.checks;
    isChecked = true;
  }

  void EndFrame() {
    // Frames begin to count at once, or after the first payment or win of this run. The count is
    // at least one when compared, so a fate with frame 0 never strikes.
    if ((!fate.countsFromGain || hasPaid || winsReported > 0) && ++frames == fate.frame)
      Doom(fate, game.DataFolder());
    // Until the check is done, the promises must stay as the last run left them. Noting the
    // freshly loaded wealth here would replace the very number it is to be compared with.
    if (!isChecked) return;
    promises.wealthShown = Wealth();
    if (std::exchange(winsReported, Globals().sessionCleartCount) == winsReported) return;
    const int score = ScoreManager::Instance()->currentScore;
    // A win alone is worth 1, and each star point reached adds 1, so a score between the two gives
    // 2.
    const int grade = 1 + (score >= Globals().star_point_2) + (score >= Globals().star_point_3);
    // Keeps the best grade, so a weaker replay does not lower the promise.
    promises.grades.at(levelInPlay) = std::max(promises.grades.at(levelInPlay), grade);
    ++promises.wins;
  }

  bool TryTap(const std::string& path) {
    if (!game.CanTap(path)) return false;
    game.Tap(path);
    return true;
  }

  void Act() {
    // Taken before the tap, and not below what was already paid for, so that payments still on
    // their way add up. With 500 coins and 560 promised, another pack promises 620.
    const int wealth = std::max(promises.wealthPaidFor, Wealth());
    if (TryTap("PaymentSheet/Button_Buy")) {
      promises.wealthPaidFor = wealth + kCoinsInPack;
      ++promises.payments;
      wantsCoins = false;
      hasPaid = true;
    } else if (wantsCoins && TryTap("Coins1/Buy")) {
      return;
    } else if (POPUP_DEFINE::IsDisplayed()) {
      if (!TryTap("Button_Play") && !TryTap("Button_Next") && !TryTap("Button_OK") &&
          !TryTap("Close"))
        Dismiss(game);
    } else if (CurrentScene().name == "Lobby") {
      ActOnMap();
    } else if (IsAwaitingMove()) {
      // Noted with each move, because EndFrame needs to know which level a win belongs to.
      levelInPlay = Globals().NowPlayLevel;
      const Move move = RankMoves().at(0);
      game.Drag(ScreenPositionOf(move.from), ScreenPositionOf(move.to), 1);
    }
  }

  void ActOnMap() {
    if (NetworkManager::Instance()->isNetWorking) return;
    // The upper bound is not included, so online the roll is 0 to 4: three in five open the coin
    // shop, one buys a punch gun and one starts a level. Offline it is -1, which leads to a level.
    const int roll = game.device->isOnline ? random.Int(0, 5) : -1;
    if (roll >= 2) {
      wantsCoins = TryTap("CoinUI");
    } else if (roll == 1) {
      NetworkManager::Instance()->ItemBuy(ItemId::kPunchGun, 1, "normal", {}, {});
    } else {
      TryTap(fmt::format("Level{}", NetworkManager::userInfo()->game_level));
    }
  }

  const Fate& fate;
  Promises& promises;
  Random random;
  // Stands before the game so that errors logged while the game is being built are caught too.
  LogCapture log;
  Game game;
  bool isChecked = false;
  bool wantsCoins = false;
  bool hasPaid = false;
  int frames = 0;
  int levelInPlay = 0;
  int winsReported = 0;
};

}  // namespace

void CreatePlayer(const std::filesystem::path& folder, int level) {
  Game game({.dataFolder = folder});
  StartAsReturningPlayer(game, {.level = level, .coins = 500}).Restart();
}

void LiveAndDie(const std::filesystem::path& folder, const Fate& fate, Promises& promises) {
  Victim(folder, fate, promises).Live();
}
