/*
 * Keeps a list of claimed rewards in the settings until each claim is settled. Note, Forget and
 * TakePaid all load the list afresh and write it back, so no copy in memory can grow stale.
 */
#include "features/store/lives/unheard_claims.h"

#include <fmt/format.h>

#include "core/local_data_manager.h"
#include "engine/record.h"
#include "engine/run.h"
#include "platform/settings_store.h"

namespace {

struct Owed {
  int claim = 0;
  int id = 0;
  int count = 0;
  RECORD_FIELDS(claim, id, count)
};

std::vector<Owed> Load(const std::string& key) {
  // A missing or unreadable text counts as an empty list.
  return ParseRecord<std::vector<Owed>>(Service<SettingsStore>().GetString(key))
      .value_or(std::vector<Owed>());
}

void Store(const std::string& key, const std::vector<Owed>& owed) {
  SettingsStore& settings = Service<SettingsStore>();
  owed.empty() ? settings.DeleteKey(key) : settings.SetString(key, ToJsonText(owed));
}

}  // namespace

// The player's id is part of the key, so accounts on one device keep separate lists.
UnheardClaims::UnheardClaims(std::string_view feature)
    : key(fmt::format("UnheardClaims_{}_{}", feature, LocalDataManager::GetBRUID())) {}

bool UnheardClaims::Note(int id, const std::vector<RewardSlot>& rewards) const {
  // Takes out the records of an earlier try first, so a repeated claim replaces its rewards and
  // does not double them.
  const bool isOpen = !TakePaid([id](int other) { return other != id; }).empty();
  std::vector<Owed> owed = Load(key);
  for (const RewardSlot reward : rewards) owed.push_back({id, reward.id, reward.count});
  Store(key, owed);
  Service<SettingsStore>().Commit();
  return isOpen;
}

void UnheardClaims::Forget(int id) const {
  TakePaid([id](int other) { return other != id; });
}

std::vector<RewardSlot> UnheardClaims::TakePaid(const std::function<bool(int)>& isStillDue) const {
  std::vector<Owed> left;
  std::vector<RewardSlot> paid;
  for (const Owed& owed : Load(key)) {
    isStillDue(owed.claim) ? left.push_back(owed) : paid.push_back({owed.id, owed.count});
  }
  // If nothing was paid, the stored list is unchanged and needs no writing.
  if (!paid.empty()) Store(key, left);
  return paid;
}
