// Play that the server has not heard of yet. Starts, results and item uses that cannot be sent are
// queued, stored on the device at once, and sent later as one command. An entry leaves the queue
// only when the server has accepted it.
//
// A message that got no answer may have arrived all the same. Results do no harm twice, but item
// uses would, so before those go out again the server is asked what the player still has.
#pragma once

#include <array>
#include <cstddef>
#include <map>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <vector>

#include "core/singleton.h"
#include "engine/callback.h"
#include "engine/record.h"

enum class EnumOfflineDataType {
  game_start,
  game_end,
  game_start_tbox,
  game_end_tbox,
  item_use,
  game_start_champ,
  game_end_champ,
  COUNT,
};

// The queue: for each kind a JSON array of `params` objects, or null once a flush has emptied it.
class NET_game_offline_sync {
 public:
  static constexpr std::size_t kKinds = static_cast<std::size_t>(EnumOfflineDataType::COUNT);
  static constexpr const char* kKindNames[kKinds] = {
      "game_start", "game_end",         "game_start_tbox", "game_end_tbox",
      "item_use",   "game_start_champ", "game_end_champ"};
  using Counts = std::array<std::size_t, kKinds>;

  explicit NET_game_offline_sync(const Json* storedParams = nullptr);

  bool IsEmpty() const;
  Counts Count() const;
  void Add(EnumOfflineDataType type, Json data);
  void RemoveOldest(const Counts& counts);
  bool SpendsItems() const;
  // Keeps only as many uses of each item as `owed` says, by item id.
  void LimitItemUses(std::map<int, int> owed);
  std::string ToString() const;

 private:
  std::array<Json, kKinds> dicOfflineDataParams;
};

class OfflineDataManager final : public Singleton<OfflineDataManager> {
 public:
  void AddOfflineData(EnumOfflineDataType type, Json data);
  // For play that was sent, and may have arrived.
  void AddUnanswered(EnumOfflineDataType type, Json data);
  int AddedCount() const { return addedCount; }
  bool IsOfflineDataExist() const;
  bool SpendsItems() const;
  // Exactly one of the two runs; `onFail` at once when the player has no user id. A flush that is
  // already under way serves this request too.
  void SyncOfflineData(Callback<bool> onSuccess = {}, Action onFail = {});
  std::string GetOfflineDataToString() const;
  void ClearOfflineData();

 private:
  void OnCreate() override;
  void OnStart() override;

  void Flush();
  void FlushAfterComparingStock();
  void OnSyncSuccessed(const NET_game_offline_sync::Counts& sent, bool result);
  void OnSyncFailed();
  void Store() const;

  std::optional<NET_game_offline_sync> offlineDataObject;
  std::vector<Callback<bool>> notifierSyncSuccess;
  std::vector<Action> notifierSyncFail;
  int addedCount = 0;
  bool syncing = false;
};
