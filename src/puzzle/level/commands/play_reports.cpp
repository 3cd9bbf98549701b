// The smaller commands around a level.
#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/version_qf.h"
#include "lobby/levelstart/level_info_popup.h"
#include "net/command.h"
#include "net/network_manager.h"
#include "net/offline_data_manager.h"
#include "puzzle/cascade/level_check.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_manager.h"
#include "ui/popup_define.h"

namespace {

using History = GameGlobalData::ITEM_USE_HISTORY_TYPE;

constexpr int kMovesPerPack = 5;

// Ties an item to its name in reports and its entry in the use history. A row's position in the
// table below is also its index in GameManager::itemCnt, so rows and counters must be reordered
// together.
struct InLevelItem {
  int iid;
  const char* reportName;
  History history;
};

// In the order of GameManager::itemCnt.
constexpr InLevelItem kInLevelItems[] = {
    {ItemId::kPunchGun, "Ingame Item - Punch Gun", History::PUNCH_GUN},
    {ItemId::kSandShovel, "Ingame Item - Sand Shovel", History::SHOVEL},
    {ItemId::kCrossDart, "Ingame Item - Dart", History::DART},
    {ItemId::kNetGun, "Ingame Item - Net Gun", History::NET_GUN},
    {ItemId::kScissors, "Ingame Item - Scissors", History::SISSORS},
};

// An item that is not in the table is left out of all three records without a word. For the cross
// dart, the third row, the pointer difference is 2 and itemCnt[2] goes up.
void CountUse(int iid) {
  const auto* item = std::ranges::find(kInLevelItems, iid, &InLevelItem::iid);
  if (item == std::end(kInLevelItems)) return;
  ++GameManager::Instance()->itemCnt[item - kInLevelItems];
  FacebookManager::SendAppEventItemUSED(item->reportName, iid);
  Globals().AddItemUseHistory(item->history);
}

}  // namespace

void NetworkManager::ItemUse(int iid) {
  const int level = Globals().NowPlayLevel;
  const bool isChallenge = Globals().isChallenge;
  CountUse(iid);
  // The count stops at zero, but a use with none left is still reported and sent.
  if (userInfo()->ItemCount(iid) > 0) userInfo()->AddItem(iid, -1);
  FacebookManager::SendAppEventItemSpend(
      level, isChallenge ? "CRYSTAL_TROPHY_CHALLENGE" : "GOLD_TROPHY_CHALLENGE", iid);
  SendOrQueue(
      Command("item_use").Set("iid", iid).Set("gid", level).Set("crystal", isChallenge ? "1" : "0"),
      EnumOfflineDataType::item_use, {}, "8888_ITEM_USE");
}

// The rate that is sent comes from GoalManager, not from the first argument, which is ignored.
// Treasure levels send nothing.
void NetworkManager::SendGoalRate(float /*goalRate*/, int result) {
  if (Globals().isTreauseLevel) return;
  // Bought moves are taken off, so the number compares with that of a play without packs. With 12
  // moves on the counter and 2 packs used, 12 - 10 = 2 is sent; with 3 and 1 it is -2.
  const int boughtMoves = kMovesPerPack * Globals().GetItemUseCount(History::MOVE_PACK);
  Send(Command("set_log_level_goal_rate", Identity::PlainId)
           .Set("device", Version_QF::Instance()->Device_Text())
           .Set("clear_rate", GoalManager::Instance()->GetProgressRatioFloat_net())
           .Set("gid", Globals().NowPlayLevel)
           .Set("move", MoveManager::Instance()->moveCount - boughtMoves)
           .Set("use_coin", Globals().CalcItemHistoryPriceforGoalRate())
           .Set("game_result", result),
       {}, {}, "9999_CLAIM_SHARE_REWARD");
}

void NetworkManager::GetLevelCollectData(int gid) {
  if (!HasUserId()) return;
  const auto answered = [gid](const Reply& reply) {
    // Looked up when the answer arrives, not when the question is sent, so no pointer to a level
    // has to stay valid in between.
    GameInfo_Json* level = GameDataManager::FindLevel(gid);
    const Json* goals = reply.Find(0, "result");
    if (!level || !reply.Succeeded() || !goals || !goals->is_string()) return;
    // Goals that make no sense would leave the level unplayable, so those held are kept then.
    GameInfo_Json changed = *level;
    // The new goals are tried on a copy. The held level is replaced in one move, and only after
    // the text has proved to be neither empty nor faulty.
    changed.collect_data = goals->get<std::string>();
    if (changed.collect_data.empty() || FindLevelFault(changed, {})) return;
    *level = std::move(changed);
    // An open level popup may have been filled before the answer came, so it is given its goals
    // again.
    if (POPUP_DEFINE::POPUP_STATE() == POPUP_DEFINE::POPUP_LEVELINFO) {
      LevelInfoPopup::Instance()->InitGoal(gid);
    }
  };
  Send(Command("get_game_collect_data").Set("gid", gid), {this, answered}, {}, "8888_COIN_BUY");
}

// Unlike the other commands here, this one is turned into text and passed on by
// CallforAppEventByCourier. It asks for no identity and carries the Facebook access token instead.
void NetworkManager::SendGameSuccess(int level) {
  CallforAppEventByCourier(Command("social_og", Identity::None)
                               .Set("access_token", FacebookManager::Instance()->fbAccessToken)
                               .Set("level", level)
                               .Set("num", 1)
                               .Text());
}
