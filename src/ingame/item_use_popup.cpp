/*
 * ShowPopup ignores its index and, like Close, just calls NotBuiltYet.
 */
#include "ingame/item_use_popup.h"

#include "engine/log.h"

void ItemUsePopup::Close() { NotBuiltYet(); }
void ItemUsePopup::ShowPopup(int) { NotBuiltYet(); }
