// Every text that the player reads, looked up by key: in the current language, else in English,
// else the key itself. The built-in tables come from assets/texts/<code>/; a newer table from the
// language host replaces one. Whatever goes wrong, a setup ends with a table in place and an
// announcement.
//
// Labels need no font from here: each letter is drawn from the font that has it.
#pragma once

#include <fmt/format.h>

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/singleton.h"
#include "engine/event.h"
#include "engine/record.h"
#include "ui/language_table.h"

class Text;

enum class LOCALE_CODE { UNKNOWN = -1, en, de, it, fr, pt, ru, es, ja, ko, zh };

class LocaleManager final : public Singleton<LocaleManager> {
 public:
  using LOCALE_CODE = ::LOCALE_CODE;
  static constexpr int kLanguageCount = 10;

  // The newest table of each language on the host; 0 where it has none.
  struct LocaleVersions {
    int lang_en_ver = 0, lang_de_ver = 0, lang_it_ver = 0, lang_fr_ver = 0, lang_pt_ver = 0;
    int lang_ru_ver = 0, lang_es_ver = 0, lang_ja_ver = 0, lang_nl_ver = 0, lang_ko_ver = 0;
    int lang_zh_ver = 0;
    RECORD_FIELDS(lang_en_ver, lang_de_ver, lang_it_ver, lang_fr_ver, lang_pt_ver, lang_ru_ver,
                  lang_es_ver, lang_ja_ver, lang_nl_ver, lang_ko_ver, lang_zh_ver)
  };

  static std::string_view NameOf(LOCALE_CODE code);
  static std::optional<LOCALE_CODE> CodeNamed(std::string_view name);

  // Lookup. Tr(), below, is the short way to GetStr.
  std::string GetStr(std::string_view key);
  // Empty for an unknown key, and with line breaks left as written.
  std::string GetStringLocalPush(std::string_view key) const;
  bool HasKey(std::string_view key) const { return dicLocale.contains(key); }
  void SetString(const Ref<Text>& label, std::string_view key);
  void UpdateLineSpacing(const Ref<Text>& label, float normal, float wide) const;
  // The keys asked for since the last call that the current language lacks.
  std::set<std::string> TakeMissingKeys() { return std::exchange(missingKeys, {}); }

  // The language. It reads as English until the setup at start-up has run.
  LOCALE_CODE LocaleCode() const { return localeCode; }
  void SetLocaleCode(LOCALE_CODE code);
  static LOCALE_CODE LoadLocaleCode();
  static LOCALE_CODE GetSystemLanguageCode();
  void ChangeLocale(LOCALE_CODE newCode, bool checkServer);

  // The setup at start-up, with the host's versions if they are known.
  void Initialize(const Json* serverVersions = nullptr);
  void Initialize_v2(const std::optional<LocaleVersions>& serverVersions);
  bool InProgress() const { return inProgress; }
  bool Loaded() const { return loaded; }

  // Called each time a table has been loaded.
  void SubscribeLocaleChange(Action callback) { OnChangeSubscribes.Add(std::move(callback)); }
  void UnsubscribeLocaleChange(const Owner& owner) { OnChangeSubscribes.Remove(owner); }

  // Those that the server names; until it has named any, all, since each has a built-in table.
  bool CanBeChosen(LOCALE_CODE code) const;
  int GetServerLanguageVersion(LOCALE_CODE code) const;
  static int GetDeviceLocaleVersion(LOCALE_CODE code);
  static bool IsExistLangFileInDevice(LOCALE_CODE code);
  // Calls neither while a setup or another such request is running.
  void GetAllLangVersionFromServer(Action onSuccess, Action onFailure);

 private:
  void OnCreate() override;
  void LoadDefaultLocale();
  bool BeginSetup();
  void SetFontIndex();
  void SaveLocaleCode() const;
  void OnFinished();

  // Tables, files and downloads: locale_download.cpp.
  static LanguageTable LoadEmbededLocale(LOCALE_CODE code);
  static std::string GetDeviceLangFilePath(LOCALE_CODE code);
  static void SaveDeviceLocaleVersion(LOCALE_CODE code, int version);
  void ParsingServerVersion(const Json& versions);
  void ParsingServerVersion(const LocaleVersions& versions);
  void setupLocale();
  void DownloadLocaleFromServer(LOCALE_CODE code);
  void OnDownloadSuccess(const std::string& text);
  void retryDownload();
  bool WriteLocaleFileToDevice(LOCALE_CODE code, std::string_view text) const;
  void ParsingLocaleJson(std::string_view text);
  void OnTotalFailure();
  void UseTable(LanguageTable table);

  LanguageTable dicLocale;
  LanguageTable dicEmbededLocale;  // English.
  std::map<LOCALE_CODE, int> dicServerVersion;
  std::set<std::string> missingKeys;
  LOCALE_CODE localeCode = LOCALE_CODE::en;
  int fontIndex = 0;
  int setupNumber = 0;
  int downRetryCount = 0;
  int serverVersion = 0;
  bool inProgress = false;
  bool loaded = false;
  Event<> OnChangeSubscribes;
};

// 30400 as that language writes it: "30,400", "30.400", "30 400". Only for the player's eyes.
std::string GroupDigits(std::int64_t number, LOCALE_CODE language);

// Puts the values in place of {0}, {1}... "{0:00}" and "{0:D2}" pad with zeros and "{0:N0}" groups
// thousands. Tables come from outside, so a placeholder that makes no sense stays as it is.
std::string FillPlaceholders(std::string_view pattern, std::span<const std::string> values,
                             LOCALE_CODE language = LOCALE_CODE::en);

// The text of a key in the player's language: Tr("Popup_Title_Level", 12).
template <class... Values>
std::string Tr(std::string_view key, const Values&... values) {
  std::string text = LocaleManager::Instance()->GetStr(key);
  if constexpr (sizeof...(values) > 0) {
    const std::string texts[] = {fmt::to_string(values)...};
    return FillPlaceholders(text, texts, LocaleManager::Instance()->LocaleCode());
  }
  return text;
}
