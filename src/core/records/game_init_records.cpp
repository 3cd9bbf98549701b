/*
 * Looks up rows of the game-init data and turns raw rows into values the game can use. The
 * searches are linear and take the first match. Those that return a pointer point into the live
 * vectors, so it holds only until that vector is changed.
 */
#include "core/records/game_init_records.h"

#include <algorithm>

#include "engine/log.h"
#include "engine/strings.h"

const ItemList_Json* UserGameDataToSave::FindCatalogueItem(int iid) const {
  const auto item = std::ranges::find(itemList, iid, &ItemList_Json::iid);
  return item == itemList.end() ? nullptr : &*item;
}

const ADList_Json* UserGameDataToSave::FindAdPlacement(GameConstant::ADType type) const {
  const auto row = std::ranges::find(ADList, static_cast<int>(type), &ADList_Json::ad_type);
  return row == ADList.end() ? nullptr : &*row;
}

std::optional<std::string> UserGameDataToSave::GameOption(std::string_view key) const {
  const auto row = std::ranges::find(gameOptionList, key, &GameOptionInfo_List::option_id);
  return row == gameOptionList.end() ? std::nullopt : std::optional(row->option_value);
}

std::optional<int> UserGameDataToSave::GameOptionInt(std::string_view key) const {
  const std::optional<std::string> text = GameOption(key);
  const std::optional<int> number = ParseInt(text.value_or(""));
  // Only text that is present but unreadable is logged; a key without a row passes silently.
  if (text && !number) LogWarning("[OPTION] {} is no number: \"{}\"", key, *text);
  return number;
}

const PackageList_Json* UserGameDataContainer::FindPackage(int pid) const {
  // The order decides when a pid is in several lists: the shop's entry wins.
  for (const auto* list : {&packageList, &ev_labor_expose_list, &ev_optimove_expose_list}) {
    const auto found = std::ranges::find(*list, pid, &PackageList_Json::pid);
    if (found != list->end()) return &*found;
  }
  return nullptr;
}

void UserGameDataContainer::ParseFlag() {
  using GameConstant::FlagType;
  dicFlag.clear();
  for (const TutorialFlag& row : logTutorial) {
    // Keeps the cast within FlagType. emplace keeps the first row of a type: two rows with flags 1
    // and 5 leave 1.
    if (row.type >= 0 && row.type < static_cast<int>(FlagType::MAX_COUNT))
      dicFlag.emplace(static_cast<FlagType>(row.type), row.flag);
  }
}
