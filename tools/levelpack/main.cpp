// levelpack <assets folder> <output folder>
//
// Checks the levels and the catalogue and writes the files that the game ships with. It writes
// nothing unless all are sound. docs/levels.md explains the sources.
#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>

#include "core/records/game_init_records.h"
#include "core/zip_codec.h"
#include "engine/assets.h"
#include "engine/strings.h"
#include "puzzle/board/level_text.h"

namespace {

namespace fs = std::filesystem;

constexpr int kBlockSize = 9;

// Every complaint about a source or an output ends here as an exception, which main prints as one
// line. The path may carry a line number, as in 3.txt:12. Because this does not return, callers
// may use a value right after checking it.
[[noreturn]] void Fail(const fs::path& file, std::string_view reason) {
  throw std::runtime_error(fmt::format("{}: {}", file.string(), reason));
}

std::string Read(const fs::path& file) {
  auto text = ReadWholeFile(file);
  if (!text) Fail(file, "cannot be read");
  return std::move(*text);
}

void Write(const fs::path& file, std::string_view contents) {
  fs::create_directories(file.parent_path());
  // Binary mode keeps the compressed bytes as they are; text mode would alter line ends on
  // Windows.
  std::ofstream stream(file, std::ios::binary);
  // The flush belongs to the test: a full disk may show up only when the buffer is written out,
  // and the destructor would keep that error to itself.
  if (!(stream << contents << std::flush)) Fail(file, "cannot be written");
}

std::vector<LevelSource> ReadLevels(const fs::path& folder) {
  // Keyed by number because a folder is listed in no set order, and by name 10 would come before
  // 2.
  std::map<int, fs::path> files;
  for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
    const fs::path& file = entry.path();
    if (file.extension() != ".txt") continue;
    const auto gid = ParseInt(file.stem().string());
    // emplace refuses a number that is already taken, so two files cannot stand for the same
    // level.
    if (!gid || !files.emplace(*gid, file).second)
      Fail(file, "a level's name is a number of its own");
  }

  std::vector<LevelSource> levels;
  for (const auto& [gid, file] : files) {
    // The numbers must run from 1 without a gap. With files 1, 2 and 4, level 4 arrives when two
    // are read, and the message asks for level 3.
    if (gid != std::ssize(levels) + 1)
      Fail(file, fmt::format("expected level {}", levels.size() + 1));
    try {
      levels.push_back(ParseLevelText(Read(file), gid, LevelChecks::Strict));
    } catch (const LevelTextError& error) {
      Fail(fmt::format("{}:{}", file.string(), error.line), error.what());
    }
  }
  return levels;
}

// Reading a record forgives a misspelt key or a value of the wrong kind; the catalogue should not.
void RequireAllRead(const Json& written, const Json& read, const std::string& where) {
  // Walks both trees together and demands that everything written came back from the record. Keys
  // that only the record has, such as defaults, pass. The path grows on the way down, so a wrong
  // key x under shop is reported as /shop/x.
  if (written.is_object()) {
    for (const auto& [key, value] : written.items()) {
      // Checked before the lookup, because indexing a const object with a key that it lacks is not
      // allowed.
      if (!read.contains(key))
        throw std::invalid_argument(fmt::format("{}/{} is no known key", where, key));
      RequireAllRead(value, read[key], where + "/" + key);
    }
  } else if (written.is_array() && read.is_array()) {
    for (std::size_t i = 0; i < written.size(); ++i)
      RequireAllRead(written[i], read[i], fmt::format("{}/{}", where, i));
  } else if (written != read) {
    throw std::invalid_argument(where + " is of the wrong kind");
  }
}

// Turns an object of options into the list of rows that the game reads, numbered from 1 in the
// order in which the object gives its keys.
Json OptionRows(const Json& options) {
  std::vector<OptionInfo_List> rows;
  for (const auto& [key, value] : options.items()) {
    rows.push_back({static_cast<int>(rows.size()) + 1, key, FromJson<std::string>(value)});
  }
  return ToJson(rows);
}

