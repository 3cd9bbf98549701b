// The gift-card challenge: its state, its stock, and the claim of a card.
#include "core/game_global_data.h"
#include "features/events/challenge/aws_challenge_info.h"
#include "features/events/challenge/aws_challenge_reward_popup.h"
#include "net/command.h"
#include "net/network_manager.h"
#include "platform/safety.h"

namespace {

// Puts the group id into the parameters, so that the requests below add just what is their own.
Command ChallengeCommand(std::string_view name) {
  Command command(name, Identity::WhenKnown, 1);
  JSONObjectExtend::SetAWSChallengeGroupID(command.Params());
  return command;
}

}  // namespace

void NetworkManager::ReqAmazonChallengeInfo(Callback<bool> onResult) {
  const auto answered = [onResult](const Reply& reply) {
    // A failed answer leaves the model as it was, including its flag, so those who wait for it
    // keep waiting.
    if (!reply.AllSucceeded()) return onResult(false);
    const auto result = FromJson<ResultAmazonChallengeInfo>(reply[0]);
    LogInfo("[AWS] Rewarded Lv30:{} Lv100:{} Trasure:{}", result.is_reward_level30,
            result.is_reward_level100, result.is_reward_treasurehunt);
    Globals().awsChallengeInfo->UpdateValue(result);
    onResult(true);
  };
  Post(ChallengeCommand("get_ev_amazon_info"), {this, answered});
}

void NetworkManager::ReqAmazonProductRemainInfo(Callback<bool> onResult) {
  const auto answered = [onResult](const Reply& reply) {
    if (!reply.AllSucceeded()) return onResult(false);
    // Raises the stock's flag too, which lets the lobby show its button and the open progress
    // popup refresh its rows.
    Globals().awsChallengeReamin->UpdateValue(FromJson<ResultAmazonProductRemainInfo>(reply[0]));
    onResult(true);
  };
  Post(ChallengeCommand("get_ev_amazon_product"), {this, answered});
}

// Not through Post, where a server that cannot be reached looks like one that has run out of cards.
void NetworkManager::ReqAmazonRewardInfo(AWSChallenge::MOMENT_TYPE moment,
                                         Callback<bool> onResult) {
  // The moment and the callback are captured by value, because the answer comes after this method
  // has returned.
  const auto answered = [moment, onResult](const Reply& reply) {
    const Json* success = reply.Find(0, "success");
    // An explicit false means that the cards have run out, so the rows can show the goal as sold
    // out. If the field is missing, the stock stays as it is.
    if (success && *success == false) AWSChallenge::GoalOf(moment).stock.Set(0);
    const auto url = reply.Get<std::string>(0, "reward_notification_url");
    // A grant without a usable link counts as a failure, since the popup would have nothing to
    // open.
    if (!reply.AllSucceeded() || !IsWebAddress(url)) return onResult(false);
    // Must come before the callback, which queues the popup that reads Info.
    AwsChallengeRewardPopup::Instance()->Info = {moment, url};
    onResult(true);
  };
  Send(ChallengeCommand("set_ev_amazon_reward").Set("moment_id", AWSChallenge::GoalOf(moment).name),
       {this, answered}, {this, [onResult] { onResult(false); }});
}
