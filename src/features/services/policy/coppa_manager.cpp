/*
 * Leads the player through two steps, the date of birth and the acceptance of the policy, and
 * remembers the result in the settings store. Init resumes at the first step still unanswered, or
 * completes at once when there is none. Each answer is written to the store first;
 * setConnectorData then reads it back, publishes it through PolicyConnector and logs the status.
 * The two steps are halves of one dialog, of which one is active at a time.
 */
#include "features/services/policy/coppa_manager.h"

#include <chrono>
#include <cmath>

#include "engine/clock.h"
#include "features/services/policy/policy_connector.h"
#include "platform/configuration.h"
#include "platform/device.h"
#include "platform/settings_store.h"
#include "ui/widgets/drop_down.h"

namespace LUMO_UTIL {
namespace {

constexpr int _compareAge = 13;
constexpr int _settingAgeSpectrum = 100;
// An average year, with a quarter of a day for leap years.
constexpr double kSecondsPerYear = 365.25 * 24 * 60 * 60;

constexpr std::string_view _coppaAgeDataPath = "coppa_age_check";
constexpr std::string_view _coppaPolicyDataPath = "coppa_policy_check";
constexpr std::string_view AGE_NONE_DATA = "none";
constexpr std::string_view AGE_LOW_DATA = "age_low";
constexpr std::string_view AGE_UPPER_DATA = "age_upper";
constexpr std::string_view POLICY_OK = "policy_ok";
constexpr std::string_view POLICY_NO = "policy_no";

using Age = PolicyConnector::COPPA_AGE_TYPE;
using Policy = PolicyConnector::COPPA_POLICY_TYPE;

Age StoredAge() {
  const std::string age = Service<SettingsStore>().GetString(_coppaAgeDataPath, AGE_NONE_DATA);
  // Any text other than the two age bands counts as no answer, so the question is asked.
  return age == AGE_LOW_DATA ? Age::LOW_AGE : age == AGE_UPPER_DATA ? Age::UPPER_AGE : Age::NONE;
}

Policy StoredPolicy() {
  // Nothing stored reads as not accepted, while an unknown text becomes NONE. Init asks in either
  // case.
  const std::string policy = Service<SettingsStore>().GetString(_coppaPolicyDataPath, POLICY_NO);
  if (policy == POLICY_OK) return Policy::POLICY_OK;
  return policy == POLICY_NO ? Policy::POLICY_NO : Policy::NONE;
}

const char* LogStatus() {
  // Acceptance outranks the age: a new player reports "1", then "3" or "2" once the age is known,
  // and "4" after accepting.
  if (StoredPolicy() == Policy::POLICY_OK) return "4";
  return StoredAge() == Age::LOW_AGE ? "3" : StoredAge() == Age::UPPER_AGE ? "2" : "1";
}

// The list's own name, then `count` numbers.
std::vector<std::string> Options(const char* nameKey, int count, int first = 1, int step = 1) {
  // The name takes entry 0, so a value of 0 means nothing is chosen, and in lists that start at 1
  // the value is the number itself. A count of 3 from 2024 with step -1 gives the name, 2024, 2023
  // and 2022.
  std::vector<std::string> options{Tr(nameKey)};
  for (int i = 0; i < count; ++i) options.push_back(std::to_string(first + i * step));
  return options;
}

}  // namespace

void COPPAManager::Build() {
  // The year and the month both refit the list of days when changed; the day needs no handler.
  const auto list = [](const char* name, Ref<DropDown>& handle, const Handler<int>& onChange) {
    return Choice({}, onChange).Named(name).MinSize(0, 0).Width(192).As(handle);
  };
  const Widget form = Column(
      Portrait(Mascot::Wave, 240), Paragraph("Policy_Description_Birthday"),
      Row(list("Year", _yearDropDown, &COPPAManager::SetDayItem),
          list("Month", _monthDropDown, &COPPAManager::SetDayItem), list("Day", _dayDropDown, {}))
          .Gap(10),
      Button("Button_Next", Hue::Green, &COPPAManager::ClickAgeSetting));
  const Widget policy = Column(Portrait(Mascot::Happy, 240), Paragraph("Policy_Description_Accept"),
                               Link("Button_PrivacyPolicy", &COPPAManager::ClickPolicyLink),
                               Button("Button_OK", Hue::Green, &COPPAManager::ClickPolicyOK));
  Question("Popup_Title_Age", Hue::Blue,
           Column(form.As(_ageSettingPopupGO), policy.As(_policyViewPopupGO)));
}

void COPPAManager::Init(bool isReset, Callback<std::string> pushLog, Action checkComplete) {
  LogInfo("[COPPAManager] Init ()");
  // Has to come before the first read of the store below, or the old answers would still count.
  if (isReset) {
    Service<SettingsStore>().SetString(_coppaPolicyDataPath, POLICY_NO);
    Service<SettingsStore>().SetString(_coppaAgeDataPath, AGE_NONE_DATA);
  }
  // Both are set before setConnectorData, which calls _pushLog right away, and before the early
  // return, which calls _checkComplete.
  _pushLog = std::move(pushLog);
  _checkComplete = std::move(checkComplete);
  setConnectorData();
  const bool hasAge = StoredAge() != Age::NONE;
  if (hasAge && StoredPolicy() == Policy::POLICY_OK) return _checkComplete();
  // A known age without acceptance means the player stopped between the steps, so only the policy
  // is shown.
  hasAge ? setPolicyViewInit() : setAgeInit();
  Ask();
}

void COPPAManager::setConnectorData() const {
  PolicyConnector::Instance()->SetCOPPAData(StoredAge(), StoredPolicy());
  _pushLog(LogStatus());
}

void COPPAManager::setAgeInit() {
  LogInfo("[COPPAManager] setAgeInit ()");
  _ageSettingPopupGO->SetActive(true);
  _policyViewPopupGO->SetActive(false);
  // Kept for ChosenYear, so that the years still match the list if a new year begins while the
  // dialog is open.
  newestYear = UtcNow().year;
  _yearDropDown->SetOptions(Options("Policy_Year", _settingAgeSpectrum, newestYear, -1));
  _monthDropDown->SetOptions(Options("Policy_Month", 12));
  SetDayItem();
}

void COPPAManager::setPolicyViewInit() {
  _ageSettingPopupGO->SetActive(false);
  _policyViewPopupGO->SetActive(true);
}

int COPPAManager::DaysIn(int month, int year) {
  // The test for 0 is needed because the calendar counts year 0 as a leap year; until a year is
  // chosen February has 28 days.
  if (month == 2) return year != 0 && std::chrono::year(year).is_leap() ? 29 : 28;
  // Up to July the odd months have 31 days, from August the even ones: 7 and 8 both give 31, and 9
  // gives 30. Month 0, not chosen yet, gives 30.
  return (month % 2 == 1) == (month < 8) ? 31 : 30;
}

int COPPAManager::ChosenYear() const {
  // Entry 1 is the newest year: with 2024 as the newest, entry 25 gives 2024 + 1 - 25 = 2000.
  return _yearDropDown->Value() == 0 ? 0 : newestYear + 1 - _yearDropDown->Value();
}

// A day that the new month lacks becomes its last.
void COPPAManager::SetDayItem() {
  const int days = DaysIn(_monthDropDown->Value(), ChosenYear());
  // Day 31 becomes 30 on a change to April, and 0, no day chosen, stays 0.
  const int chosen = std::min(_dayDropDown->Value(), days);
  _dayDropDown->SetOptions(Options("Policy_Day", days));
  _dayDropDown->SetValueWithoutNotify(chosen);
}

void COPPAManager::ClickAgeSetting() {
  LogInfo("[COPPAManager] ClickAgeSetting ()");
  const DateTime birth{ChosenYear(), _monthDropDown->Value(), _dayDropDown->Value()};
  // An incomplete date is ignored, and the form stays open.
  if (birth.year == 0 || birth.month == 0 || birth.day == 0) return;
  const auto lived = static_cast<double>(LocalNow().ToUnixSeconds() - birth.ToUnixSeconds());
  // Only completed years count: 12.9 gives 12 and the low band, 13.0 gives the upper one. A date
  // in the future is negative and falls in the low band too.
  const bool isLow = std::floor(lived / kSecondsPerYear) < _compareAge;
  Service<SettingsStore>().SetString(_coppaAgeDataPath, isLow ? AGE_LOW_DATA : AGE_UPPER_DATA);
  // Reads the age back from the store, so it must follow the write.
  setConnectorData();
  setPolicyViewInit();
}

void COPPAManager::ClickPolicyLink() {
  LogInfo("[COPPAManager] ClickPolicyLink ()");
  Service<Device>().OpenURL(Service<Configuration>().policyHost + "/coppa_pp.html");
}

void COPPAManager::ClickPolicyOK() {
  LogInfo("[COPPAManager] ClickPolicyOK ()");
  Service<SettingsStore>().SetString(_coppaPolicyDataPath, POLICY_OK);
  setConnectorData();
  if (!_checkComplete) LogInfo("[COPPAManager] ClickPolicyOK () Complete Function is Null.");
  CloseThen(_checkComplete);
}

}  // namespace LUMO_UTIL
