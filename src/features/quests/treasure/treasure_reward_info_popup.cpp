/*
 * Previews a box's prizes and sends the player on to the current level of the hunt. InitPopup
 * reads showIndex to choose the box, so it has to be set before the popup is shown. The prize rows
 * are cleared and built anew at that point, because the number of prizes decides the layout.
 */
#include "features/quests/treasure/treasure_reward_info_popup.h"

#include "core/game_constant.h"
#include "core/game_global_data.h"
#include "core/player_state.h"
#include "features/quests/treasure/treasure_chest.h"
#include "features/quests/treasure/treasure_hunt.h"
#include "features/store/shop_widgets.h"

namespace {

// By the number of prizes: which of them stands where, with a space between the rows.
constexpr std::string_view kLayouts[] = {"", "1", "12", "132", "41 32", "413 25"};

Widget PrizeTile(RewardSlot prize) {
  return RewardTile(TreasureHunt::getIconImage(prize.id),
                    TreasureHunt::IsTimed(prize)
                        ? Tr("Treasure_Minutes", prize.count / GameConstant::ONE_MINUTE)
                        : TreasureHunt::AmountText(prize));
}

}  // namespace

void TreasureRewardInfoPopup::Build() {
  Panel("Treasure_Preview_Title", Hue::Orange,
        Column(Shining(TreasureChest::Make(260).As(chest), 350),
               Well(Column().Gap(10).Named("Prizes").As(prizeRows)),
               Paragraph("Treasure_Open_Description"),
               Button("Treasure_Go", Hue::Green, &TreasureRewardInfoPopup::StartClose)));
}

void TreasureRewardInfoPopup::InitPopup() {
  const int level = showIndex == 0 ? TreasureHunt::kLevels : TreasureHunt::kRoyalLevel;
  const std::vector<RewardSlot> prizes = TreasureHunt::PrizesOfBox(level);
  chest->ShowShut(level);
  ClearRows(*prizeRows);
  Node* row = &Row().AddTo(*prizeRows);
  // Digits count prizes from 1: with four prizes, "41 32" puts the fourth and first in the upper
  // row, the third and second below. The table ends at five prizes, so a larger box needs another
  // layout.
  for (const char place : kLayouts[prizes.size()]) {
    if (place == ' ') {
      row = &Row().AddTo(*prizeRows);
    } else {
      PrizeTile(prizes[place - '1']).AddTo(*row);
    }
  }
}

void TreasureRewardInfoPopup::StartClose() {
  const int level = PlayerState::userInfo()->game_level_tbox;
  // A level above kLevels means the hunt is over, and the popup then closes without offering one.
  if (!CloseThen({}) || level > TreasureHunt::kLevels) return;
  Globals().NowPlayTreasureLevel = level;
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_TREASURELEVELINFO);
}
