/*
 * Shows a closed gift box and, on request, bursts it open and sends the prizes flying to their
 * places. Make defines the box's effect once and builds the hidden prize slots; Present fills the
 * slots and sets the box rattling; Open plays the second clip and launches the slots. Open works
 * from the slots and the count that Present left, so Present has to come first. The button is only
 * ever hidden here, and revealing it is left to the owner.
 */
#include "features/events/gift_reveal.h"

#include "engine/pool.h"
#include "engine/tween.h"
#include "features/events/celebration.h"

namespace {

constexpr const char* kEffect = "FX_GiftReveal";
constexpr Vec2 kBoxPlace{0, -150};
constexpr Vec2 kBoxSize{360, 360};
// The clip, the confetti and the first prize all key on this moment, so changing it shifts them
// together.
constexpr float kLidOffAt = 0.2f;
constexpr int kPrizesInOneRow = 4;
constexpr Vec2 kSlotPitch{156, 172};
constexpr float kPrizesHeight = 230;
constexpr float kFlightSeconds = 0.5f;
constexpr float kNextPrizeAfter = 0.09f;

EffectClip Rattling() {
  const Track rattle{{0, 0}, {0.1f, 7}, {0.22f, -7}, {0.34f, 5}, {0.46f, -3}, {0.56f, 0}};
  const Track breath{{0, 1}, {0.25f, 1.07f}, {0.6f, 1}};
  return {.trigger = "Closed",
          .length = 1.2f,
          .loops = true,
          .layers = {
              {.sprite = "events/gift@*", .size = kBoxSize, .scale = breath, .rotation = rattle}}};
}

EffectClip Opening() {
  const Track squash{{0, 1}, {kLidOffAt, 0.8f}, {0.34f, 1.1f}, {0.5f, 1}};
  const EffectLayers parts{
      {.sprite = "events/gift_box@*", .size = kBoxSize, .scaleY = squash},
      {.sprite = "events/gift_lid@*",
       .size = kBoxSize,
       .x = {{kLidOffAt, 0}, {0.8f, 200, Ease::Linear}},
       .y = {{0, 0}, {kLidOffAt, -16}, {0.45f, 170}, {0.8f, -90, Ease::InQuad}},
       .scale = {{kLidOffAt, 1}, {0.8f, 0.8f}},
       .rotation = {{kLidOffAt, 0}, {0.8f, -58}}}};
  return {.trigger = "Open", .length = 1.5f, .layers = parts + Confetti(kLidOffAt, 1.5f)};
}

// More than a row's worth stand in two, with the shorter row on top.
Vec2 PlaceOf(int index, int count) {
  // Seven prizes give 3 above and 4 below, five give 2 and 3; up to four stay in one row.
  const int above = count > kPrizesInOneRow ? count / 2 : 0;
  const bool isAbove = index < above;
  const int column = isAbove ? index : index - above;
  const int columns = isAbove ? above : count - above;
  const float row = above == 0 ? 0 : isAbove ? 0.5f : -0.5f;
  // Centres the row on x = 0. For seven prizes, index 3 is the first of four below: (0 - 3) / 2 *
  // 156 = -234 across and 230 - 86 = 144 up.
  return {static_cast<float>(2 * column - (columns - 1)) / 2 * kSlotPitch.x,
          kPrizesHeight + row * kSlotPitch.y};
}

}  // namespace

Widget GiftReveal::Make(Wording title, Widget button) {
  if (!HasTemplate(kEffect)) DefineEffect(kEffect, {Rattling(), Opening()});
  const Widget widget = Stack().Named("GiftReveal").FillParent();
  auto& view = widget.GetNode().Add<GiftReveal>();
  const Widget stand = Stack().Size(kBoxSize.x, kBoxSize.y);
  view.box = Instantiate(kEffect, stand.GetNode())->Get<Effect>();
  widget.With(Shining(stand, 640).At(Anchor::kCenter, kBoxPlace),
              Headline(std::move(title)).MaxWidth(690).At(Anchor::kCenter, {0, 480}),
              button.At(Anchor::kCenter, {0, -470}).As(view.button).Hidden());
  for (int i = 0; i < kMostPrizes; ++i) widget.With(view.Slot(i));
  return widget;
}

Widget GiftReveal::Slot(int index) {
  ImageTextPair& pair = listImgTxtPair[index];
  Ref<UIImageTextPair> reward;
  const Widget tile = RewardTile().As(reward).As(slots[index]);
  // Assigning the whole pair empties its lock fields, so this must come before the lock row below
  // fills them.
  pair = {.imgIcon = reward->imgIcon, .txtCount = reward->txtCount};
  return tile
      .With(Row(Icon("icons/lock", 40), Outlined({}, 24).As(pair.txtUnlockLV))
                .Gap(0)
                .At(Anchor::kTop, {0, -4})
                .As(pair.goLockIcon))
      .At(Anchor::kCenter)
      .Hidden();
}

void GiftReveal::Present(std::string_view giftPicture, const std::vector<Prize>& prizes) {
  node->SetActive(true);
  button->SetActive(false);
  // The hue is what follows the '@'. Without one, find gives npos, and adding 1 wraps to 0, so the
  // whole name is passed.
  box->SetHue(giftPicture.substr(giftPicture.find('@') + 1)).Play("Closed");
  // An earlier showing may have filled more slots than this one will.
  for (const Ref<Node>& slot : slots) slot->SetActive(false);
  // Prizes beyond the seven slots are not shown.
  prizeCount = std::min(static_cast<int>(prizes.size()), kMostPrizes);
  for (int i = 0; i < prizeCount; ++i) {
    const ImageTextPair& pair = listImgTxtPair[i];
    pair.imgIcon->name = prizes[i].icon;
    pair.txtCount->text = prizes[i].amount;
    pair.goLockIcon->SetActive(prizes[i].unlockLevel > 0);
    pair.txtUnlockLV->text = Tr("Event_Unlock_Level", prizes[i].unlockLevel);
  }
}

void GiftReveal::Open() {
  box->Play("Open");
  for (int i = 0; i < prizeCount; ++i) {
    const float delay = kLidOffAt + kNextPrizeAfter * static_cast<float>(i);
    PopOut(*slots[i], delay);
    // Each slot starts at the box, so its delayed flight comes out of it and not from the place of
    // an earlier showing.
    slots[i]->position = kBoxPlace;
    TweenAnchorPos(*slots[i], PlaceOf(i, prizeCount), kFlightSeconds)
        .SetEase(Ease::OutBack)
        .SetDelay(delay);
  }
}
