/*
 * Shows an item first as a dark shape and about a second later in colour, with a shine and sparks.
 * Make builds the stage and ties its parts to the component on it. Play sets the pictures and
 * starts the timed routine, and may be called again while one is running.
 */
#include "puzzle/dialogs/item_reveal.h"

#include "engine/draw/particles.h"
#include "engine/tween.h"
#include "ui/audio_manager.h"
#include "ui/image_manager.h"
#include "ui/sound_common.h"
#include "ui/theme.h"

Widget ItemReveal::Make() {
  constexpr float kItemSize = 210;
  const ParticleRecipe sparks{.sprite = "fx/star@yellow",
                              .burst = 14,
                              .life = {0.5f, 0.8f},
                              .speed = {400, 700},
                              .drag = 3,
                              .size = {24, 44},
                              .endScale = 0.3f};
  const Widget stage = Stack().Named("ItemReveal").Size(320, 300).Having<ItemReveal>();
  // The component has to exist before its children are built, because they store themselves in its
  // fields.
  ItemReveal& reveal = *stage.GetNode().Get<ItemReveal>();
  return stage.With(Icon({}, kItemSize * 0.8f).Tint(kInk.WithAlpha(0.6f)).As(reveal.shadow),
                    Shining(Icon({}, kItemSize).As(reveal.picture), 380)
                        .Having<Particles>(sparks)
                        .As(reveal.shining)
                        .Hidden());
}

void ItemReveal::Play(int itemID) {
  shadow->name = picture->name = ImageManager::GetIconImage(itemID);
  // An older run would go on switching the same nodes and spoil the new one.
  StopAllRoutines();
  StartRoutine(Reveal());
}

// The shadow stands still until 0.3 s, trembles, and gives way to the picture at 1.0 s. The first
// two lines undo the end of an earlier run.
Routine ItemReveal::Reveal() {
  shadow->node->SetActive(true);
  shining->SetActive(false);
  co_await Wait(0.3f);
  AudioManager::PlayEffect(SoundCommon::NEW_ITEM);
  TweenPunchScale(*shadow->node, 0.3f, 0.7f);
  co_await Wait(0.7f);
  shadow->node->SetActive(false);
  shining->SetActive(true);
  shining->SetScale(0.6f);
  // Grows from 0.6 a little past full size and then settles at 1.
  TweenScale(*shining, 1, 0.35f).SetEase(Ease::OutBack);
}
