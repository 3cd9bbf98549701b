// The end of a season: the medals are counted up, the final rank pops in, and the prize can be
// claimed. The server has paid it already; claiming only brings the device's balance up to date.
#pragma once

#include "core/stock_refreshes.h"
#include "ui/popup_singleton.h"

class PushButton;
class UIImageTextPair;

class LeagueRewardPopup final : public PopupSingleton<LeagueRewardPopup> {
 public:
  LeagueRewardPopup() : PopupSingleton(POPUP_DEFINE::POPUP_LEAGUEREWARD) {}

  int userRanking = 0;
  int coinReward = 0;
  int lastHonorPoint = 0;
  int extraRewardType = 0;  // A reward id; 0 for none.
  int extraRewardNum = 0;
  // As of the payment. A purchase in a dialog before this one brings the prize with it.
  StockRefreshes refreshesWhenPaid = StockRefreshes::SoFar();

 private:
  void Build() override;
  void InitPopup() override;
  void OnClosed() override;
  void AddExtraReward() const;
  Routine ShowHonorPoint();
  void ClaimButton();
  Routine ShowIncreaseCoin(int steps, float seconds);

  Ref<Text> honorPointText, rankText, coinRewardText, claimText;
  Ref<Node> rankTransform, effectStartPos, prizeFrame;
  Ref<Sprite> trophy;
  Ref<UIImageTextPair> Reward2Obj;
  Ref<PushButton> greenButton;
  bool isClaim = false;
};
