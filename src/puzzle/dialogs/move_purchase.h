// Five more moves for coins, as every offer to play on sells them.
#pragma once

#include "engine/callback.h"
#include "ui/theme.h"

class Popup;

int MovePackPrice();
// For a green button.
Widget PlayOnLabel(Ref<Text>& price);
// The dialog is locked until the server has answered. Without an answer, or on a refusal, it steps
// aside for the connection dialog. `onBought` adds the moves.
void BuyMovePack(Popup& dialog, const Action& onBought, const Action& onShortOfCoins);
