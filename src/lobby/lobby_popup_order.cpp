// Dialogs that are due at the first visit of a run wait until the server has answered, and are then
// shown in the order that the server names. From then on the queue is served as it fills.
#include <algorithm>
#include <map>
#include <ranges>

#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "core/version_qf.h"
#include "engine/input/input.h"
#include "engine/scene.h"
#include "features/events/mission/stm_manger.h"
#include "features/leagues/league_inform_popup.h"
#include "lobby/lobby.h"
#include "lobby/map/stage_manager.h"
#include "net/network_manager.h"
#include "puzzle/dialogs/quit_popup.h"
#include "ui/popup_manager.h"

namespace {

using Id = POPUP_DEFINE;

// One id of the server's order may stand for a family of dialogs, of which the last shows first.
std::vector<int> FamilyOf(int popupID) {
  switch (popupID) {
    case Id::POPUP_WELCOMEBACK:
      return {Id::POPUP_WELCOMEBACK, Id::POPUP_WELCOMEBACK_OVER7DAYS_REWARD,
              Id::POPUP_WELCOMEBACK_OVER7DAYS_INFORM};
    case Id::POPUP_LEAGUEREJOIN:
      return {Id::POPUP_LEAGUERANKING,
              Id::POPUP_LEAGUESTARTINFORM,
              Id::POPUP_LEAGUEREWARDINFORM,
              Id::POPUP_LEAGUETIERSTEPINFORM,
              Id::POPUP_LEAGUEREWARD,
              Id::POPUP_LEAGUERESULT,
              Id::POPUP_LEAGUEREJOIN,
              Id::POPUP_LEAGUEREWARDINFROM_NONBEGINNER,
              Id::POPUP_LEAGUETIERSTEPINFORM_NONBEGINNER};
    case Id::POPUP_DULCIEHAPPINESS:
      return {Id::POPUP_DULCIEHAPPINESS, Id::POPUP_DAILYTUTORIAL};
    case Id::POPUP_CROWN_REWARD:
      return {Id::POPUP_CROWN_COMINGSOON, Id::POPUP_CROWN_INFO, Id::POPUP_CROWN_REWARD};
    default:
      return {popupID};
  }
}

// These two open on top of the league's ranking instead of waiting for it.
bool IsPageOfLeagueRanking(int popupID) {
  return Id::POPUP_STATE() == Id::POPUP_LEAGUERANKING &&
         (popupID == Id::POPUP_LEAGUEREWARDINFROM_NONBEGINNER ||
          popupID == Id::POPUP_LEAGUETIERSTEPINFORM_NONBEGINNER);
}

void ReadDeveloperKeys() {
  const Input& input = Input::Get();
  if (input.wantsText) return;
  if (input.KeyPressed(Key::G)) LogError("now : {}", Id::POPUP_STATE());
  if (input.KeyPressed(Key::A)) LocalDataManager::InitOneDayFBData();
  if (input.KeyPressed(Key::S)) LocalDataManager::InitOneDaySPData();
  if (input.KeyPressed(Key::A) || input.KeyPressed(Key::S)) LogInfo("run!");
}

}  // namespace

void Lobby::OnFrame() {
  CheckStartUpPopupList();
  SetTopUI();
  SetLeagueUI();
  CheckGachaStatus();
  CheckClosetStatus();
  if (IsSceneLoadPending()) return;
  PumpPopups();
  if (Input::Get().BackPressed()) OnBackKey();
  if (Version_QF::Instance()->isDevVersion) ReadDeveloperKeys();
}

void Lobby::PumpPopups() const {
  if (Id::IsEmpty()) return;
  const bool isHeld = waitUpdatePopups || isTutorialTeam;
  // What the queue waits for is on the map, which a blocker kept for the queue would cover.
  if (isHeld && !Id::IsDisplayed()) PopupLayer::ShowBlocker(false);
  if (!isHeld && !Id::IsDisplayed()) {
    PopupManager::Instance()->Showpopup(Id::GetNextPopup());
  } else if (IsPageOfLeagueRanking(Id::PeekPopup())) {
    LeagueInformPopup::Instance()->ShowFromQueue(Id::GetNextPopup());
  }
}

void Lobby::OnBackKey() {
  if (NetworkManager::Instance()->isNetWorking) return;
  if (Id::IsDisplayed()) {
    PopupManager::Instance()->ClosePopup(Id::POPUP_STATE());
  } else if (Globals().isTreasureMap) {
    CilckTreasureBoxButton();
  } else {
    QuitPopup::Instance()->ShowPopup();
  }
}

void Lobby::RoutePopup(int popupID) {
  if (Globals().isCheckedGameStartUpPopup) {
    Id::Add(popupID);
  } else {
    FirstShowPopupList.push_back(popupID);
  }
}

void Lobby::CheckLeaguePopup(int popupID, bool isImediatlyShow) {
  RoutePopup(popupID);
  if (isImediatlyShow && Globals().isCheckedGameStartUpPopup) Id::AddFirst(popupID);
}

bool Lobby::IsReadyForStartUpPopupSequence() const {
  const GameGlobalData& globals = Globals();
  return globals.isCompleteGachaNetwork && globals.isCompleteLeagueNetwork &&
         globals.isCompleteWelcomeBackNetwork && !stmManager->IsHoldForStartPopupOrdering();
}

void Lobby::CheckStartUpPopupList() {
  if (Globals().isCheckedGameStartUpPopup || !IsReadyForStartUpPopupSequence()) return;
  Globals().isCheckedGameStartUpPopup = true;
  StageManager::Instance()->Release();
  OrderingStartUpPopups();
}

void Lobby::OrderingStartUpPopups() {
  GameGlobalData& globals = Globals();
  if (globals.isTreasureMap) FirstShowPopupList.clear();
  if (globals.isClearLevel) return;
  const int level = NetworkManager::userInfo()->game_level;
  for (const int popupID : globals.listGameStartUpPopupIDs | std::views::reverse) {
    if (popupID != Id::POPUP_LEVELINFO) {
      for (const int member : FamilyOf(popupID)) PushLastPopup(member);
    } else if (level <= globals.GameMaxLevel && !globals.isTreasureMap) {
      globals.NowPlayLevel = level;
      Id::PushLast(popupID);
    }
  }
  for (const int popupID : FirstShowPopupList) {
    if (!Id::IsContain(popupID))
      LogInfo("[POPUP_QUEUE] popup_order_num does not list {}, so it stays away", popupID);
  }
}

void Lobby::PushLastPopup(int popupID) const {
  if (std::ranges::count(FirstShowPopupList, popupID) > 0) Id::PushLast(popupID);
}

bool Lobby::CanProceedEndPopupSequence() const {
  return LobbyStartComplete && !Globals().CheckingLeagueReward &&
         !stmManager->IsHoldForEndPopupOrdering();
}

// The dialogs that follow a level keep the order in which they were queued.
void Lobby::StartLevelEndPopupSequence() {
  StartRoutine(WaitForLobbyStartComplete({this, [this] { waitUpdatePopups = false; }}));
}

Routine Lobby::WaitForLobbyStartComplete(Action onCompleted) {
  while (!CanProceedEndPopupSequence()) co_await NextFrame();
  onCompleted();
}
