// The costume cards. The model is complete, but no screen shows or changes them yet.
#include "core/records/costume_info.h"

#include <algorithm>

#include "net/network_manager.h"
#include "platform/settings_store.h"

namespace {

constexpr int kDulciesOwn = 30;
constexpr int kClaimTimeUnknown = 9999;

// Serves const and mutable lists alike. The pointer leads into the list itself, so it must not be
// kept across a change of the list; it is null if the id is missing.
template <class List>
auto* FindCostume(List& list, int iid) {
  const auto found = std::ranges::find(list, iid, &std::ranges::range_value_t<List>::iid);
  return found == list.end() ? nullptr : &*found;
}

}  // namespace

// Null until the costume data has arrived, so callers must check. The pointer leads into the
// stored data.
CostumeInfo* NetworkManager::TryToGetCostumeData() {
  if (!costuemSpecList) LogWarning("costume info is not ready yet.");
  return costuemSpecList ? &*costuemSpecList : nullptr;
}

int NetworkManager::CostumeClaimRemainTime() const {
  return costuemSpecList ? costuemSpecList->chargeRemainTime : kClaimTimeUnknown;
}

// The first search goes by the is_wear flag and remembers the id; later calls go by that id alone.
// If the remembered id is not in the list, the result is null, with no second look at the flags.
MyCostuemInfo* CostumeInfo::GetWearingCostumeInfo() {
  if (currentWeraringCostune) return FindCostume(myCostumeList, *currentWeraringCostune);
  const auto worn = std::ranges::find(myCostumeList, 1, &MyCostuemInfo::is_wear);
  if (worn == myCostumeList.end()) return nullptr;
  currentWeraringCostune = worn->iid;
  return &*worn;
}

// Reads the local setting and not the lists, so it also answers before the lists are filled.
int CostumeInfo::GetCurrentCostumeIID() {
  return Service<SettingsStore>().GetInt(DEF_CurrentWearingCostumeIID, kDulciesOwn);
}

void CostumeInfo::SaveCurrentCostumeInfoToLocalData() {
  // With no costume worn, the saved id is left as it was.
  if (const MyCostuemInfo* worn = GetWearingCostumeInfo()) {
    Service<SettingsStore>().SetInt(DEF_CurrentWearingCostumeIID, worn->iid);
  }
}

std::string CostumeInfo::GetGradeString(int iid) const {
  const CostuemSpec* costume = FindCostume(specCostume, iid);
  // An unknown costume counts as grade B.
  return costume ? costume->card_grade : "B";
}

int CostumeInfo::GetItemInfo(int iid) const {
  const CostuemSpec* costume = FindCostume(specCostume, iid);
  return costume ? costume->reward_1 : 0;
}

int CostumeInfo::GetItemCountInfo(int iid) const {
  const CostuemSpec* costume = FindCostume(specCostume, iid);
  return costume ? costume->reward_1_num : 0;
}

bool CostumeInfo::WearingInfoUpdate(int iid) {
  // Looked up first, so that an unknown id leaves the current costume on.
  MyCostuemInfo* next = FindCostume(myCostumeList, iid);
  if (!next) {
    LogInfo("costume wearing failed - iid : {}", iid);
    return false;
  }
  // The old flag is cleared before the new one is set. In reverse order, putting on the costume
  // already worn would leave it unflagged.
  if (MyCostuemInfo* previous = GetWearingCostumeInfo()) previous->is_wear = 0;
  next->is_wear = 1;
  // Must precede the save, which finds the worn costume by this id.
  currentWeraringCostune = iid;
  SaveCurrentCostumeInfoToLocalData();
  return true;
}

// Lists the worn costume first, then those with enough cards, then the incomplete ones, and last
// those without an entry in myCostumeList. With 5 cards required, 5 put a costume in the second
// group and 4 in the third.
std::vector<int> CostumeInfo::SortCardID() const {
  const auto groupOf = [this](const MyCostuemInfo& cards) {
    const CostuemSpec* costume = FindCostume(specCostume, cards.iid);
    const bool isComplete = costume && cards.item_cnt >= costume->require_card;
    return cards.is_wear == 1 ? 0 : isComplete ? 1 : 2;
  };
  std::vector<int> ids;
  // One pass for each group keeps the list's own order within it.
  for (const int group : {0, 1, 2}) {
    for (const MyCostuemInfo& cards : myCostumeList) {
      if (groupOf(cards) == group) ids.push_back(cards.iid);
    }
  }
  for (const CostuemSpec& costume : specCostume) {
    if (!FindCostume(myCostumeList, costume.iid)) ids.push_back(costume.iid);
  }
  return ids;
}
