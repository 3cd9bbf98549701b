/*
 * Stores the age together with the time it was given, and works out the grade from both.
 * CheckGoogleFamilyPolicy opens the popup only while no age is stored; its answer goes through
 * SaveAge before the callback gets the grade. Later calls use GetSavedAgeGrade, which adds the
 * full years passed since then.
 */
#include "features/services/consent/google_family_policy_manager.h"

#include <algorithm>

#include "engine/clock.h"
#include "engine/strings.h"
#include "features/services/consent/google_family_policy_popup.h"
#include "platform/settings_store.h"

namespace {

constexpr int kYoungestTeen = 13;
constexpr int kYoungestMature = 16;
// Leap days are left out, so a year counts as full slightly before the calendar date.
constexpr std::int64_t kSecondsPerYear = 365 * 24 * 60 * 60;

// A date that cannot be read, or that lies ahead, adds no years.
int YearsSince(std::string_view storedDate) {
  const std::int64_t now = LocalNow().ToUnixSeconds();
  const std::int64_t then = ParseInt64(storedDate).value_or(now);
  return then > 0 && then < now ? static_cast<int>((now - then) / kSecondsPerYear) : 0;
}

}  // namespace

void GoogleFamilyPolicyManager::CheckGoogleFamilyPolicy(Callback<Enum_AgeGrade> onResultCallback) {
  if (Service<SettingsStore>().HasKey(GFPKey)) return onResultCallback(GetSavedAgeGrade());
  const auto popup = GoogleFamilyPolicyPopup::Instance();
  popup->ShowPopup({popup, [onResultCallback](int age) {
                      SaveAge(age);
                      onResultCallback(GetAgeGrade(age));
                    }});
}

void GoogleFamilyPolicyManager::SaveAge(int age) {
  auto& settings = Service<SettingsStore>();
  settings.SetInt(GFPKey, age);
  settings.SetString(GFPRegDataKey, std::to_string(LocalNow().ToUnixSeconds()));
}

Enum_AgeGrade GoogleFamilyPolicyManager::GetAgeGrade(int age) {
  if (age < kYoungestTeen) return Enum_AgeGrade::Unter13;
  return age < kYoungestMature ? Enum_AgeGrade::Teen : Enum_AgeGrade::MaturAudience;
}

Enum_AgeGrade GoogleFamilyPolicyManager::GetSavedAgeGrade() {
  const auto& settings = Service<SettingsStore>();
  if (!settings.HasKey(GFPKey)) return Enum_AgeGrade::None;
  // The cap comes before the addition, so a very large stored age cannot overflow. It does not
  // change the grade, as 16 is already the highest one.
  const int age = std::min(settings.GetInt(GFPKey), kYoungestMature);
  return GetAgeGrade(age + YearsSince(settings.GetString(GFPRegDataKey)));
}

bool GoogleFamilyPolicyManager::IsOver13Age() {
  // No years are added here: an age of 12 given two years ago is Teen in GetSavedAgeGrade but
  // still false here.
  return Service<SettingsStore>().GetInt(GFPKey) >= kYoungestTeen;
}
