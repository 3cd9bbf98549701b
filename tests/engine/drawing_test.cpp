/*
 * Draws small scenes on a screen of 200 by 200 and checks the pixels, along with line breaking,
 * texture reuse and allocations. Tests build nodes with Show and read them with At or Count, both
 * of which take a new screenshot of the tree as it stands. What has to carry over from frame to
 * frame, such as textures or a trail, goes through FilmFrame instead, which steps the engine and
 * draws with one lasting Renderer. Line breaking is checked on letters of width 1, apart from
 * drawing.
 */
#include <SDL.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <numeric>

#include "engine/assets.h"
#include "engine/draw/art_library.h"
#include "engine/draw/clip.h"
#include "engine/draw/draw_problems.h"
#include "engine/draw/particles.h"
#include "engine/draw/picture_surface.h"
#include "engine/draw/renderer.h"
#include "engine/draw/screenshot.h"
#include "engine/draw/sprite.h"
#include "engine/draw/text.h"
#include "engine/draw/text_layout.h"
#include "engine/draw/window_surface.h"
#include "engine/run.h"
#include "support/allocations.h"
#include "support/bare_engine.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

constexpr Pixel kRed{0xee, 0x3a, 0x4c, 255};
constexpr Pixel kBlue{0x2a, 0x9b, 0xf2, 255};
constexpr Pixel kPaper{255, 255, 255, 255};
constexpr Pixel kInk{0, 0, 0, 255};
constexpr Pixel kNothing = kEmptyScreenColor;
constexpr int kSide = 200;

