/*
 * Compares the built-in table of each language with the English one, key by key. Missing keys,
 * empty texts, surplus keys and differing placeholders are each reported with the language, and
 * the loop goes on so that one run lists them all.
 */
#include <gtest/gtest.h>

#include <set>
#include <string>

#include "ui/language_table.h"
#include "ui/locale_manager.h"

namespace {

// In any order, since grammar moves them about.
std::multiset<std::string> PlaceholdersIn(const std::string& text) {
  std::multiset<std::string> placeholders;
  for (auto open = text.find('{'); open != text.npos; open = text.find('{', open + 1)) {
    // Cuts from one brace to the other, so in "{0:N0} coins" the format is part of what is
    // compared.
    placeholders.insert(text.substr(open, text.find('}', open) - open + 1));
  }
  return placeholders;
}

TEST(Translations, HaveExactlyTheEnglishKeysWithTheSamePlaceholders) {
  const LanguageTable english = ReadBuiltInTable("en");
  ASSERT_FALSE(english.empty());
  for (int code = 0; code < LocaleManager::kLanguageCount; ++code) {
    const std::string_view language = LocaleManager::NameOf(static_cast<LOCALE_CODE>(code));
    LanguageTable table = ReadBuiltInTable(language);
    for (const auto& [key, text] : english) {
      // Taking each matched row out leaves behind only the keys that English does not have.
      const auto row = table.extract(key);
      if (!row || row.mapped().empty()) {
        ADD_FAILURE() << language << " lacks " << key;
        continue;
      }
      EXPECT_EQ(PlaceholdersIn(row.mapped()), PlaceholdersIn(text)) << language << ": " << key;
    }
    for (const auto& [key, text] : table) ADD_FAILURE() << "only " << language << " has " << key;
  }
}

}  // namespace
