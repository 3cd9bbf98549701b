// The four item buttons under the board.
#include <algorithm>

#include "core/game_global_data.h"
#include "engine/animator.h"
#include "engine/effect.h"
#include "engine/scene.h"
#include "features/store/item_shop_popup.h"
#include "net/network_manager.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/cascade/hint_manager.h"
#include "puzzle/dialogs/item_use_popup.h"
#include "puzzle/dialogs/ui_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/tutorial_manager.h"
#include "puzzle/level/tutorial_overlay.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"
#include "ui/theme.h"
#include "ui/widgets/push_button.h"

namespace {

using ItemOrder = std::array<int, 4>;
// From left to right: BuildItems gives slot i the item at place i.
constexpr ItemOrder kOnTheBar{ItemId::kPunchGun, ItemId::kSandShovel, ItemId::kCrossDart,
                              ItemId::kNetGun};
// The order of preference in GAME_SPLASH, where ShowPunchGunAnimation takes the first item worth
// suggesting.
constexpr ItemOrder kBestForPainting{ItemId::kCrossDart, ItemId::kNetGun, ItemId::kSandShovel,
                                     ItemId::kPunchGun};

// A player holds these from the start, but is given them only when the item unlocks.
constexpr int kUnlockGift = 3;
constexpr float kSlotSize = 118;
// Shared by the count and the plus, of which ShowCount shows one at most.
constexpr Vec2 kMarkPlace{-14, 18};

// Returns a reference, so that UseItem can both test the flag and set it. Every id without a case
// of its own ends at the net button.
bool& ArmedFlagOf(int itemID) {
  GlobalDataManager& board = *GlobalDataManager::Instance();
  switch (itemID) {
    case ItemId::kPunchGun:
      return board.isPunchGunButton;
    case ItemId::kSandShovel:
      return board.isSapButton;
    case ItemId::kCrossDart:
      return board.isDartButton;
    default:
      return board.isNetButton;
  }
}

// Counts as none while there is no user info.
int Owned(int itemID) {
  return NetworkManager::userInfo() ? NetworkManager::userInfo()->ItemCount(itemID) : 0;
}

// Stricter than the lock in BotUIInit: an item with unlock level 12 can be used at level 12 but is
// suggested only from 13 on. An item that is missing from the catalogue is not suggested.
bool IsWorthSuggesting(int itemID) {
  const auto& catalogue = NetworkManager::itemList();
  const auto item = std::ranges::find(catalogue, itemID, &ItemList_Json::iid);
  return Owned(itemID) > 0 && item != catalogue.end() &&
         item->unlock_level < GamePlay::PlayerLevel();
}

// The last key is at 0.7 s of a 1.3 s round, which leaves a pause between two wiggles. The tracks
// are captured by value because they must outlive this call; the picture is captured by reference
// and carries the animator itself.
Animator& AddWiggle(Node& picture) {
  const Track swell{{0, 1}, {0.15f, 1.35f}, {0.55f, 1.35f}, {0.7f, 1}};
  const Track turn{{0.1f, 0}, {0.2f, 16}, {0.32f, -16}, {0.44f, 12}, {0.6f, 0}};
  const auto pose = [&picture, swell, turn](float t) {
    picture.SetScale(swell(t));
    picture.rotation = turn(t);
  };
  Animator& animator = picture.Add<Animator>();
  // The pose at time 0 has scale 1 and no turn, so Rest also straightens a picture that was
  // stopped halfway.
  animator.Define("Rest", {.pose = [pose](float) { pose(0); }});
  animator.Define("Wiggle", {.length = 1.3f, .loops = true, .pose = pose});
  return animator;
}

Widget Disc(Hue hue, float size, Widget content) {
  return Stack(content).On(InHue("ui/round", hue)).Pad(0, 0, 0, size * 0.06f).Size(size, size);
}

}  // namespace

// Needs itemID to be set already. The lock and the marks start hidden, and BotUIInit and
// InitFreeCheck decide which of them appear.
Widget UIManager::ItemSlot::Build() {
  const Widget padlock =
      Column(Icon("icons/lock", 44), Outlined({}, 25).MaxWidth(92).As(unlockText)).Gap(0);
  const Widget plus = Disc(Hue::Green, 50, Icon("glyphs/plus", 28)).Named("Buy");
  const Widget count = Tag({}).Named("Count").As(countText);
  const Widget free = Tag("Ingame_Free", Hue::Green).MinSize(kSlotSize + 22, 0);
  return Disc(Hue::Cream, kSlotSize, ItemIcon(itemID, 86).As(picture))
      .Named(fmt::format("Item{}", itemID))
      .With(Disc(Hue::Grey, kSlotSize, padlock).At(Anchor::kCenter).As(lock).Hidden(),
            count.At(Anchor::kBottomRight, kMarkPlace).As(countBadge).Hidden(),
            plus.At(Anchor::kBottomRight, kMarkPlace).As(buyMark).Hidden(),
            free.At(Anchor::kBottom, {0, kMarkPlace.y}).As(freeMark).Hidden());
}