UserGameDataContainer ReadCatalogue(const fs::path& file, int maxLevel) {
  try {
    Json catalogue = Json::parse(Read(file), nullptr, true, /*ignore_comments=*/true);
    // Comes from the number of level files and replaces whatever the catalogue says, so the two
    // cannot drift apart. It has to be set before the options become rows, or it would get no row.
    catalogue["optionList"]["MAX_LEVEL"] = maxLevel;
    for (const char* list : {"optionList", "gameOptionList"})
      catalogue[list] = OptionRows(catalogue[list]);
    auto data = FromJson<UserGameDataContainer>(catalogue);
    // Both sides hold options as rows by now, so they can be compared.
    RequireAllRead(catalogue, ToJson(data), "");
    data.shopInfo.shopCoinList = data.coinList;
    // The shop offers packages of type 1 except the one with pid 1: pid 4 of type 1 goes in, pid 4
    // of type 2 does not.
    std::ranges::copy_if(data.packageList, std::back_inserter(data.shopInfo.shopPackageList),
                         [](const PackageList_Json& package) {
                           return package.pid != 1 && package.package_type == 1;
                         });
    return data;
  } catch (const Json::exception& error) {
    // Names the file for errors of syntax or type, as the next handler does for RequireAllRead. A
    // failure thrown by Read already names it and passes both.
    Fail(file, error.what());
  } catch (const std::invalid_argument& error) {
    Fail(file, error.what());
  }
}

// Treasure levels travel with the catalogue's data and not in the packed level file, so they add
// nothing to MAX_LEVEL or to the count file.
void AddTreasureLevel(const LevelSource& level, UserGameDataContainer& data) {
  const GameInfo_Json& record = level.record;
  data.tboxGameRankList.push_back({record, "", record.star_point_1, record.moves, record.is_drop});
  std::ranges::copy(level.subBoards, std::back_inserter(data.subTboxGameList));
}

void PackAll(const fs::path& assets, const fs::path& output) {
  const std::vector<LevelSource> levels = ReadLevels(assets / "levels");
  if (levels.empty()) Fail(assets / "levels", "holds no levels");
  UserGameDataContainer data =
      ReadCatalogue(assets / "catalogue.json", static_cast<int>(levels.size()));

  GameLevelDataContainer packed;
  for (const LevelSource& level : levels) {
    packed.gameRankList.push_back(level.record);
    std::ranges::copy(level.subBoards, std::back_inserter(packed.subGameList));
    std::ranges::copy(level.tutorial, std::back_inserter(data.tutorialList));
    // The hard level entry is optional, and a level without one adds no row.
    if (level.hard) data.hardLevelList.push_back(*level.hard);
  }
  // The folder lies inside levels, but ReadLevels does not go into subfolders and skips what does
  // not end in .txt, so the two sets stay apart. Treasure levels have their own numbering from 1,
  // and a missing folder is no error.
  if (const fs::path treasure = assets / "levels" / "treasure"; fs::exists(treasure)) {
    for (const LevelSource& level : ReadLevels(treasure)) AddTreasureLevel(level, data);
  }

  // All reading and checking is done by now. A new check belongs above this line, so that it can
  // still stop the tool before the first file is written.
  const fs::path folder = output / "InitData";
  const std::string levelFile = Compress(ToJsonText(std::vector{packed}), kBlockSize);
  // Development builds read the second pair.
  for (const std::string suffix : {"", "_TS"}) {
    Write(folder / ("GameLevelData" + suffix), levelFile);
    Write(folder / ("GameLevelData_Count" + suffix), std::to_string(levels.size()));
  }
  // The record is wrapped in a list of one, as the packed levels are.
  Write(folder / "HexaGameInit_first", ToJsonText(std::vector{NewItems{true, data}}));
}

}  // namespace

int main(int argc, char** argv) {
  if (argc != 3) {
    std::fputs("usage: levelpack <assets folder> <output folder>\n", stderr);
    // Wrong usage answers 2 and unsound sources or a failed write 1, so a build script can tell
    // them apart.
    return 2;
  }
  try {
    PackAll(argv[1], argv[2]);
    return 0;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
