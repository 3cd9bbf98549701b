/*
 * Builds one capsule from three effect clips and a prize, and takes it from clip to clip.
 * SetBallItem closes it and plays Arrive, which runs on into Wait, a loop that lasts until Open. A
 * tap only reaches the handler given to Make, so the owner decides whether the capsule opens. One
 * capsule serves draw after draw.
 */
#include "features/events/gacha/gacha_ball_item.h"

#include <algorithm>
#include <array>

#include "core/game_utils.h"
#include "engine/effect.h"
#include "engine/pool.h"
#include "engine/tween.h"
#include "features/events/celebration.h"
#include "ui/audio_manager.h"
#include "ui/image_manager.h"
#include "ui/sound_common.h"
#include "ui/ui_image_text_pair.h"

namespace {

constexpr const char* kEffect = "FX_GachaBallOpen";
constexpr std::array kRarestRewards{12, 20, 21, 25};
// Indexed by the value of BallImageType, so the order must follow the enum: ITEM is pink, CARD_B_A
// blue, CARD_S yellow.
constexpr std::array kHueOfType{Hue::Pink, Hue::Blue, Hue::Yellow};
constexpr Vec2 kSize{210, 210};
// The second at which the halves part. The confetti and the prize take it too, which keeps them in
// step.
constexpr float kBurstsAt = 0.14f;

EffectLayer Glow() {
  return {.sprite = "$Glow", .size = kSize * 1.8f, .color = LightOf(Hue::Yellow)};
}

EffectClip Arriving() {
  const Track growth{{0, 0.3f}, {0.35f, 1, Ease::OutBack}};
  return {.trigger = "Arrive",
          .length = 0.35f,
          .next = "Wait",
          .layers = {{.sprite = "gacha/capsule@*", .size = kSize, .scale = growth}}};
}

// Movement ends at 0.6 of 1.3 seconds, so the capsule rests for 0.7 before the next wobble. Both
// tracks end where they began, or the loop would jump.
EffectClip Waiting() {
  const Track wobble{{0, 0}, {0.12f, 11}, {0.3f, -10}, {0.46f, 6}, {0.6f, 0}};
  const Track hop{{0, 0}, {0.2f, 14}, {0.45f, 0, Ease::InQuad}};
  return {.trigger = "Wait",
          .length = 1.3f,
          .loops = true,
          .layers = {Glow(),
                     {.sprite = "gacha/capsule@*", .size = kSize, .y = hop, .rotation = wobble}}};
}

EffectClip Opening() {
  const Track squeeze{{0, 1}, {kBurstsAt, 0.78f}, {0.26f, 1}};
  const EffectLayers halves{Glow(),
                            {.sprite = "ui/rays",
                             .size = kSize * 1.5f,
                             .scale = {{kBurstsAt, 0}, {0.5f, 1}},
                             .rotation = {{0, 0}, {1.2f, -60}},
                             .color = LightOf(Hue::Yellow)},
                            {.sprite = "gacha/capsule_top@*",
                             .size = kSize,
                             .x = {{kBurstsAt, 0}, {0.6f, -70}},
                             .y = {{kBurstsAt, 0}, {0.6f, 130}},
                             .scaleY = squeeze,
                             .rotation = {{kBurstsAt, 0}, {0.6f, 50}},
                             .alpha = {{0.4f, 1}, {0.65f, 0}}},
                            {.sprite = "gacha/capsule_bottom",
                             .size = kSize,
                             .y = {{kBurstsAt, 0}, {0.5f, -30}},
                             .scaleY = squeeze}};
  return {.trigger = "Open", .length = 1.4f, .layers = halves + Confetti(kBurstsAt, 1)};
}

}  // namespace

Widget GachaBallItem::Make(const Handler<>& onTap) {
  if (!HasTemplate(kEffect)) DefineEffect(kEffect, {Arriving(), Waiting(), Opening()});
  const Widget face = Stack().Size(kSize.x, kSize.y).OnTap(onTap).Silent();
  const Widget widget = Stack(face);
  auto& ball = widget.GetNode().Add<GachaBallItem>();
  ball.shell = Instantiate(kEffect, face.GetNode())->Get<Effect>();
  face.With(Reward({}, {}, 136).At(Anchor::kCenter, {0, 14}).As(ball.prize));
  return widget;
}

// 20 is in the list and gives CARD_S; 13 is not and gives ITEM. CARD_B_A never comes from here.
BallImageType GachaBallItem::TypeOf(int rewardID) {
  return std::ranges::count(kRarestRewards, rewardID) > 0 ? BallImageType::CARD_S
                                                          : BallImageType::ITEM;
}

Hue GachaBallItem::HueOf(BallImageType type) { return kHueOfType.at(static_cast<int>(type)); }

void GachaBallItem::SetBallItem(int rewardID, int amount, BallImageType type) {
  isOpen = false;
  prize->Init(ImageManager::GetIconImage(rewardID), GameUtils::RewardCountToString(amount));
  prize->node->SetActive(false);
  // The glow is set for every type, since a reused capsule may have held a CARD_S prize before.
  shell->SetHue(HueName(HueOf(type)))
      .SetPicture("Glow", type == BallImageType::CARD_S ? "ui/glow" : "")
      .Play("Arrive");
}

void GachaBallItem::Open() {
  // Set as the animation starts, so IsWaiting is false before the prize is out.
  isOpen = true;
  AudioManager::PlayEffect(SoundCommon::GACHA_BALL_OPEN);
  shell->Play("Open");
  PopOut(*prize->node, kBurstsAt);
}
