// The whole game on a data folder that lets it down.
#include <gmock/gmock.h>
#include <sys/resource.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>

#include "core/game_data_manager.h"
#include "core/local_data_manager.h"
#include "net/network_manager.h"
#include "support/start.h"
#include "support/test_log.h"

namespace {

using testing::HasSubstr;
using testing::ThrowsMessage;

// While it exists, no file takes another byte.
class FullDisk {
 public:
  FullDisk() {
    // The usual limits are saved first, because the destructor puts them back.
    getrlimit(RLIMIT_FSIZE, &usual);
    // Only the soft limit drops to 0. A process without privileges could not raise a lowered hard
    // limit again.
    const rlimit nothing{0, usual.rlim_max};
    // By default this signal ends the process. Ignored, it lets the write fail with an error the
    // game can handle.
    std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &nothing);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &usual); }

 private:
  rlimit usual{};
};

class ReadOnlyFolder {
 public:
  explicit ReadOnlyFolder(const std::filesystem::path& folder) : folder(folder) {
    // Must come before root is given up, since the other user could not change a folder it does
    // not own.
    std::filesystem::permissions(folder, std::filesystem::perms(0555));
    // Root may write anywhere.
    if (isRoot) EXPECT_EQ(setresuid(kNobody, kNobody, 0), 0);
  }
  ~ReadOnlyFolder() {
    // Root has to return before the permissions can be restored. That works because the
    // constructor kept 0 as the saved user id.
    if (isRoot) EXPECT_EQ(setresuid(0, 0, 0), 0);
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all);
  }

 private:
  static constexpr uid_t kNobody = 65534;
  // Fixed before the user changes; asked later, getuid() would no longer answer 0.
  const bool isRoot = getuid() == 0;
  std::filesystem::path folder;
};

class DataFolder : public testing::Test {
 protected:
  DataFolder() { StartAsReturningPlayer(game, {.level = 4, .coins = 500}).Run(1); }

  void WinLevel4() {
    // Only two steps follow the report, so a test that crashes the game next shows that the win
    // did not wait for a later save.
    NetworkManager::Instance()->GameResult({.isSuccess = true, .score = 100, .level = 4});
    game.Step(2);
  }

  // Crashes the game before each start, so only what has already reached the folder can count. The
  // offline round comes first, as the level must then come from the folder and not from the
  // server.
  void ExpectToStartAt(int level) {
    for (const bool isOnline : {false, true}) {
      SCOPED_TRACE(isOnline);
      game.device->isOnline = isOnline;
      game.Crash().Boot().UntilScene("Lobby").Step(2);
      EXPECT_EQ(NetworkManager::userInfo()->game_level, level);
      EXPECT_EQ(NetworkManager::userInfo()->coin, 500);
      EXPECT_FALSE(game.IsShown("SaveWarning"));
    }
  }

  Game game;
};

TEST_F(DataFolder, AWinIsKeptFromTheMomentItIsReported) {
  WinLevel4();
  ExpectToStartAt(5);
}

TEST_F(DataFolder, AFullDiskIsAnnouncedAndLosesNothingOnceThereIsRoom) {
  // Noted inside the block but checked after it. While the limit holds, test output redirected to
  // a file could not be written either.
  bool wasAnnounced = false;
  {
    const FullDisk full;
    WinLevel4();
    wasAnnounced = game.IsShown("SaveWarning");
  }
  EXPECT_TRUE(wasAnnounced);
  EXPECT_THAT(TestLog().TakeErrors(), testing::Contains(HasSubstr("Could not save")));
  // With room again the pending save succeeds within two seconds and the warning goes away by
  // itself.
  EXPECT_FALSE(game.Run(2).IsShown("SaveWarning"));
  ExpectToStartAt(5);
}

TEST_F(DataFolder, AFullOrReadOnlyFolderIsRefusedAtTheStartAndLeftWhole) {
  // Crash also starts the game anew on the same folder, and that start is what throws.
  const auto start = [this] { game.Crash(); };
  const std::string folder = game.DataFolder().string();
  {
    const ReadOnlyFolder readOnly(folder);
    EXPECT_THAT(start, ThrowsMessage<std::runtime_error>(HasSubstr("cannot write")));
  }
  {
    const FullDisk full;
    EXPECT_THAT(start, ThrowsMessage<std::runtime_error>(HasSubstr("disk full")));
  }
  // Neither refused start may have changed the saved game, so level 4 and the coins are still
  // there.
  ExpectToStartAt(4);
}

}  // namespace
