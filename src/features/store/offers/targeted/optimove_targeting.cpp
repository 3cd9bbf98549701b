/*
 * Holds the targeted offer, counts down its remaining time and decides when its dialog is queued.
 * Initialize stores the offer and may list the dialog for the way to the coin shop; NoteTaken ends
 * the offer and takes it off that list again.
 */
#include "features/store/offers/targeted/optimove_targeting.h"

#include "core/game_global_data.h"
#include "features/store/lives/life_manager.h"
#include "features/store/offers/show_before_coinshop.h"
#include "features/store/products.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "ui/popup_define.h"

namespace OptimoveTargeting {
namespace {

constexpr int kDialog = POPUP_DEFINE::POPUP_OPTIMOVE_TARGETING;

}  // namespace

void DataManager::Take(const OptimoveExposeInfo& info, const PackageList_Json& package) {
  exposeInfo = info;
  packageInfo = package;
  LogInfo(
      "[OptiMove] Segment:{0}  action_id:{1}   is_view:{2}   is_once:{3} is_before_coinshop:{4} "
      "is_show_playcount:{5}",
      info.target_group, info.action_id, info.is_view, info.is_once, info.is_before_coinshop,
      info.show_playcount);
  LogInfo("[OptiMove] Package pid:{0} type:{1} name:{2} price:{3} ID_1:{4}  ID_1_Cnt:{5}",
          package.pid, package.package_type, package.name, package.price, package.bundle_1_id,
          package.bundle_1_cnt);
  // The timer of an earlier offer is stopped first, or two timers would shorten the new one's
  // time.
  LifeManager::KillTimer(countdown);
  countdown = LifeManager::Instance()->CreateTimer({this, &DataManager::OnTick});
}

void DataManager::OnTick(int seconds) {
  if (exposeInfo.pack_remain_time > 0) exposeInfo.pack_remain_time -= seconds;
  // The time may pass below zero: 3 left and a step of 5 give -2, which stops the timer as 0 does.
  if (exposeInfo.pack_remain_time < 1) LifeManager::KillTimer(countdown);
}

void Manager::Initialize(const OptimoveExposeInfo& info,
                         const std::vector<PackageList_Json>& packages) {
  if (packages.empty()) return;
  optimoveData.Take(info, packages.front());
  if (IsBeforeCoinShop()) Globals().showBeforeCoinshop->AddPopup(kDialog, USE_POPUP_TYPE::ALL);
  isInitialize = true;
  isTaken = false;
}

bool Manager::IsBonus() const {
  return optimoveData.packageInfo.package_type == Products::kBonusPackageType;
}

bool Manager::CountsPlays() const {
  return isInitialize && Info().pack_remain_time > 0 && IsShowWhenPlayCount();
}

void Manager::IncreasePlayCount() {
  if (CountsPlays()) ++playCount;
}

bool Manager::IsPlayCountReachToShowPopup() const {
  // With show_playcount 3 this turns true at the third counted play, and false again once the time
  // has run out.
  return CountsPlays() && playCount >= Info().show_playcount;
}

void Manager::ShowPopup() const {
  if (IsPopupShowed() || Info().pack_remain_time <= 0) return;
  const Ref<Lobby> lobby = Lobby::Existing();
  lobby ? lobby->RoutePopup(kDialog) : POPUP_DEFINE::Add(kDialog);
}

void Manager::SendPopupShowed() {
  optimoveData.exposeInfo.is_view = 1;
  NetworkManager::Instance()->SendOptivmovePopupShow();
}

void Manager::NoteTaken(int pid) {
  // The exchange comes last, so isTaken is set only for the offer's own package, and a repeated
  // call stops here.
  if (!isInitialize || pid != optimoveData.packageInfo.pid || std::exchange(isTaken, true)) return;
  Globals().showBeforeCoinshop->RemovePopup(kDialog);
  // A bonus was already reported as shown when its dialog opened.
  if (!IsBonus()) SendPopupShowed();
}

}  // namespace OptimoveTargeting
