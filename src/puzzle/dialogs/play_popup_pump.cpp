#include "puzzle/dialogs/play_popup_pump.h"

#include <algorithm>

#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "engine/input/input.h"
#include "features/quests/quest_continue_popup.h"
#include "net/network_manager.h"
#include "puzzle/dialogs/in_game_option_popup.h"
#include "puzzle/dialogs/ui_manager.h"
#include "ui/popup_define.h"
#include "ui/popup_layer.h"
#include "ui/popup_manager.h"

namespace {

using Id = POPUP_DEFINE;

enum Trait { kOpens = 1, kTakesBackKey = 2, kBoth = kOpens | kTakesBackKey };

struct Dialog {
  int id;
  const char* name;
  Trait traits;
};

// The offers to play on must be answered, so the back key does not close them.
constexpr Dialog kDialogs[] = {
    {Id::POPUP_LEVELINFO, "LevelInfoPopup", kBoth},
    {Id::POPUP_COINSHOP, "PackageCoinShop", kBoth},
    {Id::POPUP_CONNECTION, "InGameConnectionLostPopup", kBoth},
    {Id::POPUP_INVITE, "InGameInvitePopup", kBoth},
    {Id::POPUP_LIFESHOP, "LifeShopPopup", kBoth},
    {Id::POPUP_MESSAGE, "InGameMessagePopup", kBoth},
    {Id::POPUP_ASKLIFE, "InGameAskLifePopup", kBoth},
    {Id::POPUP_CONTINUE, "ComtinuePopup", kOpens},
    {Id::POPUP_INGAMEOPTION, "InGameOptionPopup", kTakesBackKey},
    {Id::POPUP_INGAMEITEMSHOP, "ItemShopPopup", kBoth},
    {Id::POPUP_LEVELCLEAR, "LevelClearPopup", kBoth},
    {Id::POPUP_LEVELFAIL, "LevelFailPopup", kBoth},
    {Id::POPUP_FULLLIFE, "LifeFullPopup", kBoth},
    {Id::POPUP_FREELIFE, "FreeLifePopup", kBoth},
    {Id::POPUP_QUESTCONINUE, "QuestContinuePopup", kOpens},
    {Id::POPUP_STARTERPACK, "StarterPackPopup", kBoth},
    {Id::POPUP_AD_REWARD, "AdRewardPopup", kBoth},
    {Id::POPUP_AD_EXHAUSTED, "AdExhaustedPopup", kBoth},
    {Id::POPUP_ITEMRECOMMEND, "InGameItemRecommedPopup", kBoth},
    {Id::POPUP_TREASURELEVELINFO, "TreasureBoxLevelInfoPopup", kBoth},
    {Id::POPUP_TREASURELEVELCLEAR, "LevelTreasureClearPopup", kBoth},
    {Id::POPUP_TREASURELEVELFAIL, "LevelTreasureFailPopup", kBoth},
    {Id::POPUP_TREASURECONNECTION, "TreasureConnectionPopup", kTakesBackKey},
    {Id::POPUP_COINSHOP_AD, "CoinShopADPopup", kBoth},
    {Id::POPUP_TREASURECONTINUE, "TreasureContinuePopup", kOpens},
    {Id::POPUP_IAP_FAIL, "IAPFailPopup", kTakesBackKey},
    {Id::POPUP_IOS_PUSH_ASK, "AskPushPopup", kBoth},
    {Id::POPUP_INVITEFRIENDS, "InviteFriendsPopup", kBoth},
    {Id::POPUP_SHAREREWARD, "ShareRewardPopup", kBoth},
    {Id::POPUP_OPTIMOVE_TARGETING, "OptimoveTargetingPopup", kBoth},
    {Id::POPUP_STUDIO_CROSSPROMOTION, "AmbermothCrossPromotionPopup", kBoth},
    {Id::POPUP_CONTINUE_3MOVE_AD, "ContinueADPopup", kOpens},
};

const Dialog* FindDialog(int id, Trait trait) {
  const Dialog* dialog = std::ranges::find(kDialogs, id, &Dialog::id);
  return dialog != std::end(kDialogs) && (dialog->traits & trait) != 0 ? dialog : nullptr;
}

// The id to open in place of the one that was queued; it may also queue others.
int Admit(int id) {
  const bool isOffline = NetworkManager::IsOffLine();
  switch (id) {
    case Id::POPUP_COINSHOP:
      if (isOffline) return Id::POPUP_CONNECTION;
      return PopupManager::PassCoinShopGate() ? id : Id::POPUP_NONE;
    case Id::POPUP_STARTERPACK:
      if (isOffline) return Id::POPUP_CONNECTION;
      return GameUtils::IgnoreStartPack() ? Id::POPUP_NONE : id;
    case Id::POPUP_INVITE:
      if (!isOffline) return id;
      Id::Add(Id::POPUP_LEVELINFO);
      return Id::POPUP_CONNECTION;
    case Id::POPUP_QUESTCONINUE:
      if (QuestContinuePopup::IsNeedToShow()) return id;
      Id::Add(Id::POPUP_LEVELFAIL);
      return Id::POPUP_NONE;
    default:
      return id;
  }
}

void OpenNext() {
  if (const Dialog* dialog = FindDialog(Admit(Id::GetNextPopup()), kOpens))
    PopupManager::ShowDialog(dialog->name, dialog->id);
  // The last dialog left the blocker up for one that has not come.
  if (!Id::IsDisplayed() && Id::IsEmpty()) PopupLayer::ShowBlocker(false);
}

void AnswerBackKey() {
  const GameGlobalData& globals = Globals();
  if (Id::IsDisplayed()) {
    if (const Dialog* dialog = FindDialog(Id::GetNowPopupState(), kTakesBackKey))
      PopupManager::CloseDialog(dialog->name, dialog->id);
  } else if (globals.INGAME_STATE == GameGlobalData::GAME_PLAY && !globals.isUseInGameItem &&
             !globals.isCheckingTurn) {
    InGameOptionPopup::Instance()->ShowPopup();
  }
}

}  // namespace

std::vector<std::string_view> PlayPopupPump::DialogNames() {
  std::vector<std::string_view> names;
  for (const Dialog& dialog : kDialogs) names.emplace_back(dialog.name);
  return names;
}

void PlayPopupPump::OnFrame() {
  UIManager::Instance()->BotUIInit();
  if (!Id::IsDisplayed() && !Id::IsEmpty()) OpenNext();
  if (Input::Get().BackPressed() && !NetworkManager::Instance()->isNetWorking) AnswerBackKey();
}

void PlayPopupPump::OnFocus(bool hasFocus) {
  const GameGlobalData& globals = Globals();
  if (!hasFocus && !Id::IsDisplayed() && globals.INGAME_STATE == GameGlobalData::GAME_PLAY &&
      !globals.isUseInGameItem) {
    InGameOptionPopup::Instance()->ShowPopupImmediate();
  }
}
