// The texts of one language by key, and the two forms in which they arrive. In a table a line break
// is the three characters backslash, backslash, n. Of two texts with one key the first counts.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

using LanguageTable = std::map<std::string, std::string, std::less<>>;

inline constexpr std::string_view kTableLineBreak = R"(\\n)";

// What the language host serves: a JSON array of [anything, key, text] rows, whose strings are
// taken exactly as written. Empty unless the text is such an array.
std::optional<LanguageTable> ParseLanguageTable(std::string_view json);

// What ships with the game: the "Key = text" lines of assets/texts/<language>/*.txt, where "\n"
// breaks a line and '#' starts a comment line.
LanguageTable ReadBuiltInTable(std::string_view language);