class Draw : public testing::Test, public BareEngine {
 protected:
  Draw() {
    engine.SetScreenSize({kSide, kSide});
    ArtLibrary& art = RunState<ArtLibrary>();
    // Red on the left and white on the right. A name such as halves@blue recolours the red and
    // leaves the white.
    art.Define("halves",
               R"(<svg width="20" height="20"><rect width="10" height="20" fill="#EE3A4C"/>
                            <rect x="10" width="10" height="20" fill="#fff"/></svg>)");
    // A black border 5 wide around white. The slice of 10 takes in the whole border, so stretching
    // the middle does not widen it.
    art.Define("frame", R"(<svg viewBox="0 0 30 30" data-slice="10"><rect width="30" height="30"/>
                           <rect x="5" y="5" width="20" height="20" fill="#fff"/></svg>)");
    art.Define("disc",
               R"(<svg width="20" height="20"><circle cx="10" cy="10" r="7" fill="#fff"/></svg>)");
  }

  template <class T, class... Args>
  T& Show(Vec2 size, Args&&... args) {
    Node& node = AddNode();
    node.size = size;
    return node.Add<T>(std::forward<Args>(args)...);
  }

  // Counts from the centre of the screen with y upwards, whereas pixels count from the top left:
  // At(-20, 0) reads pixel (80, 100).
  static Pixel At(int x, int y) { return TakeScreenshot().At(kSide / 2 + x, kSide / 2 - y); }

  static int Count(Pixel wanted) {
    const Picture picture = TakeScreenshot();
    // Treats the picture as a single run of pixels, which needs its rows to follow one another
    // without gaps.
    return std::count(picture.Row(0), picture.Row(0) + kSide * kSide, wanted);
  }

  void FilmFrame() {
    Step();
    film.Draw(engine.Root(), {0, 0, kSide, kSide});
  }

  void SetUp() override { surface.Clear(kSide, kSide, kNothing); }

  // Has to be declared before film, which is constructed from it.
  PictureSurface surface;
  Renderer film{surface, Renderer::Mode::Film};
};

TEST_F(Draw, SpritesAreRecolouredFlippedAndSharpAtAnySize) {
  Sprite& sprite = Show<Sprite>({100, 100}, "halves");
  EXPECT_EQ(At(-20, 0), kRed);
  // Off the pixel grid on purpose. Edges that were not moved onto whole pixels would blend, and
  // the exact counts below would come out short.
  sprite.node->position = {0.3f, 0.4f};
  sprite.name = "halves@blue";
  sprite.flipX = true;
  EXPECT_EQ(At(20, 0), kBlue);
  EXPECT_EQ(Count(kBlue), 50 * 100);
  EXPECT_EQ(Count(kPaper), 50 * 100);
}

TEST_F(Draw, SlicedBordersKeepTheirWidth) {
  Show<Sprite>({160, 60}, "frame");
  // With 5 taken off each side, 160 by 60 leaves 150 by 50. A plain stretch would make the side
  // borders about 27 wide.
  EXPECT_EQ(Count(kPaper), 150 * 50);
  EXPECT_EQ(Count(kInk), 160 * 60 - 150 * 50);
}

TEST_F(Draw, FillsShowTheirShareFromTheirSide) {
  Sprite& sprite = Show<Sprite>({100, 100}, kWhite);
  sprite.fillAmount = 0.25f;
  // A quarter of 100 by 100 is 2500 pixels, whichever way it is cut. The turning fills start at
  // the top, so a quarter covers the upper right clockwise and the upper left anticlockwise.
  const std::tuple<Fill, int, int> cases[] = {
      {Fill::FromLeft, -40, 0}, {Fill::FromRight, 40, 0},  {Fill::FromBottom, 0, -40},
      {Fill::FromTop, 0, 40},   {Fill::Clockwise, 20, 20}, {Fill::Anticlockwise, -20, 20}};
  for (const auto& [fill, x, y] : cases) {
    sprite.fill = fill;
    EXPECT_EQ(At(x, y), kPaper);
    EXPECT_EQ(Count(kPaper), 2500);
  }
}

TEST_F(Draw, TurnedSpritesHaveNoDarkFringe) {
  Show<Sprite>({kSide, kSide}, kWhite);
  // White turned on white has to stay pure white. If the edges took in the black of transparent
  // pixels, some would come out darker and be missing from the count.
  Show<Sprite>({77, 77}, "disc").node->rotation = 31;
  EXPECT_EQ(Count(kPaper), kSide * kSide);
}

TEST_F(Draw, LargeAndTurnedSpritesLookTheSameWithoutAGraphicsCard) {
  constexpr int kScale = 7, kLarge = kScale * kSide;
  Show<Sprite>({kSide, kSide}, "halves");
  Show<Sprite>({150, 80}, "halves@blue").node->rotation = 90;
  Show<Sprite>({140, 140}, "halves").node->rotation = 30;
  Picture shown(kLarge, kLarge);
  // The surface borrows the pixels of shown instead of copying them, so shown must outlive it. The
  // renderer draws into this surface and, being declared later, is destroyed before it.
  const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> target(
      SDL_CreateRGBSurfaceWithFormatFrom(shown.Row(0), kLarge, kLarge, 32, shown.BytesPerRow(),
                                         SDL_PIXELFORMAT_RGBA32),
      SDL_FreeSurface);
  const std::unique_ptr<SDL_Renderer, decltype(&SDL_DestroyRenderer)> device(
      SDL_CreateSoftwareRenderer(target.get()), SDL_DestroyRenderer);
  WindowSurface window(device.get());
  Renderer renderer(window, Renderer::Mode::Still);
  renderer.Draw(engine.Root(), {0, 0, kLarge, kLarge});
  // SDL gathers drawing commands, and without the flush some might not have reached the pixels
  // yet.
  SDL_RenderFlush(device.get());

  const Picture wanted = TakeScreenshot(kScale);
  int same = 0;
  for (int y = 0; y < kLarge; ++y)
    for (int x = 0; x < kLarge; ++x) same += shown.At(x, y) == wanted.At(x, y);
  // Allows 1 percent of the 1,960,000 pixels to differ.
  EXPECT_GT(same, 0.99 * kLarge * kLarge);
}

TEST_F(Draw, OrderGoesByLayerThenDepthThenTree) {
  const auto square = [](Node& parent, float z, Color color) -> Node& {
    Node& node = parent.AddChild();
    node.size = {1, 1};
    node.position.z = z;
    node.Add<Sprite>(color);
    return node;
  };
  // A smaller z is nearer, so white covers black although black comes later in the tree.
  Node& near = square(CurrentScene().world, -1, kWhite);
  Node& far = square(CurrentScene().world, 1, kBlack);
  EXPECT_EQ(At(0, 0), kPaper);
  // Depths add up along the tree: 1 - 2 = -1, the same as near. The tie goes to the later node in
  // the tree, so red is on top.
  square(far, -2, Color::Hex(0xee3a4c));
  EXPECT_EQ(At(0, 0), kRed);
  Show<Sprite>({10, 10}, kBlack);
  EXPECT_EQ(At(0, 0), kInk);
  near.sortingOrder = Layer::kAboveInterface;
  EXPECT_EQ(At(0, 0), kPaper);
}

TEST_F(Draw, ClipsNest) {
  // The content is larger than both clips and shows just where they overlap, 40 wide from the
  // outer and 30 high from the inner.
  Node& inner = Show<Clip>({40, 100}).node->AddChild();
  inner.size = {100, 30};
  inner.Add<Clip>();
  Node& content = inner.AddChild();
  content.size = {kSide, kSide};
  content.Add<Sprite>(kWhite);
  EXPECT_EQ(Count(kPaper), 40 * 30);
}

TEST_F(Draw, PicturesSurvivePngAndRubbishIsRefused) {
  const std::string png = Picture(300, 300, kBlue).ToPng();
  Show<Sprite>({50, 50}).picture = Picture::FromBytes(png);
  EXPECT_EQ(Count(kBlue), 50 * 50);
  // The last goes on after its header with an empty chunk, and then breaks off.
  const std::string chunk("\0\0\0\0tRNS\0\0\0\0", 12);
  // The first 33 bytes are the signature of 8 and the header chunk of 25. The other cases are a
  // file cut short, a different format and no bytes at all.
  for (const std::string& bytes :
       {png.substr(0, 60), std::string("<svg/>"), std::string(), png.substr(0, 33) + chunk}) {
    EXPECT_EQ(Picture::FromBytes(bytes), nullptr);
  }
}

// Breaks the text into lines at most 7 wide and ends each with a bar. Letters count 1 and a
// newline 0, so the expected breaks can be counted by hand.
std::string Broken(std::string_view text, decltype(BreakLines) breakLines) {
  std::vector<Letter> letters = ReadLetters(text, true, RunState<Typeface>());
  for (Letter& letter : letters) letter.glyph.advance = letter.character == U'\n' ? 0 : 1;
  std::string broken;
  for (const TextLine& line : breakLines(letters, 7, false)) {
    broken += ToUtf8(std::span(letters).subspan(line.first, line.count)) + '|';
  }
  return broken;
}

TEST_F(Draw, LinesBreakWhereTheLanguageAllows) {
  // "one two" is exactly 7 wide and fits, and the space at the break is dropped. "bravo !" stays
  // whole because the mark may not start a line. For the same reason the seventh kana moves down
  // with the full stop after it, although it would have fitted. Bytes that are not UTF-8 show as
  // question marks, and colour tags take up no room.
  const std::pair<const char*, const char*> cases[] = {
      {"one two three", "one two|three|"},
      {"well-known word", "well-|known|word|"},
      {"a\n\nb", "a||b|"},
      {"ah bravo !", "ah|bravo !|"},
      {"あいうえおかき。く", "あいうえおか|き。く|"},
      {"すぐにロケットを発射", "すぐに|ロケットを発射|"},
      {"太棒了！继续收集星星", "太棒了！|继续收集星星|"},
      {"별을 모으세요 지금", "별을 모으세요|지금|"},
      {"bad\xff\xe3", "bad??|"},
      {"<color=#ff0000>red</color>", "red|"}};
  for (const auto& [text, expected] : cases) EXPECT_EQ(Broken(text, BreakLines), expected);
}

TEST_F(Draw, LinesOfLabelsAreOfLikeLength) {
  // Filling the first line would split "a bc de f" into 7 and 1, while the even break gives 4 and
  // 4. A sentence end is preferred to even lengths, as in "a." before "bc de f". A word wider than
  // the line keeps a line to itself and is not cut.
  const std::pair<const char*, const char*> cases[] = {
      {"a bc de f", "a bc|de f|"},
      {"a. bc de f", "a.|bc de f|"},
      {"abc d efgh", "abc|d efgh|"},
      {"abcd ef ghij", "abcd|ef ghij|"},
      {"ab cd ef\n\ngh ", "ab cd|ef||gh|"},
      {"unbreakable a b c d e", "unbreakable|a b c|d e|"},
      {"あいうえおかきくけこ", "あいうえお|かきくけこ|"},
      {"好！继续收集星星", "好！|继续收集星星|"},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(Broken(text, BreakLinesEvenly), expected);
}

TEST_F(Draw, TextWrapsThenShrinksAndStaysInItsBox) {
  Text& text = Show<Text>({150, 100}, "Level cleared", TextStyle{.size = 32, .outline = 3});
  EXPECT_FLOAT_EQ(text.FittedSize().y, 2 * 32 * text.style.lineSpacing);
  // Two lines at size 32 no longer fit this height, so the text has to become smaller.
  text.node->size.y = 36;
  EXPECT_LT(text.FittedSize().y, 32);
  EXPECT_GT(Count(kPaper), 100);
  EXPECT_GT(Count(kInk), 100);
  // Covers the box, with one unit to spare at either side, in the background colour. Text or
  // outline sticking out further would leave pixels of another colour.
  Show<Sprite>({152, 36}, Color{kNothing.r / 255.f, kNothing.g / 255.f, kNothing.b / 255.f});
  EXPECT_EQ(Count(kNothing), kSide * kSide);
}

TEST_F(Draw, WhatCannotBeDrawnIsRecorded) {
  Show<Text>({}, "Größe ça Привет ひらがな 한국어 关卡 \U0001F9A9");
  TakeScreenshot();
  EXPECT_THAT(RunState<DrawProblems>().Take(), IsEmpty());

  // Three separate problems: a letter without a glyph, an unknown colour name, and text that does
  // not fit its box. They are expected in the order of drawing.
  Show<Text>({}, "\u05D0");
  Show<Sprite>({}, "disc@mauve");
  Show<Text>({60, 30}, "Far too many words for so small a box");
  TakeScreenshot();
  EXPECT_THAT(RunState<DrawProblems>().Take(),
              ElementsAre(HasSubstr("U+05D0"), HasSubstr("disc@mauve"), HasSubstr("overflows")));
}

// A length in percent, for one, would be measured against the band.
TEST_F(Draw, EveryLargeDrawingLooksTheSameWhenMadeInBands) {
  constexpr int kWidth = 256, kHeight = 300, kLeastHeight = 400;
  for (const auto& file : std::filesystem::recursive_directory_iterator(AssetPath("art"))) {
    const auto drawing = Drawing::Parse(file.is_regular_file() ? *ReadWholeFile(file) : "");
    // A folder is parsed as an empty text, gives no drawing and is passed over here.
    if (!drawing || drawing->Height() < kLeastHeight) continue;
    const Picture whole = drawing->Rasterise(kWidth, kHeight);
    const Picture banded = Drawing::RasteriseAll({{{&*drawing, kWidth, kHeight}}})[0];
    const int unlike = std::transform_reduce(
        whole.Row(0), whole.Row(kHeight), banded.Row(0), 0, std::plus(), [](Pixel a, Pixel b) {
          // Green is weighed by alpha, so a difference in colour does not count where both pixels
          // are transparent.
          return std::abs(a.a - b.a) + std::abs(a.g * a.a - b.g * b.a) / 255 > 16;
        });
    // Up to 64 stray pixels pass, but a seam right across the 256 of the width does not.
    EXPECT_LE(unlike, kWidth / 4) << file.path();
  }
}

TEST_F(Draw, ATweenRasterisesAFewTimesAndEndsSharp) {
  Node& node = *Show<Sprite>({100, 100}, "halves").node;
  for (int frame = 1; frame <= 60; ++frame) {
    node.SetScale(0.2f + 0.8f * frame / 60);
    FilmFrame();
  }
  // The 60 frames have 60 different sizes, so most must be drawn by scaling a texture made
  // earlier.
  EXPECT_LE(film.Textures().RasterisedCount(), 5);
  for (int frame = 0; frame < 10; ++frame) FilmFrame();
  // Pixels 99 and 100 lie on either side of the line between the colours. A scaled texture would
  // blend them, so pure colours show that the final size was made.
  EXPECT_EQ(surface.Result().At(99, 100), kRed);
  EXPECT_EQ(surface.Result().At(100, 100), kPaper);
}

TEST_F(Draw, AnOldSizeStandsInWhileALargerIsMadeOnAnotherThread) {
  film.Textures().usesThreads = true;
  Node& node = *Show<Sprite>({20, 20}, "halves").node;
  FilmFrame();
  node.size = {180, 180};
  FilmFrame();
  // The old texture, stretched from 20 to 180, is already red well inside its half but blurred
  // beside the middle.
  EXPECT_EQ(surface.Result().At(40, 100), kRed);
  EXPECT_NE(surface.Result().At(99, 100), kRed);
  // The other thread finishes at a time of its own, so frames are drawn until the sharp texture
  // appears, with a limit.
  for (int frame = 0; frame < 10'000 && surface.Result().At(99, 100) != kRed; ++frame) FilmFrame();
  EXPECT_EQ(surface.Result().At(99, 100), kRed);
  EXPECT_LE(film.Textures().RasterisedCount(), 3);
}

TEST_F(Draw, TexturesStayWithinTheirBudget) {
  struct Blank : RasterSource {
    std::uint64_t Key() const override { return key; }
    Picture Rasterise(int width, int height) const override { return {width, height}; }
    std::uint64_t key = 0;
  } always, passing;
  constexpr std::size_t kBudget = 1 << 20;
  TextureCache cache(surface, kBudget);
  // At four bytes a pixel a texture takes 40,000 bytes, so the budget of 1,048,576 holds 26. The
  // keys start at 1 because always has key 0.
  for (passing.key = 1; passing.key <= 100; ++passing.key) {
    cache.Get(always, 100, 100, TextureCache::Fit::Exact);
    cache.Get(passing, 100, 100, TextureCache::Fit::Exact);
    cache.EndFrame();
    ASSERT_LE(cache.Bytes(), kBudget);
  }
  // One for always and 100 for the passing keys. A larger number would mean that a texture used in
  // each frame had been thrown out.
  EXPECT_EQ(cache.RasterisedCount(), 101);
}

TEST_F(Draw, ABurstFliesDiesAndReplaysWhenSwitchedOnAgain) {
  Node& node =
      *Show<Particles>(
           {},
           ParticleRecipe{
               .burst = 1, .life = 1, .direction = 90, .speed = 100, .size = 10, .fadeFrom = 1})
           .node;
  // Half a second at 100 a second, straight up, puts the particle at 50. Another 31 frames take it
  // just past its life of one second.
  Step(30);
  EXPECT_EQ(At(0, 50), kPaper);
  Step(31);
  EXPECT_EQ(Count(kPaper), 0);
  node.SetActive(false);
  node.SetActive(true);
  EXPECT_EQ(At(0, 0), kPaper);
}

TEST_F(Draw, ATrailStaysBehind) {
  Node& node = *Show<Particles>({}, ParticleRecipe{.rate = 120, .trail = true, .size = 6}).node;
  for (int frame = 0; frame < 10; ++frame, node.position.x += 8) FilmFrame();
  // The node has moved on to x = 80. Particles that moved along with it would have left this place
  // empty.
  EXPECT_EQ(At(20, 0), kPaper);
}

TEST_F(Draw, AQuietFrameAllocatesNothing) {
  Show<Sprite>({100, 100}, "frame@green");
  // The text is too long for the buffer inside a string, so copying it during a frame would show
  // up as an allocation.
  Show<Text>({100, 100}, "A text too long to be kept inside its string", TextStyle{.outline = 2});
  // Lets caches and buffers fill before the counting starts.
  for (int frame = 0; frame < 10; ++frame) FilmFrame();

  const int before = AllocationsSoFar();
  FilmFrame();
  EXPECT_EQ(AllocationsSoFar(), before);
}

}  // namespace
