/*
 * Runs the age and consent questions one after the other once two lookups have answered.
 * Initialize starts both lookups, and each sets its own completion flag whether it succeeds or
 * fails. CheckCoppaGDPR waits for both flags, so without Initialize it would wait forever; it then
 * runs CheckCoppa and CheckGDPR, passing the caller's callback along as the last step. The answers
 * are kept in SettingsStore, with separate paths for sending the month of birth and the consent to
 * the server.
 */
#include "features/services/coppa_gdpr_checker.h"

#include <algorithm>
#include <cmath>

#include "core/game_global_data.h"
#include "core/version_qf.h"
#include "engine/clock.h"
#include "engine/scene.h"
#include "engine/strings.h"
#include "features/services/consent/coppa_popup2.h"
#include "features/services/consent/gdpr_popup.h"
#include "net/command.h"
#include "net/network_manager.h"
#include "platform/device.h"
#include "platform/settings_store.h"

namespace {

using enum GDPR_ACTIVATE_TYPE;

constexpr std::string_view kBirthYear = "COPPA_YEAR";
constexpr std::string_view kBirthMonth = "COPPA_MONTH";
constexpr double kRulesTimeout = 2;
constexpr int kAskAtTitle = 1;

int Stored(std::string_view key) {
  return Service<SettingsStore>().GetInt(key, CoppaGDPRChecker::kUnknown);
}

// A gdpr_policy other than 0 decides alone: 3 gives OFF, 1 gives NRU_ONLY, 2 gives ALL. With 0 and
// a gdpr_brindles record its status decides, so status 1 gives NRU_ONLY and the default of -1
// gives ALL.
GDPR_ACTIVATE_TYPE WhoIsAsked(const GDPR_Json& rules) {
  if (rules.gdpr_policy == 0 && rules.gdpr_brindles) {
    const int status = rules.gdpr_brindles->status;
    return status == 0 ? OFF : status == 1 ? NRU_ONLY : ALL;
  }
  return rules.gdpr_policy == 3 ? OFF : rules.gdpr_policy == 1 ? NRU_ONLY : ALL;
}

}  // namespace

void CoppaGDPRChecker::OnCreate() { KeepAcrossScenes(*node); }

void CoppaGDPRChecker::Initialize() {
  LogInfo("[COPPA] Initlize");
  NetworkManager::Instance()->GetCountryCode({this, &CoppaGDPRChecker::GetCountryCodeResult});
  RequestRules();
}

bool CoppaGDPRChecker::IsConsentCountry(std::string_view code) {
  return std::ranges::count(GameConstant::listEUCountryCode, code) > 0;
}

bool CoppaGDPRChecker::IsCoppaTargetCountry() const {
  return Version_QF::Instance()->isDevVersion || isEU || isUS;
}

void CoppaGDPRChecker::GetCountryCodeResult(const std::string& code) {
  // An empty code still completes the check, so the wait ends, but CheckGDPR then neither asks nor
  // saves an acceptance.
  isCountryKnown = !code.empty();
  isUS = code == "US";
  isEU = IsConsentCountry(code);
  LogInfo("[COPPA] isCountryCheckCompleted");
  isCountryCheckCompleted = true;
}

void CoppaGDPRChecker::RequestRules() {
  const auto build = Version_QF::Instance();
  Command command("get_gdpr");
  command.Set("deviceID", Service<Device>().UniqueIdentifier())
      .Set("storeMarket", build->isAmazon ? "amazon" : "android");
  if (!build->versionString.empty()) command.Set("appVersion", build->versionString);

  const auto answered = [this](const Reply& reply) { GetGDPRResult(ReadRules(reply)); };
  // A failed request leaves gdprData empty. CheckCoppa reads that as policy 0, so neither question
  // is asked.
  const auto failed = [this](const std::string& error) {
    LogInfo("GetGDPR Request ERROR: {}", error);
    GetGDPRResult(OFF);
  };
  NetworkManager::Instance()->Request(command, {this, answered}, {this, failed}, kRulesTimeout);
}

GDPR_ACTIVATE_TYPE CoppaGDPRChecker::ReadRules(const Reply& reply) {
  if (!reply.AllSucceeded()) {
    LogInfo("GetGDPR Request NOT SUCCESS");
    return OFF;
  }
  gdprData = FromJson<GDPR_Json>(reply[0]);
  LogInfo("GetGDPR Request SUCCESS, gdprData.gdpr_status : {}", gdprData->gdpr_status);
  return WhoIsAsked(*gdprData);
}

void CoppaGDPRChecker::GetGDPRResult(GDPR_ACTIVATE_TYPE type) {
  // Indexed by the enum's value, so the names must stay in the order of GDPR_ACTIVATE_TYPE.
  constexpr const char* kNames[] = {"OFF", "NRU_ONLY", "ALL"};
  LogInfo("[GDPR] GDPR_ACTIVATE_TYPE : {}", kNames[static_cast<int>(type)]);
  // Under NRU_ONLY a player who already has a user id is not asked: gdprNRU and isNeedToShowGDPR
  // both become false.
  Globals().gdprNRU = type == NRU_ONLY && !NetworkManager::HasUserId();
  isNeedToShowGDPR = type == ALL || Globals().gdprNRU;
  LogInfo("[COPPA] isGDPRCheckCompleted");
  isGDPRCheckCompleted = true;
}

void CoppaGDPRChecker::CheckCoppaGDPR(Action onFinished) {
  LogInfo("[COPPA] CheckCoppaGDPR");
  StartRoutine(WaitForServerCheck(std::move(onFinished)));
}

