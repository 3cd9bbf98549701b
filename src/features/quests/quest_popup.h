// The quest board: up to three quests, each with its reward and a button that claims it or leads to
// a level on which it can advance. Every third claim brings a gift, which the board fetches by
// itself. A request that fails leaves the board open and usable.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/game_constant.h"
#include "features/quests/quest.h"
#include "features/store/held_back_gain.h"
#include "ui/popup_singleton.h"

class QuestGift;
class QuestGuide;
class QuestSlot;

class QuestPopup final : public PopupSingleton<QuestPopup> {
 public:
  QuestPopup() : PopupSingleton(POPUP_DEFINE::POPUP_QUEST) {}

  // Shows the records as they are now, unless a reward is on show, which ends by doing so.
  void Refresh();
  void Close() override;
  // Claims the quest that the offer of double medals was about.
  void GetMedal(bool isDouble);

 private:
  // ---- The board (quest_popup.cpp) ----

  void Build() override;
  Widget GiftProgress();
  void InitPopup() override;
  void OnOpened() override;
  void Fill();
  void FillSlots();
  void FillSlot(QuestSlot& slot, const QuestInfo_Json& quest, bool mayCancelByVideo);
  // Neither animating nor waiting for a video or the server.
  bool IsAtRest() const;
  void GoButton(const std::string& qid);
  void FindGoalLevel(int goal);
  void Close1();
  // True, and the board gives way to the connection dialog, if the device is offline.
  bool LeaveIfOffline();
  void OnRequestFailed();

  // ---- Rewards (quest_popup_rewards.cpp) ----

  void OfferOrClaim(const QuestInfo_Json& quest);
  void Claim(const QuestInfo_Json& quest, bool isDouble);
  void OnClaimed();
  void EndReward();
  void ClaimGiftIfDue();
  void ExtraClaimButton();
  void OnExtraClaimed();
  void CloseExtraAni();

  // ---- Other quests in exchange (quest_popup_exchange.cpp) ----

  static bool IsVideoReady(GameConstant::ADType type);
  void CancleQuestClick(const std::string& qid);
  void CancleQuestRewardAdClick(const std::string& qid);
  void OnCancelVideoWatched(const std::string& qid);
  void ShowADVideo();
  void OnQuestVideoWatched();
  void OnQuestAdded(const std::vector<std::string>& prevQuestIDs);

  std::array<Ref<QuestSlot>, kQuestSlots> slots;
  Ref<Node> questList;
  Ref<Node> CommingSoonObj;
  Ref<Text> CommingSoonText;
  std::array<Ref<Node>, kClaimsForGift> CompletGuageObj;
  Ref<Node> giftIcon;
  Ref<Node> failureNotice;
  Ref<QuestGuide> TutorialObj;
  Ref<QuestGift> gift;

  // The gauges have run once since the board opened.
  bool isShowGaugeAni = false;
  // The guide has asked for a claim, and has more to say after it.
  bool isTutorial = false;
  bool isExtaraPopup = false;
  // A gift that could not be fetched waits for the board's next opening.
  bool hasGiftFailed = false;

  // The claim in hand.
  std::string claimedID;
  Ref<QuestSlot> claimedSlot;
  bool isCoinReward = false;
  // Its video has been watched, so a claim that failed is still worth double.
  std::string doubledID;
  // The totals before the claim.
  int honorPoint = 0;
  int coinPoint = 0;
  HeldBackGain medalsInTheAir, coinsInTheAir;
};
