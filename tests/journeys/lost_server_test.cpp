// The stand-in's file is the real save. Losing it must not cost the player what they have.
#include <fstream>

#include "core/game_data_manager.h"
#include "platform/files.h"
#include "support/online_game.h"

namespace {

namespace fs = std::filesystem;

void Scribble(const fs::path& file, std::streamoff from) {
  // Opening for both reading and writing keeps the rest of the file, where writing alone would
  // empty it. From 0 the start of the file is ruined; from 4096 the first 4096 bytes stay whole
  // and the damage lies further in.
  std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).seekp(from)
      << std::string(8192, 'x');
}

struct Mishap {
  const char* name;
  void (*happen)(const fs::path& folder);
  // Whether a "server.db.damaged" is expected afterwards. A file that is missing leaves nothing to
  // set aside.
  bool leavesDamagedFile;
};

const Mishap kMishaps[] = {
    {"no database", [](const fs::path& folder) { Scribble(folder / "server.db", 0); }, true},
    {"bad pages", [](const fs::path& folder) { Scribble(folder / "server.db", 4096); }, true},
    {"missing", [](const fs::path& folder) { fs::remove(folder / "server.db"); }, false},
    {"missing with the settings",
     [](const fs::path& folder) {
       fs::remove(folder / "server.db");
       fs::remove(folder / "settings.db");
     },
     false},
};

// Answers the player's id.
std::string PlayAWhile(const fs::path& folder) {
  // Ends with this function, so the game is gone before a mishap touches its files.
  Game game({.dataFolder = folder});
  SignIn(game);
  ChangePlayer([](UserInfo_Jons& player) {
    player.game_level = 3;
    player.coin = 777;
    // Adds the difference, which makes the count exactly 9 whatever the player began with.
    player.AddItem(ItemId::kUfo, 9 - player.ItemCount(ItemId::kUfo));
  });
  GameDataManager::GameData()->starPointList = {3, 2};
  GameDataManager::Instance()->SaveTextFileFromJsonData();
  return Player().br_uid;
}

TEST(ALostServerFile, IsRebuiltFromTheDevicesCopy) {
  for (const Mishap& mishap : kMishaps) {
    SCOPED_TRACE(mishap.name);
    const TemporaryFolder folder;
    const std::string id = PlayAWhile(folder.Path());
    mishap.happen(folder.Path());

    Game game({.dataFolder = folder.Path()});
    SignIn(game);
    // The same id shows that the old player came back and no new one was made.
    EXPECT_EQ(Player().br_uid, id);
    EXPECT_EQ(Player().game_level, 3);
    EXPECT_EQ(Player().coin, 777);
    EXPECT_THAT(GameDataManager::GameData()->starPointList, testing::ElementsAre(3, 2));
    EXPECT_EQ(Service<Files>().Exists("server.db.damaged"), mishap.leavesDamagedFile);

    // The rebuilt server must also take new orders: one bought on top of 9 makes 10.
    Client().ItemBuy(ItemId::kUfo, 1, "normal", {}, {});
    UntilServerIsIdle(game);
    EXPECT_EQ(Player().ItemCount(ItemId::kUfo), 10);
  }
}

}  // namespace
