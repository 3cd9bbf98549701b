/*
 * Opens an SDL window with its renderer, feeds SDL's events to the input and the engine, and draws
 * the engine's tree at a steady pace. In each frame PumpEvents first settles text input and the
 * viewport, then handles the queue, because mouse places are converted with that viewport. Present
 * draws into the same viewport and sleeps until the next frame is due. Text from input methods
 * takes a longer way: what is being composed, what was left behind by a field and what must wait
 * for the end of the frame are kept apart, so that nothing is typed twice or out of order.
 */
#include "engine/window.h"

#include <SDL.h>
#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <optional>
#include <stdexcept>
#include <thread>

#include "engine/draw/art_library.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/run.h"
#include "engine/strings.h"

namespace {

// A window narrower than this, against its height, gets the long screen.
constexpr float kLongScreenAspect = 0.51f;
constexpr float kShareOfDesktop = 0.9f;
constexpr int kSmallestHeight = 400;
constexpr int kIconSize = 128;
// Enough for the map, a level and their dialogs, so that going to and fro rasterises little.
constexpr std::size_t kScreenfulsOfTextures = 24;

// A little over 60 frames a second, so that a 60 Hz display sets the pace, not the sleep.
constexpr std::chrono::microseconds kFramePeriod{16'500};

// Several SDL codes may lead to one key: the back button counts as Escape, and the keypad's Enter
// as Enter.
constexpr std::pair<SDL_Keycode, Key> kNamedKeys[] = {
    {SDLK_ESCAPE, Key::Escape}, {SDLK_AC_BACK, Key::Escape},
    {SDLK_RETURN, Key::Enter},  {SDLK_KP_ENTER, Key::Enter},
    {SDLK_SPACE, Key::Space},   {SDLK_TAB, Key::Tab},
    {SDLK_DELETE, Key::Delete}, {SDLK_BACKSPACE, Key::Backspace},
    {SDLK_LEFT, Key::Left},     {SDLK_RIGHT, Key::Right},
    {SDLK_UP, Key::Up},         {SDLK_DOWN, Key::Down},
    {SDLK_HOME, Key::Home},     {SDLK_END, Key::End},
};

// Letters, digits and function keys are mapped by their distance from the first of their run, so
// Key must list them without gaps and in SDL's order. SDLK_c is 2 behind SDLK_a and becomes the
// key 2 behind Key::A. Codes outside the runs and the table give nullopt.
std::optional<Key> ToKey(SDL_Keycode code) {
  const auto from = [code](Key first, SDL_Keycode firstCode) {
    return static_cast<Key>(static_cast<int>(first) + (code - firstCode));
  };
  if (code >= SDLK_a && code <= SDLK_z) return from(Key::A, SDLK_a);
  if (code >= SDLK_0 && code <= SDLK_9) return from(Key::Digit0, SDLK_0);
  if (code >= SDLK_F1 && code <= SDLK_F12) return from(Key::F1, SDLK_F1);
  for (const auto& [named, key] : kNamedKeys) {
    if (named == code) return key;
  }
  return std::nullopt;
}

// Holding the back key must not close one dialog after another.
bool Repeats(Key key) {
  return key == Key::Backspace || key == Key::Delete || key == Key::Left || key == Key::Right;
}

[[noreturn]] void Fail(std::string_view reason) {
  throw std::runtime_error(fmt::format("Cannot open a window: {}", reason));
}

int WidthFor(int height) { return RoundHalfToEven(height * kShortScreen.x / kShortScreen.y); }

SDL_Window* OpenWindow(const std::string& title) {
  // If SDL cannot tell the bounds, this height stands in for the desktop's.
  SDL_Rect desktop{0, 0, 0, static_cast<int>(kShortScreen.y)};
  SDL_GetDisplayUsableBounds(0, &desktop);
  // A usable height of 500 gives a window of 450; one of 400 would give 360 and is raised to 400.
  // The window never opens taller than the short screen's own height.
  const int height = static_cast<int>(
      std::clamp<float>(desktop.h * kShareOfDesktop, kSmallestHeight, kShortScreen.y));
  SDL_Window* window =
      SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                       WidthFor(height), height, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!window) Fail(SDL_GetError());
  SDL_SetWindowMinimumSize(window, WidthFor(kSmallestHeight), kSmallestHeight);
  return window;
}

SDL_Renderer* OpenDevice(SDL_Window* window) {
  SDL_Renderer* device = SDL_CreateRenderer(window, -1, SDL_RENDERER_PRESENTVSYNC);
  // Without vertical sync any renderer will do, since WaitForNextFrame holds the pace as well.
  if (!device) device = SDL_CreateRenderer(window, -1, 0);
  if (!device) Fail(SDL_GetError());
  return device;
}

// A layout without Latin letters is used as if it had them.
bool IsV(const SDL_Keysym& key) {
  // When no key of the layout types a V, the key in its usual position is taken instead.
  const bool hasLetter = SDL_GetScancodeFromKey(SDLK_v) != SDL_SCANCODE_UNKNOWN;
  return hasLetter ? key.sym == SDLK_v : key.scancode == SDL_SCANCODE_V;
}

// What a key types stands right behind it.
std::string TakeTextOfKey() {
  SDL_Event next;
  const auto look = [&next](SDL_eventaction action) {
    return SDL_PeepEvents(&next, 1, action, SDL_FIRSTEVENT, SDL_LASTEVENT) == 1;
  };
  // Looks before it takes: an event that is not text stays in the queue for PumpEvents. This works
  // only while the key's own event is being handled, as later the next event may belong to another
  // key.
  if (!look(SDL_PEEKEVENT) || next.type != SDL_TEXTINPUT || !look(SDL_GETEVENT)) return "";
  return next.text.text;
}

std::string PastedText() {
  if (!Input::Get().wantsText) return "";
  // SDL hands over the ownership of this text, which must go back through SDL_free.
  const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
  return text ? text.get() : "";
}

}  // namespace

