/*
 * Keeps the server's rules for asking about notifications, with the askings of each counted on the
 * device. UpdateValue parses the rules, overlays the stored counts and drops the dead ones; OnAsk
 * then counts an asking and saves it at once. The shared state is the settings list and the asked
 * flag, which ShowSystemAskingPopup also writes to the store.
 */
#include "features/services/notifications/ios_push_manager.h"

#include <fmt/format.h>

#include "analytics/facebook_manager.h"
#include "engine/scene.h"
#include "engine/strings.h"
#include "features/services/notifications/local_push_manager.h"
#include "platform/settings_store.h"

namespace {

constexpr std::string_view kAskedKey = "IOS_PUSH_ASKED";

std::string KeyOf(const IosPushSettingInfo& rule) {
  return fmt::format("PUSH_{0}_{1}", rule.nid, rule.type);
}

}  // namespace

void IosPushSettingInfo::Load() {
  const std::vector<int> stored = SplitInts(Service<SettingsStore>().GetString(KeyOf(*this)), '_');
  // With nothing stored yet, or not exactly two numbers, the values that came with the record
  // stay.
  if (stored.size() != 2) return;
  started_level = stored[0];
  showCount = stored[1];
}

void IosPushSettingInfo::Save() const {
  Service<SettingsStore>().SetString(KeyOf(*this),
                                     fmt::format("{0}_{1}", started_level, showCount));
}

void IosPushSettings::SaveAll() const {
  for (const IosPushSettingInfo& rule : result) {
    if (rule.is_activated == 1) rule.Save();
  }
}

void IosPushManager::OnCreate() { KeepAcrossScenes(*node); }

void IosPushManager::UpdateValue(std::string_view raw) {
  settings = ParseRecord<IosPushSettings>(raw).value_or(IosPushSettings{});
  // Loading has to come before the filter, which compares the device's count with end_con.
  for (IosPushSettingInfo& rule : settings.result) rule.Load();
  std::erase_if(settings.result, [](const IosPushSettingInfo& rule) {
    return rule.is_activated == 0 || rule.showCount >= rule.end_con;
  });
  for (const IosPushSettingInfo& rule : settings.result) {
    LogInfo("ID {0}  type {1} min{2}  stated{3} showed {4} endCount {5}", rule.nid, rule.type,
            rule.min_level, rule.started_level, rule.showCount, rule.end_con);
  }
}

void IosPushManager::OnAsk(IosPushSettingInfo& rule) {
  bAsked = true;
  // With end_con 3 and repeat_con 0 the count jumps from 0 to 3, so the next UpdateValue drops the
  // rule; otherwise it goes from 0 to 1.
  rule.showCount = rule.repeat_con == 0 ? rule.end_con : rule.showCount + 1;
  rule.Save();
}

bool IosPushManager::IsAsked() const {
  // The member covers an asking in this run, the stored 1 an earlier run.
  return bAsked || Service<SettingsStore>().GetInt(kAskedKey) == 1;
}

void IosPushManager::ShowSystemAskingPopup() {
  LocalPushManager::Instance()->Initialize();
  Service<SettingsStore>().SetInt(kAskedKey, 1);
  FacebookManager::SendAppEventIosPushSystem();
}
