/*
 * Lets the player retry or leave when the box has no result. The retry button and Close are the
 * same path, while Leave goes to the reward dialog's unopened exit. The reason given to ShowPopup
 * is kept in idx and decides whether Close retries at all.
 */
#include "features/quests/treasure/treasure_connection_popup.h"

#include "features/quests/treasure/treasure_hunt.h"
#include "features/quests/treasure/treasure_reward_popup.h"
#include "net/network_manager.h"
#include "puzzle/level/game_manager.h"

void TreasureConnectionPopup::Build() {
  Panel("Popup_Title_NoConnection", Hue::Blue,
        Column(Row(Icon("treasure/chest", 220), Icon("icons/offline", 150)),
               Paragraph("Treasure_Connection_Description"),
               Row(Button("Button_Later", Hue::Blue, &TreasureConnectionPopup::Leave),
                   Button("Button_Retry", Hue::Green, &Popup::Close)),
               Caption("Treasure_Connection_Later").Lines(2)),
        {.closeButton = false});
}

void TreasureConnectionPopup::ShowPopup(int reason) {
  if (isTween) return;
  idx = reason;
  Open();
}

void TreasureConnectionPopup::Close() {
  if (idx != kResultMissing) return Popup::Close();
  // Without a network the question is simply put again and no request is sent.
  if (NetworkManager::IsOffLine()) return ShowPopup(idx);
  // Only once it has closed, since a retry that fails at once opens it again.
  CloseThen({this, [] {
               // The answer may have come in while this dialog stood, in which case no second
               // request is made.
               if (TreasureHunt::HasResult())
                 return TreasureRewardPopup::Instance()->OnRetryEnded();
               GameManager::Instance()->ReTryTBoxResult();
             }});
}

void TreasureConnectionPopup::Leave() {
  CloseThen({this, [] { TreasureRewardPopup::Instance()->LeaveUnopened(); }});
}
