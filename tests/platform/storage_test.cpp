/*
 * Checks what is kept on disk: the lock that admits one running copy of the game, the settings
 * store and the named files of the data folder. The settings tests prove that a value was saved by
 * opening another store on the same path, since the first could answer from memory. Two of the
 * tests change environment variables of the whole process, so they put them back or remove them at
 * the end.
 */
#include <gmock/gmock.h>

#include "engine/assets.h"
#include "platform/files.h"
#include "platform/folder_lock.h"
#include "platform/settings_store.h"
#include "support/temporary_folder.h"

namespace {

using testing::ElementsAre;

TEST(FolderLock, LetsInOneCopyOfTheGameAtATime) {
  const TemporaryFolder folder;
  {
    const FolderLock first(folder.Path());
    EXPECT_THROW(FolderLock{folder.Path()}, std::runtime_error);
  }
  // Leaving the block destroyed the first lock, so the folder must be free again.
  EXPECT_NO_THROW(FolderLock{folder.Path()});
}

TEST(SettingsStore, KeepsEachKindOfValueAcrossRuns) {
  const TemporaryFolder folder;
  const auto file = folder.Path() / "settings.db";
  // The length of 29 keeps the zero byte and the 0xff behind it; taken from the bare literal, the
  // string would end after 27 characters.
  const std::string awkward("'); DROP TABLE settings; --\0\xff", 29);
  {
    SettingsStore store(file);
    store.SetInt("lives", -3);
    store.SetFloat("paid", 2);
    store.SetString(awkward, awkward);
    store.SetString("digits", "007");
    store.SetInt("gone", 1);
    store.Commit();
    // The deletion follows the last Commit, yet the next store must not find the key, so closing a
    // store has to write what is pending.
    store.DeleteKey("gone");
  }
  SettingsStore store(file);
  EXPECT_EQ(store.GetInt("lives"), -3);
  EXPECT_EQ(store.GetFloat("paid"), 2);
  EXPECT_EQ(store.GetString(awkward), awkward);
  EXPECT_EQ(store.GetString("digits"), "007");
  // The key holds text, so reading it as a number must give the fallback 9 and not a converted 7.
  EXPECT_EQ(store.GetInt("digits", 9), 9);
  EXPECT_FALSE(store.HasKey("gone"));

  store.DeleteAll();
  store.Commit();
  EXPECT_FALSE(SettingsStore(file).HasKey("lives"));
}

TEST(SettingsStore, ChangesReachTheFileTogetherOnCommit) {
  const TemporaryFolder folder;
  const auto file = folder.Path() / "settings.db";
  SettingsStore store(file);
  store.SetInt("lives", 4);
  store.SetInt("refill", 1200);
  // A second store sees what is in the file, not what the first still holds back.
  EXPECT_FALSE(SettingsStore(file).HasKey("lives"));
  store.Commit();
  EXPECT_EQ(SettingsStore(file).GetInt("lives"), 4);
  EXPECT_EQ(SettingsStore(file).GetInt("refill"), 1200);
}

TEST(SettingsStore, ADamagedFileIsSetAside) {
  const TemporaryFolder folder;
  const auto file = folder.Path() / "settings.db";
  const std::string rubbish(4096, 'x');
  WriteWholeFile(file, rubbish);
  // This store lives for one statement and relies on its destructor to save the value. Opening it
  // has to move the rubbish out of the way first.
  SettingsStore(file).SetInt("lives", 5);
  EXPECT_EQ(SettingsStore(file).GetInt("lives"), 5);
  EXPECT_EQ(ReadWholeFile(folder.Path() / "settings.db.damaged"), rubbish);
}

TEST(Files, AFailedWriteLeavesTheOldContents) {
  const TemporaryFolder folder;
  Files files(folder.Path());
  ASSERT_TRUE(files.Write("pictures/me.png", "old"));
  EXPECT_THAT(files.List("pictures"), ElementsAre("me.png"));

  // Writes to /dev/full fail as on a full disk. With the working name linked to it, the new
  // contents cannot be finished, so the old picture must not have been replaced yet.
  std::filesystem::create_symlink("/dev/full", folder.Path() / "pictures/me.png.writing");
  EXPECT_FALSE(files.Write("pictures/me.png", "new"));
  EXPECT_EQ(files.Read("pictures/me.png"), "old");

  EXPECT_TRUE(files.Delete("pictures/me.png"));
  EXPECT_EQ(files.Read("pictures/me.png"), std::nullopt);
}

TEST(Files, OthersCannotReadTheDataFolder) {
  const TemporaryFolder folder;
  setenv("XDG_DATA_HOME", folder.Path().c_str(), 1);
  const auto ours = Files::DefaultDataFolder();
  const auto rightsAfterStart = [](const std::filesystem::path& data) {
    const Files files(data);
    return std::filesystem::status(data).permissions();
  };
  constexpr auto kPrivate = std::filesystem::perms::owner_all;
  constexpr auto kOpen = std::filesystem::perms(0755);
  const auto chosen = folder.Path() / "chosen";
  for (const auto& data : {ours, chosen}) {
    EXPECT_EQ(rightsAfterStart(data), kPrivate);
    std::filesystem::permissions(data, kOpen);
  }
  // Both folders were created private and then opened to 0755. The default folder is closed again
  // at the next start, while a folder the user chose keeps the rights it was given.
  EXPECT_EQ(rightsAfterStart(ours), kPrivate);
  EXPECT_EQ(rightsAfterStart(chosen), kOpen);
  unsetenv("XDG_DATA_HOME");
}

TEST(Files, TheDataFolderIsFoundWithoutAHomeVariable) {
  const char* set = std::getenv("HOME");
  const std::string home = set ? set : "/";
  for (const char* useless : {"", "here"}) {
    setenv("HOME", useless, 1);
    EXPECT_TRUE(Files::DefaultDataFolder().is_absolute());
  }
  setenv("HOME", home.c_str(), 1);
}

TEST(Files, NoNameLeadsOutOfTheDataFolder) {
  const TemporaryFolder folder;
  const auto secret = folder.Path() / "secret";
  WriteWholeFile(secret, "mine");
  Files files(folder.Path() / "data");
  // One name climbs out with two dots, the other is absolute, and joining an absolute path to a
  // folder discards the folder.
  for (const std::string& name : {std::string("../secret"), secret.string()}) {
    EXPECT_EQ(files.Read(name), std::nullopt);
    EXPECT_FALSE(files.Write(name, "theirs"));
    EXPECT_FALSE(files.Delete(name));
  }
  EXPECT_EQ(ReadWholeFile(secret), "mine");
  // A plain file stands where a parent folder would be needed, so the folder cannot be created.
  EXPECT_THROW(Files(secret / "below"), std::runtime_error);
}

}  // namespace
