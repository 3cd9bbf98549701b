/*
 * Turns queued dialog ids into open dialogs for the play scene. When no dialog is displayed,
 * OnFrame takes the next id from POPUP_DEFINE, lets Admit keep, replace or drop it, and has
 * ShowRoute look it up in kDialogs, so a dialog queued in this scene needs a route there. The back
 * key goes to the displayed dialog or, during play, opens the options; losing focus during play
 * opens them too. OnCreate ties the coin and life counters to what PopupLayer has lifted.
 */
#include "puzzle/dialogs/play_popup_pump.h"

#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "engine/input/input.h"
#include "features/ads/ad_exhausted_popup.h"
#include "features/ads/ad_reward_popup.h"
#include "features/ads/coin_shop_ad_popup.h"
#include "features/ads/continue_ad_popup.h"
#include "features/ads/cross_promotion/cross_promotion_popup.h"
#include "features/quests/quest_continue_popup.h"
#include "features/quests/treasure/level_treasure_clear_popup.h"
#include "features/quests/treasure/level_treasure_fail_popup.h"
#include "features/quests/treasure/treasure_box_level_info_popup.h"
#include "features/quests/treasure/treasure_connection_popup.h"
#include "features/quests/treasure/treasure_continue_popup.h"
#include "features/services/notifications/ask_push_popup.h"
#include "features/social/inbox/inbox_popup.h"
#include "features/social/pickers/picker_popups.h"
#include "features/social/share/share_offer_popup.h"
#include "features/social/share/share_reward_popup.h"
#include "features/store/iap_fail_popup.h"
#include "features/store/item_shop_popup.h"
#include "features/store/lives/free_life_popup.h"
#include "features/store/lives/life_full_popup.h"
#include "features/store/lives/life_shop_popup.h"
#include "features/store/offers/starter_pack_popup.h"
#include "features/store/offers/targeted/optimove_targeting_popup.h"
#include "features/store/package_coin_shop.h"
#include "lobby/levelstart/level_info_popup.h"
#include "net/network_manager.h"
#include "puzzle/dialogs/comtinue_popup.h"
#include "puzzle/dialogs/in_game_connection_lost_popup.h"
#include "puzzle/dialogs/in_game_item_recommed_popup.h"
#include "puzzle/dialogs/in_game_option_popup.h"
#include "puzzle/dialogs/level_clear_popup.h"
#include "puzzle/dialogs/level_fail_popup.h"
#include "puzzle/dialogs/ui_manager.h"
#include "puzzle/level/game_manager.h"
#include "ui/dialog_route.h"
#include "ui/popup_manager.h"

