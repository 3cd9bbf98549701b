/*
 * Times scripted stretches of play, frame by frame or as one span, and reads the process's memory
 * over a long sitting. Most trials first bring a game to the state they need, then clear the
 * recorded frames or start a stopwatch, and only then do the thing being measured, so the set-up
 * stays out of the result. TimedGame collects the times by wrapping RunFrame, while SittingGame
 * wraps it to paint as little as it can. Variables that choose an SDL driver are set before the
 * game object exists, because its window opens during construction.
 */
#include "trials.h"

#include <SDL.h>

#include <cstdlib>
#include <fstream>

#include "analytics/facebook_manager.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/player_state.h"
#include "engine/audio/mixer_audio.h"
#include "engine/window.h"
#include "platform/curl_http_client.h"
#include "puzzle/cascade/move_manager.h"
#include "support/auto_player.h"
#include "support/friends.h"
#include "support/offers.h"
#include "support/play.h"
#include "support/start.h"
#include "support/teams.h"
#include "support/wayfinder.h"

namespace {

constexpr int kTimedLevel = 45;

// The two @ stand side by side in the fifth row, at columns 4 and 5 counted from zero. Cascade
// drags between exactly those cells, so moving them here means changing its coordinates too.
constexpr std::string_view kBusyBoard = R"(
  R* .  .  G- .  .  B| .  Y*
  .  .  Y> .  .  .  .  .  .
  .  B- .  .  R* .  .  G> .
  .  .  .  .  .  .  Y| .  .
  G| .  .  .  @  @  .  .  R-
  .  .  R> .  .  .  .  .  .
  .  Y- .  .  B* .  .  R| .
  .  .  .  .  .  .  B> .  .
  B* .  .  R| .  .  Y- .  G*
  drops R Y G B)";

// Draws every frame as soon as the last is done, and keeps how long each took.
class TimedGame : public Game {
 public:
  // Grows by one with each frame from the start, set-up included, so a trial has to clear it just
  // before the part it measures.
  std::vector<Took> frames;
  // When false, a frame neither pumps events nor draws, but its game logic still runs and is still
  // timed.
  bool draws = true;

 private:
  void RunFrame() override {
    const Stopwatch stopwatch;
    if (draws) window.PumpEvents();
    Game::RunFrame();
    if (draws) window.Draw();
    // The stopwatch is read before the vector grows, so a reallocation is not charged to this
    // frame.
    frames.push_back(stopwatch.Read());
  }

  Window window{"Bench"};
};

// Hours of play cannot be painted pixel by pixel in software. So it draws ten frames a second, and
// most of them through a pinhole: every texture is made and kept as usual, but little is painted.
class SittingGame : public Game {
 public:
  SittingGame() : Game({.speakers = MixerAudio::Open()}) {}

 private:
  void RunFrame() override {
    // The second number must stay a multiple of the first, or the early return below would skip
    // frames that are due for full painting. With 6 and 3600, one drawn frame in 600 is painted
    // whole.
    constexpr int kDrawnEvery = 6, kPaintedEvery = 3600;
    constexpr SDL_Rect kPinhole{0, 0, 1, 1};
    Game::RunFrame();
    if (FrameCount() % kDrawnEvery != 0) return;
    window.PumpEvents();
    // A null viewport means the whole window. The viewport stays set on the renderer, so it is
    // chosen anew before each draw.
    SDL_RenderSetViewport(window.Device(), FrameCount() % kPaintedEvery == 0 ? nullptr : &kPinhole);
    window.Draw();
  }

  Window window{"Bench"};
};

// Plays one swap on the busy board and returns the frames from the drag until the board rests. The
// board is installed before the scene is loaded, and the frames of loading and settling are
// dropped by the clear.
std::vector<Took> Cascade(bool draws) {
  TimedGame game;
  game.draws = draws;
  InstallLevel(Board(kBusyBoard), false);
  WaitForRest(game.Load("GamePlay"));
  game.frames.clear();
  WaitForRest(game.Drag(ScreenPositionOf({4, 4}), ScreenPositionOf({5, 4}), 1));
  return game.frames;
}

// The shipped levels over and over.
void LengthenMap(int levelCount) {
  // The reading index follows the growing end of the list, so copies are copied in their turn.
  // With 100 levels and a target of 250, levels 101 to 200 repeat 1 to 100, and 201 to 250 repeat
  // 101 to 150. The list needs at least one level to start from, and one that is long enough
  // already is left as it is.
  std::vector<GameInfo_Json>& levels = GameDataManager::LevelData()->gameRankList;
  for (std::size_t copied = 0; std::ssize(levels) < levelCount; ++copied) {
    // This has to be a copy, because push_back may move the whole list and leave a reference
    // dangling.
    GameInfo_Json level = levels[copied];
    // Ids count from one, so the next id is the present size plus one.
    level.gid = static_cast<int>(levels.size()) + 1;
    levels.push_back(std::move(level));
  }
  GameDataManager::Instance()->SetOffLineMaxLevel(levelCount);
}

// With as many moves as it takes.
void Win(Game& game) {
  // A lesson may spend some of them within one turn.
  constexpr int kMovesInHand = 5;
  while (PlayOneTurn(game)) {
    int& moves = MoveManager::Instance()->moveCount;
    // Tops up a low count and leaves a higher one alone: 3 becomes 5, 12 stays 12. Once the level
    // is over the count is not touched.
    if (!IsLevelOver()) moves = std::max(moves, kMovesInHand);
  }
}