Window::Video::Video(const std::string& title) {
  // Left to itself, SDL would settle for a window that nobody can see.
  const bool chosenByUser = std::getenv("SDL_VIDEODRIVER") != nullptr;
  if (!chosenByUser) {
    const bool x11 = std::getenv("DISPLAY") != nullptr;
    const bool wayland = std::getenv("WAYLAND_DISPLAY") != nullptr;
    if (!x11 && !wayland) Fail("there is no display");
    // SDL tries the drivers in this order, so Wayland is the second choice even where it is
    // present.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, wayland ? "x11,wayland" : "x11");
  }
  SDL_SetHint(SDL_HINT_APP_NAME, title.c_str());
  // The click that brings the window to the front also counts as a touch.
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
  // Long compositions then arrive whole, as SDL_TEXTEDITING_EXT, whose text Handle has to free.
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
    Fail(chosenByUser ? SDL_GetError() : "the display does not answer");
  }
}

// Video is the first member of Window and so is destroyed last, after the device and the window
// that depend on it.
Window::Video::~Video() { SDL_QuitSubSystem(SDL_INIT_VIDEO); }

// Each member needs the one before it, so their order in the class matters. If a later step
// throws, those already built are released.
Window::Window(const std::string& title)
    : video(title),
      window(OpenWindow(title), SDL_DestroyWindow),
      device(OpenDevice(window.get()), SDL_DestroyRenderer),
      surface(device.get()) {
  renderer.Textures().usesThreads = true;
}

Vec2 Window::ScreenShape() const {
  int width = 0, height = 0;
  SDL_GetWindowSize(window.get(), &width, &height);
  // At a height of 1000 the limit is 510: a width of 500 gets the long screen, 600 the short one.
  return width < kLongScreenAspect * height ? kLongScreen : kShortScreen;
}

