/*
 * Queues unsent play, mirrors it in the settings store as entries come and go, and delivers it one
 * command at a time. A flush notes how many entries it sends, drops that many from the front of
 * the lists on success, and goes round again while something is left. If the queue spends items, a
 * mark is stored before sending and outlives a failure. The next such flush that finds the mark
 * first compares the server's stock with the device's and trims the uses the server has already
 * taken.
 */
#include "net/offline_data_manager.h"

#include <algorithm>
#include <utility>

#include "core/game_data_manager.h"
#include "core/local_data_manager.h"
#include "engine/scene.h"
#include "net/command.h"
#include "net/internet_reachability_watcher.h"
#include "net/network_manager.h"
#include "platform/settings_store.h"

namespace {

constexpr std::string_view kStoreKey = "offlineData";
constexpr std::string_view kNothingStored = "none";

// Set while the server may have taken items that are still in the queue.
constexpr std::string_view kInDoubtKey = "offlineDataInDoubt";
// Either value makes the next item-spending flush compare stock. A successful flush removes
// kUnansweredFlush, while kUnansweredUse stays until the comparison is done.
enum Doubt { kUnansweredUse = 1, kUnansweredFlush };

constexpr const char* kBoosterSlots[] = {"special_ball_1", "special_ball_2", "special_ball_3"};

int ItemIn(const Json& entry, std::string_view key) {
  const Json* iid = FindMember(entry, key);
  return iid ? FromJson<int>(*iid) : 0;
}

// The first flush of a run comes before the game data is loaded.
std::vector<MyItem_Json> StockOnDevice() {
  if (const UserInfo_Jons* player = NetworkManager::userInfo()) return player->myItemList;
  const auto cached =
      ParseRecord<std::vector<NewItems>>(GameDataManager::LoadTextFileFromLocalCache());
  if (!cached || cached->empty()) return {};
  return cached->front().result.userInfo.myItemList;
}

}  // namespace

