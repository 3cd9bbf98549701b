// The two capsule machines. The blue one gives a capsule for free and then recharges; the gold one
// gives three for coins. The server decides every draw, and the dialog makes a show of it.
//
// Its three pages (the machines, how they work, a draw's result) are laid out in gacha_pages.cpp.
#pragma once

#include <array>
#include <vector>

#include "core/records/event_records.h"
#include "ui/popup_singleton.h"

class CapsuleMachine;
class GachaBallItem;

class GachaPopup final : public PopupSingleton<GachaPopup> {
 public:
  GachaPopup() : PopupSingleton(POPUP_DEFINE::POPUP_GACHA) {}

  // Right after ShowPopup: shows a REWARD_FREE_PREMIUM draw that the caller has just made, grants
  // its timed rewards, and closes when the player has seen them.
  void InitFreePremiumGachaPage();
  // Makes way for the costumes, which have no dialog yet.
  void ClickShowCostumePopup(int idx);

  void Close() override;
  void OnBackKey() override;

 private:
  static constexpr int kMostCapsules = 3;

  // gacha_pages.cpp
  void Build() override;
  Widget MachinePage();
  Widget MachineCard(int machineType, Widget button);
  Widget InfoPage();
  Widget ResultPage();
  Widget LastTutorial();
  void ShowPage(const Ref<Node>& page);
  void FillShowcases();
  void RemainSaleTimeCal();
  void SetButton();

  // gacha_popup.cpp
  void InitPopup() override;
  void OnFrame() override;
  void SetBusy(bool busy);
  void OnClickClosetButton();
  void OnClickInfoButton();
  void CloseInfo();
  void ShowMachineInfo(int machineType);
  void OnClickFreeButton();
  void OnClickCoinButton();
  void GachaMoreBuntton();
  void SuccessFreeGacha();
  void SuccessCoinGacha();
  void FailGacha();
  Routine InitRewardPage(bool isCoinMachine);
  void ClickCapculeBall(int idx);
  void InitResultReward();
  void CloseRewardObject();
  void PlayGame();
  void ClickTutorialButtonForLastTutorial();

  // A draw is under way, from its request until its last capsule is open; or a page covers the
  // machines that has to be read first.
  bool isBusy = false;
  bool isTutorial = false;       // Until the first draw.
  bool isGachaTutorial = false;  // Until the last word after it.
  bool isFreePremiumGacha = false;
  bool isSendAppevent = false;
  bool showsCoinDraw = false;
  int originCoin = 0;

  Ref<Node> machinePage, infoPage, resultPage, closeButton;
  Ref<Node> freeButton, countdown, tutorialHand, lastTutorial;
  Ref<Text> countdownText, explanation;
  std::array<std::vector<Ref<Sprite>>, 2> showcases;  // The free machine's, the coin machine's.
  Ref<CapsuleMachine> blueMachine, goldMachine;
  std::array<Ref<GachaBallItem>, kMostCapsules> capsules;
  Ref<Node> suspense, touchHint, resultButtons, playButton, drawAgainButton, premiumButton;
};
