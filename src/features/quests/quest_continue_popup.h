// Reminds a player who is about to give up of what is at stake: medals, progress on quests and the
// one-clear hat. Someone who has just made the last move may be offered three more for a video.
#pragma once

#include <array>

#include "features/quests/quest.h"
#include "ui/popup_singleton.h"

class QuestIcon;

class QuestContinuePopup final : public PopupSingleton<QuestContinuePopup> {
 public:
  // The values of `continueIndex`. After the last move it sells five more.
  static constexpr int kOutOfMoves = 1;
  static constexpr int kRestarting = 2;
  static constexpr int kQuitting = 3;

  QuestContinuePopup() : PopupSingleton(POPUP_DEFINE::POPUP_QUESTCONINUE) {}

  // There is something to lose.
  static bool IsNeedToShow();
  // Sets `continueIndex` and queues the dialog. False if there will be none.
  static bool QueueFor(int continueIndex);
  // Its turn in the queue has come. False, with the level given up if need be, if it is not to
  // open.
  static bool Admit();
  // The usual offer of more moves waits for this one's, and for a shop that it has made way for.
  static bool HoldsUpUsualOffer();

  // Gives up.
  void Close() override;

  int continueIndex = 0;
  // Its continue button has led to the offer of more moves.
  bool isContinueButtonClick = false;

 private:
  struct Cell {
    Ref<Node> node;
    Ref<QuestIcon> icon;
    Ref<Text> count;
  };

  static bool IsOfferingMoves();

  void Build() override;
  Widget Stakes();
  void InitPopup() override;
  void ShowStakes();
  void OnClosed() override;
  void OnFrame() override;
  // The board runs on behind the dialog, and its last cascade may end the level.
  bool IsOvertaken() const;
  void GiveUp() const;
  void ContinueButton();
  void ContinueGamePlay();
  void Close1();
  void Close2() { CloseThen({}); }
  void CloseAndPlayOn(const Action& addMoves);
  void OfferVideo();
  void ClickAndShowAd();
  Routine PayForVideo();

  Ref<Node> medalCell;
  Ref<Text> txtQuestReard;
  Ref<Node> goQuestNumBuff;
  Ref<Text> txtQuestNumBuff;
  std::array<Cell, kQuestSlots> aryQuestSlot;
  Ref<Node> prizeRow;
  Ref<Node> hatRow;
  Ref<Sprite> hat;
  Ref<Text> hatText;
  Ref<Node> goContinueButton;
  Ref<Text> txtContinueCoin;
  Ref<Node> goKeepButton;
  Ref<Node> AdContinueButton;
  Subscription loadWait;
};
