/*
 * Builds a text key from a prefix and the item's entry in a small table, then has it translated.
 */
#include "ui/item_texts.h"

#include <string_view>
#include <utility>

#include "core/records/user_records.h"
#include "ui/locale_manager.h"

namespace {

constexpr std::pair<int, std::string_view> kKeys[] = {
    {ItemId::kPunchGun, "PunchGun"}, {ItemId::kSandShovel, "SandShovel"},
    {ItemId::kCrossDart, "Dart"},    {ItemId::kNetGun, "NetGun"},
    {ItemId::kScissors, "Scissors"}, {ItemId::kUfo, "Ufo"},
    {ItemId::kTurtle, "Turtle"},     {ItemId::kThreeMoves, "ThreeMoves"},
};

// The table's tail is not always the constant's name: kCrossDart asks for "Item_Name_Dart". An
// unlisted id returns before any translation.
std::string TextOf(int itemID, std::string prefix) {
  for (const auto& [id, key] : kKeys) {
    if (id == itemID) return Tr(prefix.append(key));
  }
  return {};
}

}  // namespace

std::string ItemName(int itemID) { return TextOf(itemID, "Item_Name_"); }

std::string ItemDescription(int itemID) { return TextOf(itemID, "Item_Description_"); }
