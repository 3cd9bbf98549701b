/*
 * Keeps the chosen language and its texts, and formats numbers and placeholders to suit it.
 * OnCreate loads built-in tables so that texts are available early; Initialize or ChangeLocale
 * then settles the language and calls setupLocale. Lookups go from the current table to the
 * English one and end at the key itself. The inProgress flag spans a setup from BeginSetup to
 * OnFinished, which tells the subscribers.
 */
#include "ui/locale_manager.h"

#include <algorithm>
#include <array>

#include "core/game_constant.h"
#include "engine/draw/text.h"
#include "engine/scene.h"
#include "engine/strings.h"
#include "platform/device.h"
#include "platform/settings_store.h"

namespace {

using Code = LocaleManager::LOCALE_CODE;

// Indexed by code plus one, because UNKNOWN is -1. The names are also what the settings store
// keeps, so changing one loses the saved choice.
constexpr std::array<std::string_view, LocaleManager::kLanguageCount + 1> kNames{
    "UNKNOWN", "en", "de", "it", "fr", "pt", "ru", "es", "ja", "ko", "zh"};
// The array has a fixed size, so a forgotten name would leave its last element empty.
static_assert(!kNames.back().empty(), "every language needs its name");

// A missing key and an empty text look the same to callers. The view points into the table and
// lasts only as long as that entry.
std::string_view Find(const LanguageTable& table, std::string_view key) {
  const auto found = table.find(key);
  return found == table.end() ? std::string_view() : found->second;
}

std::string_view GroupSeparator(Code language) {
  switch (language) {
    case Code::de:
    case Code::it:
    case Code::pt:
    case Code::es:
      return ".";
    case Code::fr:
    case Code::ru:
      // A space at which no line breaks.
      return "\u00a0";
    default:
      return ",";
  }
}

std::string Formatted(const std::string& value, std::string_view format, Code language) {
  constexpr int kMostDigits = 20;
  const std::optional<std::int64_t> number = ParseInt64(value);
  // Text that is no number, or a placeholder without a format, goes through unchanged.
  if (!number || format.empty()) return value;
  if (format[0] == 'N' || format[0] == 'n' || format.find(',') != std::string_view::npos) {
    return GroupDigits(*number, language);
  }
  // "D3" asks for three digits and so does "000": 7 becomes "007". A bare "D" means one.
  const int digits = format[0] == 'D' || format[0] == 'd'
                         ? ParseInt(format.substr(1)).value_or(1)
                         : static_cast<int>(std::ranges::count(format, '0'));
  return fmt::format("{:0{}}", *number, std::clamp(digits, 1, kMostDigits));
}

}  // namespace

std::string GroupDigits(std::int64_t number, LOCALE_CODE language) {
  // Spanish leaves four digits together.
  if (language == Code::es && number > -10'000 && number < 10'000) return std::to_string(number);
  return ReplaceAll(WithThousandsSeparators(number), ",", GroupSeparator(language));
}

std::string FillPlaceholders(std::string_view pattern, std::span<const std::string> values,
                             LOCALE_CODE language) {
  std::string result;
  while (!pattern.empty()) {
    // "{0} of {1:00}" with the values 3 and 7 gives "3 of 07". Values go straight into the result,
    // so braces inside them are not filled again.
    const std::size_t close = pattern[0] == '{' ? pattern.find('}') : std::string_view::npos;
    if (close != std::string_view::npos) {
      const std::string_view inside = pattern.substr(1, close - 1);
      const std::size_t colon = std::min(inside.find(':'), inside.size());
      const int index = ParseInt(inside.substr(0, colon)).value_or(-1);
      if (index >= 0 && index < std::ssize(values)) {
        // Without a colon, its position equals the length, and one more would make substr throw.
        result +=
            Formatted(values[index], inside.substr(std::min(colon + 1, inside.size())), language);
        pattern.remove_prefix(close + 1);
        continue;
      }
    }
    // A brace that starts no usable placeholder is copied like any other character, so "{9}" stays
    // visible when there are fewer values.
    result += pattern[0];
    pattern.remove_prefix(1);
  }
  return result;
}

std::string_view LocaleManager::NameOf(LOCALE_CODE code) {
  const int index = static_cast<int>(code) + 1;
  // Codes outside the list get the name "UNKNOWN".
  return kNames[index >= 0 && index < std::ssize(kNames) ? index : 0];
}

