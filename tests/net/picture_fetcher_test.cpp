#include "net/picture_fetcher.h"

#include "engine/assets.h"
#include "engine/draw/picture.h"
#include "platform/files.h"
#include "standins/server/stand_in_server.h"
#include "standins/server/world.h"
#include "support/online_game.h"

namespace {

class Pictures : public OnlineGame {
 protected:
  static World& Server() { return Service<StandInServer>().GetWorld(); }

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
  const std::string chest = Server().PictureAddress("icons/chest");
  Service<Files>().Write("device-id", "mine");
  for (const char* name : {"device-id", "../device-id"}) EXPECT_TRUE(Fetches(chest, name));
  EXPECT_EQ(Service<Files>().Read("device-id"), "mine");

  game.GoOffline();
  EXPECT_TRUE(Fetches(chest, "device-id"));
  EXPECT_FALSE(Fetches(chest, "../device-id"));
}

TEST_F(Pictures, WhatIsNoPictureEndsInNullAndIsNotKept) {
  for (const std::string& address :
       {Server().PictureAddress("no/such"), Server().PictureAddress("../art/icons/chest"),
        Server().host + "/json/", std::string("file:///etc/passwd"), std::string()}) {
    EXPECT_FALSE(Fetches(address, "a")) << address;
  }
  EXPECT_FALSE(IsPictureKept("a"));
}

TEST_F(Pictures, AFeatureServesItsOwnPaths) {
  Server().commands.pictures.push_back([](World&, std::string_view path) -> std::string {
    return path == "/hat" ? "events/hat@blue" : "";
  });
  EXPECT_TRUE(Fetches(Server().host + "/hat?width=50", "hat"));
}

TEST(PictureSize, IsReadBeforeAnythingIsUnpacked) {
  EXPECT_NE(Picture::FromBytes(Picture(4096, 1).ToPng()), nullptr);
  EXPECT_EQ(Picture::FromBytes(Picture(4097, 1).ToPng()), nullptr);
  EXPECT_NE(Picture::FromFile(AssetPath("../docs/screenshots/game.jpg")), nullptr);
}

}  // namespace
