#include "standins/server/languages.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <nlohmann/json.hpp>
#include <utility>

#include "engine/assets.h"
#include "engine/strings.h"
#include "ui/language_table.h"

namespace {

constexpr const char* kLanguages[] = {"en", "de", "it", "fr", "pt", "ru",
                                      "es", "ja", "nl", "ko", "zh"};

// The game keeps a downloaded table until the version rises, so it must rise with every edit: it
// is the time of the last one.
int VersionOf(const char* language) {
  using namespace std::chrono;
  constexpr sys_days kEpoch = 2020y / January / 1;
  int version = 0;
  std::error_code error;
  for (const auto& file :
       std::filesystem::directory_iterator(AssetPath("texts") / language, error)) {
    const auto age = floor<seconds>(file_clock::to_sys(file.last_write_time()) - kEpoch);
    version = std::max({1, version, static_cast<int>(age.count())});
  }
  return version;
}

// The game takes the strings of a table as they are written, so none may need escaping but for its
// line breaks.
std::string WithoutEscapes(std::string_view text) {
  std::string plain;
  bool isInQuotes = false;
  for (const char c : ReplaceAll(text, kTableLineBreak, R"(\n)")) {
    if (c == '"') {
      plain += std::exchange(isInQuotes, !isInQuotes) ? "”" : "“";
    } else {
      plain += c;
    }
  }
  return plain;
}

std::string TableOf(const char* language) {
  Json rows = Json::array();
  for (const auto& [key, text] : ReadBuiltInTable(language)) {
    rows.push_back(Json::array({std::to_string(rows.size()), key, WithoutEscapes(text)}));
  }
  return DumpJson(rows);
}

}  // namespace

Json LanguageVersions() {
  Json versions;
  for (const char* language : kLanguages) {
    versions[fmt::format("lang_{}_ver", language)] = VersionOf(language);
  }
  return versions;
}

std::optional<std::string> LanguageTableAt(std::string_view path) {
  for (const char* build : {"dev", "real"}) {
    for (const char* language : kLanguages) {
      if (path == fmt::format("/language/{}/{}.txt", build, language) && VersionOf(language) > 0) {
        return TableOf(language);
      }
    }
  }
  return std::nullopt;
}
