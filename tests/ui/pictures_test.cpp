/*
 * Covers how portraits get their pictures and which icon names ImageManager hands out. A portrait
 * given an id uses a stored picture if that can be decoded, and otherwise asks the scripted host,
 * stores the answer under pictures/ and shows it. The ImageManager tests need no web, since they
 * look at names and at whether a sprite exists for them.
 */
#include <gtest/gtest.h>

#include "engine/draw/picture.h"
#include "platform/files.h"
#include "support/game.h"
#include "support/scripted_web.h"
#include "ui/image_manager.h"
#include "ui/theme.h"
#include "ui/ui_portrait.h"

namespace {

constexpr const char* kHost = "https://faces.example";

// A real PNG, because the bytes have to decode before a portrait accepts them; the same bytes are
// later compared with the stored file.
std::string Photo() { return Picture(16, 16, {200, 0, 200, 255}).ToPng(); }

class Portraits : public testing::Test {
 protected:
  static Ref<UIPortrait> Showing(std::string_view id) {
    Ref<UIPortrait> portrait;
    Avatar().As(portrait).AddTo(CurrentScene().interface);
    portrait->Initialize(id);
    return portrait;
  }

  Game game{{.configuration = {.socialPictureHost = kHost}}};
  ScriptedWeb& web = ScriptedWeb::Install(kHost);
};

TEST_F(Portraits, OneLoadServesAllWhoStillWaitForIt) {
  web.bodies = {Photo()};
  const Ref<UIPortrait> first = Showing("42");
  const Ref<UIPortrait> second = Showing("42");
  const Ref<UIPortrait> recycled = Showing("42");
  // This portrait moves on to another id while the load for 42 is under way, as a reused list row
  // would. The late answer must neither appear in it nor be stored under 43.
  recycled->Initialize("43");
  game.Step(5);
  EXPECT_EQ(web.requests[0].url, "https://faces.example/42/picture?width=50&height=50");
  EXPECT_TRUE(first->imgPortrait->picture && second->imgPortrait->picture);
  EXPECT_FALSE(recycled->imgPortrait->picture);
  EXPECT_FALSE(Service<Files>().Exists("pictures/43"));
  // No frame passes before the check, so the picture has to be set within Initialize.
  EXPECT_TRUE(Showing("42")->imgPortrait->picture);
}

TEST_F(Portraits, AStoredPictureIsUsedAndAStubIsFetchedAgain) {
  Service<Files>().Write("pictures/good", Photo());
  // A file that exists but holds no picture must not block the download, which then overwrites it.
  Service<Files>().Write("pictures/stub", "x");
  web.bodies = {Photo()};
  const Ref<UIPortrait> good = Showing("good");
  const Ref<UIPortrait> stub = Showing("stub");
  game.Step(5);
  EXPECT_EQ(web.requests.size(), 1);
  EXPECT_TRUE(good->imgPortrait->picture && stub->imgPortrait->picture);
  EXPECT_EQ(Service<Files>().Read("pictures/stub"), Photo());
}

TEST_F(Portraits, AnIdThatIsNoPlainTokenShowsTheDefault) {
  // The id becomes part of both a file path and a web address, so one containing dots, slashes or
  // a question mark is turned away before any request is made.
  for (const char* id : {"../x", "gameinit.z", "settings.db", "a/b", "a?b"}) {
    EXPECT_EQ(Showing(id)->imgPortrait->name, ImageManager::textureDefaultPic);
  }
  game.Step(5);
  EXPECT_TRUE(web.requests.empty());
}

TEST(ImageManager, AnswersNothingForWhatHasNoIcon) {
  const auto goal = ImageManager::GetImageName;
  EXPECT_EQ(goal(BlockType::TNT, ColorType::Green, ObstacleType::None), "pieces/tnt@green");
  EXPECT_EQ(goal(BlockType::Normal, ColorType::None, ObstacleType::Bubble), "pieces/bubble_icon");
  EXPECT_EQ(goal(BlockType::Normal, ColorType::None, ObstacleType::None), "");
  // COLOR_MAX only marks the end of the colours, so it must give an empty name and not a made-up
  // one.
  EXPECT_EQ(goal(BlockType::TNT, ColorType::COLOR_MAX, ObstacleType::BubbleFish), "");
  EXPECT_EQ(ImageManager::GetIconImage(9), ImageManager::GetIconImage(22));
  // Unknown ids do not only lie outside the range: 13 and 14 sit between 9 and 22, which do have
  // an icon.
  for (const int id : {-1, 0, 1, 13, 14, 26}) EXPECT_EQ(ImageManager::GetIconImage(id), "") << id;
}

TEST(ImageManager, EveryRewardAndPlayerPictureIsDrawn) {
  Game game;
  // Walking the tables themselves means that a name added later without a matching sprite fails
  // here and is named in the message.
  const auto expectDrawn = [](const auto& names) {
    for (const char* name : names) EXPECT_TRUE(Sprite::Exists(name)) << name;
  };
  expectDrawn(ImageManager::ItemIconImage);
  expectDrawn(ImageManager::TreasureRewardIconImage);
  expectDrawn(ImageManager::questRewardImage);
  expectDrawn(ImageManager::ProfileImage);
  expectDrawn(ImageManager::DummyImage);
  expectDrawn(ImageManager::teamCrownImage);
}

}  // namespace
