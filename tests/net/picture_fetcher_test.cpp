#include "net/picture_fetcher.h"

#include "engine/assets.h"
#include "engine/draw/picture.h"
#include "platform/files.h"
#include "support/online_game.h"
#include "support/server_world.h"

namespace {

class Pictures : public OnlineGame {
 protected:
  bool Fetches(const std::string& address, const std::string& name) {
    int answers = 0;
    bool hasPicture = false;
    FetchAndKeepPicture(address, name, {WholeRun(), [&](std::shared_ptr<const Picture> picture) {
                                          ++answers;
                                          hasPicture = picture != nullptr;
                                        }});
    EXPECT_EQ(answers, 0);
    game.Step(3);
    EXPECT_EQ(answers, 1);
    return hasPicture;
  }
};

TEST_F(Pictures, AreKeptWhereNoNameCanHarmTheGamesFiles) {
  const std::string chest = ServerWorld().PictureAddress("icons/chest");
  Service<Files>().Write("device-id", "mine");
  for (const char* name : {"device-id", "../device-id"}) EXPECT_TRUE(Fetches(chest, name));
  EXPECT_EQ(Service<Files>().Read("device-id"), "mine");

  game.GoOffline();
  EXPECT_TRUE(Fetches(chest, "device-id"));
  EXPECT_FALSE(Fetches(chest, "../device-id"));
}

TEST_F(Pictures, WhatIsNoPictureEndsInNullAndIsNotKept) {
  for (const std::string& address :
       {ServerWorld().PictureAddress("no/such"), ServerWorld().PictureAddress("../art/icons/chest"),
        ServerWorld().host + "/json/", std::string("file:///etc/passwd"), std::string()}) {
    EXPECT_FALSE(Fetches(address, "a")) << address;
  }
  EXPECT_FALSE(IsPictureKept("a"));
}

TEST_F(Pictures, AFeatureServesItsOwnPaths) {
  ServerWorld().commands.pictures.push_back([](World&, std::string_view path) -> std::string {
    return path == "/hat" ? "events/hat@blue" : "";
  });
  EXPECT_TRUE(Fetches(ServerWorld().host + "/hat?width=50", "hat"));
}

TEST(PictureSize, IsReadBeforeAnythingIsUnpacked) {
  EXPECT_NE(Picture::FromBytes(Picture(4096, 1).ToPng()), nullptr);
  EXPECT_EQ(Picture::FromBytes(Picture(4097, 1).ToPng()), nullptr);
  EXPECT_NE(Picture::FromFile(AssetPath("../docs/screenshots/game.jpg")), nullptr);
}

}  // namespace
