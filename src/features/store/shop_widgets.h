// Pieces that the shops and offers share.
#pragma once

#include <string_view>

#include "core/records/reward_slot.h"
#include "engine/routine.h"
#include "ui/theme.h"

// Shows what the store asks for the product. It is named "Buy".
Widget PriceButton(std::string_view productID, const Handler<>& onTap);
// An offer can open before the store has named its prices: runs `show` now, and again by then.
Routine ShowingPrices(Action show);
// "60%" over "OFF". As(Ref<Text>) for the rate.
Widget DiscountBurst(std::string rate = {});
// "x3", "2hr".
std::string GoodsCountText(RewardSlot slot);
// What a package holds besides its coins, each with its count or its time.
std::vector<Widget> PackageGoods(const std::vector<RewardSlot>& slots, float size);
// A price or an amount that no longer holds.
Widget CrossedOut(const Widget& label);
// Treasure that glitters, with that many sparks a second.
Widget Glittering(const Widget& treasure, float size, float sparks);
// Takes the rows out of the layout at once, ahead of their destruction.
void ClearRows(Node& list);
