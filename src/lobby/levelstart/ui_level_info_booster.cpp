/*
 * Draws one start booster's slot and turns taps into changes of the game-wide choice. Lock, stock
 * and buff are read afresh from the player's record, the catalogue and the life manager whenever
 * they are needed; the slot itself remembers only whether it is being taught. Settle corrects the
 * choice and then draws, while Draw only shows what is there. Reset, and OnFrame when a buff
 * starts or ends, go through Settle; a tap and Teach change the choice themselves and call Draw.
 */
#include "lobby/levelstart/ui_level_info_booster.h"

#include <algorithm>

#include "engine/scene.h"
#include "engine/tween.h"
#include "lobby/levelstart/start_booster.h"
#include "net/network_manager.h"
#include "ui/simple_spin.h"

namespace {

constexpr Vec2 kCorner{-12, 16};
// A locked slot does not count those that wait to be given when it opens.
constexpr int kUnlockGift = 3;

// Points into the network manager's list, so callers look the entry up again each time instead of
// keeping it.
const ItemList_Json* CatalogueEntry(int iid) {
  const auto& catalogue = NetworkManager::itemList();
  const auto found = std::ranges::find(catalogue, iid, &ItemList_Json::iid);
  return found == catalogue.end() ? nullptr : &*found;
}

Widget CornerMark(std::string_view glyph, Hue hue) {
  return Stack(Icon(InHue("ui/round", hue), 54), Icon(glyph, 32).At(Anchor::kCenter, {0, 1}))
      .At(Anchor::kBottomRight, kCorner);
}

void PopIn(Node& node) {
  node.SetActive(true);
  KillTweens(node);
  // The node is active but has no size during the half second of delay. Killing older tweens first
  // keeps them from changing the scale meanwhile.
  node.SetScale(0);
  TweenScale(node, 1, 0.2f).SetDelay(0.5f).SetEase(Ease::OutBack).InRealTime();
}

}  // namespace

Widget BoosterTile::Make(Widget picture) {
  // The rays are 136 * 1.75 = 238 units wide, so they reach 51 units beyond the tile on each side.
  const Widget rays = Icon("ui/rays", kSize * 1.75f).Tint(Color::Hex(0xffb300));
  return Stack(rays.Having<SimpleSpin>(-30).At(Anchor::kCenter).As(goSelectFX),
               Stack(picture).On("ui/tile").Pad(0, 0, 0, 6).Size(kSize, kSize).As(imgBG),
               CornerMark("glyphs/check", Hue::Pink).Named("Chosen").As(goCheckIcon))
      .Size(kSize, kSize);
}

void BoosterTile::Show(Hue hue, bool isChosen) const {
  // A chosen tile is green whatever hue was asked for.
  SetHue(*imgBG, isChosen ? Hue::Green : hue);
  goSelectFX->SetActive(isChosen);
  goCheckIcon->SetActive(isChosen);
}

Widget UILevelInfoBooster::Make(const StartBooster& booster) {
  const Widget widget(booster.name);
  auto& slot = widget.GetNode().Add<UILevelInfoBooster>(booster);
  const Widget lock =
      Column(Icon("icons/lock", 62), Outlined({}, 27).Named("UnlockLevel").As(slot.lockText));
  // Picture and lock share the same tile, and Draw shows one of them at a time.
  const Widget tile = slot.tile.Make(
      Stack(ItemIcon(booster.iid, 102).As(slot.goIcon), lock.Gap(0).As(slot.goLocked)));
  const Widget arrow = Icon(InHue("icons/arrow", Hue::Yellow), 104).Rotated(-90);
  widget.With(slot.TalkBubble(), tile.With(slot.Marks()).OnTap({&slot, &UILevelInfoBooster::OnTap}),
              arrow.At(Anchor::kTop, {0, 56}).Named("Arrow").As(slot.rtArrow).Hidden());
  return widget;
}

Widget UILevelInfoBooster::Marks() {
  return Stack(Tag({})
                   .Named("Stock")
                   .At(Anchor::kBottomRight, kCorner)
                   .As(goRemainCount)
                   .As(txtRemainCount),
               CornerMark("glyphs/plus", Hue::Green).Named("Add").As(goAddItem),
               Tag("Common_Free", Hue::Orange).At(Anchor::kBottom, {0, 4}).Named("Free").As(goFree),
               Tag({}, Hue::Purple)
                   .At(Anchor::kTop, {0, 2})
                   .Scaled(0.9f)
                   .Named("Buff")
                   .As(goBuff)
                   .As(txtBuffTime),
               Icon("icons/star", 62)
                   .Rotated(14)
                   .At(Anchor::kTopLeft, {6, -14})
                   .Named("BestItem")
                   .As(goBestItem))
      .FillParent();
}

Widget UILevelInfoBooster::TalkBubble() {
  constexpr float kScale = 0.6f;
  const Widget balloon = Stack(Label("Popup_Description_Best_Item").FontSize(26))
                             .On("ui/bubble")
                             .Pad(20, 0, 20, 6)
                             .Size(580, 76);
  balloon.GetNode().Get<Sprite>()->sliceScale = kScale;
  return Stack(balloon.At(Anchor::kCenter, {0, -52}).As(trTalkBubbleBG),
               Image("ui/bubble_tail").Rotated(180).Scaled(kScale).At(Anchor::kCenter, {0, -8}))
      .Size(1, 1)
      .At(Anchor::kBottom, {0, -10})
      .As(goTalkBubble);
}

