/*
 * Checks how pictures are fetched, scaled, kept on the device and refused. Fetch is the way in for
 * most tests: it makes one request, insists on one answer and reduces the picture to its longer
 * side. The last two tests hand bytes or a file straight to the decoder and need no game.
 */
#include "net/picture_fetcher.h"

#include <algorithm>

#include "engine/assets.h"
#include "engine/draw/picture.h"
#include "engine/strings.h"
#include "platform/files.h"
#include "support/online_game.h"
#include "support/server_world.h"

namespace {

class Pictures : public OnlineGame {
 protected:
  // Its longer side; 0 without a picture.
  int Fetch(const std::string& address, const std::string& name, int shownSize) {
    int answers = 0;
    int side = 0;
    const auto arrived = [&](std::shared_ptr<const Picture> picture) {
      ++answers;
      if (picture) side = std::max(picture->Width(), picture->Height());
    };
    FetchAndKeepPicture(address, name, shownSize, {WholeRun(), arrived});
    // The answer must not arrive within the call itself, and must then come just once; a caller
    // may rely on both.
    EXPECT_EQ(answers, 0);
    game.Step(3);
    EXPECT_EQ(answers, 1);
    return side;
  }
  bool Fetches(const std::string& address, const std::string& name) {
    return Fetch(address, name, kOwnSize) > 0;
  }
};

TEST_F(Pictures, TakeNoMoreRoomThanTheyAreShownIn) {
  const std::string chest = ServerWorld().PictureAddress("icons/chest");
  const int ownSize = Fetch(chest, "chest", kOwnSize);
  EXPECT_GT(ownSize, 40);
  // Shown at 20, a picture is held at twice that. The kept "chest" and the freshly fetched "new"
  // must agree, and afterwards "chest" can still be had in full size, but not enlarged to 1000.
  for (const char* name : {"chest", "new"}) EXPECT_EQ(Fetch(chest, name, 20), 40);
  EXPECT_EQ(Fetch(chest, "chest", 1000), ownSize);
}

TEST_F(Pictures, AreKeptWhereNoNameCanHarmTheGamesFiles) {
  const std::string chest = ServerWorld().PictureAddress("icons/chest");
  Service<Files>().Write("device-id", "mine");
  for (const char* name : {"device-id", "../device-id"}) EXPECT_TRUE(Fetches(chest, name));
  EXPECT_EQ(Service<Files>().Read("device-id"), "mine");

  // Without a network only kept pictures can be had: the plain name was kept, the one that climbs
  // out of the folder was shown but not stored.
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
    // The path arrives without its query, so "?width=50" does not get in the way. An empty answer
    // means that the path is not this feature's.
    return path == "/hat" ? "events/hat@blue" : "";
  });
  EXPECT_TRUE(Fetches(ServerWorld().host + "/hat?width=50", "hat"));
}

TEST(PictureFile, IsSizedUpBeforeAnythingIsUnpacked) {
  // Both the sides and the area are limited. 2048 x 1024 is 2,097,152 pixels and passes; 2049 x 1
  // is too long; 1449 x 1449 has short enough sides, but 2,099,601 pixels.
  EXPECT_NE(Picture::FromBytes(Picture(2048, 1024).ToPng()), nullptr);
  EXPECT_EQ(Picture::FromBytes(Picture(2049, 1).ToPng()), nullptr);
  EXPECT_EQ(Picture::FromBytes(Picture(1449, 1449).ToPng()), nullptr);
  EXPECT_NE(Picture::FromFile(AssetPath("../docs/screenshots/game.jpg")), nullptr);

  std::string jpeg = Picture(8, 8).ToJpeg();
  EXPECT_NE(Picture::FromBytes(jpeg), nullptr);
  // FF DA opens a scan in a JPEG, and every scan costs decoding work. A hundred of them add a mere
  // 200 bytes, so the file's size would not give it away.
  for (int scans = 0; scans < 100; ++scans) jpeg += "\xFF\xDA";
  EXPECT_EQ(Picture::FromBytes(jpeg), nullptr);
}

TEST(PictureFile, ForPrintersIsRefused) {
  constexpr const char* kJpegInCmyk =
      "/9j/2wBDAAMCAgMCAgMDAwMEAwMEBQgFBQQEBQoHBwYIDAoMDAsKCwsNDhIQDQ4RDgsLEBYQERMUFRUVDA8X"
      "GBYUGBIUFRT/wAAUCAABAAEEQxEATREAWREASxEA/8QAFQABAQAAAAAAAAAAAAAAAAAACQj/xAAUEAEAAAAA"
      "AAAAAAAAAAAAAAAA/9oADgRDAE0AWQBLAAA/ACqFUhQYj//Z";
  EXPECT_EQ(Picture::FromBytes(DecodeBase64(kJpegInCmyk).value()), nullptr);
}

}  // namespace
