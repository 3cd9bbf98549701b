// The piggy bank's button in the lobby.
#include "core/game_global_data.h"
#include "features/social/user_picture.h"
#include "features/store/offers/piggy_bank/piggy_bank_manager.h"
#include "features/store/offers/piggy_bank/ui_piggy_bank.h"
#include "lobby/feature_button.h"
#include "lobby/lobby.h"
#include "lobby/map/stage_manager.h"
#include "lobby/meta_contents_manager.h"
#include "platform/settings_store.h"
#include "ui/popup_define.h"

void Lobby::InitPiggyBank() {
  piggyBank = MetaContentsManager::Instance()->piggyBank;
  uiPiggyBank = piggyButton->node->Add<UIPiggyBank>();
  // Only the map's move to the next level has coins fly.
  if (!Globals().isClearLevel) piggyBank->isFlightDue = false;
  // Subscribed before DoStateAction, which can change the state and notify. The direct call below
  // paints the button from what is known already, without waiting for an answer.
  piggyBank->NotifierInfoUpdated.Add(this, &Lobby::OnPiggyInfoUpdated);
  OnPiggyInfoUpdated();
  piggyBank->DoStateAction();
}

void Lobby::OnPiggyInfoUpdated() {
  piggyBank->Log();
  UpdatePiggBankUI();
}

void Lobby::UpdatePiggBankUI() {
  piggyButton->SetShown(piggyBank->IsAvailable());
  // While coins fly, UIPiggyBank sets the count itself and calls this method again when they are
  // done.
  if (!piggyBank->IsAvailable() || uiPiggyBank->IsShowingCoins()) return;
  // Until the flight the button keeps the count from before the clear: a bank that went from 40 to
  // 50 still reads 40.
  const bool awaitsCoins = piggyBank->coinEarnedLocal && piggyBank->isFlightDue;
  uiPiggyBank->SetPiggyCoin(awaitsCoins ? piggyBank->PrevCoin() : piggyBank->SavedCoin(),
                            piggyBank->MaximumCoin());
}

void Lobby::ShowCoinToPiggyBank() {
  const Ref<UserPicture> player = StageManager::Instance()->myPicture;
  // The flag is taken down even if no flight follows, so the button then jumps to the saved count.
  // coinEarnedLocal stays up, because the dialog plays the same coins on its own.
  const bool isDue = std::exchange(piggyBank->isFlightDue, false) && piggyBank->coinEarnedLocal;
  // The coins would fly over whatever has opened since the clear.
  const bool isMapCovered = POPUP_DEFINE::IsDisplayed() || isTutorialTeam;
  if (!isDue || isMapCovered || !player) return UpdatePiggBankUI();
  uiPiggyBank->ShowCoinsArriving(*player->node, piggyBank->PrevCoin(), piggyBank->SavedCoin(),
                                 piggyBank->MaximumCoin());
}

void Lobby::IntroducePiggyBank() {
  SettingsStore& settings = Service<SettingsStore>();
  // The key is stored before the dialog is asked for, so the introduction comes once for as long
  // as the settings last.
  if (!piggyBank->IsAvailable() || settings.GetInt(PiggyBankManager::KEY_PIGGY_FIRST) != 0) return;
  settings.SetInt(PiggyBankManager::KEY_PIGGY_FIRST, 1);
  ShowPiggyPopup(false);
}

void Lobby::ShowPiggyPopup(bool addFirst) {
  (addFirst ? POPUP_DEFINE::AddFirst : POPUP_DEFINE::Add)(POPUP_DEFINE::POPUP_PIGGY_BANK);
}

void Lobby::OnClickPiggyBankButton() { ShowPiggyPopup(false); }