// The callback is taken by value because the routine outlives the call that started it; a
// reference could dangle after the first wait.
Routine CoppaGDPRChecker::WaitForServerCheck(Action onFinished) {
  while (!isCountryCheckCompleted || !isGDPRCheckCompleted) co_await NextFrame();
  LogInfo("[COPPA] waitForServerCheck COMPLETE");
  CheckCoppa({this, [this, onFinished] { CheckGDPR(onFinished); }});
}

void CoppaGDPRChecker::CheckCoppa(Action next) {
  const int policy = gdprData ? gdprData->coppa_policy : 0;
  LogInfo("[COPPA] CheckCoppa : {}", policy);
  // This also guards KnownAge, which reads gdprData without a check: a policy other than 0 can
  // only come from a filled gdprData.
  if (policy == 0 || !IsCoppaTargetCountry()) return next();

  if (const int age = KnownAge(); age != kUnknown) {
    SetUserAge(age);
  } else if (policy == kAskAtTitle) {
    // The popup takes over next here, hence the return. The other branches fall through to the
    // call at the end, so next is never both handed over and called.
    return CoppaPopup2::Instance()->ShowPopup(std::move(next));
  } else {
    LogInfo("Coppa Target - before AD");
    needToAgreeCoppaPolicy = true;
  }
  next();
}

// What the server knows comes first, and replaces what is on the device.
int CoppaGDPRChecker::KnownAge() const {
  // "2010,7" gives the year 2010 and month 7. Text that does not split in two, is not numeric or
  // names an impossible month falls through to the device's values.
  if (const auto birth = Split(gdprData->coppa_birth, ','); birth.size() == 2) {
    const int year = ParseInt(birth[0]).value_or(kUnknown);
    const int month = ParseInt(birth[1]).value_or(kUnknown);
    if (const int age = CalcAge(year, month); age != kUnknown) {
      SetCoppaAgeToDevice(year, month);
      return age;
    }
  }
  // A key that was never stored reads as kUnknown, which CalcAge rejects, so a fresh device gives
  // kUnknown.
  return CalcAge(Stored(kBirthYear), Stored(kBirthMonth));
}

// The order matters. A stored acceptance ends the check first, and being offline or lacking a
// country ends it without saving anything. Only a known country outside the consent list has the
// acceptance saved without a dialog.
void CoppaGDPRChecker::CheckGDPR(Action next) {
  LogInfo("[COPPA] CheckGDPR");
  if (CheckAcceptPP_Local()) {
    LogInfo("CheckAcceptPP_Local : verfited");
    return next();
  }
  if (NetworkManager::IsOffLine()) {
    LogInfo("NotReachable : verified");
    return next();
  }
  if (!isNeedToShowGDPR || !isCountryKnown) return next();
  if (isEU) {
    LogInfo("Is  EU : veritied");
    return GDPR_Popup::Instance()->ShowPopup(std::move(next));
  }
  LogInfo("Is not EU : veritied");
  SaveAcceptPP();
  next();
}

void CoppaGDPRChecker::ShowReservedCoppaPopup(Action onFinished) {
  needToAgreeCoppaPolicy = false;
  CoppaPopup2::Instance()->ShowPopup({this, [this, onFinished] { CheckGDPR(onFinished); }});
}

void CoppaGDPRChecker::SyncToServer() {
  // The flag is cleared before sending, so a second call sends nothing until SaveCoppaYearMonth
  // sets it again.
  if (!std::exchange(syncToServer, false)) return;
  NetworkManager::Instance()->SendSetCoppa(
      Stored(kBirthYear), Stored(kBirthMonth),
      {this, [](bool isStored) { LogInfo("SendCoppa - {}", isStored ? "True" : "False"); }});
}

void CoppaGDPRChecker::SaveCoppaYearMonth(int year, int month) {
  SetCoppaAgeToDevice(year, month);
  syncToServer = true;
  SetUserAge(CalcAge(year, month));
}

void CoppaGDPRChecker::SetCoppaAgeToDevice(int year, int month) {
  Service<SettingsStore>().SetInt(kBirthYear, year);
  Service<SettingsStore>().SetInt(kBirthMonth, month);
}

int CoppaGDPRChecker::CalcAge(int year, int month) {
  constexpr double kSecondsPerYear = 365.0 * 24 * 60 * 60;
  if (year < 1 || year > 9999 || month < 1 || month > 12) return kUnknown;
  const DateTime now = LocalNow();
  // Both dates are taken at the start of their month. Born in July 2010, a player is 12 in June
  // 2023 (4718 days, 12.93 years) and 13 in July 2023 (4748 days, 13.01 years).
  const auto lived =
      DateTime{now.year, now.month}.ToUnixSeconds() - DateTime{year, month}.ToUnixSeconds();
  // Rounding down instead of toward zero turns a birth next month into -1, which is kUnknown, and
  // not into age 0.
  return static_cast<int>(std::floor(static_cast<double>(lived) / kSecondsPerYear));
}

bool CoppaGDPRChecker::CheckAcceptPP_Local() { return Stored(SavePPKey) == 1; }

// The upload starts here, because this run's game init may be over, or may never come.
void CoppaGDPRChecker::SaveAcceptPP() {
  // Stored on the device before the upload starts, so the player's answer does not depend on the
  // server's reply.
  Service<SettingsStore>().SetInt(SavePPKey, 1);
  Globals().uploadGDPR_Status = static_cast<int>(GDPR_STATUS::ACCEPTED);
  Globals().UploadGDPR = !NetworkManager::CanSendPlay();
  NetworkManager::Instance()->UploadGDPRStatus(Globals().uploadGDPR_Status);
}
