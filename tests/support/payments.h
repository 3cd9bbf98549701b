// Payments that the app store might have reported, for tests that start behind it.
#pragma once

#include <string>

#include "features/store/iap_module.h"
#include "features/store/receipt_stash.h"

class Game;
struct UserGameDataContainer;

// Each has a receipt of its own.
IAPSuccess PaymentFor(const std::string& productID);
Receipt CoinReceipt(int cid);
// Taps the button, and agrees on the store's sheet.
Game& PayFor(Game& game, std::string_view button);

// What the stand-in server sells, for a test to change.
UserGameDataContainer& ServerCatalogue();
// Has the server offer coins that cost nothing, and answers their package id.
int OfferFreePackage();
