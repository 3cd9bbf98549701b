// Claiming a quest, and the gift for three of them.
#include <algorithm>
#include <utility>

#include "analytics/facebook_manager.h"
#include "engine/timer.h"
#include "engine/tween.h"
#include "features/leagues/league_ranking_popup.h"
#include "features/quests/qeust_more_reward_popup.h"
#include "features/quests/quest_gift.h"
#include "features/quests/quest_guide.h"
#include "features/quests/quest_popup.h"
#include "features/quests/quest_reports.h"
#include "features/quests/quest_slot.h"
#include "features/store/goods_earn_manager.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr float kRewardSeconds = 1.933f;
constexpr float kBoardFades = 0.25f;
constexpr int kGainPerIcon = 10;
constexpr int kMostIcons = 50;

UserInfo_Jons& Player() { return *NetworkManager::userInfo(); }

// One icon flies for every ten gained, within 1 to 50: a gain of 35 sends 3, a gain of 4 still
// sends 1, and a gain of 900 sends 50 instead of 90.
void Fly(Goods::Type type, int gain, const Node& from) {
  GoodsEarnManager::Instance()->FlyToCounter(type, std::clamp(gain / kGainPerIcon, 1, kMostIcons),
                                             from);
}

}  // namespace

// Notes the quest and its slot as the claim in hand, then either opens the offer of double medals,
// which is answered through `GetMedal`, or claims at once.
void QuestPopup::OfferOrClaim(const QuestInfo_Json& quest) {
  if (LeaveIfOffline()) return;
  TutorialObj->Hide();
  claimedID = quest.qid;
  // The quest must be on show in one of the slots, since the search result is dereferenced
  // directly.
  claimedSlot = *std::ranges::find(slots, quest.qid, [](auto& slot) { return slot->QuestID(); });
  // `doubledID` outlives a failed claim, so a second try at the same quest skips the offer and
  // asks for double again without another video.
  const bool isDoubled = doubledID == quest.qid;
  if (!isDoubled && !PaysCoins(quest) && NetworkManager::ad_honor_double_available_cnt() > 0 &&
      IsVideoReady(GameConstant::ADType::R_QUEST_REWARD_MULTIPLE)) {
    return QeustMoreRewardPopup::Instance()->ShowPopup(quest);
  }
  Claim(quest, isDoubled);
}

// Looks the quest up again by `claimedID`, since no record is kept while the offer is open. If it
// has gone from the list, the board is only redrawn.
void QuestPopup::GetMedal(bool isDouble) {
  if (isDouble) doubledID = claimedID;
  const QuestInfo_Json* quest = FindQuest(claimedID);
  quest ? Claim(*quest, isDouble) : Refresh();
}

void QuestPopup::Claim(const QuestInfo_Json& quest, bool isDouble) {
  // Stays set until `EndReward` when the claim succeeds, which covers both the request and the
  // flight of the reward.
  isTween = true;
  isCoinReward = PaysCoins(quest);
  // The totals must be taken before the request goes out. `OnClaimed` subtracts them from the new
  // ones: 120 medals before and 150 after make a gain of 30.
  honorPoint = Player().league_honor_point;
  coinPoint = Player().coin;
  ReportClaim(quest);
  NetworkManager::Instance()->ClaimQuestForNetwork(quest.qid, {this, &QuestPopup::OnClaimed},
                                                   isDouble, {this, &QuestPopup::OnRequestFailed});
}

void QuestPopup::OnClaimed() {
  const int deferentHonorPoint = Player().league_honor_point - honorPoint;
  const int deferentcoinPoint = Player().coin - coinPoint;
  // Both gains are held back while the icons fly, and `EndReward` releases them 1.933 seconds
  // later.
  medalsInTheAir.HoldBack(&UserInfo_Jons::league_honor_point, deferentHonorPoint);
  coinsInTheAir.HoldBack(&UserInfo_Jons::coin, deferentcoinPoint);
  FacebookManager::SendMedalPointEarned(deferentHonorPoint, "Quest");

  AudioManager::PlayEffect(SoundCommon::QUEST_GET_REWARD);
  claimedSlot->ShowClaimed();
  Lift({.coins = isCoinReward, .medals = !isCoinReward});
  // Without the test for a positive gain, the lower limit in `Fly` would send one icon even for
  // nothing.
  if (!isCoinReward && deferentHonorPoint > 0) {
    Fly(Goods::Type::MEDAL, deferentHonorPoint, *claimedSlot->effectStartPos);
  } else if (isCoinReward && deferentcoinPoint > 0) {
    FacebookManager::SendAppEventCoinEarned(deferentcoinPoint, "First Quest Reward", true, false);
    Fly(Goods::Type::COIN, deferentcoinPoint, *claimedSlot->effectStartPos);
  }
  After(this, kRewardSeconds, &QuestPopup::EndReward);
}

void QuestPopup::EndReward() {
  medalsInTheAir.Release();
  coinsInTheAir.Release();
  Lift({});
  LeagueRankingPopup::RiseRankCheck();
  isTween = false;
  // The flag is read and cleared in one step, so the guide goes on after one claim only. It speaks
  // after the redraw because it points at the gift icon on the board.
  const bool wasGuided = std::exchange(isTutorial, false);
  Refresh();
  if (wasGuided) TutorialObj->SetQuestTutorial(QuestGuide::Step::WhatFollows, *giftIcon);
}

void QuestPopup::ClaimGiftIfDue() {
  // A failed fetch leaves the gift due, so without `hasGiftFailed` each later call would send the
  // same request again.
  const bool isDue = NetworkManager::questExtraInfo().extraGoalProcess >= kClaimsForGift;
  if (isDue && !hasGiftFailed) ExtraClaimButton();
}

void QuestPopup::ExtraClaimButton() {
  if (!IsAtRest() || LeaveIfOffline()) return;
  // Holds from the request until the gift has finished appearing, when the callback given to
  // `Show` clears it. Until then `CloseExtraAni` does nothing.
  isTween = true;
  const Action failed(this, [this] {
    hasGiftFailed = true;
    OnRequestFailed();
  });
  NetworkManager::Instance()->ExtraClaimQuestForNetwork({this, &QuestPopup::OnExtraClaimed},
                                                        failed);
}

void QuestPopup::OnExtraClaimed() {
  isExtaraPopup = true;
  const int item = NetworkManager::Instance()->extraQuestreward->q_box_reward_1;
  FacebookManager::SendAppEventQuestInucement("1", item);
  TweenFade(*Main, 0, kBoardFades);
  TutorialObj->Hide();
  gift->Show(item, {this, [this] { isTween = false; }});
}

void QuestPopup::CloseExtraAni() {
  // While `isTween` is set the exchange is not evaluated, so an early call leaves the flag for a
  // later one. Once it is cleared, a second call returns here and cannot collect the gift twice.
  if (isTween || !std::exchange(isExtaraPopup, false)) return;
  TweenFade(*Main, 1, kBoardFades);
  gift->Collect(*Lobby::Instance()->botUI);
  Refresh();
}
