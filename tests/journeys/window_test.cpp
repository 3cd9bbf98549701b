// A level played with the mouse of a real X server: xdotool moves it, and the game's own window
// turns that into touches. The test only looks at the board to choose its moves.
#include "engine/window.h"

#include <gtest/gtest.h>

#include <cstdio>

#include "cascade/move_manager.h"
#include "core/game_global_data.h"
#include "engine/input/input.h"
#include "engine/strings.h"
#include "net/network_manager.h"
#include "support/move_chooser.h"
#include "support/play.h"
#include "support/start.h"
#include "support/virtual_display.h"
#include "ui/popup_define.h"

// What the system's bus and display libraries keep to the end is no leak of the game's.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libdbus\nleak:<unknown module>";
}

namespace {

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

  VirtualDisplay display{800, 720};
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
