// The program itself, in a window and on the real clock. Nothing of it can be seen from outside but
// what it saves, so it gets a level that one swipe wins, and the same gestures until it has moved
// on.
#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

#include "core/game_data_manager.h"
#include "core/zip_util.h"
#include "engine/assets.h"
#include "journeys/mouse.h"
#include "net/network_manager.h"
#include "support/play.h"
#include "support/process.h"
#include "support/sign_in.h"
#include "support/start.h"
#include "support/virtual_display.h"

namespace {

namespace fs = std::filesystem;
using namespace std::chrono_literals;

// Swapping the last two pieces of the top row turns R R B R into R R R B. Those three reds meet
// the goal with the only move.
constexpr const char* kLevel = R"(moves 1
crystal 1
stars 10 20 30
goals red 3
drops R Y G B
board
  R R B R
  G Y R G
  Y B G Y
)";
constexpr DataPos kFrom{3, 0}, kTo{2, 0};

struct Gestures {
  Vec2 from, to, next;
};

Gestures Rehearse() {
  auto game = Play(Board(kLevel, 1), Seed(1));
  // Plays the level inside the test to learn where the gestures go. The places on the board are
  // read before the swipe, while the board is still at rest, and the button's after three seconds,
  // when the popup has settled.
  const Vec2 from = ScreenPositionOf(kFrom), to = ScreenPositionOf(kTo);
  game.Swipe(kFrom, kTo).UntilShown("LevelClearPopup/Button_Next").Run(3);
  return {from, to, game.Get("LevelClearPopup/Button_Next").ScreenRect().Center()};
}

// The program finds its levels and its library beside itself, so it is copied to where ours are.
fs::path Install(const fs::path& folder) {
  const fs::path built = fs::read_symlink("/proc/self/exe").parent_path();
  const fs::path sources = folder / "sources";
  fs::create_directories(sources / "levels");
  fs::create_symlink(AssetPath("catalogue.json"), sources / "catalogue.json");
  // Both levels have the same board, so the program finds a second level to go on to after the
  // first.
  for (const char* name : {"001.txt", "002.txt"})
    std::ofstream(sources / "levels" / name) << kLevel;
  // The levels have to be packed before the program starts. A failure is thrown here, or it would
  // show much later as a level that was not won.
  if (Process(built / "levelpack", sources, folder / "packed").Wait() != 0) {
    throw std::runtime_error("the levels cannot be packed");
  }
  fs::create_directory_symlink(AssetPath(""), folder / "assets");
  fs::create_symlink(built.parent_path() / "libgame.so", folder / "libgame.so");
  fs::create_directory(folder / "bin");
  fs::copy_file(built / "fennelwick", folder / "bin/fennelwick");
  return folder / "bin/fennelwick";
}

int SavedLevel(const fs::path& dataFolder) {
  // Answers 0 as long as the file is absent, cannot be unpacked or parsed, or holds no entry. The
  // caller asks while the program is running, so such an answer means only that it should ask
  // again.
  const auto file = ReadWholeFile(dataFolder / GameDataManager::PATH_PREVIOUS_GAME_INIT);
  const auto text = file ? ZipUtil::DecompressBytes(*file) : std::nullopt;
  const auto saved = ParseRecord<std::vector<NewItems>>(text.value_or(""));
  return saved && !saved->empty() ? saved->front().result.userInfo.game_level : 0;
}

TEST(Program, ALevelIsWonWithTheMouseAndIsKeptWhenTheProgramIsEnded) {
  const Gestures gestures = Rehearse();
  const TemporaryFolder installation, data;
  {
    // The block ends this game before the program opens the same data folder.
    const Game game({.dataFolder = data.Path()});
    PrepareReturningPlayer({.level = 1});
  }

  // The display must be there before the program opens its window, and the window before the mouse
  // can find it.
  const VirtualDisplay display{480, 400};
  Process program(Install(installation.Path()), "--data-dir", data.Path());
  const Mouse mouse;
  const auto deadline = std::chrono::steady_clock::now() + 5min;
  while (SavedLevel(data.Path()) < 2) {
    ASSERT_LT(std::chrono::steady_clock::now(), deadline) << "level 1 was not won";
    // Repeated blindly, since the test cannot see whether the program is still loading, playing or
    // showing the popup. A gesture that comes too early is made again half a second later.
    mouse.Drag(gestures.from, gestures.to);
    mouse.Click(gestures.next);
    std::this_thread::sleep_for(500ms);
  }
  // A request to end has to lead to an orderly exit with code 0.
  EXPECT_EQ(program.Stop(SIGTERM), 0);

  // Reads the same folder with a game of its own, to see that both the stars and the server's
  // level were kept.
  Game game({.dataFolder = data.Path()});
  UntilServerIsIdle(game.Boot().UntilScene("Lobby"));
  EXPECT_GT(GameDataManager::Instance()->GetStarPoint(1), 0);
  EXPECT_GE(PlayerOnServer().game_level, 2);
}

}  // namespace
