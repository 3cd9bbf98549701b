/*
 * Reads key and text pairs from JSON or from plain text files into one map. Both paths insert with
 * emplace, so the first text for a key stays, and both leave line breaks in the table's own form
 * for the reader to replace.
 */
#include "ui/language_table.h"

#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <vector>

#include "engine/assets.h"
#include "engine/log.h"
#include "engine/record.h"
#include "engine/strings.h"

namespace {

// Escapes the escapes, so that the JSON reader hands every string back as it was written.
std::string ProtectEscapes(std::string_view json) {
  // A backslash, backslash, n in the source becomes four backslashes and n, which the JSON reader
  // turns back into the three characters of kTableLineBreak. A quote keeps an escape of its own,
  // or it would end the string early.
  std::string result;
  result.reserve(json.size());
  for (std::size_t i = 0; i < json.size(); ++i) {
    if (json[i] != '\\' || i + 1 == json.size()) {
      result += json[i];
      continue;
    }
    const char escaped = json[++i];
    result += R"(\\)";
    if (escaped == '\\' || escaped == '"') result += '\\';
    result += escaped;
  }
  return result;
}

std::string TextOf(const Json& value) {
  return value.is_string() ? value.get<std::string>() : DumpJson(value);
}

void AddLines(std::string_view source, LanguageTable& table) {
  for (const std::string_view line : SplitNonEmpty(source, '\n')) {
    // Only the first equals sign divides the line, so "A = b = c" gives the text "b = c".
    const std::size_t equals = line.find('=');
    if (line.starts_with('#') || equals == std::string_view::npos) continue;
    const auto [row, isNew] =
        table.emplace(Trim(line.substr(0, equals)),
                      ReplaceAll(Trim(line.substr(equals + 1)), R"(\n)", kTableLineBreak));
    if (!isNew) LogError("[LOCALE] {} has a second text: {}", row->first, line);
  }
}

}  // namespace

std::optional<LanguageTable> ParseLanguageTable(std::string_view json) {
  const auto rows = ParseJson(ProtectEscapes(json));
  if (!rows || !rows->is_array()) return std::nullopt;
  LanguageTable table;
  for (const Json& row : *rows) {
    if (!row.is_array() || row.size() < 3 || row[1].is_null() || row[2].is_null()) continue;
    table.emplace(TextOf(row[1]), TextOf(row[2]));
  }
  return table;
}

LanguageTable ReadBuiltInTable(std::string_view language) {
  // Passing an error code makes a missing folder yield no entries instead of throwing.
  std::error_code noSuchFolder;
  std::vector<std::filesystem::path> files;
  for (const auto& entry :
       std::filesystem::directory_iterator(AssetPath("texts") / language, noSuchFolder)) {
    if (entry.path().extension() == ".txt") files.push_back(entry.path());
  }
  // Directory order is unspecified, and sorting makes it certain which file wins a repeated key.
  std::ranges::sort(files);
  LanguageTable table;
  for (const auto& file : files) AddLines(ReadWholeFile(file).value_or(""), table);
  return table;
}
