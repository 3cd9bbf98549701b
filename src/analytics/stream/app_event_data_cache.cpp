/*
 * Stores undelivered batches one per key, where a slot reads as a batch, as emptied ("-") or as
 * unallocated ("*", also the default for a missing key). Allocated slots run from 0 without gaps,
 * which lets a search stop at the first unallocated one.
 */
#include "analytics/stream/app_event_data_cache.h"

#include "engine/run.h"
#include "platform/settings_store.h"

namespace AppEvents {

namespace {

constexpr char PLAYERPREFS_KEY_PREFIX[] = "AE_CACHED_DATA_";
constexpr char EMPTY_SLOT_MARK[] = "-";
constexpr char UNALLOCATED_SLOT_MARK[] = "*";

std::string Key(int slot) { return PLAYERPREFS_KEY_PREFIX + std::to_string(slot); }

std::string Read(int slot) {
  return Service<SettingsStore>().GetString(Key(slot), UNALLOCATED_SLOT_MARK);
}

}  // namespace

AppEventDataCache& AppEventDataCache::GetInstance() { return RunState<AppEventDataCache>(); }

AppEventDataCache::AppEventDataCache() {
  // Only the tail is deleted. With a, -, b, -, - the slots 4 and 3 go, but slot 1 keeps its mark:
  // deleting it would end the search in Retrieve before b.
  int used = 0;
  while (used < MAX_SLOTS && Read(used) != UNALLOCATED_SLOT_MARK) ++used;
  while (used > 0 && Read(used - 1) == EMPTY_SLOT_MARK)
    Service<SettingsStore>().DeleteKey(Key(--used));
}

void AppEventDataCache::Cache(std::string_view data) {
  for (int slot = 0; slot < MAX_SLOTS; ++slot) {
    const std::string held = Read(slot);
    if (held == EMPTY_SLOT_MARK || held == UNALLOCATED_SLOT_MARK) {
      Service<SettingsStore>().SetString(Key(slot), data);
      return;
    }
  }
}

std::optional<CachedEventData> AppEventDataCache::Retrieve(bool keepData) {
  for (int slot = 0; slot < MAX_SLOTS; ++slot) {
    std::string held = Read(slot);
    if (held == UNALLOCATED_SLOT_MARK) break;
    if (held == EMPTY_SLOT_MARK) continue;
    // From here on the caller holds the only copy.
    if (!keepData) EmptyIndex(slot);
    return CachedEventData{slot, std::move(held)};
  }
  return std::nullopt;
}

void AppEventDataCache::EmptyIndex(int index) {
  Service<SettingsStore>().SetString(Key(index), EMPTY_SLOT_MARK);
}

}  // namespace AppEvents