// An unknown sprite or an empty picture leaves the icon as it was.
void Window::SetIcon(std::string_view sprite) {
  const Drawing* drawing = RunState<ArtLibrary>().Find(sprite);
  Picture picture = drawing ? drawing->Rasterise(kIconSize, kIconSize) : Picture();
  if (picture.IsEmpty()) return;
  // The surface borrows the picture's pixels, so the picture must outlive it. SDL keeps its own
  // copy for the window, which is why the surface can be freed right after.
  SDL_Surface* icon =
      SDL_CreateRGBSurfaceWithFormatFrom(picture.Row(0), picture.Width(), picture.Height(), 32,
                                         picture.BytesPerRow(), SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(window.get(), icon);
  SDL_FreeSurface(icon);
}

void Window::PumpEvents() {
  FollowTextInput();
  SDL_PumpEvents();
  // Comes after the pump, which brings the window's size up to date, and before the events, whose
  // places depend on it.
  FitScreen();
  for (SDL_Event event; SDL_PollEvent(&event);) Handle(event);
  // A space or Enter that ends a composition arrives before what the input method then types.
  if (!typedLast.empty()) Input::Get().TypeText(std::exchange(typedLast, {}));
  if (std::exchange(entersLast, false)) Input::Get().PressKey(Key::Enter);
}

void Window::FitScreen() {
  int width = 0, height = 0, widthInPoints = 0;
  SDL_GetRendererOutputSize(device.get(), &width, &height);
  SDL_GetWindowSize(window.get(), &widthInPoints, nullptr);
  // A window without area keeps the last viewport, and nothing is divided by zero.
  if (width <= 0 || height <= 0 || widthInPoints <= 0) return;
  pixelsPerPoint = 1.f * width / widthInPoints;

  const Vec2 screen = ScreenShape();
  Engine::Current().SetScreenSize(screen);
  // The largest size of the screen's shape that fits. A screen of 500 by 1000 in 1000 by 1000
  // pixels keeps its scale of 1 and gets bars of 250 at the left and right.
  const Vec2 shown = screen * std::min(width / screen.x, height / screen.y);
  // The quarter makes a bar of 10.5 pixels always round down to 10, where rounding half to even
  // alone would turn 11.5 into 12. The opposite side uses the same bar, so the picture stays
  // centred.
  const int left = RoundHalfToEven((width - shown.x) / 2 - 0.25f);
  const int top = RoundHalfToEven((height - shown.y) / 2 - 0.25f);
  viewport = {left, top, width - left, height - top};
  renderer.Textures().budget =
      kScreenfulsOfTextures * sizeof(Pixel) * viewport.Width() * viewport.Height();
}

Vec2 Window::ToScreen(int x, int y) const {
  // Half a point is added to aim at the middle of the point, and the density turns points into the
  // viewport's pixels.
  const Vec2 share{((x + 0.5f) * pixelsPerPoint - viewport.left) / viewport.Width(),
                   ((y + 0.5f) * pixelsPerPoint - viewport.top) / viewport.Height()};
  // The origin moves to the middle and y turns upwards. Shares of 0.75 and 0.25 on a screen of 500
  // by 1000 become 125 and 250. A place on the bars lies outside half the screen's size.
  return Vec2{share.x - 0.5f, 0.5f - share.y} * ScreenSize();
}

void Window::Handle(const SDL_Event& event) {
  Input& input = Input::Get();
  switch (event.type) {
    case SDL_QUIT:
      return RequestQuit();
    case SDL_WINDOWEVENT:
      return HandleWindowEvent(event.window.event);
    case SDL_RENDER_DEVICE_RESET:
      // The textures are lost with the device and have to be made anew.
      return renderer.Textures().Clear();
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      return input.PressTouch(ToScreen(event.button.x, event.button.y));
    case SDL_MOUSEBUTTONUP:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      return input.ReleaseTouch(ToScreen(event.button.x, event.button.y));
    case SDL_MOUSEMOTION:
      return input.MoveTouch(ToScreen(event.motion.x, event.motion.y));
    case SDL_MOUSEWHEEL:
      return input.TurnWheel(ToScreen(event.wheel.mouseX, event.wheel.mouseY),
                             event.wheel.preciseY);
    case SDL_TEXTINPUT:
      return HandleText(event.text.text);
    case SDL_TEXTEDITING:
      return HandleComposition(event.edit.text);
    case SDL_TEXTEDITING_EXT:
      HandleComposition(event.editExt.text);
      return SDL_free(event.editExt.text);
    case SDL_KEYDOWN:
      return HandleKey(event.key);
    default:
      return;
  }
}

void Window::HandleWindowEvent(int kind) {
  if (kind == SDL_WINDOWEVENT_FOCUS_GAINED) {
    Engine::Current().SetFocus(true);
  } else if (kind == SDL_WINDOWEVENT_FOCUS_LOST) {
    // The button may be let go over another window, so the touch ends here without counting as a
    // release.
    Input::Get().CancelTouch();
    KeepComposition();
    Engine::Current().SetFocus(false);
  }
}

void Window::HandleKey(const SDL_KeyboardEvent& event) {
  Input& input = Input::Get();
  // A new key means that the text to come is new, not a late echo of an old composition.
  leftBehind.clear();
  // AltGr may come with Ctrl, and then types.
  const bool isShortcut = (event.keysym.mod & KMOD_CTRL) && !(event.keysym.mod & KMOD_ALT);
  const bool isComposing = !input.ComposedText().empty();
  if (isComposing) {
    // Held back until the queue is empty, so that it follows the text of the composition.
    typedLast += TakeTextOfKey();
  } else if (isShortcut) {
    TakeTextOfKey();  // Russian layouts have one even for Ctrl+V.
  }
  if (isShortcut && IsV(event.keysym)) {
    if (!isComposing) return input.TypeText(PastedText());
    typedLast += PastedText();
    return;
  }
  const auto key = ToKey(event.keysym.sym);
  // A held key counts once, except for those that delete or move the caret.
  if (!key || (event.repeat && !Repeats(*key))) return;
  if (isComposing && *key == Key::Enter) {
    entersLast = true;
  } else {
    input.PressKey(*key);
  }
}

void Window::HandleText(std::string_view text) {
  // Drops text that a field has already kept. With "nihao" left behind, an arriving "ni" is
  // swallowed and "hao" is still expected; anything that does not match is typed.
  if (leftBehind.starts_with(text)) {
    leftBehind.erase(0, text.size());
  } else {
    Input::Get().TypeText(text);
  }
}

void Window::HandleComposition(std::string_view text) {
  // Text here means that a new composition has begun. An empty one only ends the old, whose echo
  // may still come.
  if (!text.empty()) leftBehind.clear();
  Input::Get().ComposeText(text);
}

// An input method forgets what it was composing when the player turns to another window.
void Window::KeepComposition() {
  // Remembered so that HandleText can drop the same text if the input method types it after all.
  leftBehind = Input::Get().ComposedText();
  Input::Get().TypeText(leftBehind);
  Input::Get().ComposeText("");
}

// A field keeps what was being composed when it loses the caret. Some input methods type it then,
// too, which only arrives once another field has the caret.
void Window::FollowTextInput() {
  const Input& input = Input::Get();
  if (input.wantsText) TellFieldPlace();
  // SDL is told only of a change, so this can run in every frame.
  if (input.wantsText == static_cast<bool>(SDL_IsTextInputActive())) return;
  input.wantsText ? SDL_StartTextInput() : SDL_StopTextInput();
  if (!input.wantsText) leftBehind = input.ComposedText();
}

void Window::TellFieldPlace() {
  const Rect& field = Input::Get().fieldPlace;
  // Units to pixels to points: 2000 pixels for 1000 units, at 2 pixels a point, make 1 point a
  // unit.
  const float pointsPerUnit = viewport.Height() / ScreenSize().y / pixelsPerPoint;
  const Vec2 middle{(viewport.left + viewport.right) / pixelsPerPoint / 2,
                    (viewport.top + viewport.bottom) / pixelsPerPoint / 2};
  // Points count downwards from the top, so the field's upper edge, max.y, becomes the corner's y
  // with its sign turned.
  const Vec2 corner = middle + Vec2{field.min.x, -field.max.y} * pointsPerUnit;
  const Vec2 size = field.Size() * pointsPerUnit;
  const Rect place{corner, corner + size};
  // Input methods hear of the place only when it has moved.
  if (std::exchange(toldPlace, place) == place) return;
  const SDL_Rect rect{static_cast<int>(corner.x), static_cast<int>(corner.y),
                      static_cast<int>(size.x), static_cast<int>(size.y)};
  SDL_SetTextInputRect(&rect);
}

void Window::Present() {
  Draw();
  WaitForNextFrame();
}

void Window::Draw() {
  const bool unseen = SDL_GetWindowFlags(window.get()) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN);
  // Only the drawing is skipped; Present still waits, so an unseen window does not spin.
  if (unseen || viewport.IsEmpty()) return;
  surface.Clear(kEmptyScreenColor);
  renderer.Draw(Engine::Current().Root(), viewport);
  SDL_RenderPresent(device.get());
}

void Window::WaitForNextFrame() {
  // On time, the next frame is due one period after the last. After a stall the due time is at
  // most one period in the past, so the game catches up by about a frame instead of rushing
  // through all it missed. The first frame does not wait.
  nextFrame = std::max(nextFrame + kFramePeriod, std::chrono::steady_clock::now() - kFramePeriod);
  std::this_thread::sleep_until(nextFrame);
}
