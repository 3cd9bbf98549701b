#include "net/offline_data_manager.h"

#include <algorithm>
#include <utility>

#include "core/local_data_manager.h"
#include "engine/scene.h"
#include "net/internet_reachability_watcher.h"
#include "net/network_manager.h"
#include "platform/settings_store.h"

namespace {

constexpr std::string_view kStoreKey = "offlineData";
constexpr std::string_view kNothingStored = "none";

constexpr const char* kKindNames[NET_game_offline_sync::kKinds] = {
    "game_start", "game_end",         "game_start_tbox", "game_end_tbox",
    "item_use",   "game_start_champ", "game_end_champ"};

}  // namespace

NET_game_offline_sync::NET_game_offline_sync(const Json* storedParams) {
  for (std::size_t kind = 0; kind < kKinds; ++kind) {
    const Json* list = storedParams ? FindMember(*storedParams, kKindNames[kind]) : nullptr;
    const bool isSound = list && (list->is_array() || list->is_null());
    dicOfflineDataParams[kind] = isSound ? *list : Json::array();
  }
}

bool NET_game_offline_sync::IsEmpty() const {
  return std::ranges::all_of(dicOfflineDataParams, &Json::is_null);
}

NET_game_offline_sync::Counts NET_game_offline_sync::Count() const {
  Counts counts;
  std::ranges::transform(dicOfflineDataParams, counts.begin(), &Json::size);
  return counts;
}

void NET_game_offline_sync::Add(EnumOfflineDataType type, Json data) {
  dicOfflineDataParams.at(static_cast<std::size_t>(type)).push_back(std::move(data));
}

void NET_game_offline_sync::RemoveOldest(const Counts& counts) {
  for (std::size_t kind = 0; kind < kKinds; ++kind) {
    Json& list = dicOfflineDataParams[kind];
    if (counts[kind] >= list.size()) {
      list = nullptr;
    } else {
      list.erase(list.begin(), list.begin() + static_cast<std::ptrdiff_t>(counts[kind]));
    }
  }
}

std::string NET_game_offline_sync::ToString() const {
  Json command = {
      {"cmd", "game_offline_sync"}, {"br_uid", LocalDataManager::GetBRUID()}, {"id", 0}};
  for (std::size_t kind = 0; kind < kKinds; ++kind) {
    command["params"][kKindNames[kind]] = dicOfflineDataParams[kind];
  }
  return DumpJson(command);
}

void OfflineDataManager::OnCreate() {
  KeepAcrossScenes(*node);
  const std::string stored = Service<SettingsStore>().GetString(kStoreKey, kNothingStored);
  if (stored == kNothingStored) return;
  const auto record = ParseJson(stored);
  if (!record || record->is_null()) return LogWarning("offlinedata is null or empty");
  offlineDataObject.emplace(FindMember(*record, "params"));
}

void OfflineDataManager::OnStart() {
  const auto flushWhenOnline = [this] {
    if (InternetReachabilityWatcher::Instance()->IsOnline() && IsOfflineDataExist()) {
      SyncOfflineData();
    }
  };
  InternetReachabilityWatcher::Instance()->StateNotifier.Add(this, flushWhenOnline);
  flushWhenOnline();
}

void OfflineDataManager::AddOfflineData(EnumOfflineDataType type, Json data) {
  if (!offlineDataObject) offlineDataObject.emplace();
  offlineDataObject->Add(type, std::move(data));
  Store();
}

bool OfflineDataManager::IsOfflineDataExist() const {
  return offlineDataObject && !offlineDataObject->IsEmpty();
}

std::string OfflineDataManager::GetOfflineDataToString() const {
  return offlineDataObject ? offlineDataObject->ToString() : NET_game_offline_sync().ToString();
}

void OfflineDataManager::ClearOfflineData() {
  if (offlineDataObject) offlineDataObject->RemoveOldest(offlineDataObject->Count());
  Store();
}

void OfflineDataManager::Store() const {
  Service<SettingsStore>().SetString(
      kStoreKey, IsOfflineDataExist() ? GetOfflineDataToString() : std::string(kNothingStored));
}

void OfflineDataManager::SyncOfflineData(Callback<bool> onSuccess, Action onFail) {
  if (!NetworkManager::HasUserId()) return onFail();
  notifierSyncSuccess.push_back(std::move(onSuccess));
  notifierSyncFail.push_back(std::move(onFail));
  if (!syncing) Flush();
}

void OfflineDataManager::Flush() {
  syncing = true;
  if (!offlineDataObject) offlineDataObject.emplace();
  NetworkManager::Instance()->SyncLocalData(
      {this, [this, sent = offlineDataObject->Count()](bool ok) { OnSyncSuccessed(sent, ok); }},
      {this, &OfflineDataManager::OnSyncFailed});
}

void OfflineDataManager::OnSyncSuccessed(const NET_game_offline_sync::Counts& sent, bool result) {
  offlineDataObject->RemoveOldest(sent);
  Store();
  // Those who wait rely on the server knowing everything, also what was queued meanwhile.
  if (IsOfflineDataExist()) return Flush();
  syncing = false;
  notifierSyncFail.clear();
  for (const auto& notify : std::exchange(notifierSyncSuccess, {})) notify(result);
}

void OfflineDataManager::OnSyncFailed() {
  syncing = false;
  notifierSyncSuccess.clear();
  for (const auto& notify : std::exchange(notifierSyncFail, {})) notify();
}
