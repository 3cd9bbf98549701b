/*
 * Shows the two rewards of the gift record and, on a claim, grants them on the device at once,
 * then ends the offer and reports the claim. No step waits for an answer.
 */
#include "features/events/welcome_back/welcome_back_popup.h"

#include "core/game_utils.h"
#include "features/events/welcome_back/ui_welcomeback_popup.h"
#include "features/events/welcome_back/welcome_back_gift.h"
#include "features/store/lives/life_manager.h"
#include "ui/image_manager.h"

namespace {

// All that this gift can hold, both in seconds.
constexpr int kUnlimitedLives = 10;
constexpr int kTurtleBuff = 17;

// The two known rewards take their pictures from different image tables; any other id yields an
// empty name.
std::string IconOf(int rewardID) {
  if (rewardID == kUnlimitedLives) return ImageManager::GetIconImage(rewardID);
  return rewardID == kTurtleBuff ? ImageManager::GetRewardImage(rewardID) : "";
}

// An id that is neither of the two has no effect.
void Grant(RewardSlot reward) {
  LifeManager& lives = *LifeManager::Instance();
  if (reward.id == kUnlimitedLives) lives.GrantUnlimitedLives(reward.count);
  if (reward.id == kTurtleBuff) lives.GrantBuff(LifeManager::Buff::Turtle, reward.count);
}

}  // namespace

void WelcomeBackPopup::Build() {
  Panel("Popup_Title_WelcomeBack", Hue::Orange,
        UIWelcomebackPopup::Make(Portrait(Mascot::Wave), "WelcomeBack_Greeting",
                                 &WelcomeBackPopup::OnClickClaim)
            .As(ui),
        {.closeButton = false});
}

void WelcomeBackPopup::InitPopup() {
  const Respnse_Welcomeback& gift = WelcomeBackGift::Record();
  ui->SetReward(0, IconOf(gift.reward_1), GameUtils::RewardCountToString(gift.reward_1_num));
  ui->SetReward(1, IconOf(gift.reward_2), GameUtils::RewardCountToString(gift.reward_2_num));
}

void WelcomeBackPopup::OnClickClaim() {
  // Granting comes before Take, which ends the offer and expects timed rewards to have been given
  // already.
  for (const RewardSlot reward : WelcomeBackGift::Record().Rewards()) Grant(reward);
  WelcomeBackGift::Take();
  WelcomeBackGift::ReportClaim("D4~6");
  Close();
}
