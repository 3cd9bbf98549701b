// The names and parameter keys of the reports that the shop dialogs make.
#pragma once

namespace AppEventNames {
// The shop and starter pack names come in pairs. Send the closing name that matches the opening
// one, or the two cannot be matched in the reports.
inline constexpr char OPEN_COIN_SHOP[] = "OPEN_COIN_SHOP";
inline constexpr char CLOSE_COIN_SHOP[] = "CLOSE_COIN_SHOP";
inline constexpr char OPEN_STARTERPACK[] = "OPEN_STARTERPACK";
inline constexpr char CLOSE_STARTERPACK[] = "CLOSE_STARTERPACK";
// The _INGAME pairs are separate events, so a total of shop visits has to add both kinds.
inline constexpr char OPEN_COIN_SHOP_INGAME[] = "OPEN_COIN_SHOP_INGAME";
inline constexpr char CLOSE_COIN_SHOP_INGAME[] = "CLOSE_COIN_SHOP_INGAME";
inline constexpr char OPEN_STARTERPACK_INGAME[] = "OPEN_STARTERPACK_INGAME";
inline constexpr char CLOSE_STARTERPACK_INGAME[] = "CLOSE_STARTERPACK_INGAME";
inline constexpr char COIN_PURCHASE_ATTEMPT[] = "COIN_PURCHASE_ATTEMPT";
inline constexpr char COIN_PURCHASE_ABORT[] = "COIN_PURCHASE_ABORT";
}  // namespace AppEventNames

namespace AppEventParameters {
inline constexpr char FROM_WHERE[] = "FROM_WHERE";
// Not interchangeable with AFInAppEvents::LEVEL, whose text is af_level; the namespace decides
// which key is sent.
inline constexpr char LEVEL[] = "LEVEL";
inline constexpr char TREASURE_LEVEL[] = "TREASURE_LEVEL";
inline constexpr char LEVEL_TYPE[] = "LEVEL_TYPE";
inline constexpr char PLAYER_LEVEL[] = "PLAYER_LEVEL";
// The text is longer than the identifier: reports show LAST_EXAMINED_LEVEL.
inline constexpr char LAST_LEVEL[] = "LAST_EXAMINED_LEVEL";
inline constexpr char CURRENT_COINS[] = "CURRENT_COINS";
inline constexpr char CURRENT_LIVES[] = "CURRENT_LIVES";
inline constexpr char ITEM_NAME[] = "ITEM_NAME";
inline constexpr char ITEM_ID[] = "ITEM_ID";
inline constexpr char TARGET_ITEM[] = "TARGET_ITEM";
inline constexpr char TARGET_PRICE[] = "TARGET_PRICE";
}  // namespace AppEventParameters
