#include "features/social/inbox/credited_gifts.h"

#include <algorithm>
#include <vector>

#include "core/local_data_manager.h"
#include "engine/record.h"
#include "engine/run.h"
#include "platform/settings_store.h"

namespace {

// Even a confirmed gift is remembered for a while, since an older fetch may still bring it back.
constexpr std::size_t kRemembered = 200;

std::string Key() { return "CreditedGifts_" + LocalDataManager::GetBRUID(); }

std::vector<int> Stored() {
  return ParseRecord<std::vector<int>>(Service<SettingsStore>().GetString(Key()))
      .value_or(std::vector<int>());
}

}  // namespace

bool CreditedGifts::Contains(int mid) { return std::ranges::count(Stored(), mid) > 0; }

void CreditedGifts::Add(int mid) {
  std::vector<int> mids = Stored();
  if (mids.size() >= kRemembered) mids.erase(mids.begin());
  mids.push_back(mid);
  Service<SettingsStore>().SetString(Key(), ToJsonText(mids));
  Service<SettingsStore>().Commit();
}