// Fills the server with people and chat undrawn, then returns the frames from the tap on the
// button until two seconds after the dialog shows.
std::vector<Took> OpenDialog(std::string_view button, std::string_view dialog) {
  constexpr int kPeople = 60, kMessages = 120;
  TimedGame game;
  game.draws = false;
  // One who has paid is spared the starter pack.
  StartAsReturningPlayer(
      game, {.level = kTimedLevel, .change = [](UserInfo_Jons& player) { player.pay_count = 1; }});
  const std::string me = PlayerState::userInfo()->br_uid;
  for (int i = 0; i < kPeople; ++i) AddPerson(fmt::format("Person {}", i));
  AskServer(me, "set_team_join", {{"team_id", "1"}});
  for (int i = 0; i < kMessages; ++i) SayInChat(me, fmt::format("This is message number {}", i));
  ReturnToMap(game.Run(2));
  // One second is drawn before the clear, so the cost of the map's first drawn frames is not
  // counted as the dialog's.
  game.draws = true;
  game.Run(1);
  game.frames.clear();
  game.Tap(button).UntilShown(dialog).Run(2);
  return game.frames;
}

// Picks the resident and peak sizes out of Linux's status file, where each number follows its
// label and is in kilobytes. A line of 204800 kB becomes 200. If the file cannot be read, both
// stay zero.
Megabytes Memory() {
  Megabytes memory;
  std::ifstream status("/proc/self/status");
  for (std::string word; status >> word;) {
    if (word == "VmRSS:") status >> memory.resident;
    if (word == "VmHWM:") status >> memory.peak;
  }
  return {memory.resident / 1024, memory.peak / 1024};
}

}  // namespace

std::vector<Took> TitleFirstFrame() {
  const TemporaryFolder folder;
  // Starts after the temporary folder is made and before the window opens, so the folder is not
  // timed and the window is.
  const Stopwatch stopwatch;
  Window window("Bench");
  const SystemClock clock;
  Application application({.dataFolder = folder.Path(), .screenSize = window.ScreenShape()},
                          {.clock = clock,
                           .device = std::make_shared<HeadlessDevice>(),
                           .web = std::make_shared<CurlHttpClient>(),
                           .audio = MixerAudio::Open()});
  window.SetIcon("app/icon");
  // Boot runs once, as the loop's initialiser. The break comes before Present, so the first Login
  // frame is put on screen by the Draw below.
  for (application.Boot();; window.Present()) {
    window.PumpEvents();
    application.engine.RunFrame();
    if (CurrentScene().name == "Login") break;
  }
  window.Draw();
  return {stopwatch.Read()};
}

std::vector<Took> CascadeFrames() { return Cascade(true); }

std::vector<Took> CascadeFramesWithoutOpenGL() {
  // SDL reads this when it creates a renderer, so it must come before Cascade makes its game.
  setenv("SDL_RENDER_DRIVER", "software", 1);
  return Cascade(true);
}

std::vector<Took> CascadeLogic() { return Cascade(false); }

std::vector<Took> LevelFrames() {
  TimedGame game;
  ReturnToMap(StartAsReturningPlayer(game, {.level = kTimedLevel}));
  game.frames.clear();
  GoOnTo(game, kTimedLevel);
  Win(game);
  game.UntilShown("LevelClearPopup/Button_Next").Run(2);
  return game.frames;
}

std::vector<Took> OpenLobby(int levelCount) {
  // The same page of the map's five lands, however long it is.
  constexpr int kLevelsOfAllLands = 75, kLevelInThem = 5;
  TimedGame game;
  game.draws = false;
  // The division rounds down to whole rounds of 75 levels. For 1000 levels that is 13 rounds, or
  // 975, and the player stands at level 980.
  StartWithOffer(game, Offer::Sale,
                 {.level = levelCount / kLevelsOfAllLands * kLevelsOfAllLands + kLevelInThem});
  // Watches the guest's scene. It turns false when that scene is gone, which is how the wait below
  // knows that signing in has replaced it.
  const Ref<Scene> asGuest = CurrentScene();
  FacebookManager::Instance()->CallFBLogin({});
  SignInAs(game, "Ada");
  game.Until([&] { return !asGuest; });
  LengthenMap(levelCount);
  ReturnToMap(game.Load("Lobby"));
  game.draws = true;
  const Stopwatch stopwatch;
  // The longer map has been loaded once already, undrawn, so this times a second load together
  // with its first drawn frames.
  game.Load("Lobby").Step(2);
  return {stopwatch.Read()};
}

std::vector<Took> OpenShop() { return OpenDialog("CoinUI", "PackageCoinShop/Switch"); }
std::vector<Took> OpenRanking() { return OpenDialog("Ranking", "RankingPopup/Switch"); }
std::vector<Took> OpenChat() { return OpenDialog("Teams", "TeamRegisteredPopup/Switch"); }

std::vector<Megabytes> LongSitting(int levelCount) {
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  SittingGame game;
  StartAsNewPlayer(game);
  // One level more than will be played, so that the last one won is not the end of the map.
  LengthenMap(levelCount + 1);
  std::vector<Megabytes> afterEach;
  for (int level = 1; level <= levelCount; ++level) {
    // A new player is taken to be in level 1 already, so the first round goes straight to winning.
    if (level > 1) GoOnTo(game, level);
    Win(game);
    game.UntilShown("LevelClearPopup/Button_Next").Run(1);
    afterEach.push_back(Memory());
  }
  return afterEach;
}
