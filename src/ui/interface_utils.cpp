// The helpers of core/game_utils.h that need the interface.
#include <algorithm>

#include "core/game_constant.h"
#include "core/game_utils.h"
#include "engine/pool.h"
#include "ui/asset_manager.h"
#include "ui/image_manager.h"
#include "ui/locale_manager.h"
#include "ui/popup_layer.h"

namespace GameUtils {

std::string GetCurrencyNumberString(int number) {
  return GroupDigits(number, LocaleManager::Instance()->LocaleCode());
}

// Tells amounts from durations by size alone: 299 gives "x299", while 300 is already shown in
// minutes. The divisions drop the rest, so an hour and a half reads as one hour.
std::string RewardCountToString(int rewardCount) {
  // From here on the count is a duration in seconds.
  constexpr int kShortestTimedReward = 300;
  using GameConstant::ONE_HOUR;
  if (rewardCount < kShortestTimedReward) return fmt::format("x{}", rewardCount);
  if (rewardCount >= ONE_HOUR) return Tr("Shop_Hours_Short", rewardCount / ONE_HOUR);
  return Tr("Treasure_Minutes", rewardCount / GameConstant::ONE_MINUTE);
}

void ShowPopupBlocker(bool bShow) { PopupLayer::ShowBlocker(bShow); }

// Null when the effect can't be loaded, so callers have to check before they use the node.
Node* CreateFX(std::string_view name, Node& parent) {
  if (const auto found = AssetManager::LoadFX(name)) return Instantiate(*found, parent);
  LogError("[QF FX] Create FX failed!! - {}", name);
  return nullptr;
}

Node* CreateUI(std::string_view name, Node& parent) {
  if (const auto found = AssetManager::LoadUI(name)) return Instantiate(*found, parent);
  LogError("[QF UI] Create UI failed!! - {}", name);
  return nullptr;
}

// The item id is the position in the table and the value there is the icon's index: id 17 gives
// icon 12, and ids 10 to 12 share icon 9. Ids without an icon, such as 0, 13 or anything past the
// table's end, are logged and get icon 0.
std::string GetItemIcon(int iid) {
  constexpr int kNone = -1;
  constexpr std::array kIconOfItem{kNone, 0,     1,     2,  3,  4,  5,  6,  7,  8,  9, 9,
                                   9,     kNone, kNone, 10, 11, 12, 11, 12, 11, 12, 8};
  const int icon = iid >= 0 && iid < std::ssize(kIconOfItem) ? kIconOfItem[iid] : kNone;
  if (icon == kNone) LogError("[ERROR] Critical Error item icon for iid[{}] is not exist!!", iid);
  return ImageManager::ItemIconImage.at(std::max(icon, 0));
}

}  // namespace GameUtils