namespace {

using Id = POPUP_DEFINE;

// The offers to play on must be answered, so the back key does not close them.
constexpr DialogRoute kDialogs[] = {
    // The level
    Route<LevelInfoPopup>(Id::POPUP_LEVELINFO),
    Route<InGameConnectionLostPopup>(Id::POPUP_CONNECTION),
    Route<InGameOptionPopup>(Id::POPUP_INGAMEOPTION, kBackKey),
    Route<InGameItemRecommedPopup>(Id::POPUP_ITEMRECOMMEND),
    Route<ComtinuePopup>(Id::POPUP_CONTINUE, kQueue),
    Route<ContinueADPopup>(Id::POPUP_CONTINUE_3MOVE_AD, kQueue),
    Route<LevelClearPopup>(Id::POPUP_LEVELCLEAR),
    Route<LevelFailPopup>(Id::POPUP_LEVELFAIL),

    // Shops and videos
    Route<PackageCoinShop>(Id::POPUP_COINSHOP),
    Route<LifeShopPopup>(Id::POPUP_LIFESHOP),
    Route<ItemShopPopup>(Id::POPUP_INGAMEITEMSHOP),
    Route<LifeFullPopup>(Id::POPUP_FULLLIFE),
    Route<FreeLifePopup>(Id::POPUP_FREELIFE),
    Route<IAPFailPopup>(Id::POPUP_IAP_FAIL, kBackKey),
    Route<AdRewardPopup>(Id::POPUP_AD_REWARD),
    Route<AdExhaustedPopup>(Id::POPUP_AD_EXHAUSTED),
    Route<CoinShopADPopup>(Id::POPUP_COINSHOP_AD),

    // Friends
    Route<InGameMessagePopup>(Id::POPUP_MESSAGE),
    Route<InGameAskLifePopup>(Id::POPUP_ASKLIFE),
    Route<InGameInvitePopup>(Id::POPUP_INVITE),
    Route<InviteFriendsPopup>(Id::POPUP_INVITEFRIENDS),
    Route<ShareRewardPopup>(Id::POPUP_SHAREREWARD),

    // Quests
    Route<QuestContinuePopup>(Id::POPUP_QUESTCONINUE, kQueue),

    // The treasure hunt
    Route<TreasureBoxLevelInfoPopup>(Id::POPUP_TREASURELEVELINFO),
    Route<TreasureContinuePopup>(Id::POPUP_TREASURECONTINUE, kQueue),
    Route<LevelTreasureClearPopup>(Id::POPUP_TREASURELEVELCLEAR),
    Route<LevelTreasureFailPopup>(Id::POPUP_TREASURELEVELFAIL),
    Route<TreasureConnectionPopup>(Id::POPUP_TREASURECONNECTION, kBackKey),

    // Offers
    Route<StarterPackPopup>(Id::POPUP_STARTERPACK),
    Route<OptimoveTargetingPopup>(Id::POPUP_OPTIMOVE_TARGETING),
    Route<AmbermothCrossPromotionPopup>(Id::POPUP_STUDIO_CROSSPROMOTION),

    // Player services
    Route<AskPushPopup>(Id::POPUP_IOS_PUSH_ASK),
};

// The id to open in place of the one that was queued; it may also queue others.
int Admit(int id) {
  // Read once, so that every case of this decision sees the same connection state.
  const bool isOffline = NetworkManager::IsOffLine();
  switch (id) {
    case Id::POPUP_COINSHOP:
      // The connection is checked before the gate, so offline the player gets the connection
      // dialog whatever the gate would say.
      if (isOffline) return Id::POPUP_CONNECTION;
      return PopupManager::PassCoinShopGate() ? id : Id::POPUP_NONE;
    case Id::POPUP_STARTERPACK:
      if (isOffline) return Id::POPUP_CONNECTION;
      // POPUP_NONE stands for an offer that is dropped; it has no route in kDialogs.
      return GameUtils::IgnoreStartPack() ? Id::POPUP_NONE : id;
    case Id::POPUP_INVITE:
      if (!isOffline) return id;
      // Offline, the level info is queued as well, so that a dialog of the level is still waiting
      // once the connection dialog has gone.
      Id::Add(Id::POPUP_LEVELINFO);
      return Id::POPUP_CONNECTION;
    case Id::POPUP_QUESTCONINUE:
      // The quest offer decides for itself whether it may open; a refusal drops it without putting
      // another dialog in its place.
      return QuestContinuePopup::Admit() ? id : Id::POPUP_NONE;
    default:
      // Everything else opens as queued, even offline.
      return id;
  }
}

void AnswerBackKey() {
  const GameGlobalData& globals = Globals();
  // A displayed dialog takes the key first, so the options never open on top of one from here. The
  // routes marked kBackKey are the options, the failed purchase and the treasure connection.
  if (Id::IsDisplayed()) {
    PassBackKey(kDialogs, Id::GetNowPopupState());
  } else if (globals.INGAME_STATE == GameGlobalData::GAME_PLAY && !globals.isUseInGameItem &&
             !globals.isCheckingTurn) {
    // Reached only in play, with no item in use and no turn being checked, so the key does not
    // interrupt a move that is still being worked out.
    InGameOptionPopup::Instance()->ShowPopup();
  }
}

}  // namespace

// In a level the counters show only while they are lifted.
void PlayPopupPump::OnCreate() {
  // The handler is registered with this component as its owner and runs on a change of the lift,
  // not each frame.
  PopupLayer::Instance()->OnLiftChange.Add(this, [](LiftedCounters lifted) {
    GameManager& level = *GameManager::Instance();
    level.ShowCoinUI(lifted.coins, true);
    // LifeUI may be null, so it is tested before use; the coin counter goes through GameManager
    // instead.
    if (level.LifeUI) level.LifeUI->SetActive(lifted.lives);
  });
}

// The item bar is refreshed on every frame, whether or not a dialog is up.
void PlayPopupPump::OnFrame() {
  UIManager::Instance()->BotUIInit();
  // At most one dialog opens per frame, and none while another is displayed. Ids queued meanwhile
  // wait, which is why callers can add several in a row before closing their own dialog or just
  // after.
  if (!Id::IsDisplayed() && !Id::IsEmpty()) ShowRoute(kDialogs, Admit(Id::GetNextPopup()));
  // While a request is running the key is ignored, so a dialog that waits for the server's answer
  // cannot be closed by it.
  if (Input::Get().BackPressed() && !NetworkManager::Instance()->isNetWorking) AnswerBackKey();
}

// Acts only on losing focus; coming back leaves the options open for the player. Unlike the back
// key, this does not wait for a turn that is being checked, since the player is leaving at that
// moment.
void PlayPopupPump::OnFocus(bool hasFocus) {
  const GameGlobalData& globals = Globals();
  if (!hasFocus && !Id::IsDisplayed() && globals.INGAME_STATE == GameGlobalData::GAME_PLAY &&
      !globals.isUseInGameItem) {
    // Uses the immediate form of opening, where the back key uses the ordinary one.
    InGameOptionPopup::Instance()->ShowPopupImmediate();
  }
}