Widget UIManager::BuildItems() {
  const Widget row = Row().Gap(22).Stretch(false);
  for (std::size_t i = 0; i < slots.size(); ++i) {
    ItemSlot& slot = slots[i];
    // Set before Build, which reads it for the icon and the name. The tap handler keeps its own
    // copy.
    const int itemID = slot.itemID = kOnTheBar[i];
    row.With(slot.Build().OnTap({this, [this, itemID] { UseItem(itemID); }}).As(slot.button));
    // UseItem plays the click itself, so that a refused tap on a locked slot makes no sound.
    slot.button->isSilent = true;
    // Only possible after Build, which fills in the picture.
    slot.highlight = AddWiggle(*slot.picture);
  }
  return row;
}

UIManager::ItemSlot* UIManager::SlotOf(int itemID) {
  const auto slot = std::ranges::find(slots, itemID, &ItemSlot::itemID);
  return slot == slots.end() ? nullptr : &*slot;
}

Ref<Node> UIManager::ButtonOf(int idx) {
  const ItemSlot* slot = SlotOf(idx);
  return slot ? slot->button->node : nullptr;
}

// A locked slot gets no plus, so with a count of 0 it shows neither mark.
void UIManager::ItemSlot::ShowCount(int count) const {
  countBadge->SetActive(count > 0);
  buyMark->SetActive(count < 1 && !lock->IsActiveSelf());
  countText->text = std::to_string(count);
}

// The lock is switched on before ShowCount, which looks at it to leave out the plus. The gift is
// not counted yet: a player with 3 sees no number, and one with 5 sees 2.
void UIManager::ItemSlot::Lock(int level, int owned) const {
  picture->SetActive(false);
  lock->SetActive(true);
  unlockText->text = Tr("Common_Level_Short", level);
  // The usual place would cover that level.
  countBadge->anchor = Anchor::kTopRight;
  // The offset is turned round because the badge now hangs from the top edge.
  countBadge->position.y = -kMarkPlace.y;
  ShowCount(owned - kUnlockGift);
}

// Does nothing without user info. An item that the catalogue does not list is treated as unlocked.
void UIManager::BotUIInit() {
  if (!NetworkManager::userInfo()) return;
  const auto& catalogue = NetworkManager::itemList();
  for (const ItemSlot& slot : slots) {
    const auto item = std::ranges::find(catalogue, slot.itemID, &ItemList_Json::iid);
    if (item != catalogue.end() && item->unlock_level > GamePlay::PlayerLevel()) {
      slot.Lock(item->unlock_level, Owned(slot.itemID));
    } else {
      slot.ShowCount(Owned(slot.itemID));
    }
  }
}

// A tap has three outcomes: it arms the item, opens the shop when none is left, or does nothing.
// Locked slots and taps during a turn or a drop are turned away before the sound.
void UIManager::UseItem(int idx) {
  const ItemSlot* slot = SlotOf(idx);
  if (!slot || slot->lock->IsActiveSelf() || !IsBetweenTurns() || Globals().isDropStart) return;
  AudioManager::PlayEffect(SoundCommon::BUTTON_CLICK);
  if (std::exchange(isShowAni, false)) StopPunchGunAnimation();

  if (Globals().isTutorial) {
    // In a tutorial only the item being taught reacts, and it works without a look at the stock.
    if (TutorialManager::Instance()->itemTutoIndex != idx) return;
    TutorialManager::Instance()->CLoseNextStep();
  } else if (Owned(idx) < 1) {
    ItemShopPopup::Instance()->CurrentItem = idx;
    return ItemShopPopup::Instance()->ShowPopup();
  } else if (!ArmedFlagOf(idx)) {
    HintManager::Instance()->StopHint();
    GameManager::Instance()->SetItemUse(true, idx);
    ItemUsePopup::Instance()->ShowPopup(idx);
  } else {
    // The item is armed already, so a second tap must not open its popup again.
    return;
  }
  // Reached from the tutorial and from normal use; it sets the item's own flag and the shared one
  // together.
  ArmedFlagOf(idx) = Globals().isUseInGameItem = true;
}

// Wiggles exactly one slot. If no item is worth suggesting, the first of the order is taken: the
// cross dart in GAME_SPLASH, otherwise the punch gun.
void UIManager::ShowPunchGunAnimation() {
  isShowAni = true;
  const ItemOrder& order =
      Globals().GAME_MODE == GameGlobalData::GAME_SPLASH ? kBestForPainting : kOnTheBar;
  const auto* best = std::ranges::find_if(order, IsWorthSuggesting);
  // Puts an earlier suggestion to rest, so that two slots never wiggle together. It leaves
  // isShowAni set, which UseItem clears.
  StopPunchGunAnimation();
  SlotOf(best == order.end() ? order.front() : *best)->highlight->Play("Wiggle");
}

void UIManager::StopPunchGunAnimation() {
  for (const ItemSlot& slot : slots) slot.highlight->Play("Rest");
}

void UIManager::InitFreeCheck() {
  // 0 means that no item is taught, so it must not be the id of a slot.
  const int taught = Globals().isTutorial ? TutorialManager::Instance()->itemTutoIndex : 0;
  for (const ItemSlot& slot : slots) slot.freeMark->SetActive(slot.itemID == taught);
}

// An unknown id is ignored. The raised order stays until InitDepth resets all slots.
void UIManager::SetDepth(int idx) {
  if (const Ref<Node> button = ButtonOf(idx)) button->sortingOrder = TutorialOverlay::kLiftedOrder;
}

void UIManager::InitDepth() {
  for (const ItemSlot& slot : slots) slot.button->node->sortingOrder.reset();
}
