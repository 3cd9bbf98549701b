// Saves a picture of every exhibit, and fails if anything in one could not be drawn or does not
// fit.

#include <fmt/format.h>

#include <CLI/CLI.hpp>
#include <algorithm>
#include <filesystem>

#include "core/game_data_manager.h"
#include "engine/draw/draw_problems.h"
#include "engine/draw/screenshot.h"
#include "engine/draw/sprite.h"
#include "engine/strings.h"
#include "gallery.h"
#include "ui/locale_manager.h"
#include "ui/popup.h"
#include "ui/popup_layer.h"

namespace {

namespace fs = std::filesystem;

// Eight thumbnails fill a sheet; Run starts the next one after that.
constexpr int kSheetColumns = 4;
constexpr int kSheetRows = 2;
constexpr float kSheetScale = 0.6f;
constexpr int kSheetGap = 8;
// Problems come to light while drawing, but at any size, and a tiny picture costs next to nothing.
constexpr float kCheckingScale = 0.05f;

// The defaults photograph every exhibit in English on the short screen, as the only shard.
struct Options {
  fs::path out = "gallery";
  std::string language = "en";
  std::vector<std::string> only;
  bool isLong = false;
  bool checksOnly = false;
  int shard = 0;
  int shards = 1;
};

// Filled before main starts, and only read from then on.
std::vector<Exhibit>& Exhibits() {
  // Created on first use, because the GalleryRoom objects in other files register themselves
  // during static initialization, in an order that C++ does not fix between files. A plain global
  // might not exist yet when the first of them arrives.
  static std::vector<Exhibit> exhibits;
  return exhibits;
}

// Upper and lower case count as equal, one matching part is enough, and an empty list wants
// everything.
bool IsWanted(const Exhibit& exhibit, const Options& options) {
  return options.only.empty() || std::ranges::any_of(options.only, [&](const std::string& part) {
           return ToLower(exhibit.name).find(ToLower(part)) != std::string::npos;
         });
}

void Furnish(Game& game, const Options& options) {
  // The dereference relies on the language having passed the check against the list in main, so a
  // new language has to be added there too.
  LocaleManager::Instance()->ChangeLocale(*LocaleManager::CodeNamed(options.language), false);
  GameDataManager::Instance()->SetOfflineGameData();
  CurrentScene().backdrop.Add<Sprite>(Color::Hex(0x6fc3f7));
  game.Step();
}

// Reports open dialogs that reach past the top or bottom edge. Screen positions count from the
// middle of the screen with y upwards, so each edge is compared with half the height, plus one
// unit of tolerance: on a screen 1000 high, an edge at 501 passes and one at 502 is reported.
void CheckDialogsFit(std::vector<std::string>& problems) {
  if (!PopupLayer::Existing()) return;
  for (const auto& child : PopupLayer::Existing()->popupRoot->Children()) {
    const Popup* dialog = child->Get<Popup>();
    if (!dialog || !dialog->IsOpen() || !dialog->Main) continue;
    const Node* ribbon = dialog->Main->Find("Ribbon");
    const Rect body = dialog->Main->ScreenRect();
    // A ribbon may stick out above the body. Without one, the 0 cannot cause a report, as the
    // limit is above it.
    const float top = std::max(body.max.y, ribbon ? ribbon->ScreenRect().max.y : 0);
    if (std::max(top, -body.min.y) > ScreenSize().y / 2 + 1) {
      problems.push_back(child->name + " is taller than the screen");
    }
  }
}

// Builds a new game for the exhibit, opens it, lets it settle and returns its picture, adding
// whatever went wrong to problems. An exception counts as a problem too and does not stop the
// remaining exhibits.
Picture Photograph(const Exhibit& exhibit, const Options& options,
                   std::vector<std::string>& problems) {
  // Declared before the game so that it also catches errors logged while the game is being
  // created.
  LogCapture log;
  Game game({.screenSize = options.isLong ? kLongScreen : kShortScreen});
  try {
    Furnish(game, options);
    exhibit.open(game);
    game.Run(exhibit.settleSeconds);
  } catch (const std::exception& error) {
    problems.emplace_back(error.what());
  }
  // Taken even if opening failed, and before the problems are collected below, because drawing
  // adds to them.
  Picture picture = TakeScreenshot(options.checksOnly ? kCheckingScale : 1);
  CheckDialogsFit(problems);
  for (const std::string& key : LocaleManager::Instance()->TakeMissingKeys()) {
    problems.push_back(fmt::format("missing text in {}: {}", options.language, key));
  }
  std::ranges::move(RunState<DrawProblems>().Take(), std::back_inserter(problems));
  std::ranges::move(log.TakeErrors(), std::back_inserter(problems));
  return picture;
}

// Lays the pictures out in rows, left to right. There must be at least one, and all must be as
// large as the first, which sets the size of the cells.
Picture ContactSheet(const std::vector<Picture>& pictures) {
  const int count = static_cast<int>(pictures.size());
  const int across = pictures[0].Width() + kSheetGap;
  const int down = pictures[0].Height() + kSheetGap;
  // The last column and row need no gap, so one is taken off. Rows are rounded up: 5 pictures give
  // (5 + 3) / 4 = 2 rows, while 3 pictures give one row only three wide.
  Picture sheet(across * std::min(count, kSheetColumns) - kSheetGap,
                down * ((count + kSheetColumns - 1) / kSheetColumns) - kSheetGap, {0, 0, 0, 255});
  for (int i = 0; i < count; ++i) {
    const int left = i % kSheetColumns * across;
    for (int y = 0; y < pictures[i].Height(); ++y) {
      std::copy_n(pictures[i].Row(y), pictures[i].Width(),
                  sheet.Row(i / kSheetColumns * down + y) + left);
    }
  }
  return sheet;
}

// Returns true only if a name matched, no exhibit had a problem and every file was written.
// Failures are remembered in isSound while the loop goes on, so one run reports them all.
bool Run(const Options& options) {
  std::vector<Exhibit> exhibits;
  int seen = 0;
  for (const Exhibit& exhibit : GalleryRoom::AllExhibits()) {
    // Wanted exhibits are dealt out in turn: of 3 shards, shard 1 takes the second, fifth and
    // eighth. The count goes up for other shards' exhibits as well, so a shard that gets none
    // still succeeds as long as some name matched.
    if (IsWanted(exhibit, options) && seen++ % options.shards == options.shard) {
      exhibits.push_back(exhibit);
    }
  }
  if (seen == 0) fmt::print(stderr, "No exhibit has such a name\n");
  bool isSound = seen > 0;
  const auto save = [&](const Picture& picture, const std::string& name) {
    const fs::path file = options.out / (name + ".png");
    const bool saved = picture.SavePng(file);
    fmt::print("{}{}\n", saved ? "" : "cannot write ", file.string());
    isSound &= saved;
  };

  if (!options.checksOnly) fs::create_directories(options.out);
  std::vector<Picture> thumbnails;
  int sheets = 0;
  for (const Exhibit& exhibit : exhibits) {
    std::vector<std::string> problems;
    const Picture picture = Photograph(exhibit, options, problems);
    options.checksOnly ? fmt::print("{}\n", exhibit.name) : save(picture, exhibit.name);
    for (const std::string& problem : problems) fmt::print("  PROBLEM {}\n", problem);
    isSound &= problems.empty();
    if (options.checksOnly) continue;
    thumbnails.push_back(picture.Shrunk(static_cast<int>(picture.Width() * kSheetScale),
                                        static_cast<int>(picture.Height() * kSheetScale)));
    // A sheet is finished when full or at the last exhibit, so 10 exhibits give sheets of 8 and 2.
    // Comparing addresses works because the loop refers to the elements of the vector itself.
    if (thumbnails.size() == kSheetColumns * kSheetRows || &exhibit == &exhibits.back()) {
      // The exchange leaves thumbnails empty for the next sheet.
      save(ContactSheet(std::exchange(thumbnails, {})), fmt::format("sheet-{}", ++sheets));
    }
  }
  return isSound;
}

}  // namespace

