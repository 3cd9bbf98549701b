// The gift-card challenge's button, and the check whether a card has been earned.
#include "core/game_global_data.h"
#include "features/events/challenge/aws_challenge_info.h"
#include "features/events/challenge/aws_challenge_reward_popup.h"
#include "features/store/lives/life_manager.h"
#include "lobby/feature_button.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"

namespace {

using AWSChallenge::GoalOf;

// Looks at the flag once a frame; if it is already set, `then` runs without waiting. The
// observable must outlive the routine, which holds a bare pointer to it.
Routine OnceLoaded(const Observable<bool>* initalized, Action then) {
  while (!initalized->Get()) co_await NextFrame();
  then();
}

// The counters name the next level to play, hence the strict comparison: a goal of 5 needs a 6. In
// the hunt, a counter of 5 is enough if isClearLevelTbox adds the level just cleared.
bool IsReached(const AWSChallenge::Goal& goal) {
  const int nextOfHunt =
      NetworkManager::userInfo()->game_level_tbox + (Globals().isClearLevelTbox ? 1 : 0);
  return (goal.isTreasure ? nextOfHunt : Lobby::ReachedLevel()) > goal.target;
}

// Claims one card at a time, in the order of kMoments. Other earned cards wait for a later check.
void ClaimFirstEarnedCard() {
  if (!Lobby::IsAWSChallengeON()) return;
  for (const auto moment : AWSChallenge::kMoments) {
    const AWSChallenge::Goal goal = GoalOf(moment);
    if (!goal.isOffered || goal.IsClaimed() || !IsReached(goal)) continue;
    // Raised before the request. A refusal lowers it again in GetChallengeRewardURL, a grant when
    // the popup is shown.
    Globals().NeedToRewardPopup = true;
    return Lobby::GetChallengeRewardURL(moment);
  }
}

}  // namespace

// Keeps the button hidden until both models are loaded, waiting first for the challenge and then
// for its stock.
void Lobby::AwsChallengeOnStart() {
  challengeButton->SetShown(false);
  const Action begin(this, [this] {
    LifeManager::Instance()->initAWSChallenge = true;
    SetupShowChallengePopup();
    SetupChallengeButton();
  });
  const Action waitForStock(this, [this, begin] {
    StartRoutine(OnceLoaded(&Globals().awsChallengeReamin->initalized, begin));
  });
  StartRoutine(OnceLoaded(&Globals().awsChallengeInfo->initalized, waitForStock));
}

void Lobby::SetupShowChallengePopup() const {
  if (!Globals().isAlreadyShowAwsChallengeInfo && IsAWSChallengeON()) {
    POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_AWS_CHALLENGE_INFO);
  }
}

void Lobby::SetupChallengeButton() {
  challengeButton->SetShown(true);
  Globals().awsChallengeInfo->remain_time.Subscribe(challengeButton, [this](int seconds) {
    // Zero is still shown as a time; a negative value ends the challenge and hides the button.
    if (seconds >= 0) return challengeButton->ShowTime(seconds);
    LifeManager::Instance()->initAWSChallenge = false;
    challengeButton->SetShown(false);
  });
}

void Lobby::OnAWSChallengeClick() { POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_AWS_CHALLENGE_PROGRESS); }

bool Lobby::IsAWSChallengeON() { return Globals().awsChallengeInfo->remain_time.Get() > 0; }

void Lobby::CheckAWSChallenge() {
  // Waits for the challenge alone, as the check does not look at the stock.
  StartRoutine(OnceLoaded(&Globals().awsChallengeInfo->initalized, {this, ClaimFirstEarnedCard}));
}

void Lobby::GetChallengeRewardURL(AWSChallenge::MOMENT_TYPE moment) {
  if (GoalOf(moment).IsClaimed()) return;
  const auto answered = [](bool isGranted) {
    if (isGranted) return POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_AWS_CHALLENGE_REWARD);
    // Drops any earlier card, so that ShowPopup cannot offer it again after a refusal.
    AwsChallengeRewardPopup::Instance()->Info.reset();
    Globals().NeedToRewardPopup = false;
  };
  // The answer is tied to WholeRun() and captures nothing of the lobby, so it does not need this
  // lobby to exist still.
  NetworkManager::Instance()->ReqAmazonRewardInfo(moment, {WholeRun(), answered});
}
