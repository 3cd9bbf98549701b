// The way from the map to the level-start dialog, and the dialogs that come before it.
#include <ranges>
#include <vector>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/leagues/league_inform_popup.h"
#include "features/store/offers/piggy_bank/piggy_bank_manager.h"
#include "features/store/offers/starter_pack_popup.h"
#include "lobby/lobby.h"
#include "lobby/map/stage_manager.h"
#include "net/network_manager.h"
#include "puzzle/dialogs/in_game_item_recommed_popup.h"
#include "ui/popup_define.h"

namespace {

using Queue = POPUP_DEFINE;

// Also false while no such dialog exists, so a missing dialog never holds up a start.
bool IsRejoiningLeague() {
  const Ref<LeagueInformPopup> dialog = LeagueInformPopup::Existing();
  return dialog && dialog->rejoinWaitStateflag;
}

void AnnounceUnlockedItem() {
  const GameGlobalData& state = Globals();
  // One entry serves whichever flags are set; two unlocked items still queue a single dialog.
  if (state.isPunchGunTutorial || state.isSandShovelGunTutorial || state.isCrossDartTutorial ||
      state.isNetGunTutorial || state.isScissorsTutorial) {
    Queue::Add(Queue::POPUP_ITEMUNLOCK);
  }
}

void InviteToLogIn() {
  const Ref<FacebookManager> social = FacebookManager::Instance();
  if (!social->isFirstAppEvent || social->isFBLogin) return;
  Globals().FBLoginAppEventString = "Long_Player_First";
  Queue::Add(Queue::POPUP_FACEBOOKLOGIN);
}

void OfferStarterPack() {
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  // The payload is filled in before the check, so it is in place whatever the check then decides
  // to show.
  StarterPackPopup::Instance()->setAppEventPayload({{"FROM_WHERE", "Game Start"},
                                                    {"PLAYER_LEVEL", player.game_level},
                                                    {"LEVEL", Globals().NowPlayLevel},
                                                    {"CURRENT_COINS", player.coin},
                                                    {"CURRENT_LIVES", player.life}});
  NetworkManager::Instance()->CheckOneDayStarterPack();
}

void OfferPiggyBank(const Ref<PiggyBankManager>& bank) {
  if (!bank || !bank->IsAvailable() || !bank->coinEarnedLocal || bank->IsCoinRefused()) return;
  if (LocalDataManager::GetOneDaySTMRefuse() != 0) return;
  // The mark is set as the dialog is queued, not when the player turns it down. The test above
  // then reads it on the next start.
  LocalDataManager::SetOneDaySTMRefuse();
  Queue::Add(Queue::POPUP_PIGGY_BANK);
}

void AnnounceOneClearStep() {
  const OneClearBoosterInfo& event = *Globals().oneClearInfo;
  if (event.IsAvailable() && event.stepUp.isStepUp && !GameUtils::IsUserReachedMaxLevel()) {
    Queue::Add(Queue::POPUP_ONE_CLEAR);
  }
}

}  // namespace

// The queue shows its newest entry first, so the level's own dialog comes last.
void Lobby::GameStart(int level, bool isShowFBLogin, bool moveOnNextLevel) {
  // A start refused here changes nothing, because the global state is written only below. The two
  // later returns come after those writes and leave the new level recorded.
  if (level > Globals().GameMaxLevel || IsBusy() || IsRejoiningLeague()) return;
  const Ref<StageManager> stages = StageManager::Instance();
  stages->moveNextLevelFlag = false;
  Globals().NowPlayLevel = level;
  Globals().NowPlayLevelSuccess = false;
  if (Queue::IsContain(Queue::POPUP_LEVELINFO)) return;
  if (!moveOnNextLevel && Queue::IsDisplayed()) return;

  // A start without moveOnNextLevel queues none of the announcements below; QueueRetry alone
  // carries it on.
  if (!moveOnNextLevel) return LobbyItemRecommedPopup::QueueRetry();
  // What came up while the map moved goes first.
  std::vector<int> waiting;
  while (!Queue::IsEmpty()) waiting.push_back(Queue::GetNextPopup());
  // The calls from here on stand in the reverse of the showing order. If an unlocked item and a
  // one-clear step are both due, the one-clear dialog is added later and so shows first.
  Queue::Add(Queue::POPUP_LEVELINFO);
  ShowBunnyQuestPopup();
  CheckQuestPopup();
  CheckSharePopup();
  AnnounceUnlockedItem();
  AnnounceLeagueNews();
  CheckReviewPopup();
  if (isShowFBLogin) InviteToLogIn();
  OfferStarterPack();
  OfferPiggyBank(piggyBank);
  IntroducePiggyBank();
  AnnounceOneClearStep();
  // The entries were taken out in showing order, so they go back from the end. With A and then B
  // taken out, B is pushed first and A after it, and A is again shown before B.
  for (const int popupID : waiting | std::views::reverse) Queue::PushLast(popupID);
}
