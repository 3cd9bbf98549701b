// The coin and life counters, which stand over some dialogs and lead from them to the shops.
#include <algorithm>

#include "core/game_global_data.h"
#include "engine/scene.h"
#include "features/store/package_coin_shop.h"
#include "net/network_manager.h"
#include "puzzle/level/game_manager.h"
#include "ui/audio_manager.h"
#include "ui/popup.h"
#include "ui/popup_define.h"
#include "ui/sound_common.h"

namespace {

// The dialogs that make way for the coin shop.
constexpr int kBeforeCoinShop[] = {
    POPUP_DEFINE::POPUP_CONTINUE,        POPUP_DEFINE::POPUP_LEVELINFO,
    POPUP_DEFINE::POPUP_INGAMEITEMSHOP,  POPUP_DEFINE::POPUP_LIFESHOP,
    POPUP_DEFINE::POPUP_QUESTCONINUE,    POPUP_DEFINE::POPUP_ITEMRECOMMEND,
    POPUP_DEFINE::POPUP_TREASURECONTINUE};
constexpr int kStarterPackFromLevel = 1;

// False while the displayed dialog is still animating.
bool MakeWayFor(int popupID) {
  // With no dialog displayed the answer is false too, and neither the sound nor the step aside
  // happens.
  Popup* dialog = Popup::Displayed();
  if (!dialog || dialog->isTween) return false;
  AudioManager::PlayEffect(SoundCommon::BUTTON_CLICK);
  dialog->StepAsideFor(popupID);
  return true;
}

}  // namespace

// A dialog from the list makes way for the shop, and then the starter pack is checked. On the coin
// shop itself the press does nothing, and anywhere else it leads to the starter pack check alone.
void GameManager::OnPressCoinButton() {
  const int displayed = POPUP_DEFINE::GetNowPopupState();
  if (std::ranges::count(kBeforeCoinShop, displayed) > 0) {
    // Leaves before any shop state is touched, so a press during an animation has no effect and
    // can be repeated.
    if (!MakeWayFor(POPUP_DEFINE::POPUP_COINSHOP)) return;
    Globals().CoinShopLocation = 0;
    if (NetworkManager::userInfo()->pay_count > 0) PackageCoinShop::Instance()->isShowAll = true;
  }
  if (displayed != POPUP_DEFINE::POPUP_COINSHOP)
    NetworkManager::Instance()->CheckStarterPack(kStarterPackFromLevel);
}

void GameManager::OnPressLifeButton() {
  // Read once, before any dialog steps aside, so one press takes at most one of the two branches
  // below.
  const int displayed = POPUP_DEFINE::GetNowPopupState();
  if (displayed == POPUP_DEFINE::POPUP_LEVELINFO) MakeWayFor(POPUP_DEFINE::POPUP_LIFESHOP);
  if (displayed == POPUP_DEFINE::POPUP_ITEMRECOMMEND) MakeWayFor(POPUP_DEFINE::POPUP_COINSHOP);
}

void GameManager::ShowCoinUI(bool bShow, bool overBlocker) {
  if (!CoinUI) return;
  CoinUI->SetActive(bShow);
  // The order is set only on showing, so a hidden counter keeps its old one until it is shown
  // again.
  if (bShow) CoinUI->sortingOrder = overBlocker ? Layer::kAbovePopups : Layer::kAboveInterface;
}
