// Where the current language's table comes from: the game, the device or the language host.
#include <algorithm>
#include <nlohmann/json.hpp>

#include "core/game_constant.h"
#include "core/game_global_data.h"
#include "core/version_qf.h"
#include "engine/strings.h"
#include "net/network_manager.h"
#include "platform/files.h"
#include "platform/http_client.h"
#include "platform/settings_store.h"
#include "ui/locale_manager.h"

namespace {

using Code = LocaleManager::LOCALE_CODE;

// Puts the language's name in place of each {0}: "{0}.txt" becomes "en.txt" for a language named
// en.
std::string ForLanguage(std::string_view format, Code code) {
  return ReplaceAll(format, "{0}", LocaleManager::NameOf(code));
}

// The mascot picks among as many texts for each mood as any table has had.
void CountMoodKeys(const LanguageTable& table) {
  for (std::size_t mood = 0; mood < GameConstant::DULCIE_MENTS.size(); ++mood) {
    const std::string_view prefix = GameConstant::DULCIE_MENTS[mood];
    int& count = Globals().dulcieFeelingDescCount[mood];
    // The table is sorted, so the rows of one mood lie together from lower_bound on, and the loop
    // may stop at the first other key. The number behind the prefix is what counts: for a prefix
    // "happy", the keys happy1, happy2 and happy3 give 3. A key without a number counts as 0 and
    // changes nothing.
    for (auto row = table.lower_bound(prefix); row != table.end() && row->first.starts_with(prefix);
         ++row) {
      count = std::max(count, ParseInt(row->first.substr(prefix.size())).value_or(0));
    }
  }
}

}  // namespace

LanguageTable LocaleManager::LoadEmbededLocale(LOCALE_CODE code) {
  const std::string_view name = NameOf(code);
  // A language whose name equals that of UNKNOWN has no table of its own and gets the English one.
  return ReadBuiltInTable(name == NameOf(Code::UNKNOWN) ? NameOf(Code::en) : name);
}

void LocaleManager::ParsingServerVersion(const LocaleVersions& versions) {
  Json byName = ToJson(versions);
  // The server has Dutch, the game hasn't.
  byName.erase("lang_nl_ver");
  ParsingServerVersion(byName);
}

// Replaces the known versions as a whole, but leaves them alone if the JSON is no object. The
// second piece of a key names the language: lang_en_ver splits into lang, en and ver, and is
// stored under en. One bad key is logged and skipped, and the rest are still read.
void LocaleManager::ParsingServerVersion(const Json& versions) {
  if (!versions.is_object()) return;
  dicServerVersion.clear();
  for (const auto& [key, value] : versions.items()) {
    const std::vector<std::string> pieces = Split(key, '_');
    const std::optional<Code> code = pieces.size() > 1 ? CodeNamed(pieces[1]) : std::nullopt;
    if (!code) {
      LogWarning("[QF_LOCALE] Error occured when {0} to enum : {1}", key, "no such language");
      continue;
    }
    // The version may come as a number or as a string, so 12 and "12" both give 12. A value that
    // is no number is left out, and GetServerLanguageVersion then answers LOCALE_NOT_EXIST.
    const auto version = ParseInt(value.is_string() ? value.get<std::string>() : DumpJson(value));
    if (version && code != Code::UNKNOWN) dicServerVersion[*code] = *version;
  }
}

int LocaleManager::GetServerLanguageVersion(LOCALE_CODE code) const {
  const auto found = dicServerVersion.find(code);
  return found == dicServerVersion.end() ? GameConstant::LOCALE_NOT_EXIST : found->second;
}

// As long as the server has named no version at all, every language may be chosen, so a failed
// request does not lock the player out. Once it has named one, only the named languages remain.
bool LocaleManager::CanBeChosen(LOCALE_CODE code) const {
  const auto isNamed = [](const auto& row) { return row.second != GameConstant::LOCALE_NOT_EXIST; };
  return std::ranges::none_of(dicServerVersion, isNamed) ||
         GetServerLanguageVersion(code) != GameConstant::LOCALE_NOT_EXIST;
}

void LocaleManager::GetAllLangVersionFromServer(Action onSuccess, Action onFailure) {
  // A call made while another is pending is dropped, and neither of its callbacks runs.
  if (inProgress) return;
  inProgress = true;
  const auto onReply = [this, onSuccess](const std::string& text) {
    inProgress = false;
    // An unreadable text leaves the former versions in place and still counts as a success for the
    // caller.
    if (const auto versions = ParseJson(text)) ParsingServerVersion(*versions);
    onSuccess();
  };
  const auto onNoReply = [this, onFailure] {
    inProgress = false;
    onFailure();
  };
  NetworkManager::Instance()->GetServerLangVerserion({this, onReply}, {this, onNoReply});
}

int LocaleManager::GetDeviceLocaleVersion(LOCALE_CODE code) {
  return Service<SettingsStore>().GetInt(ForLanguage(GameConstant::LOCALE_VERSION_FORMAT, code),
                                         GameConstant::LOCALE_NOT_EXIST);
}

