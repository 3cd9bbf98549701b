/*
 * Picks the newly introduced item from the lesson flags and plays its entrance above its name and
 * description.
 */
#include "puzzle/dialogs/item_un_lock_popup.h"

#include <utility>

#include "puzzle/dialogs/item_reveal.h"
#include "puzzle/level/item_lessons.h"
#include "ui/item_texts.h"

void ItemUnLockPopup::Build() {
  Panel("ItemUnlock_Title", Hue::Purple,
        Column(ItemReveal::Make().As(reveal), Headline().Named("Name").As(itemName),
               Paragraph().As(itemDescription),
               Button("Button_OK", Hue::Green, &ItemUnLockPopup::Close)));
}

void ItemUnLockPopup::InitPopup() {
  int itemID = ItemId::kPunchGun;
  for (const ItemLesson& lesson : kItemLessons) {
    // Every flag is cleared, even when several are set; the last lesson in the list then wins.
    // With none set, the punch gun stays.
    if (std::exchange(Globals().*lesson.isGiven, false)) itemID = lesson.itemID;
  }
  itemName->text = ItemName(itemID);
  itemDescription->text = ItemDescription(itemID);
  reveal->Play(itemID);
}
