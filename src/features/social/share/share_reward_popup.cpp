/*
 * Shows the coin reward and claims it from the server on a tap. A successful claim sends coins
 * flying to the counter, sets the received mark and closes the dialog after a pause; a failed one
 * closes it at once.
 */
#include "features/social/share/share_reward_popup.h"

#include "core/game_global_data.h"
#include "engine/timer.h"
#include "features/store/goods_earn_manager.h"
#include "net/network_manager.h"
#include "net/server_wait.h"

namespace {

// Sets only how many pieces fly: a reward of 50 sends 5.
constexpr int kCoinsPerPiece = 10;
constexpr float kSecondsBeforeClosing = 2;

}  // namespace

void ShareRewardPopup::Build() {
  Panel("Popup_Title_Share_Reward", Hue::Purple,
        Column(Shining(Reward("icons/coins", {}, 220).As(textRewardCoinCount), 400),
               Paragraph("Popup_Description_Share_Reward"),
               Button("Button_Claim", Hue::Green, &ShareRewardPopup::OnClickClaimButton)));
}

void ShareRewardPopup::InitPopup() {
  textRewardCoinCount->text = std::to_string(Globals().share_function_coin_reward);
  Lift({.coins = true});
}

// Stops the timer from OnClaimed, so that it can't close the dialog again after an early exit and
// a new opening.
void ShareRewardPopup::OnClosed() { closing.Cancel(); }

void ShareRewardPopup::OnClickClaimButton() {
  // The mark also stops further claims during the two seconds before the dialog closes.
  if (NetworkManager::receiveHWShareReward() >= 1) return;
  const ServerWait wait = ServerWait::Full();
  NetworkManager::Instance()->ClaimShareReward(
      wait.Then(Callback<int>(this, &ShareRewardPopup::OnClaimed)),
      wait.Then(Callback<int>(this, &ShareRewardPopup::OnClaimFailed)));
}

void ShareRewardPopup::OnClaimed(int status) {
  LogInfo("요청 성공 : {0}", status);
  GoodsEarnManager::Instance()->FlyToCounter(Goods::Type::COIN,
                                             Globals().share_function_coin_reward / kCoinsPerPiece,
                                             *textRewardCoinCount->node);
  NetworkManager::receiveHWShareReward() = 1;
  closing = After(this, kSecondsBeforeClosing, [this] { Close(); });
}

void ShareRewardPopup::OnClaimFailed(int status) {
  LogInfo("요청 실패 : {0}", status);
  Close();
}