void LocaleManager::SaveDeviceLocaleVersion(LOCALE_CODE code, int version) {
  Service<SettingsStore>().SetInt(ForLanguage(GameConstant::LOCALE_VERSION_FORMAT, code), version);
}

std::string LocaleManager::GetDeviceLangFilePath(LOCALE_CODE code) {
  return ForLanguage("{0}.txt", code);
}

bool LocaleManager::IsExistLangFileInDevice(LOCALE_CODE code) {
  return Service<Files>().Exists(GetDeviceLangFilePath(code));
}

// The version is noted only after the file has been written, or a failed write would mark an old
// file as current. It notes serverVersion, which setupLocale reads for localeCode, so code has to
// be the language of the latest setup.
bool LocaleManager::WriteLocaleFileToDevice(LOCALE_CODE code, std::string_view text) const {
  if (!Service<Files>().Write(GetDeviceLangFilePath(code), text)) return false;
  SaveDeviceLocaleVersion(code, serverVersion);
  return true;
}

// Chooses among three sources. With version 3 on the device and 5 on the server, the table is
// downloaded; with 5 on both, the device's file is read, or downloaded again if it is gone. With
// no version on either side, the built-in table is used. If only the device has a version, its
// file is enough.
void LocaleManager::setupLocale() {
  ++setupNumber;
  const int device = GetDeviceLocaleVersion(localeCode);
  serverVersion = GetServerLanguageVersion(localeCode);
  const bool isOutdated = serverVersion != GameConstant::LOCALE_NOT_EXIST && device < serverVersion;
  if (serverVersion == GameConstant::LOCALE_NOT_EXIST && device == GameConstant::LOCALE_NOT_EXIST) {
    UseTable(LoadEmbededLocale(localeCode));
  } else if (!isOutdated && IsExistLangFileInDevice(localeCode)) {
    ParsingLocaleJson(Service<Files>().Read(GetDeviceLangFilePath(localeCode)).value_or(""));
  } else {
    // Reset here and not in DownloadLocaleFromServer, which retryDownload calls again; there, the
    // count would never reach its limit.
    downRetryCount = 0;
    DownloadLocaleFromServer(localeCode);
  }
}

void LocaleManager::DownloadLocaleFromServer(LOCALE_CODE code) {
  const std::string format = Version_QF::Instance()->isDevVersion
                                 ? GameConstant::LOCALE_LANGUAGE_PACK_PATH_DEV_FORAMT()
                                 : GameConstant::LOCALE_LANGUAGE_PACK_PATH_REAL_FORAMT();
  // Without an address there is nothing to repeat, so the built-in table is used at once.
  if (format.empty()) return OnTotalFailure();
  HttpRequest request = HttpRequest::Get(ForLanguage(format, code));
  request.timeout = request.connectTimeout = GameConstant::LOCALE_DOWNLOAD_TIMEOUT;
  const auto onDone = [this, setup = setupNumber](const HttpResponse& response) {
    // After another setup has begun, this table would be stored under the wrong language.
    if (setup != setupNumber) return;
    response.IsSuccess() ? OnDownloadSuccess(response.body) : retryDownload();
  };
  Service<HttpClient>().Send(std::move(request), {this, onDone});
}

void LocaleManager::OnDownloadSuccess(const std::string& text) {
  // Read before it is stored, so that an error page cannot replace a good table.
  std::optional<LanguageTable> table = ParseLanguageTable(text);
  if (!table) return retryDownload();
  if (!WriteLocaleFileToDevice(localeCode, text)) return OnTotalFailure();
  UseTable(std::move(*table));
}

// Counts failed requests and unreadable tables alike. The first try is not counted: a limit of 3
// allows 4 requests in all. The next one leaves at once, without a pause.
void LocaleManager::retryDownload() {
  if (downRetryCount >= GameConstant::LOCALE_DOWNLOAD_RETRY_COUNT) return OnTotalFailure();
  ++downRetryCount;
  DownloadLocaleFromServer(localeCode);
}

void LocaleManager::OnTotalFailure() { UseTable(LoadEmbededLocale(localeCode)); }

void LocaleManager::ParsingLocaleJson(std::string_view text) {
  std::optional<LanguageTable> table = ParseLanguageTable(text);
  // A damaged file on the device leads to the built-in table, not to a download within this setup.
  table ? UseTable(std::move(*table)) : OnTotalFailure();
}

// The common end of the paths through setupLocale. The table and the mood counts have to be in
// place before OnFinished runs. An empty table is put to use as well, so that whoever waits for
// the setup can go on; the error is logged only if there is no embedded table either.
void LocaleManager::UseTable(LanguageTable table) {
  if (table.empty() && dicEmbededLocale.empty()) {
    LogError("[QF_LOCALE] !! SERIOUS FAIL!! Embeded localed currupted!!! ");
  }
  dicLocale = std::move(table);
  CountMoodKeys(dicLocale);
  OnFinished();
}
