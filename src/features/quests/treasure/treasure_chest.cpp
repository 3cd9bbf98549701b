/*
 * Draws the prize box from three parts: the picture, the rays behind it and a burst of coins. Both
 * resting states go through Show, which also ends whatever movement is running. ShowShut decides
 * between the plain and the royal box, and later openings keep that choice, so it has to come
 * before ShowOpen or Burst when the box is royal.
 */
#include "features/quests/treasure/treasure_chest.h"

#include "engine/draw/particles.h"
#include "engine/tween.h"
#include "features/quests/treasure/treasure_hunt.h"
#include "features/store/shop_widgets.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"
#include "ui/theme.h"

Widget TreasureChest::Make(float size) {
  const Widget stage = Stack().Named("Chest").Size(size, size);
  auto& chest = stage.GetNode().Add<TreasureChest>();
  const Widget shower = Widget("Coins").At(Anchor::kCenter);
  chest.coins = shower.GetNode().Add<Particles>(ParticleRecipe{.sprite = "icons/coin",
                                                               .burst = 22,
                                                               .life = {0.8f, 1.2f},
                                                               .direction = {55, 125},
                                                               .speed = {size * 1.6f, size * 3},
                                                               .gravity = size * 5,
                                                               .size = {size * 0.1f, size * 0.17f},
                                                               .spin = {-300, 300}});
  // The coins must wait for Burst; otherwise they would fly as soon as the box came on screen.
  chest.coins->playsOnEnable = false;
  return stage.With(Shining(Space(0), size * 1.35f).At(Anchor::kCenter).As(chest.rays).Hidden(),
                    Glittering(Icon("treasure/chest", size).As(chest.picture), size, 3), shower);
}

void TreasureChest::ShowShut(int level) {
  isRoyal = level == TreasureHunt::kRoyalLevel;
  Show(false);
}

void TreasureChest::ShowOpen() { Show(true); }

// Rattle loops without end and can be cut off mid-tilt, and a punch can leave the scale off. The
// tweens are killed first and the pose is reset after, or a running tween would overwrite it.
void TreasureChest::Show(bool isOpen) {
  picture->name = isRoyal ? "treasure/royal_chest" : "treasure/chest";
  if (isOpen) picture->name += "_open";
  rays->SetActive(isOpen);
  KillTweens(picture->node);
  picture->node->rotation = 0;
  picture->node->SetScale(1);
}

// One round takes 0.62 seconds: 0.32 of shaking and 0.3 of rest. It ends upright, so the loop
// joins without a jump.
void TreasureChest::Rattle() {
  Node& box = *picture->node;
  Sequence(box)
      .Append(TweenRotation(box, 5, 0.06f))
      .Append(TweenRotation(box, -5, 0.1f))
      .Append(TweenRotation(box, 3, 0.1f))
      .Append(TweenRotation(box, 0, 0.06f))
      .AppendInterval(0.3f)
      .SetLoops(Tween::kForever);
}

void TreasureChest::Burst() {
  // Show comes first because it kills the picture's tweens and would take the punch with them.
  Show(true);
  TweenPunchScale(*picture->node, 0.2f, 0.5f);
  coins->Play();
  AudioManager::PlayEffect(SoundCommon::MISSION_REWARD_BOX_OPEN);
}
