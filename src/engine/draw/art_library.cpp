/*
 * Finds drawings by name, loading each on first use and keeping the result. A name may end in a
 * hue, as in "leaf@red", which takes the drawing "leaf" and swaps its shades for those of "red".
 * Text given to Define comes before a file of the same name.
 */
#include "engine/draw/art_library.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/assets.h"
#include "engine/strings.h"

ArtLibrary::ArtLibrary() {
  const std::string palette = ReadWholeFile(AssetPath("art/palette.txt")).value_or("");
  for (const std::string& line : SplitNonEmpty(palette, '\n')) {
    const std::vector<std::string> words = SplitNonEmpty(line, ' ');
    if (line.starts_with('#') || words.size() != 4) continue;
    const Shades shades{words[1], words[2], words[3]};
    // The first hue listed is the one that drawings are drawn in, and Recolour looks for its
    // shades.
    if (hues.empty()) sourceShades = shades;
    hues.emplace(words[0], shades);
  }
}

const Drawing* ArtLibrary::Find(std::string_view name) {
  auto found = drawings.find(name);
  // A failed load is kept too, so a missing drawing is not looked for again, and a Define after
  // that comes too late.
  if (found == drawings.end()) found = drawings.emplace(name, Load(name)).first;
  return found->second ? &*found->second : nullptr;
}

void ArtLibrary::Define(std::string name, std::string svg) {
  defined.emplace(std::move(name), std::move(svg));
}

std::optional<std::string> ArtLibrary::SourceOf(std::string_view name) const {
  if (const auto found = defined.find(name); found != defined.end()) return found->second;
  // Some names are put together from what a server says.
  if (name.find("..") != name.npos) return std::nullopt;
  return ReadWholeFile(AssetPath(fmt::format("art/{}.svg", name)));
}

std::optional<Drawing> ArtLibrary::Load(std::string_view name) const {
  const std::size_t at = name.find('@');
  auto svg = SourceOf(name.substr(0, at));
  if (!svg) return std::nullopt;
  if (at != name.npos) {
    const auto hue = hues.find(name.substr(at + 1));
    if (hue == hues.end()) return std::nullopt;
    Recolour(*svg, hue->second);
  }
  return Drawing::Parse(std::move(*svg));
}

void ArtLibrary::Recolour(std::string& svg, const Shades& shades) const {
  constexpr std::size_t kDigits = 6;
  for (std::size_t at = svg.find('#'); at != svg.npos; at = svg.find('#', at + 1)) {
    // Only the drawing's digits are lowered, so the palette's first hue has to be in lower case,
    // without the '#'. A match with its second shade is replaced by the second shade of the new
    // hue, and other colours stay.
    const auto shade = std::ranges::find(sourceShades, ToLower(svg.substr(at + 1, kDigits)));
    if (shade == sourceShades.end()) continue;
    svg.replace(at + 1, kDigits, shades[shade - sourceShades.begin()]);
  }
}
