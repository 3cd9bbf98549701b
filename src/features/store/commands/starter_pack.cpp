// When the starter pack is offered. The server has no say in it.
#include <algorithm>

#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "features/store/offers/event_sale/event_sale_manager.h"
#include "features/store/offers/show_before_coinshop.h"
#include "features/store/products.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "ui/popup_define.h"

namespace {

constexpr int kOffer = POPUP_DEFINE::POPUP_STARTERPACK;

bool MayOfferStarterPack() {
  const PackageList_Json* pack = NetworkManager::GetStarterPackageInfo();
  // A pack is found only when userInfo() exists, so this test also guards the dereference below.
  if (!pack || NetworkManager::IsOffLine()) return false;
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  // The bounds are inclusive: with an unlock_level of 20, level 20 passes and 19 does not. The
  // last two tests keep the offer from being queued again while it waits or shows.
  return player.game_level >= pack->unlock_level && player.pay_count == 0 &&
         LocalDataManager::GetRegSinceAgo() >= pack->reg_since_ago &&
         !POPUP_DEFINE::IsContain(kOffer) && POPUP_DEFINE::GetNowPopupState() != kOffer;
}

}  // namespace

// Answers null without player data or when the list lacks the pack. The pointer reaches into
// packageList(), so use it at once instead of keeping it.
const PackageList_Json* NetworkManager::GetStarterPackageInfo() {
  if (!userInfo()) return nullptr;
  const auto& packages = packageList();
  const auto pack = std::ranges::find(packages, Products::kStarterPackId, &PackageList_Json::pid);
  return pack == packages.end() ? nullptr : &*pack;
}

void NetworkManager::CheckStarterPack(int location) {
  if (!MayOfferStarterPack() || EventSaleManager::Instance()->IsEventOn() ||
      Globals().showBeforeCoinshop->IsExist(POPUP_DEFINE::POPUP_OPTIMOVE_TARGETING)) {
    return;
  }
  popupLocation = location;
  POPUP_DEFINE::Add(kOffer);
}

void NetworkManager::CheckOneDayStarterPack() {
  if (!MayOfferStarterPack() || LocalDataManager::GetOneDaySPData() != 0) return;
  // Marked only after the checks have passed, so a try that they turn down does not use up the
  // offer.
  LocalDataManager::SetOneDaySPData();
  popupLocation = 0;
  const Ref<Lobby> lobby = Lobby::Existing();
  lobby ? lobby->RoutePopup(kOffer) : POPUP_DEFINE::Add(kOffer);
}
