/*
 * Plays the opening of the box, where paying out a prize and showing it are one step. ShowPopup
 * starts ShowBoxAni, which opens the royal box without checking for a result, and the hunt's own
 * box only once the result is there. If it is missing, the connection dialog takes over, and
 * control returns through OnRetryEnded or LeaveUnopened. Both ways of opening lead to
 * ShowItemReward, which takes the result and passes its entries to SetITemInfo.
 */
#include "features/quests/treasure/treasure_reward_popup.h"

#include <algorithm>
#include <ranges>

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "engine/strings.h"
#include "engine/tween.h"
#include "features/quests/treasure/level_treasure_clear_popup.h"
#include "features/quests/treasure/treasure_chest.h"
#include "features/quests/treasure/treasure_connection_popup.h"
#include "features/quests/treasure/treasure_hunt.h"
#include "features/store/shop_widgets.h"
#include "net/network_manager.h"
#include "puzzle/dialogs/trophy_show.h"

namespace {

constexpr int kMostPrizes = 5;
constexpr float kSecondsBetweenPrizes = 0.12f;

void AskForConnection() {
  TreasureConnectionPopup::Instance()->ShowPopup(TreasureConnectionPopup::kResultMissing);
}

}  // namespace

void TreasureRewardPopup::Build() {
  const Widget claim = Button("Button_Claim", Hue::Green, &TreasureRewardPopup::ClosePopup);
  Panel("Treasure_Found", Hue::Purple,
        Column(Space(50), TreasureChest::Make(440).As(chest), Space(30),
               Well(Row().Gap(8).Height(150).Named("Prizes").As(prizeRow)),
               Stack(claim.Width(360).As(buttonObj)).Height(130)),
        {.closeButton = false})
      .With(TrophyShow::Confetti().At(Anchor::kCenter).As(confetti));
}

void TreasureRewardPopup::ShowPopup() {
  // The check for an open popup keeps a second call from starting another ShowBoxAni beside the
  // first.
  if (!IsOpen() && Open({.animated = false})) StartRoutine(ShowBoxAni());
}

void TreasureRewardPopup::InitPopup() {
  ClearRows(*prizeRow);
  buttonObj->SetActive(false);
  confetti->SetActive(false);
  chest->ShowShut(Globals().NowPlayTreasureLevel);
  chest->Rattle();
}

Routine TreasureRewardPopup::ShowBoxAni() {
  if (Globals().NowPlayTreasureLevel == TreasureHunt::kRoyalLevel) {
    co_await Wait(1.2f);
    ShowItemReward();
    co_await Wait(0.4f);
    co_return buttonObj->SetActive(true);
  }
  co_await Wait(0.7f);
  if (!TreasureHunt::HasResult()) co_return AskForConnection();
  co_await Wait(0.5f);
  ShowGold();
}

void TreasureRewardPopup::OnRetryEnded() {
  // An active claim button means the box has already been opened, so a late answer must not run
  // ShowGold again.
  if (!IsOpen() || buttonObj->IsActiveSelf()) return;
  TreasureHunt::HasResult() ? ShowGold() : AskForConnection();
}

// Only now is the hunt over: as long as the box is shut, its level can be played again.
void TreasureRewardPopup::ShowGold() {
  // One past the last level marks the hunt as finished, and TreasureboxManager shows the map as
  // complete from that number.
  NetworkManager::userInfo()->game_level_tbox = TreasureHunt::kLevels + 1;
  ShowItemReward();
  GameDataManager::Instance()->SaveTextFileFromJsonData();
  buttonObj->SetActive(true);
}

void TreasureRewardPopup::ShowItemReward() {
  chest->Burst();
  confetti->SetActive(true);
  // Taken, so that nothing can hand it out a second time.
  const auto result = std::exchange(NetworkManager::Instance()->treasureResult, {});
  if (!result) return;
  int place = 0;
  for (const auto& entry : result->rewardInfo | std::views::take(kMostPrizes))
    SetITemInfo(entry, ++place);
}

void TreasureRewardPopup::SetITemInfo(const TreasureRewardInfo& entry, int place) {
  // An amount that cannot be read, or that is negative, counts as 0.
  const RewardSlot prize{entry.reward_type, std::max(0, ParseInt(entry.reward_value).value_or(0))};
  const std::string icon = TreasureHunt::getIconImage(prize.id);
  // This comes before Grant, so a prize without a picture is neither paid nor shown.
  if (icon.empty()) return;
  TreasureHunt::Grant(prize, refreshesWhenPaid);
  Node& shown = Reward(icon, TreasureHunt::AmountText(prize), 104).Scaled(0).AddTo(*prizeRow);
  // Places start at 1, so the first prize pops up after 0.12 seconds and the fifth after 0.6.
  TweenScale(shown, 1, 0.35f)
      .SetDelay(static_cast<float>(place) * kSecondsBetweenPrizes)
      .SetEase(Ease::OutBack);
}

void TreasureRewardPopup::ClosePopup() {
  CloseThen({this, [] { LevelTreasureClearPopup::Instance()->Close1(); }});
}

void TreasureRewardPopup::LeaveUnopened() {
  // With both flags down and the level back at kLevels, the map shows the last ball as open
  // instead of playing its win.
  Globals().isClearLevelTbox = Globals().isLastStageLevelTboxClear = false;
  NetworkManager::userInfo()->game_level_tbox = TreasureHunt::kLevels;
  GameDataManager::Instance()->SaveTextFileFromJsonData();
  ClosePopup();
}