NET_game_offline_sync::NET_game_offline_sync(const Json* storedParams) {
  for (std::size_t kind = 0; kind < kKinds; ++kind) {
    const Json* list = storedParams ? FindMember(*storedParams, kKindNames[kind]) : nullptr;
    // Null stays null, so a list emptied before a restart still counts as empty. A missing or
    // mistyped list becomes an empty array, which IsEmpty does not count as empty.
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

// New entries go to the back, so the sent ones are at the front: with 2 sent and 3 in the list,
// the third stays. A used-up list becomes null because that is what IsEmpty looks for.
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

// Strips a copy with nothing owed and checks whether that changed it, so boosters in starts count
// as well as item_use entries.
bool NET_game_offline_sync::SpendsItems() const {
  NET_game_offline_sync withoutItems = *this;
  withoutItems.LimitItemUses({});
  return withoutItems.dicOfflineDataParams != dicOfflineDataParams;
}

void NET_game_offline_sync::LimitItemUses(std::map<int, int> owed) {
  using enum EnumOfflineDataType;
  // Takes one from the allowance per call; an item missing from the map begins at 0 and is
  // refused. Starts draw on it before item_use entries do.
  const auto isOwed = [&owed](int iid) { return owed[iid]-- > 0; };
  for (const EnumOfflineDataType kind : {game_start, game_start_tbox}) {
    for (Json& start : dicOfflineDataParams[static_cast<std::size_t>(kind)]) {
      for (const char* slot : kBoosterSlots) {
        // A start over the allowance stays queued and loses just its booster. With one of item 7
        // owed and two starts using it, the first keeps 7 and the second gets 0.
        if (const int iid = ItemIn(start, slot); iid != 0 && !isOwed(iid)) start[slot] = 0;
      }
    }
  }
  Json& uses = dicOfflineDataParams[static_cast<std::size_t>(item_use)];
  // get_ref would throw on the null that a flush leaves; the loop above simply finds nothing in
  // it.
  if (!uses.is_array()) return;
  std::erase_if(uses.get_ref<Json::array_t&>(),
                [&](const Json& use) { return !isOwed(ItemIn(use, "iid")); });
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
  if (stored != kNothingStored) {
    if (const auto record = ParseJson(stored); record && !record->is_null()) {
      offlineDataObject.emplace(FindMember(*record, "params"));
    } else {
      LogWarning("offlinedata is null or empty");
    }
  }
}

void OfflineDataManager::AddUnanswered(EnumOfflineDataType type, Json data) {
  if (type == EnumOfflineDataType::item_use)
    Service<SettingsStore>().SetInt(kInDoubtKey, kUnansweredUse);
  AddOfflineData(type, std::move(data));
}

void OfflineDataManager::OnStart() {
  const auto flushWhenOnline = [this] {
    if (InternetReachabilityWatcher::Instance()->IsOnline() && IsOfflineDataExist()) {
      SyncOfflineData();
    }
  };
  InternetReachabilityWatcher::Instance()->StateNotifier.Add(this, flushWhenOnline);
  // Covers a device that is already online at start; the notifier covers later changes.
  flushWhenOnline();
}

void OfflineDataManager::AddOfflineData(EnumOfflineDataType type, Json data) {
  if (!offlineDataObject) offlineDataObject.emplace();
  offlineDataObject->Add(type, std::move(data));
  ++addedCount;
  Store();
}

bool OfflineDataManager::IsOfflineDataExist() const {
  return offlineDataObject && !offlineDataObject->IsEmpty();
}

bool OfflineDataManager::SpendsItems() const {
  return offlineDataObject && offlineDataObject->SpendsItems();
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
  // The reply handlers dereference the queue unchecked, so it must exist even when nothing was
  // added.
  if (!offlineDataObject) offlineDataObject.emplace();
  if (SpendsItems()) {
    SettingsStore& settings = Service<SettingsStore>();
    if (settings.HasKey(kInDoubtKey)) return FlushAfterComparingStock();
    settings.SetInt(kInDoubtKey, kUnansweredFlush);
    // Committed before the send, so a run that ends without an answer leaves the mark for the next
    // one.
    settings.Commit();
  }
  NetworkManager::Instance()->SyncLocalData(
      {this, [this, sent = offlineDataObject->Count()](bool ok) { OnSyncSuccessed(sent, ok); }},
      {this, &OfflineDataManager::OnSyncFailed});
}

void OfflineDataManager::FlushAfterComparingStock() {
  const auto answered = [this](const Reply& reply) {
    const Json* stock = reply.Succeeded() ? reply.Result() : nullptr;
    // Without a usable stock list the queue and the mark stay as they are, and the next flush asks
    // again.
    if (!stock || !stock->is_array()) return OnSyncFailed();
    std::map<int, int> owed;
    for (const auto& item : FromJson<std::vector<MyItem_Json>>(*stock)) {
      owed[item.iid] = std::max(item.item_cnt, 0);
    }
    // The device's count already reflects the queued uses, so the difference is what the server
    // has yet to take: server 5 and device 3 leave 2 owed, while 3 and 3 leave 0 and the uses are
    // dropped.
    for (const MyItem_Json& item : StockOnDevice()) owed[item.iid] -= std::max(item.item_cnt, 0);
    offlineDataObject->LimitItemUses(std::move(owed));
    Store();
    // Must come after the trimmed queue is stored and before Flush, which would otherwise return
    // here instead of sending.
    Service<SettingsStore>().DeleteKey(kInDoubtKey);
    Flush();
  };
  NetworkManager::Instance()->AskForStock({this, answered},
                                          {this, &OfflineDataManager::OnSyncFailed});
}

void OfflineDataManager::OnSyncSuccessed(const NET_game_offline_sync::Counts& sent, bool result) {
  offlineDataObject->RemoveOldest(sent);
  Store();
  SettingsStore& settings = Service<SettingsStore>();
  // A kUnansweredUse mark may belong to an entry queued during this flush, so it is kept for the
  // next round.
  if (settings.GetInt(kInDoubtKey) == kUnansweredFlush) settings.DeleteKey(kInDoubtKey);
  // Those who wait rely on the server knowing everything, also what was queued meanwhile.
  if (IsOfflineDataExist()) return Flush();
  syncing = false;
  notifierSyncFail.clear();
  // The list is swapped out first, so a callback can request another sync without changing the
  // list being walked.
  for (const auto& notify : std::exchange(notifierSyncSuccess, {})) notify(result);
}

void OfflineDataManager::OnSyncFailed() {
  syncing = false;
  notifierSyncSuccess.clear();
  for (const auto& notify : std::exchange(notifierSyncFail, {})) notify();
}
