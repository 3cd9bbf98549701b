/*
 * Fills one panel for either machine. ShowPopup notes the machine, and InitPopup then chooses the
 * texts and hue and rebuilds the prize grid from GachaState.
 */
#include "features/events/gacha/gacha_info_popup.h"

#include <ranges>

#include "core/game_utils.h"
#include "features/events/gacha/gacha_state.h"
#include "ui/image_manager.h"

namespace {

constexpr int kColumns = 4;
constexpr int kMostPrizes = 16;

}  // namespace

void GachaInfoPopup::Build() {
  Panel({}, Hue::Blue,
        Column(Paragraph().As(description), Well(Grid(kColumns).Gap(10).As(prizes)),
               Button("Button_OK", Hue::Green, &Popup::Close)));
}

void GachaInfoPopup::ShowPopup(TYPE machine) {
  // A call during a tween is dropped, and the type stays as it was.
  if (isTween) return;
  type = machine;
  Open({.blocker = false});
}

void GachaInfoPopup::InitPopup() {
  const bool isFree = type == TYPE::FREE;
  SetPanelHue(isFree ? Hue::Blue : Hue::Orange);
  titleText->text =
      Tr(isFree ? "Popup_Title_Free_Capsule_Explain" : "Popup_Title_Coin_Capsule_Explain");
  description->text = Tr(isFree ? "Gacha_Explain_Free" : "Gacha_Explain_Coin");
  // Hidden first, so that no old prize can show beside the new ones.
  for (const auto& old : prizes->Children()) old->SetActive(false);
  prizes->DestroyChildren();
  const auto list =
      GachaState::PrizesOf(isFree ? GachaRewardItem::kFreeMachine : GachaRewardItem::kCoinMachine);
  // Four full rows at most: of 20 prizes the first 16 appear, of 5 all five.
  for (const GachaRewardItem& prize : list | std::views::take(kMostPrizes)) {
    Reward(ImageManager::GetIconImage(prize.reward_1),
           GameUtils::RewardCountToString(prize.reward_1_num), 96)
        .Width(128)
        .AddTo(*prizes);
  }
}
