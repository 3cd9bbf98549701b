// A level played with the mouse of a real X server: xdotool moves it, and the game's own window
// turns that into touches. The test only looks at the board to choose its moves.
#include "engine/window.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <optional>

#include "core/game_global_data.h"
#include "engine/input/input.h"
#include "journeys/mouse.h"
#include "net/network_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "support/move_chooser.h"
#include "support/play.h"
#include "support/start.h"
#include "support/virtual_display.h"
#include "ui/popup_define.h"

// What the system's bus and display libraries keep to the end is no leak of the game's.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libdbus\nleak:libGLX_mesa\nleak:<unknown module>";
}

namespace {

struct Screen {
  int width, height;
  const char* renderer;  // SDL's name for it, or empty for the best that there is.
};

class RealWindow : public testing::TestWithParam<Screen> {
 protected:
  RealWindow() {
    SDL_Window* handle = SDL_RenderGetWindow(window.Device());
    SDL_SetWindowPosition(handle, 0, 0);
    SDL_SetWindowSize(handle, GetParam().width, GetParam().height);
    window.Present();
    mouse.emplace();
  }
  ~RealWindow() override { unsetenv("SDL_RENDER_DRIVER"); }

  static Window Open() {
    setenv("SDL_RENDER_DRIVER", GetParam().renderer, 1);
    return Window("Fennelwick");
  }

  void TakeInput() {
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
    mouse->Click(game.Get(path).ScreenRect().Center());
    TakeInput();
  }

  void Swipe(const Move& move) {
    mouse->Drag(ScreenPositionOf(move.from), ScreenPositionOf(move.to));
    TakeInput();
  }

  VirtualDisplay display{GetParam().width, GetParam().height};
  Window window = Open();
  Game game;
  std::optional<Mouse> mouse;
};

TEST_P(RealWindow, ALevelIsPlayedWithTheMouse) {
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
  mouse->PressKey("Escape");
  TakeInput();
  game.Run(1);
  EXPECT_FALSE(POPUP_DEFINE::IsDisplayed());
}

INSTANTIATE_TEST_SUITE_P(Screens, RealWindow,
                         testing::Values(Screen{364, 648, ""}, Screen{1080, 1920, "software"}));

}  // namespace
