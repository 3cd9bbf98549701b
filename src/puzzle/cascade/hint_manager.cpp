/*
 * Counts the player's idle seconds and shows a move once they pass a limit that depends on the
 * player's level. The call made every frame feeds one of two waits, for a pair of specials or for
 * an ordinary hint, and both end in ShowHint. That disarms the count, which starts again only
 * through StopHint or ResetHintList. The kept hint is used again while its pieces are in place;
 * otherwise a new one is searched for in the order read at the start.
 */
#include "puzzle/cascade/hint_manager.h"

#include <algorithm>
#include <limits>

#include "core/game_global_data.h"
#include "engine/clock.h"
#include "engine/strings.h"
#include "net/network_manager.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/hint_search.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/timeline_manager.h"
#include "ui/popup_define.h"

namespace {

constexpr float kQuickHintSeconds = 1;
constexpr std::string_view kDefaultOrder = "7,6,5,4,3,2,1";
constexpr char SEPARATOR_OF_DROPBLOCKTYPE = ',';

// Without a record the player counts as experienced.
int PlayerLevel() {
  const UserInfo_Jons* user = NetworkManager::userInfo();
  return user ? user->game_level : std::numeric_limits<int>::max();
}

std::string_view OrderTextFor(int level) {
  const auto& orders = NetworkManager::hintInfoList();
  auto found = std::ranges::find_if(orders, [level](const HintInfo_Json& order) {
    // Both ends of the range count, and the first record that fits wins. A record of 0 to 0 stands
    // in for levels that no range covers, and the built-in order comes last.
    return order.min_level <= level && level <= order.max_level;
  });
  if (found == orders.end()) {
    found = std::ranges::find_if(orders, [](const HintInfo_Json& order) {
      return order.min_level == 0 && order.max_level == 0;
    });
  }
  return found == orders.end() ? kDefaultOrder : found->hint_order;
}

// Empty unless every part is a number.
std::vector<int> ParseOrder(std::string_view text) {
  std::vector<int> codes = SplitInts(text, SEPARATOR_OF_DROPBLOCKTYPE);
  // One part that is not a number makes the counts differ and discards the whole order, not just
  // that part.
  if (codes.size() != SplitNonEmpty(text, SEPARATOR_OF_DROPBLOCKTYPE).size()) codes.clear();
  return codes;
}

}  // namespace

void HintManager::OnStart() {
  const GameGlobalData& globals = Globals();
  hintOrderList = ParseOrder(OrderTextFor(globals.NowPlayLevel));
  // Without a usable order the wait stays at its default of 3 seconds, and FindHint finds nothing.
  if (hintOrderList.empty()) return;
  isExistSepcialHint = isFirstSpecialXSpecail = hintOrderList.front() == kHintTwoSpecials;
  // The order above goes by the level being played, but the wait goes by the player's own level. A
  // player exactly at default_hint_level already gets the later wait.
  HintTime = static_cast<float>(PlayerLevel() < globals.default_hint_level
                                    ? globals.default_hint_time_ago
                                    : globals.default_hint_time_after);
}

void HintManager::initHintManager() {
  if (!isHint || !Globals().isHint || !IsPlayerIdle()) return;
  HINT_TIME += DeltaTime();
  if (isForceSpecial && isExistSepcialHint) {
    ShowSpecialHintWhenDue();
  } else {
    ShowHintWhenDue();
  }
}

bool HintManager::IsPlayerIdle() {
  const GameGlobalData& globals = Globals();
  return TimelineManager::Instance()->Is(EventType::ReadyInput) && !globals.isUseInGameItem &&
         !globals.isTutorial && !globals.isDropStart && !POPUP_DEFINE::IsDisplayed();
}

void HintManager::ShowSpecialHintWhenDue() {
  const bool isQuick = PlayerLevel() <= GameManager::Instance()->specialFastHintLevel;
  if (HINT_TIME <= (isQuick ? kQuickHintSeconds : HintTime)) return;
  if (nowHintList) {
    ShowHint(false);
  } else {
    // Nothing sets this again before the next OnStart, so from the next frame on the ordinary wait
    // applies. The seconds counted so far are kept.
    isExistSepcialHint = false;
  }
}

void HintManager::ShowHintWhenDue() {
  const Ref<GameManager> game = GameManager::Instance();
  const bool isAlwaysQuick = PlayerLevel() <= game->allFastHintLevel;
  const bool isQuickOnce =
      !isAlwaysQuick && PlayerLevel() <= game->fastHintLevel && !isShowFirstFastHintLevel;
  if (HINT_TIME <= (isAlwaysQuick || isQuickOnce ? kQuickHintSeconds : HintTime)) return;
  // Spends the single quick hint; later ones wait the full HintTime.
  if (isQuickOnce) isShowFirstFastHintLevel = true;
  ShowHint(false);
}

void HintManager::ShowHint(bool isForce) {
  HINT_TIME = 0;
  isForceHint = isForce;
  isHint = false;
  if (!nowHintList || !nowHintList->IsStillPossible()) Keep(FindHint(hintOrderList));
  if (nowHintList) nowHintList->ShowHintMotion();
}

void HintManager::StopHint() {
  if (nowHintList) {
    nowHintList->StopHintMotion();
    DestroyManager::Instance()->BlockBlocker->SetActive(false);
  }
  Rearm();
}

void HintManager::ResetHintList() {
  Keep(std::nullopt);
  Rearm();
  GameManager::Instance()->resetJackIdle();
}

void HintManager::CheckSpecialXSpecial() {
  std::optional<HintList> pair = FindSpecialPair();
  // Without a pair the hint kept so far stays, but it is shown after the ordinary wait.
  isForceSpecial = pair.has_value();
  if (pair) Keep(std::move(pair));
}

void HintManager::Keep(std::optional<HintList> hint) {
  // The old motion has to stop while its hint is still held, since the tween and the pieces to put
  // back are known only to that hint.
  if (nowHintList) nowHintList->StopHintMotion();
  nowHintList = std::move(hint);
}

void HintManager::Rearm() {
  isForceHint = false;
  isHint = true;
  HINT_TIME = 0;
}
