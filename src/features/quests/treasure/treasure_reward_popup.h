// Opens the box at the end of a treasure hunt, over the dialog of the cleared level, and hands out
// each prize as it shows it. The prizes come with the server's answer to the last level's result;
// without that the box stays shut, and TreasureConnectionPopup offers the ways on.
#pragma once

#include "core/stock_refreshes.h"
#include "ui/popup_singleton.h"

class TreasureChest;
struct TreasureRewardInfo;

class TreasureRewardPopup final : public PopupSingleton<TreasureRewardPopup> {
 public:
  TreasureRewardPopup() : PopupSingleton(POPUP_DEFINE::POPUP_TREASUREREWARD) {}

  void ShowPopup();
  // The result was sent again, and has been answered or has failed.
  void OnRetryEnded();
  // Back to the lobby with the box shut, and the last level still to play.
  void LeaveUnopened();

  // As of the answer that told of the prizes.
  StockRefreshes refreshesWhenPaid = StockRefreshes::SoFar();

 private:
  void Build() override;
  void InitPopup() override;
  Routine ShowBoxAni();
  void ShowGold();
  void ShowItemReward();
  void SetITemInfo(const TreasureRewardInfo& entry, int place);
  void ClosePopup();

  Ref<TreasureChest> chest;
  Ref<Node> prizeRow, buttonObj, confetti;
};
