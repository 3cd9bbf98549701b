/*
 * Runs the dialog from opening to result. A tap on a draw button sets the busy state and asks the
 * server; success starts InitRewardPage, which grants timed rewards, runs the machine and waits
 * for the capsules to be opened, and failure gives way to the connection dialog. Handlers that
 * would start or leave something test isBusy first, and SetBusy is the one place that changes it.
 * InitResultReward ends the show, and in the tutorial it runs twice.
 */
#include "features/events/gacha/gacha_popup.h"

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "features/events/gacha/capsule_machine.h"
#include "features/events/gacha/coin_draw_button.h"
#include "features/events/gacha/gacha_ball_item.h"
#include "features/events/gacha/gacha_info_popup.h"
#include "features/events/gacha/gacha_state.h"
#include "features/events/newest_level.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr int kCoinShopFromGacha = 6;
constexpr float kBlueMachineSeconds = 3.5f;
constexpr float kGoldMachineSeconds = 3.6f;
constexpr float kButtonsAfterLastCapsule = 0.5f;
constexpr float kScaleOfOnlyCapsule = 1.4f;
// One place for each of kMostCapsules. A draw of two takes the first two; a single capsule goes to
// the centre instead.
constexpr std::array<Vec2, 3> kPlacesOfThree{{{0, 132}, {-145, -128}, {145, -128}}};

void Report(std::string_view step, float value = 0) {
  FacebookManager::SendAppEventGachaPopup(step, value, GachaState::IsFreeDrawReady());
}

}  // namespace

void GachaPopup::InitPopup() {
  Report("0. Popup Opened", 1);
  const Ref<Lobby> lobby = Lobby::Existing();
  // Without a lobby there is no tutorial. The lobby's flag is cleared at once, so the next opening
  // is an ordinary one.
  isTutorial = isGachaTutorial = lobby && lobby->IsActiveGachaTutorial();
  if (isTutorial) lobby->SetActiveGachaTutorial(false);
  Globals().isShowCostumeTutorial = false;
  // Cleared on each opening, which is why InitFreePremiumGachaPage has to come after ShowPopup.
  isFreePremiumGacha = false;
  lastTutorial->SetActive(false);
  FillShowcases();
  RemainSaleTimeCal();
  ShowPage(isTutorial ? infoPage : machinePage);
  SetBusy(isTutorial);
}

void GachaPopup::OnFrame() {
  if (IsOpen()) RemainSaleTimeCal();
}

// The coin counter leads to the shop, so it is within reach only while the dialog may close.
void GachaPopup::SetBusy(bool busy) {
  isBusy = busy;
  closeButton->SetActive(!busy);
  Lift({.coins = !busy && !isFreePremiumGacha});
}

void GachaPopup::Close() {
  if (!isBusy) CloseThen({});
}

// The info page and the last tutorial come first because the dialog is busy there and Close would
// do nothing. Then each press opens one waiting capsule, the lowest index first. While the machine
// runs no capsule waits, and Close refuses.
void GachaPopup::OnBackKey() {
  if (infoPage->IsActive()) return CloseInfo();
  if (lastTutorial->IsActive()) return ClickTutorialButtonForLastTutorial();
  for (int i = 0; i < kMostCapsules; ++i) {
    if (capsules[i]->IsWaiting()) return ClickCapculeBall(i);
  }
  Close();
}

void GachaPopup::OnClickClosetButton() {
  if (resultPage->IsActive()) return CloseRewardObject();
  Report("2-1. Close Button");
  Close();
}

void GachaPopup::OnClickInfoButton() {
  if (isBusy) return;
  Report("1-3. Tutorial Popup");
  ShowPage(infoPage);
  SetBusy(true);
}

// The hand may still point at the free draw after this, since isTutorial lasts until that button
// is tapped.
void GachaPopup::CloseInfo() {
  ShowPage(machinePage);
  SetBusy(false);
}

void GachaPopup::ShowMachineInfo(int machineType) {
  if (isBusy) return;
  using enum GachaInfoPopup::TYPE;
  GachaInfoPopup::Instance()->ShowPopup(machineType == GachaRewardItem::kFreeMachine ? FREE : COIN);
}

void GachaPopup::ClickShowCostumePopup(int idx) {
  // Tested before the queue is touched, since Close does nothing while busy and the entries would
  // be left behind.
  if (isBusy || isTween) return;
  if (idx == 0) Report("1-1. Popup Costume");
  POPUP_DEFINE::AddFirst(popupID);
  POPUP_DEFINE::AddFirst(POPUP_DEFINE::POPUP_COSTUME);
  Close();
}

// ---- Drawing ----

void GachaPopup::OnClickFreeButton() {
  if (isBusy) return;
  isTutorial = false;
  // Must precede the request: without a user id SetGatchStatus calls FailGacha at once, and
  // setting busy after that would lock the dialog.
  SetBusy(true);
  NetworkManager::Instance()->SetGatchStatus(
      GachaType::FREE_GACHA, {this, &GachaPopup::SuccessFreeGacha}, {this, &GachaPopup::FailGacha});
}

void GachaPopup::OnClickCoinButton() {
  if (isBusy) return;
  // Marks a draw begun on the machines page, so that SuccessCoinGacha does not send that report
  // for a repeat from the result page.
  isSendAppevent = true;
  GachaMoreBuntton();
}

