/*
 * ShowPopup calls NotBuiltYet and leaves CurrentItem and the positions untouched.
 */
#include "store/item_shop_popup.h"

#include "engine/log.h"

void ItemShopPopup::ShowPopup() { NotBuiltYet(); }
