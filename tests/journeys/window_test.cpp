// A level played with the mouse of a real X server: xdotool moves it, and the game's own window
// turns that into touches. The test only looks at the board to choose its moves.
#include "engine/window.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <cstdlib>
#include <optional>

#include "core/game_global_data.h"
#include "engine/input/input.h"
#include "journeys/mouse.h"
#include "net/network_manager.h"
#include "platform/desktop_device.h"
#include "platform/files.h"
#include "puzzle/cascade/move_manager.h"
#include "support/move_chooser.h"
#include "support/play.h"
#include "support/start.h"
#include "support/virtual_display.h"
#include "ui/popup_define.h"
#include "ui/theme.h"
#include "ui/widgets/text_field.h"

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
    // Made last, because the mouse looks up the window and reads its size just once, when it is
    // constructed.
    mouse.emplace();
  }
  // The environment belongs to the whole process and would decide the renderer of later windows
  // too.
  ~RealWindow() override { unsetenv("SDL_RENDER_DRIVER"); }

  static Window Open() {
    // SDL reads the variable when the renderer is made, so it has to be set before the window's
    // constructor runs. That is why the member is initialised through this function.
    setenv("SDL_RENDER_DRIVER", GetParam().renderer, 1);
    return Window("Fennelwick");
  }

  void TakeInput() {
    // xdotool's events come through the X server and may arrive a little later. Gives up after 100
    // tries and lets the caller's own checks fail.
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
    // A button may be reachable while its popup is still moving, so its place is read a second
    // later.
    game.Run(1);
    mouse->Click(game.Get(path).ScreenRect().Center());
    TakeInput();
  }

  void Swipe(const Move& move) {
    mouse->Drag(ScreenPositionOf(move.from), ScreenPositionOf(move.to));
    TakeInput();
  }

  // The order matters: the window needs the display, and the game's window has to exist before the
  // mouse can be made.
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
    // A swipe that the window did not pass on correctly would cost no move, and the loop would go
    // on for ever. The winning move may change the count in other ways, so the end of the level
    // counts as well.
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

// A suite of its own, so that these tests run on one screen and not on both of RealWindow's.
class Desktop : public RealWindow {};

// Events as ibus-hangul has them sent.
TEST_P(Desktop, AnInputMethodTypesEverySyllableOnceAndInItsPlace) {
  Ref<TextField> field;
  Field(Verbatim("Name"), 0).As(field).AddTo(CurrentScene().interface);
  const auto send = [&](std::initializer_list<std::pair<SDL_EventType, const char*>> events) {
    window.PumpEvents();
    for (const auto& [type, text] : events) {
      SDL_Event event{.type = type};
      // SDL's key codes for space and Enter equal their characters, so the first character of the
      // text will do.
      if (type == SDL_KEYDOWN) event.key.keysym.sym = *text;
      if (type == SDL_WINDOWEVENT) event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
      if (type == SDL_TEXTINPUT) SDL_strlcpy(event.text.text, text, sizeof event.text.text);
      if (type == SDL_TEXTEDITING) SDL_strlcpy(event.edit.text, text, sizeof event.edit.text);
      SDL_PushEvent(&event);
    }
    window.PumpEvents();
    game.Step(4);
  };
  game.Step().Tap("Name");
  send({{SDL_TEXTEDITING, "한"}});
  // The space arrives before the syllable that it completes, and still has to end up after it.
  send({{SDL_KEYDOWN, " "}, {SDL_TEXTINPUT, " "}, {SDL_TEXTEDITING, ""}, {SDL_TEXTINPUT, "한"}});
  send({{SDL_TEXTEDITING, "글"}});
  // A touch elsewhere ends the entry while "글" is still being composed, and the field has to keep
  // it.
  Input::Get().PressTouch({0, 500});
  game.Step();
  EXPECT_EQ(field->GetText(), "한 글");
  send({});
  game.Tap("Name");
  // The input method delivers the "글" that the touch has already settled, so it must not count
  // again. The next line composes a new one, which must: together that makes "한 글글".
  send({{SDL_TEXTEDITING, ""}, {SDL_TEXTINPUT, "글"}});
  send({{SDL_TEXTEDITING, "글"}, {SDL_TEXTEDITING, ""}, {SDL_TEXTINPUT, "글"}});
  EXPECT_EQ(field->GetText(), "한 글글");
  send({{SDL_TEXTEDITING, "말"}});
  // Losing the focus settles the syllable, and the text that follows is the same syllable and not
  // another.
  send({{SDL_WINDOWEVENT, ""}, {SDL_TEXTEDITING, ""}, {SDL_TEXTINPUT, "말"}});
  EXPECT_EQ(field->GetText(), "한 글글말");
  send({{SDL_TEXTEDITING, "끝"}});
  // While a syllable is being composed, Enter goes to the input method and must not close the
  // field. The second Enter comes along with the finished text, so the field takes both.
  send({{SDL_KEYDOWN, "\r"}});
  EXPECT_TRUE(Input::Get().wantsText) << "Enter belongs to the input method";
  send({{SDL_KEYDOWN, "\r"}, {SDL_TEXTEDITING, ""}, {SDL_TEXTINPUT, "끝"}});
  EXPECT_EQ(field->GetText(), "한 글글말끝");
  EXPECT_FALSE(Input::Get().wantsText) << "Enter belongs to the field";
}

TEST_P(Desktop, ShortcutsWorkOnALayoutWithoutLatinLettersAndTypeNothing) {
  ASSERT_EQ(std::system("setxkbmap ru"), 0);
  SDL_SetClipboardText("Fuchs");
  Ref<TextField> field;
  Field(Verbatim("Name"), 0).As(field).AddTo(CurrentScene().interface);
  game.Step().Tap("Name");
  window.PumpEvents();
  game.Step();
  // By their places: F, which types an "а" here, and V.
  for (const char* key : {"41", "ctrl+41", "ctrl+55"}) mouse->PressKey(key);
  TakeInput();
  // The plain key gives the "а", Ctrl with the same key adds nothing, and Ctrl with V pastes the
  // clipboard.
  EXPECT_EQ(field->GetText(), "аFuchs");

  ASSERT_EQ(std::system("setxkbmap de"), 0);
  mouse->PressKey("ctrl+108+26");  // AltGr and E, sent with Ctrl as by some remote desktops.
  TakeInput();
  EXPECT_EQ(field->GetText(), "аFuchs€");
}

TEST_P(Desktop, KeepsTheScreenAwakeOnlyWhileItIsInFront) {
  Files files(game.DataFolder());
  DesktopDevice device(files, DesktopDevice::Connection::Never);
  device.KeepScreenAwake(true);
  for (const bool isInFront : {true, false, true}) {
    SDL_Event event{.type = SDL_WINDOWEVENT};
    event.window.event = isInFront ? SDL_WINDOWEVENT_FOCUS_GAINED : SDL_WINDOWEVENT_FOCUS_LOST;
    SDL_PushEvent(&event);
    // No events are pumped between the push and this check, so the device has to react to the push
    // itself. The third round shows that the wish to stay awake outlasts a loss of focus.
    EXPECT_EQ(SDL_IsScreenSaverEnabled(), isInFront ? SDL_FALSE : SDL_TRUE);
  }
}

INSTANTIATE_TEST_SUITE_P(Screens, RealWindow,
                         testing::Values(Screen{364, 648, ""}, Screen{1080, 1920, "software"}));
INSTANTIATE_TEST_SUITE_P(Screen, Desktop, testing::Values(Screen{364, 648, ""}));

}  // namespace