void GachaPopup::GachaMoreBuntton() {
  if (isBusy) return;
  // Noted before the draw, because the answer has already updated the purse when SuccessCoinGacha
  // works out what was spent: 500 before and 400 after make 100, and 0 means a free draw.
  originCoin = NetworkManager::userInfo()->coin;
  if (originCoin < CoinDrawButton::Price()) {
    Globals().CoinShopLocation = kCoinShopFromGacha;
    return StepAsideFor(POPUP_DEFINE::POPUP_COINSHOP);
  }
  SetBusy(true);
  NetworkManager::Instance()->SetGatchStatus(
      GachaType::PAY_GACHA, {this, &GachaPopup::SuccessCoinGacha}, {this, &GachaPopup::FailGacha});
}

void GachaPopup::SuccessFreeGacha() {
  LocalDataManager::SetFreeGachaCount();
  FacebookManager::SendAppEventGachaRewardFree(NetworkManager::Instance()->myGachaRewardList);
  StartRoutine(InitRewardPage(false));
  Report("2-2. Free Gacha");
}

void GachaPopup::SuccessCoinGacha() {
  NetworkManager& network = *NetworkManager::Instance();
  LocalDataManager::SetGachaCount();
  const int spent = originCoin - NetworkManager::userInfo()->coin;
  FacebookManager::SendAppEventGachaReward(
      spent, spent == 0 ? "Free Gacha  Reward Popup" : "Gacha Popup", network.myGachaRewardList);
  if (std::exchange(isSendAppevent, false)) Report("2-3. Coin Gacha");
  // Overrides the value just read from the answer, so the usual price applies until the server
  // announces a sale again.
  network.salePayGacha = 0;
  StartRoutine(InitRewardPage(true));
}

void GachaPopup::FailGacha() {
  SetBusy(false);
  StepAsideFor(POPUP_DEFINE::POPUP_CONNECTION);
}

void GachaPopup::InitFreePremiumGachaPage() {
  // Set before the routine starts, since SetBusy reads it to keep the coin counter down.
  isFreePremiumGacha = true;
  StartRoutine(InitRewardPage(true));
}

// ---- The result ----

Routine GachaPopup::InitRewardPage(bool isCoinMachine) {
  // A copy, because the routine lasts many frames and the list is replaced by the next draw.
  // Cutting it below also leaves the original whole.
  std::vector<GachRewardList> drawn = NetworkManager::Instance()->myGachaRewardList;
  // Before any of the show, which the player may not stay for. Items came with the answer.
  for (const GachRewardList& capsule : drawn) {
    if (GameUtils::IsTimedReward(capsule.reward_id)) {
      GameUtils::EarnItemByIID(capsule.reward_id, capsule.reward_num);
    }
  }
  // Only the show is cut to three; timed rewards beyond that have been granted above.
  if (std::ssize(drawn) > kMostCapsules) drawn.resize(kMostCapsules);
  std::vector<Hue> hues;
  for (const GachRewardList& capsule : drawn) {
    hues.push_back(GachaBallItem::HueOf(GachaBallItem::TypeOf(capsule.reward_id)));
  }

  showsCoinDraw = isCoinMachine;
  // Already so after a tap on a draw button, but a sale's draw arrives here without it.
  SetBusy(true);
  ShowPage(resultPage);
  suspense->SetActive(true);
  touchHint->SetActive(false);
  resultButtons->SetActive(false);
  // Capsules from the last draw are still active and would show beside the machine.
  for (const auto& capsule : capsules) capsule->node->SetActive(false);
  goldMachine->node->SetActive(isCoinMachine);
  blueMachine->node->SetActive(!isCoinMachine);
  const Ref<CapsuleMachine> machine = isCoinMachine ? goldMachine : blueMachine;
  machine->Dispense(hues);
  AudioManager::PlayEffect(SoundCommon::GACHA_MACHINE);
  co_await Wait(isCoinMachine ? kGoldMachineSeconds : kBlueMachineSeconds);

  machine->node->SetActive(false);
  for (std::size_t i = 0; i < drawn.size(); ++i) {
    capsules[i]->node->position = drawn.size() == 1 ? Vec2{} : kPlacesOfThree[i];
    capsules[i]->node->SetScale(drawn.size() == 1 ? kScaleOfOnlyCapsule : 1);
    capsules[i]->node->SetActive(true);
    capsules[i]->SetBallItem(drawn[i].reward_id, drawn[i].reward_num,
                             GachaBallItem::TypeOf(drawn[i].reward_id));
  }
  suspense->SetActive(false);
  touchHint->SetActive(true);
  // Checked once a frame. Unused capsules are inactive and do not count, so an empty draw passes
  // straight through.
  while (std::ranges::any_of(capsules, [](const auto& ball) { return ball->IsWaiting(); })) {
    co_await NextFrame();
  }
  touchHint->SetActive(false);
  co_await Wait(kButtonsAfterLastCapsule);
  InitResultReward();
}

void GachaPopup::ClickCapculeBall(int idx) {
  // A second tap on an open capsule would replay its sound and animation.
  if (capsules[idx]->IsWaiting()) capsules[idx]->Open();
}

// In the tutorial this shows the last word and stays busy. Its button clears the flags and calls
// this again, which brings the ordinary buttons.
void GachaPopup::InitResultReward() {
  SetButton();
  resultButtons->SetActive(!isGachaTutorial);
  lastTutorial->SetActive(isGachaTutorial);
  SetBusy(isGachaTutorial);
}

void GachaPopup::ClickTutorialButtonForLastTutorial() {
  isTutorial = isGachaTutorial = false;
  InitResultReward();
}

void GachaPopup::CloseRewardObject() {
  if (isBusy) return;
  if (isFreePremiumGacha) return Close();
  Report("0. Popup Opened", 1);
  ShowPage(machinePage);
}

void GachaPopup::PlayGame() {
  // While busy, Close would refuse and the level would be queued behind an open dialog.
  if (isBusy) return;
  QueueNewestLevel();
  Close();
}