int UILevelInfoBooster::Stock() const { return NetworkManager::userInfo()->ItemCount(booster.iid); }

bool UILevelInfoBooster::IsListed() const {
  return NetworkManager::userInfo()->FindItem(booster.iid) && CatalogueEntry(booster.iid);
}

bool UILevelInfoBooster::IsLocked() const {
  // IsListed comes first because it ensures that the catalogue entry used next is not null. An
  // unlisted booster therefore counts as not locked, and callers that need both ask for both.
  return IsListed() &&
         NetworkManager::userInfo()->game_level < CatalogueEntry(booster.iid)->unlock_level;
}

bool UILevelInfoBooster::IsFreeByBuff() const {
  // A taught slot does not count as free by its buff. Otherwise IgnoresTaps could swallow the very
  // tap that the tutorial waits for.
  return booster.IsBuffed() && !isTaught && IsListed() && !IsLocked();
}

void UILevelInfoBooster::Reset() {
  // Has to be cleared before Settle, which asks IsFreeByBuff and would find no buff on a slot
  // still marked as taught.
  isTaught = false;
  goBestItem->SetActive(false);
  goTalkBubble->SetActive(false);
  SetSpotlight(false);
  Settle();
}

// Keeps a choice only as long as the player can pay for it.
void UILevelInfoBooster::Settle() {
  const bool canPay = IsListed() && !IsLocked() && Stock() > 0;
  // A buff chooses the booster outright. When the buff ends, the choice stands if there is stock
  // to pay with: with 2 in stock it stays chosen, with 0 it is dropped.
  booster.Chosen() = IsFreeByBuff() || (canPay && (booster.Chosen() || booster.Recommended()));
  Draw();
}

void UILevelInfoBooster::Draw() {
  const bool isLocked = IsLocked();
  const bool isChosen = booster.Chosen();
  const bool showsStock = IsListed() && !isChosen && !isTaught;
  // A locked slot with 3 in stock counts 0 and shows no number; with 5 it shows 2.
  const int count = isLocked ? Stock() - kUnlockGift : Stock();
  tile.Show(isLocked ? Hue::Grey : Hue::Blue, isChosen);
  goIcon->SetActive(!isLocked);
  goLocked->SetActive(isLocked);
  if (isLocked)
    lockText->text = Tr("Common_Level_Short", CatalogueEntry(booster.iid)->unlock_level);
  // At the foot of a locked slot stands the level that opens it.
  goRemainCount->anchor = isLocked ? Anchor::kTopRight : Anchor::kBottomRight;
  // The offset changes its sign with the corner, so that the tag keeps the same distance from the
  // top edge as from the bottom one.
  goRemainCount->position.y = isLocked ? -kCorner.y : kCorner.y;
  goRemainCount->SetActive(showsStock && count > 0);
  txtRemainCount->text = std::to_string(count);
  goAddItem->SetActive(showsStock && count <= 0 && !isLocked && !IsFreeByBuff());
  goFree->SetActive(isTaught && !isChosen);
  goBuff->SetActive(IsFreeByBuff());
}

void UILevelInfoBooster::OnFrame() {
  // Asking for the time is also what ends a buff that has run out.
  if (goBuff->IsActiveSelf()) txtBuffTime->text = booster.BuffTimeLeft();
  // The buff tag stands for the state last drawn. Settle redraws it, so this runs when a buff
  // begins or ends and not on every frame between.
  if (goBuff->IsActiveSelf() != IsFreeByBuff()) Settle();
}

void UILevelInfoBooster::OnTap() {
  if (!IsListed() || (isTaught && booster.Chosen())) return;
  // With nothing to spend, the tap goes to onOutOfStock and the choice stays as it was. A taught
  // or buffed booster needs no stock.
  if (Stock() <= 0 && !isTaught && !IsFreeByBuff()) return onOutOfStock();
  booster.Chosen() = !booster.Chosen();
  Draw();
  if (booster.Chosen()) {
    onChosen();
  } else {
    // The recommendation has to go as well, or the next Settle would choose the booster again.
    booster.Recommended() = false;
  }
}

bool UILevelInfoBooster::Teach() {
  // A refusal comes before anything is changed, so the slot keeps its look and its choice.
  if (!IsListed() || IsLocked()) return false;
  isTaught = true;
  // Only choosing it lifts the tutorial's shade, so it must not be chosen already.
  booster.Chosen() = false;
  Draw();
  SetSpotlight(true);
  return true;
}

void UILevelInfoBooster::SetSpotlight(bool on) {
  node->sortingOrder = on ? std::optional(Layer::kPopups + 1) : std::nullopt;
  rtArrow->SetActive(on);
  KillTweens(rtArrow);
  if (!on) return;
  // A killed loop can leave the arrow anywhere between 56 and 80, so it is put back to its lowest
  // point before the new one starts.
  rtArrow->position.y = 56;
  TweenAnchorPosY(*rtArrow, 80, 0.4f).SetLoops(Tween::kForever, Tween::Loop::Yoyo).InRealTime();
}

// The balloon's shift is divided by the slot's scale because the slot scales it again: a slot at x
// = -180 with scale 0.9 shifts it by 200, which shows as 180. It reads the slot's present
// position, so the row has to be laid out and scaled beforehand.
void UILevelInfoBooster::ShowAsBestItem() {
  if (IsLocked()) return;
  // The tail stays under the slot, and the words lie across the middle of the dialog.
  trTalkBubbleBG->position.x = -node->LocalPosition().x / node->scale.x;
  PopIn(*goBestItem);
  PopIn(*goTalkBubble);
}
