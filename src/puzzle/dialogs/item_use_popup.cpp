/*
 * Shows a card with instructions above and a shelf of items below, and darkens the world behind
 * the lifted pieces. ShowPopup replaces the cards of the previous item, while Close only hides
 * what is there. The cancel button goes to InputManager instead of closing anything itself.
 */
#include "puzzle/dialogs/item_use_popup.h"

#include "core/game_utils.h"
#include "core/player_state.h"
#include "engine/input/touchable.h"
#include "engine/scene.h"
#include "puzzle/level/input_manager.h"
#include "ui/item_texts.h"
#include "ui/theme.h"

namespace {

// Between the board and the pieces that are lifted out of it.
constexpr float kDimmerDepth = -250;
constexpr float kSlotSize = 104;

// Needs user info to be present. An empty stock shows a green plus instead of 0.
Widget StockMark(int itemID) {
  const int count = PlayerState::userInfo()->ItemCount(itemID);
  const Widget mark =
      count > 0 ? Tag(Verbatim(std::to_string(count))) : Tag(Verbatim("+"), Hue::Green);
  return mark.At(Anchor::kBottomRight, {-14, 14});
}

Widget Slot(int itemID, bool isAimed) {
  const Widget slot = Stack(ItemIcon(itemID, 76))
                          .On(InHue("ui/round", isAimed ? Hue::Yellow : Hue::Grey))
                          .Pad(0, 0, 0, 6)
                          .Size(kSlotSize, kSlotSize);
  if (!GameUtils::IsItemLocked(itemID)) slot.With(StockMark(itemID));
  // The aimed item is drawn at 1.12, about 116 wide, but still takes up 104 in the row, so the
  // others keep their places.
  if (isAimed) return Shining(slot.Scaled(1.12f), 190).MinSize(0, 0).Size(kSlotSize, kSlotSize);
  slot.GetNode().alpha = 0.6f;
  return slot;
}

Widget Shelf(int aimedItem, const Handler<>& onCancel) {
  const Widget row = Row().Gap(14);
  for (const int itemID : ItemId::kInGameItems) row.With(Slot(itemID, itemID == aimedItem));
  return Card(row.With(SquareButton("glyphs/close", Hue::Red, onCancel).Silent().Named("Cancel")));
}

Widget Instruction(int itemID) {
  return Card(Row(Shining(ItemIcon(itemID, 130), 200),
                  Column(Heading(Verbatim(ItemName(itemID))),
                         Paragraph(Verbatim(ItemDescription(itemID))).FontSize(27).Lines(3))
                      .Gap(6)
                      .Width(500)));
}

}  // namespace

// The cards belong to the interface and the dimmer to the world, as only there can it lie between
// the board and the lifted pieces. It is therefore no child of this node and has to be switched on
// and off separately.
void ItemUsePopup::OnCreate() {
  node->SetParent(CurrentScene().interface);
  node->fillsParent = true;
  node->sortingOrder = Layer::kAboveInterface;
  dimmer = CurrentScene().world.AddChild("ItemDimmer");
  dimmer->position.z = kDimmerDepth;
  dimmer->size = kLongScreen / kUnitsPerWorld * 2;
  dimmer->Add<Sprite>(kInk.WithAlpha(0.72f));
  dimmer->SetActive(false);
}

void ItemUsePopup::ShowPopup(int itemIdx) {
  // Null before the first showing; later it holds the cards of the last item, even if they are
  // hidden.
  if (Switch) Switch->Destroy();
  dimmer->SetActive(true);
  Switch = node->AddChild("Switch");
  Switch->fillsParent = true;
  Instruction(itemIdx)
      .Size(742, 232)
      .Inside(Anchor::kTop, {0, -4})
      .Having<Touchable>()
      .AddTo(*Switch);
  Shelf(itemIdx, &ItemUsePopup::CancelItem)
      .Size(742, 160)
      .Inside(Anchor::kBottom, {0, 2})
      .Having<Touchable>()
      .AddTo(*Switch);
}

void ItemUsePopup::Close() {
  if (Switch) Switch->SetActive(false);
  dimmer->SetActive(false);
  InputManager::Instance()->ResetItemFingerEffect();
}

// The touch is ended before the cancelling, so that InputManager no longer sees a finger down when
// it starts.
void ItemUsePopup::CancelItem() {
  InputManager::Instance()->isItemTouchDown = false;
  InputManager::Instance()->CancelItem();
}
