/*
 * Cuts the text files into one page per heading, and parses a page when Find first asks for it. A
 * faulty recipe therefore shows up at its first use, not in the constructor. Pages are never
 * removed, so a recipe stays where it is as long as the book does.
 */
#include "engine/audio/sound_book.h"

#include <filesystem>
#include <stdexcept>
#include <utility>

#include "engine/assets.h"
#include "engine/log.h"

SoundBook::SoundBook() {
  std::error_code noFolder;
  for (const auto& file : std::filesystem::directory_iterator(AssetPath("sounds"), noFolder)) {
    if (file.path().extension() != ".txt") continue;
    // The added line break lets a heading on the very first line match as well.
    const std::string text = '\n' + ReadWholeFile(file.path()).value_or("");
    for (std::size_t start = text.find("\n["); start != text.npos;) {
      const std::size_t close = text.find(']', start);
      if (close == text.npos) break;
      // After the last heading this is npos, and the page then runs to the end of the text.
      const std::size_t next = text.find("\n[", close);
      // The rest of the heading's line holds the settings of the whole sound.
      pages[text.substr(start + 2, close - start - 2)].unread =
          "sound " + text.substr(close + 1, next - close - 1);
      start = next;
    }
  }
}

std::vector<std::string> SoundBook::Names() const {
  std::vector<std::string> names;
  for (const auto& [name, page] : pages) names.push_back(name);
  return names;
}

const Recipe* SoundBook::Find(std::string_view name) {
  const auto found = pages.find(name);
  if (found == pages.end()) {
    LogError("[Audio] No recipe is named \"{}\"", name);
    return nullptr;
  }
  Page& page = found->second;
  try {
    // The text is emptied before Parse can throw, so a faulty recipe is logged once and gives null
    // from then on.
    if (!page.unread.empty()) page.recipe = Recipe::Parse(std::exchange(page.unread, {}));
  } catch (const std::runtime_error& error) {
    LogError("[Audio] {}: {}", name, error.what());
  }
  return page.recipe ? &*page.recipe : nullptr;
}