std::optional<Code> LocaleManager::CodeNamed(std::string_view name) {
  const auto* found = std::ranges::find(kNames, name);
  // The name "UNKNOWN" is found too and gives that code, so callers must handle it besides the
  // empty result.
  if (found == kNames.end()) return std::nullopt;
  return static_cast<Code>(found - kNames.begin() - 1);
}

void LocaleManager::OnCreate() {
  KeepAcrossScenes(*node);
  LoadDefaultLocale();
}

void LocaleManager::LoadDefaultLocale() {
  const Code stored = LoadLocaleCode();
  const Code code = stored == Code::UNKNOWN ? GetSystemLanguageCode() : stored;
  // English is loaded whatever the language, since GetStringLocalPush falls back on it.
  dicEmbededLocale = LoadEmbededLocale(Code::en);
  dicLocale = code == Code::en ? dicEmbededLocale : LoadEmbededLocale(code);
  Text::SetLanguage(NameOf(code));
}

std::string LocaleManager::GetStr(std::string_view key) {
  // Noted even if English can fill the gap, so this collects what the current language lacks.
  if (Find(dicLocale, key).empty()) missingKeys.emplace(key);
  const std::string text = GetStringLocalPush(key);
  return text.empty() ? std::string(key) : ReplaceAll(text, kTableLineBreak, "\n");
}

std::string LocaleManager::GetStringLocalPush(std::string_view key) const {
  const std::string_view text = Find(dicLocale, key);
  return std::string(text.empty() ? Find(dicEmbededLocale, key) : text);
}

void LocaleManager::SetString(const Ref<Text>& label, std::string_view key) {
  if (label) label->text = GetStr(key);
}

void LocaleManager::UpdateLineSpacing(const Ref<Text>& label, float normal, float wide) const {
  // Starts from the default style and not from the label's present spacing, so repeated calls
  // don't add up.
  if (label) label->style.lineSpacing = TextStyle().lineSpacing * (fontIndex == 1 ? wide : normal);
}

void LocaleManager::SetLocaleCode(LOCALE_CODE code) {
  // Must come first, because both calls below read it.
  localeCode = code;
  SetFontIndex();
  SaveLocaleCode();
}

void LocaleManager::SetFontIndex() {
  constexpr std::array kBeyondLatin{Code::ru, Code::ja, Code::ko, Code::zh};
  fontIndex = std::ranges::find(kBeyondLatin, localeCode) != kBeyondLatin.end() ? 1 : 0;
  Text::SetLanguage(NameOf(localeCode));
}

void LocaleManager::SaveLocaleCode() const {
  Service<SettingsStore>().SetString(GameConstant::LOCALE_CODE, NameOf(localeCode));
}

Code LocaleManager::LoadLocaleCode() {
  return CodeNamed(Service<SettingsStore>().GetString(GameConstant::LOCALE_CODE))
      .value_or(Code::UNKNOWN);
}

Code LocaleManager::GetSystemLanguageCode() {
  const Code code = CodeNamed(Service<Device>().Language()).value_or(Code::en);
  return code == Code::UNKNOWN ? Code::en : code;
}

void LocaleManager::ChangeLocale(LOCALE_CODE newCode, bool checkServer) {
  SetLocaleCode(newCode);
  LogInfo("LocaleCode {}", NameOf(newCode));
  const Action setup(this, &LocaleManager::setupLocale);
  // The setup is handed over in both callback places; without a server check it runs right away.
  checkServer ? GetAllLangVersionFromServer(setup, setup) : setup();
}

bool LocaleManager::BeginSetup() {
  // A second call during a setup is dropped, not queued.
  if (inProgress) return false;
  inProgress = true;
  loaded = false;
  const Code stored = LoadLocaleCode();
  // With nothing stored, the system's language is taken and also saved, so later starts find it as
  // the stored choice.
  SetLocaleCode(stored == Code::UNKNOWN ? GetSystemLanguageCode() : stored);
  return true;
}

void LocaleManager::Initialize(const Json* serverVersions) {
  if (!BeginSetup()) return;
  // The versions go in before setupLocale starts; a null pointer skips them.
  if (serverVersions) ParsingServerVersion(*serverVersions);
  setupLocale();
}

void LocaleManager::Initialize_v2(const std::optional<LocaleVersions>& serverVersions) {
  if (!BeginSetup()) return;
  if (serverVersions) ParsingServerVersion(*serverVersions);
  setupLocale();
}

void LocaleManager::OnFinished() {
  // Both flags change before the subscribers run, so one that starts a new setup is not turned
  // away by BeginSetup.
  inProgress = false;
  loaded = true;
  OnChangeSubscribes();
}
