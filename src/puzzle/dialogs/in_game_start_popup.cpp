/*
 * Lists the goals of the level as pictures with counts, in a panel that does not block the rest,
 * and keeps an empty node below it for the booster offer.
 */
#include "puzzle/dialogs/in_game_start_popup.h"

#include "core/game_global_data.h"
#include "puzzle/level/goal_manager.h"
#include "ui/image_manager.h"

void InGameStartPopup::Build() {
  isModal = false;
  Panel("Ingame_Goals", Hue::Blue, Row().Gap(26).Height(180).As(goalRow), {.closeButton = false})
      .With(Portrait(Mascot::Wave, 190).At(Anchor::kTop, {0, 128}))
      .At(Anchor::kCenter, {0, 50});
  pivotBoosterAD = Switch->AddChild("BoosterOffer");
  pivotBoosterAD->position.y = -312;
}

// ShowPopup opens without a blocker, so it is raised only once there is an offer.
void InGameStartPopup::HostOffer() {
  RaiseBlocker();
  Lift({.coins = true});
}

void InGameStartPopup::InitPopup() {
  // Goals from an earlier showing would otherwise stay beside the new ones.
  goalRow->DestroyChildren();
  const auto& goals = Globals().collectList;
  // Too many goals leave the row empty.
  if (goals.size() > GoalManager::kMostGoals) return;
  for (const auto& [kind, count] : goals) {
    Reward(ImageManager::GetImageName(kind.blockType, kind.colorType, kind.obstacleType),
           std::to_string(count), 128)
        .FontSize(48)
        .AddTo(*goalRow);
  }
}
