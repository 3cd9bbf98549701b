/*
 * Exercises the dialogs for items during a level: aiming a tool, announcing one that was just
 * learnt and recommending a booster. The tests compare what the player owns or pays with what gets
 * selected, also after a refused purchase and after a return from another popup.
 */
#include "level_under_way.h"
#include "puzzle/dialogs/item_un_lock_popup.h"
#include "ui/item_texts.h"
#include "ui/popup.h"

namespace {

using ItemDialogs = LevelUnderWay;

TEST_F(ItemDialogs, AimingEndsWithACancelThatIsFreeOrAUseThatIsNot) {
  ChangePlayer([](UserInfo_Jons& player) { player.game_level = 30; });
  Enter(kGoesOn);
  // Losing and regaining focus must not end the aiming, since Cancel still has to be there to tap.
  game.Tap("Item2").Step().LoseFocus().RegainFocus().Tap("Cancel").Step();
  EXPECT_FALSE(game.IsShown("Cancel") || game.IsShown("ItemDimmer"));
  EXPECT_FALSE(Globals().isUseInGameItem);
  EXPECT_EQ(Player().ItemCount(ItemId::kPunchGun), kGuns);

  // A lesson of an earlier play makes nothing free.
  Globals().isPunchGunTutorial = true;
  EXPECT_FALSE(game.Tap("Item2").Step().IsShown("Common_Free"));
  game.TapAt(ScreenPositionOf({3, 3})).Run(3);
  EXPECT_FALSE(game.IsShown("Cancel") || game.IsShown("ItemDimmer"));
  EXPECT_EQ(Player().ItemCount(ItemId::kPunchGun), kGuns - 1);
}

TEST_F(ItemDialogs, OneNoticeAnnouncesTheLastItemLearnt) {
  Globals().isPunchGunTutorial = Globals().isScissorsTutorial = true;
  ItemUnLockPopup::Instance()->ShowPopup();
  // With both lessons pending, a single notice names the later item and clears both flags, so that
  // no second one follows.
  EXPECT_EQ(UntilOpen("ItemUnLockPopup").TextOf("ItemUnLockPopup/Name"), "Scissors");
  EXPECT_FALSE(Globals().isPunchGunTutorial || Globals().isScissorsTutorial);
  game.Tap("Button_OK").Run(0.5);
  EXPECT_FALSE(POPUP_DEFINE::IsDisplayed());
}

class Recommendation : public LevelUnderWay {
 protected:
  void Offer(int ownedUfos) {
    // Replaces the whole item list, so with 0 the player owns no other booster either.
    ChangePlayer([=](UserInfo_Jons& player) { player.myItemList = {{ItemId::kUfo, ownedUfos}}; });
    Enter(kGoesOn);
    POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_ITEMRECOMMEND);
    UntilOpen("InGameItemRecommedPopup");
  }

  static int Selected() {
    // Adds the three flags as numbers, so 1 means that exactly one booster is selected.
    return Globals().is_use_move_item + Globals().is_use_ufo_item + Globals().is_use_turtle_item;
  }
};

TEST_F(Recommendation, SelectsABoosterThatIsOwned) {
  Offer(2);
  game.Tap("ItemRecommend_Use");
  EXPECT_TRUE(Globals().is_use_ufo_item);
  EXPECT_EQ(Selected(), 1);
}

TEST_F(Recommendation, NeverOffersToUseABoosterThatIsNotOwned) {
  Offer(0);
  const bool showsUfo = game.TextOf("InGameItemRecommedPopup/Name") == ItemName(ItemId::kUfo);
  Popup::Displayed()->StepAsideFor(POPUP_DEFINE::POPUP_CONNECTION);
  UntilOpen("InGameConnectionLostPopup");
  // While another popup is in front, the player gains a booster other than the one on offer. On
  // its return the recommendation has to choose again, or it would offer to use one that is not
  // owned.
  NetworkManager::userInfo()->AddItem(showsUfo ? ItemId::kTurtle : ItemId::kUfo, 1);
  game.PressBack();
  UntilOpen("InGameItemRecommedPopup").Tap("ItemRecommend_Use");
  EXPECT_TRUE(showsUfo ? Globals().is_use_turtle_item : Globals().is_use_ufo_item);
}

TEST_F(Recommendation, ARefusedPurchaseSelectsNothingAndMayBeTriedAgain) {
  Offer(0);
  const std::string booster = game.TextOf("InGameItemRecommedPopup/Name");
  const int price = std::stoi(game.TextOf("InGameItemRecommedPopup/Buy"));
  // The half second before the answer leaves time for more taps. The balance at the end shows that
  // one purchase was charged.
  Wire().latencySeconds = 0.5;
  Wire().SetFault(ServerFault::Refusal, "item_buy");
  Hammer("InGameItemRecommedPopup/Buy");
  UntilOpen("InGameConnectionLostPopup").PressBack();
  EXPECT_EQ(UntilOpen("InGameItemRecommedPopup").TextOf("InGameItemRecommedPopup/Name"), booster);
  EXPECT_EQ(Selected(), 0);

  Wire().SetFault(ServerFault::None);
  Hammer("InGameItemRecommedPopup/Buy");
  game.Run(2);
  EXPECT_EQ(Selected(), 1);
  EXPECT_EQ(PlayerOnServer().coin, kCoins - price);
}

}  // namespace
