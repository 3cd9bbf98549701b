/*
 * Prepares a treasure level and starts it. InitPopup takes the level from the global data into
 * nowLevel, which the goals, the play count and the start events then share. There are two ways
 * out: Close drops the chosen boosters, while LevelStartButton goes round Close so that they reach
 * the level. Detours to a shop or the lives dialogs go through CloseFor, which queues this dialog
 * again along with the other one.
 */
#include "features/quests/treasure/treasure_box_level_info_popup.h"

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "features/quests/treasure/treasure_strip.h"
#include "features/store/lives/life_manager.h"
#include "lobby/levelstart/booster_video.h"
#include "lobby/levelstart/loading_popup.h"
#include "lobby/levelstart/ui_level_info.h"
#include "lobby/levelstart/ui_level_info_booster.h"
#include "net/network_manager.h"
#include "puzzle/board/data_parsing_manager.h"
#include "puzzle/dialogs/in_game_loading_popup.h"

namespace {

using GameUtils::IsLobbyScene;
using Id = POPUP_DEFINE;

// Levels count from 1 and the list from 0, so level 3 reads entry 2. A level outside the list
// gives no goals instead of reading past its end.
std::vector<CollectObject> GoalsOf(int level) {
  const auto& levels = NetworkManager::tBoxlevelInfoList();
  if (level < 1 || level > std::ssize(levels)) return {};
  return DataParsingManager::ConvertCollectObjectString(levels[level - 1].collect_data);
}

}  // namespace

void TreasureBoxLevelInfoPopup::Build() {
  view = node->Add<UILevelInfo>();
  Panel({}, Hue::Orange,
        Column(TreasureStrip::Make().As(strip),
               view->Content({.onPlay = &TreasureBoxLevelInfoPopup::LevelStartButton,
                              .onWatchVideo = &TreasureBoxLevelInfoPopup::OnShowAdButtonClick}))
            .Pad(0, 14, 0, 0));
  view->SetChallengeMode(false, false);
  for (const Ref<UILevelInfoBooster>& slot : view->slots) {
    slot->onOutOfStock = {this, [this, slot] { OpenItemShop(slot->booster.iid); }};
  }
  view->SlotOf(ItemId::kThreeMoves)->isBuffOptional = true;
}

void TreasureBoxLevelInfoPopup::InitPopup() {
  nowLevel = Globals().NowPlayTreasureLevel;
  Lift({.coins = true, .lives = true});
  // The current level counts as still to be won: level 1 shows 5 left, level 5 shows 1.
  titleText->text = Tr("Treasure_LevelsLeft", TreasureHunt::kLevels + 1 - nowLevel);
  strip->SetCheckUI(nowLevel, TreasureStrip::Ticks::BeforeLevel);
  BoosterVideo::OfTreasureLevel().ShowIn(*view);
  for (const auto& slot : view->slots) slot->Reset();
  view->SetGoals(GoalsOf(nowLevel));
  view->PlayPlayButtonAnim();
}

void TreasureBoxLevelInfoPopup::Close() {
  const Action leave(this, [] {
    // In the play scene, a waiting dialog means the player is only making a detour, so the way
    // back to the lobby is taken only when the queue is empty.
    if (IsLobbyScene() || !Id::IsEmpty()) return;
    InGameLoadingPopup::Instance()->ShowPopup(false, true, false);
  });
  // When the close is refused, the dialog stays up and the boosters must stay chosen.
  if (!CloseThen(leave)) return;
  for (const StartBooster& booster : StartBooster::kAll) booster.Chosen() = false;
}

// Both ids have to be queued before Close, because its leave action looks at the queue to tell a
// detour from a real exit. The tween check comes first, so a tap during the animation queues
// nothing.
void TreasureBoxLevelInfoPopup::CloseFor(int otherPopupID) {
  if (isTween) return;
  Id::Add(popupID);
  Id::Add(otherPopupID);
  Close();
}

void TreasureBoxLevelInfoPopup::OpenItemShop(int iid) { CloseFor(view->PrepareItemShop(iid)); }

void TreasureBoxLevelInfoPopup::OnShowAdButtonClick() {
  if (!isTween) BoosterVideo::OfTreasureLevel().Watch(*this);
}

// Lives are checked here but taken in LoadLevel, once the dialog has closed. A start that is
// turned away therefore costs nothing.
void TreasureBoxLevelInfoPopup::LevelStartButton() {
  if (isTween || !IsOpen()) return;
  if (!LifeManager::Instance()->HasLifeToPlay()) return OfferLives();
  CloseThen({this, &TreasureBoxLevelInfoPopup::LoadLevel}, {.blocker = Blocker::Keep});
}

// A player who has already had the free refill is sent to the life shop, with a flag that says
// why; the others get the free life dialog.
void TreasureBoxLevelInfoPopup::OfferLives() {
  const bool hasHadRefill = NetworkManager::Instance()->IsEarnFreeLifeForFirstZeroLife();
  if (hasHadRefill) Globals().lifeshopBecauseNoLife = true;
  CloseFor(hasHadRefill ? Id::POPUP_LIFESHOP : Id::POPUP_FREELIFE);
  FacebookManager::SendAppEventFirstZeroLife();
}

void TreasureBoxLevelInfoPopup::LoadLevel() {
  GameGlobalData& state = Globals();
  const bool isRetry = !IsLobbyScene();
  // Read before the loading dialog opens, so that the start event reports the reward as it stood
  // when the level was started.
  const AdRewardType wonByVideo = state.adRewardBooster;
  LifeManager::Instance()->RemoveOneLife();
  state.isTreauseLevel = true;
  state.isChallenge = false;
  state.SetHardLevelLoaderType(HardLevelLoaderType::NONE);
  LocalDataManager::SetTreasureLevelPlayCount(nowLevel);
  if (isRetry) {
    InGameLoadingPopup::Instance()->ShowPopup(true, true, false);
  } else {
    LoadingPopup::Instance()->ShowPopup(true, false);
  }
  // A rocket or TNT counts as used whether it was chosen from stock or won by video; the UFO has
  // no video case here.
  FacebookManager::SendAppEventTreasureLevelStart(
      nowLevel, isRetry, state.useRocket || wonByVideo == AdRewardType::ROCKET, state.useUFO,
      state.useTNT || wonByVideo == AdRewardType::TNT);
  FacebookManager::SendAppEventLevelStart(GoalsOf(nowLevel));
  for (const StartBooster& booster : StartBooster::kAll) booster.Recommended() = false;
}
