// Draws SVG files on one labelled sheet, through the rasteriser that the game uses.

#include <fmt/format.h>

#include <CLI/CLI.hpp>
#include <algorithm>
#include <cmath>
#include <filesystem>
#include <vector>

#include "engine/assets.h"
#include "engine/draw/drawing.h"
#include "engine/draw/picture_surface.h"
#include "engine/draw/typeface.h"

namespace {

namespace fs = std::filesystem;

constexpr int kSheetWidth = 1500;
constexpr int kGap = 14;
constexpr int kLabelSize = 14;
constexpr Pixel kDark{62, 58, 128, 255};
constexpr Pixel kLight{255, 238, 203, 255};
constexpr Pixel kPlain{255, 255, 255, 255};

std::vector<fs::path> FindDrawings(const std::vector<fs::path>& sources) {
  std::vector<fs::path> files;
  for (const fs::path& source : sources) {
    // A path named outright is taken whatever its extension; only what a folder holds must end in
    // .svg.
    if (!fs::is_directory(source)) {
      files.push_back(source);
      continue;
    }
    // An index rather than an iterator, since push_back may move the storage. Sorting from here
    // puts one folder's files in path order and leaves the sources in the order given.
    const auto before = std::ssize(files);
    for (const auto& entry : fs::recursive_directory_iterator(source)) {
      if (entry.path().extension() == ".svg") files.push_back(entry.path());
    }
    std::sort(files.begin() + before, files.end());
  }
  return files;
}

// Centres the picture in the box.
void Stamp(PictureSurface& sheet, Picture picture, PixelBox box, Pixel tint) {
  if (picture.IsEmpty()) return;
  // A picture wider than the box starts at its left edge, so a long label keeps its beginning. A
  // height of 20 in a box of 28 leaves 4 above.
  const int marginX = std::max(0, box.Width() - picture.Width()) / 2;
  const int marginY = (box.Height() - picture.Height()) / 2;
  const float left = box.left + marginX;
  const float top = box.top + marginY;
  const float right = left + picture.Width();
  const float bottom = top + picture.Height();
  const Vertex corners[] = {
      {left, top, 0, 0}, {right, top, 1, 0}, {right, bottom, 1, 1}, {left, bottom, 0, 1}};
  // The corners are worked out beforehand, because the picture is moved away here.
  sheet.FillFan(corners, {sheet.Upload(std::move(picture)).get(), tint, false, box});
}

Picture Rasterise(const fs::path& path, int size) {
  const auto drawing = Drawing::Parse(ReadWholeFile(path).value_or(""));
  if (!drawing) return {};
  // The longer side becomes `size` and the shape is kept: 300 by 200 at 150 has a scale of 0.5 and
  // gives 150 by 100.
  const float scale = size / std::max(drawing->Width(), drawing->Height());
  // Rounding up keeps a last partial pixel. The 0.01 absorbs float error, so that 150.00001 stays
  // 150 and does not become 151.
  return drawing->Rasterise(std::ceil(drawing->Width() * scale - 0.01f),
                            std::ceil(drawing->Height() * scale - 0.01f));
}

}  // namespace

int main(int argc, char** argv) try {
  std::vector<fs::path> sources;
  fs::path out = "artsheet.png";
  int size = 150;
  bool light = false;
  CLI::App app("Draws SVG files on one labelled sheet.");
  app.add_option("sources", sources, "Files and folders")->required()->check(CLI::ExistingPath);
  app.add_option("-o,--out", out, "The PNG file to write");
  app.add_option("--size", size, "Pixels for each drawing")->check(CLI::Range(16, 1400));
  app.add_flag("--light", light, "On cream instead of the board's blue");
  CLI11_PARSE(app, argc, argv);

  const std::vector<fs::path> files = FindDrawings(sources);
  const int count = static_cast<int>(files.size());
  const int cellWidth = size + kGap;
  const int cellHeight = size + kGap + 2 * kLabelSize;
  // At the default size a cell is 164 wide, so 1500 / 164 allows 9 columns. The 1400 limit on
  // --size keeps that bound at 1 or more, as clamp requires, and the lower 1 keeps the divisions
  // below from dividing by zero when no file is found.
  const int columns = std::clamp(count, 1, kSheetWidth / cellWidth);
  PictureSurface sheet;
  // Rows are rounded up: 20 files in 9 columns give (20 + 8) / 9 = 3 rows.
  sheet.Clear(columns * cellWidth + kGap, (count + columns - 1) / columns * cellHeight + kGap,
              light ? kLight : kDark);

  Typeface typeface;
  bool allDrawn = true;
  for (int i = 0; i < count; ++i) {
    const int left = kGap + i % columns * cellWidth;
    const int top = kGap + i / columns * cellHeight;
    Picture picture = Rasterise(files[i], size);
    // One bad file does not stop the sheet. Its cell stays blank above its label, and the exit
    // code is 1 even though the PNG is written.
    if (picture.IsEmpty()) {
      fmt::print(stderr, "{} is not a drawing\n", files[i].string());
      allDrawn = false;
    }
    Stamp(sheet, std::move(picture), {left, top, left + size, top + size}, kPlain);
    Stamp(sheet,
          typeface.Render(Typeface::Face::Latin, files[i].stem(), kLabelSize, kPlain).picture,
          {left - kGap / 2, top + size, left + size + kGap / 2, top + size + 2 * kLabelSize},
          light ? kDark : kPlain);
  }
  if (!sheet.Result().SavePng(out)) {
    fmt::print(stderr, "Cannot write {}\n", out.string());
    return 1;
  }
  return allDrawn ? 0 : 1;
} catch (const std::exception& error) {
  fmt::print(stderr, "artsheet: {}\n", error.what());
  return 1;
}
