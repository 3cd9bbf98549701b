// A level played with the mouse of a real X server: xdotool moves it, and the game's own window
// turns that into touches. The test only looks at the board to choose its moves.
#include "engine/window.h"

#include <gtest/gtest.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>

#include "cascade/move_manager.h"
#include "core/game_global_data.h"
#include "engine/input/input.h"
#include "engine/strings.h"
#include "net/network_manager.h"
#include "support/move_chooser.h"
#include "support/play.h"
#include "support/start.h"
#include "ui/popup_define.h"

// What the system's bus and display libraries keep to the end is no leak of the game's.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libdbus\nleak:<unknown module>";
}

namespace {

// An X server of its own, which is the display of this process while it lives.
class VirtualDisplay {
 public:
  VirtualDisplay() {
    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("no pipe");
    const std::string told = std::to_string(ends[1]);
    server = fork();
    if (server == 0) {
      // It must not outlive a test that crashes.
      prctl(PR_SET_PDEATHSIG, SIGTERM);
      execlp("Xvfb", "Xvfb", "-displayfd", told.c_str(), "-screen", "0", "800x720x24", nullptr);
      _exit(EXIT_FAILURE);
    }
    close(ends[1]);
    // It writes its number once it is ready.
    std::string name = ":";
    for (char digit; read(ends[0], &digit, 1) == 1 && digit != '\n';) name += digit;
    close(ends[0]);
    if (server < 0 || name == ":") throw std::runtime_error("Xvfb does not start");
    setenv("DISPLAY", name.c_str(), 1);
    setenv("SDL_VIDEODRIVER", "x11", 1);
  }
  VirtualDisplay(const VirtualDisplay&) = delete;
  VirtualDisplay& operator=(const VirtualDisplay&) = delete;
  ~VirtualDisplay() {
    kill(server, SIGTERM);
    waitpid(server, nullptr, 0);
    unsetenv("DISPLAY");
  }

 private:
  pid_t server = 0;
};

std::string Xdotool(const std::string& arguments) {
  FILE* output = popen(("xdotool " + arguments).c_str(), "r");
  std::string text;
  for (int letter; output && (letter = fgetc(output)) != EOF;) text += static_cast<char>(letter);
  if (!output || pclose(output) != 0) throw std::runtime_error("xdotool failed: " + arguments);
  return text;
}

class RealWindow : public testing::Test {
 protected:
  RealWindow() {
    window.Present();
    id = Trim(Xdotool("search --sync --name Fennelwick"));
    const std::string geometry = Xdotool("getwindowgeometry " + id);
    const auto sides = SplitInts(Trim(geometry.substr(geometry.rfind(' '))), 'x');
    size = {static_cast<float>(sides.at(0)), static_cast<float>(sides.at(1))};
  }

  std::string MoveTo(Vec2 place) const {
    const Vec2 pixel = size / 2 + Vec2{place.x, -place.y} * (size.y / kShortScreen.y);
    return fmt::format("mousemove --window {} {:.0f} {:.0f} ", id, pixel.x, pixel.y);
  }

  void Perform(const std::string& commands) {
    Xdotool(commands + " sleep 0.05");
    for (int tries = 0; tries < 100 && !Input::Get().HasPendingInput(); ++tries) {
      window.Present();
      window.PumpEvents();
    }
    game.Step(10);
    window.Present();
  }

  void Click(std::string_view path) {
    if (!game.RunUntil([&] { return game.CanTap(path); })) {
      throw std::runtime_error(fmt::format("{} cannot be clicked", path));
    }
    game.Run(1);
    Perform(MoveTo(game.Get(path).ScreenRect().Center()) + "click 1");
  }

  void Swipe(const Move& move) {
    Perform(MoveTo(ScreenPositionOf(move.from)) + "mousedown 1 " +
            MoveTo(ScreenPositionOf(move.to)) + "mouseup 1");
  }

  VirtualDisplay display;
  Window window{"Fennelwick"};
  Game game;
  std::string id;
  Vec2 size;
};

TEST_F(RealWindow, ALevelIsPlayedWithTheMouse) {
  StartAsReturningPlayer(game, {.level = 5}).Run(1);
  Click("Level5");
  Click("LevelInfoPopup/Button_Play");
  game.UntilScene("GamePlay");
  WaitForRest(game);
  Click("TutorialSkip/Button_Skip");
  MoveManager::Instance()->moveCount = 200;
  while (!IsLevelOver()) {
    const int movesLeft = MoveManager::Instance()->moveCount;
    Swipe(RankMoves().at(0));
    WaitForRest(game);
    ASSERT_TRUE(MoveManager::Instance()->moveCount < movesLeft || IsLevelOver());
  }
  Click("LevelClearPopup/Button_Next");
  game.UntilScene("Lobby").UntilShown("LevelInfoPopup/Main").Run(1);
  EXPECT_EQ(NetworkManager::userInfo()->game_level, 6);
  Perform(MoveTo({}) + "key Escape");
  game.Run(1);
  EXPECT_FALSE(POPUP_DEFINE::IsDisplayed());
}

}  // namespace
