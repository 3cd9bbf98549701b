// What the items and boosters are called, and what they do, in the player's language.
#pragma once

#include <string>

// Both are empty for an id that is no item.
std::string ItemName(int itemID);
std::string ItemDescription(int itemID);
