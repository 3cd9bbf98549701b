// Puts the stand-in server's offers before a player without waiting for their day.
#pragma once

#include "support/start.h"

// In the order in which they take turns.
enum class Offer { Sale, CoinBonus, Coins, LifeBonus, CoinsAndLives, Toolbox };
inline constexpr int kOfferCount = 6;

// For the player whose id is on the device, from their next game init on.
void BeginOffer(Offer offer);
// Returns when the offer's dialog has opened in the lobby.
Game& StartWithOffer(Game& game, Offer offer, const ReturningPlayer& player = {.level = 18});
// The bank does not open by itself after today's clears.
void MeetPiggyBank();
// On the server, for the player whose id is on the device: the first bank, with that many coins.
void FillPiggyBank(int coins);
