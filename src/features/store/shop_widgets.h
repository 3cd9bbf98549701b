// Pieces that the shops and offers share.
#pragma once

#include <string_view>

#include "ui/theme.h"

// Shows what the store asks for the product. It is named "Buy".
Widget PriceButton(std::string_view productID, const Handler<>& onTap);
// A price or an amount that no longer holds.
Widget CrossedOut(const Widget& label);
// Treasure that glitters, with that many sparks a second.
Widget Glittering(const Widget& treasure, float size, float sparks);
// Takes the rows out of the layout at once, ahead of their destruction.
void ClearRows(Node& list);
