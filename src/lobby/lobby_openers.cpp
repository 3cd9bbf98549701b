// A button opens its dialog when the screen is free. The lives and the coins stay within reach
// above some dialogs, which then make way for the shop.
#include <algorithm>
#include <array>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "core/version_qf.h"
#include "features/leagues/ranking/ranking_popup.h"
#include "features/quests/quest_popup.h"
#include "features/social/inbox/inbox_popup.h"
#include "features/store/lives/life_shop_popup.h"
#include "features/store/offers/starter_pack_popup.h"
#include "features/store/package_coin_shop.h"
#include "lobby/levelstart/level_info_popup.h"
#include "lobby/lobby.h"
#include "lobby/map/stage_manager.h"
#include "lobby/mini_map.h"
#include "lobby/settings/option_popup_re.h"
#include "lobby/spotlight.h"
#include "net/network_manager.h"
#include "ui/popup.h"

namespace {

using Id = POPUP_DEFINE;

// ShowQuest stores this in the global data before the quest dialog opens.
constexpr int kQuestBoardRoute = 3;
constexpr int kStarterPackAtTopBar = 1;

// A row names a dialog that makes way. With comesBack set, Interrupt queues it again along with
// the shop; without it, the dialog is gone for good.
struct Interruption {
  int popupID;
  bool comesBack;
  const char* source = "";  // For the report of the visit to the shop.
};

// The gacha dialog is not in this table, so a tap on the lives above it does nothing, while a tap
// on the coins does open a shop.
constexpr std::array kForLifeShop{
    Interruption{Id::POPUP_LEVELINFO, true},
    Interruption{Id::POPUP_COINSHOP, false},
    Interruption{Id::POPUP_LOBBYITEMSHOP, true},
};

// The two shops replace each other without coming back, or a player going to and fro would pile
// them up.
constexpr std::array kForCoinShop{
    Interruption{Id::POPUP_LEVELINFO, true, "Level Info Popup"},
    Interruption{Id::POPUP_LIFESHOP, false, "Life Popup"},
    Interruption{Id::POPUP_LOBBYITEMSHOP, true, "Lobby Item Shop Popup"},
    Interruption{Id::POPUP_GACHA, true, "Gacha Popup"},
};

// Closes the displayed dialog in favour of a shop, if it is one of those that make way.
const Interruption* Interrupt(std::span<const Interruption> table, int shopID) {
  // The row is looked up by the popup state, but it is the dialog on display that gets closed.
  const auto row = std::ranges::find(table, Id::POPUP_STATE(), &Interruption::popupID);
  Popup* dialog = Popup::Displayed();
  // A dialog still in motion is left alone. Nothing has been queued at this point, so a refused
  // tap leaves no trace.
  if (row == table.end() || !dialog || dialog->isTween) return nullptr;
  if (row->comesBack) Id::Add(row->popupID);
  Id::Add(shopID);
  // The shop is queued before the dialog closes, so it is already waiting when the screen becomes
  // free.
  dialog->Close();
  return &*row;
}

}  // namespace

// A moving map picture always counts as busy. Of the dialogs, only the two named here do, and only
// during their tween; any other gives false.
bool Lobby::IsBusy() {
  if (StageManager::Instance()->isPicMove) return true;
  const int shown = Id::POPUP_STATE();
  if (shown != Id::POPUP_LEVELINFO && shown != Id::POPUP_BUNNYQUEST) return false;
  return Popup::Displayed() && Popup::Displayed()->isTween;
}

bool Lobby::IgnoresTaps() const {
  // Each tutorial needs a tap on its button to go on, so a visible spotlight lets taps through
  // even when the lobby is busy.
  return IsBusy() && !gachaSpotlight->IsShown() && !teamSpotlight->IsShown();
}

void Lobby::ShowLifeShop() {
  if (Id::IsDisplayed()) {
    // The result is not needed: if the open dialog does not make way, the tap is simply lost.
    Interrupt(kForLifeShop, Id::POPUP_LIFESHOP);
  } else {
    LifeShopPopup::Instance()->ShowPopup();
  }
}

void Lobby::ShowCoinShopPopup() {
  Globals().CoinShopLocation = 0;
  const char* source = "Topbar Click";
  if (Id::IsDisplayed()) {
    const Interruption* interrupted = Interrupt(kForCoinShop, Id::POPUP_COINSHOP);
    // Without a dialog that made way there is no visit to the shop, so nothing is reported or
    // queued.
    if (!interrupted) return;
    source = interrupted->source;
    // The last argument tells whether a free turn was ready, by the same test that marks the gacha
    // button.
    if (interrupted->popupID == Id::POPUP_GACHA) {
      FacebookManager::SendAppEventGachaPopup("1-2. Coin Shop", 0,
                                              NetworkManager::Instance()->freeGachaRemaintime < 1);
    }
  }

  const UserInfo_Jons& player = *NetworkManager::userInfo();
  // The values are taken once, so the shop and the starter pack report the same level, coins,
  // lives and source.
  const EventParams payload{{"PLAYER_LEVEL", player.game_level},
                            {"LAST_EXAMINED_LEVEL", LevelInfoPopup::Instance()->GetCurrentLevel()},
                            {"CURRENT_COINS", player.coin},
                            {"CURRENT_LIVES", player.life},
                            {"FROM_WHERE", source}};
  Id::Add(Id::POPUP_COINSHOP);
  // This only ever switches the full list on; for a player who has not paid, the flag keeps its
  // value.
  if (player.pay_count > 0) PackageCoinShop::Instance()->isShowAll = true;
  PackageCoinShop::Instance()->setAppEventPayload(payload);
  // The starter pack is checked for only when no dialog is on display.
  if (Id::IsDisplayed()) return;
  StarterPackPopup::Instance()->setAppEventPayload(payload);
  NetworkManager::Instance()->CheckStarterPack(kStarterPackAtTopBar);
}

void Lobby::ShowOption() {
  if (Id::IsDisplayed()) return;
  if (Version_QF::Instance()->isDevVersion) {
    // The panel and the cheat flag go on together, and nothing here turns them off again.
    cheatPanel->SetActive(true);
    Globals().isCheat = true;
  }
  OptionPopup_Re::Instance()->ShowPopup();
}

void Lobby::ShowMessage() {
  if (!Id::IsDisplayed()) MessagePopup::Instance()->ShowPopup();
}

void Lobby::ShowRanking() {
  if (Id::IsDisplayed()) return;
  // The tap is answered with the connection dialog through the queue. The quests use a different
  // test, IsOffLine.
  if (!NetworkManager::CanSendPlay()) return Id::Add(Id::POPUP_CONNECTION);
  RankingPopup::Instance()->ShowPopup();
}

void Lobby::ShowQuest() {
  if (Id::IsDisplayed()) return;
  if (NetworkManager::IsOffLine()) return Id::Add(Id::POPUP_CONNECTION);
  FacebookManager::SendAppEventQuestIconClick();
  Globals().questProcessBy = kQuestBoardRoute;
  QuestPopup::Instance()->ShowPopup();
}

void Lobby::OnMapShowButtonClick() {
  if (Id::IsDisplayed()) return;
  // The stage comes from the player's current level, not from the part of the map in view.
  const int stage = GameUtils::LevelToStage(NetworkManager::userInfo()->game_level);
  FacebookManager::SendAppEventMiniMap(std::to_string(stage), "", "");
  map->ShowMap(false);
}