// Runs before main for the tables in the gallery files, and keeps the order within each table.
GalleryRoom::GalleryRoom(std::initializer_list<Exhibit> exhibits) {
  Exhibits().insert(Exhibits().end(), exhibits);
}

std::vector<Exhibit> GalleryRoom::AllExhibits() { return Exhibits(); }

int main(int argc, char** argv) try {
  Options options;
  CLI::App app("Saves a picture of every screen and dialog.");
  app.add_option("--out", options.out, "The folder for the pictures");
  app.add_option("--language", options.language, "The language of the texts")
      ->check(CLI::IsMember({"en", "de", "it", "fr", "pt", "ru", "es", "ja", "ko", "zh"}));
  app.add_option("--only", options.only, "Only exhibits with one of these in their name")
      ->delimiter(',');
  app.add_flag("--long", options.isLong, "On a long screen");
  app.add_flag("--check-only", options.checksOnly, "Look for problems, and save no pictures");
  app.add_option("--shards", options.shards, "Share the exhibits among this many runs")
      ->check(CLI::PositiveNumber);
  app.add_option("--shard", options.shard, "Which of those runs this is, from 0");
  // On bad arguments or a request for help, this macro returns from main with the parser's own
  // exit code.
  CLI11_PARSE(app, argc, argv);
  SetLogLevel(LogLevel::Off);
  return Run(options) ? 0 : 1;
} catch (const std::exception& error) {
  fmt::print(stderr, "gallery: {}\n", error.what());
  return 1;
}
