/*
 * Builds the badge animation for a season's result and spawns it from a pool. SpawnRankEffect
 * chooses a ceremony by the result, defines a template when its name is first needed and sets both
 * badge pictures after each spawn. A template plays its ceremony once and then passes to the
 * looping Rest clip. The layers refer to the badges only as $From and $To, which lets one template
 * serve any next tier.
 */
#include "features/leagues/rank_effects.h"

#include <fmt/format.h>

#include "engine/pool.h"
#include "features/leagues/league_tiers.h"
#include "lobby/map/stage_manager.h"
#include "puzzle/cascade/effects/flourishes.h"

namespace {

// The effects are drawn in badges, of this many units each.
constexpr float kBadgeSize = 270;
// The moment at which the old badge gives way to the new one. The bursts of a promotion and the
// smoke of a demotion start from it, so they move along if it is changed.
constexpr float kChange = 0.7f;
// The length of a ceremony. The badge has to be at rest by then, because Rest draws it still; the
// latest to settle is a demotion's, at 1.3 seconds.
constexpr float kSettled = 1.5f;
constexpr float kRaysTurnSeconds = 2;

EffectLayer Rays(Track rotation, Track scale) {
  return {.sprite = "ui/rays",
          .scale = std::move(scale),
          .rotation = std::move(rotation),
          .color = Color::Hex(0xffc933)};
}

// The new badge stays, with the rays turning behind it if it is one to be proud of.
EffectClip Rest(bool shines) {
  EffectLayers layers{{.sprite = "$To"}};
  // The rays start at angle 0 and scale 1.6, just where Promotion and Stay leave them, so the
  // change of clip does not show.
  if (shines)
    layers = EffectLayers{Rays({{0, 0}, {kRaysTurnSeconds, -30, Ease::Linear}}, 1.6f)} + layers;
  return {.trigger = "Rest", .length = kRaysTurnSeconds, .loops = true, .layers = layers};
}

// The old badge shrinks to 0.3 at the very moment the new one starts from 0.3, which hides the
// swap behind the flash.
EffectLayers Promotion() {
  const EffectLayers badges{
      Rays({{0, 22}, {kSettled, 0, Ease::Linear}}, {{kChange, 0}, {kChange + 0.4f, 1.6f}}),
      {.sprite = "$From",
       .until = kChange,
       .scale = {{0, 1}, {0.5f, 1.12f}, {kChange, 0.3f, Ease::InBack}},
       .rotation = Shiver(kChange, 9, 5)},
      {.sprite = "$To",
       .from = kChange,
       .scale = {{kChange, 0.3f}, {kChange + 0.25f, 1.25f}, {kChange + 0.55f, 1}}}};
  return badges + Flash(kChange, 2.6f) + Ring(kChange, 2, "fx/hoop@yellow", 0.45f) +
         Shards(kChange, 14, "fx/star@yellow") + Sparkles(kChange, 10, 1, 0.7f);
}

// Only the $To badge is drawn, since there is no change of tier to show.
EffectLayers Stay() {
  const EffectLayers badge{Rays({{0, 22}, {kSettled, 0, Ease::Linear}}, {{0.3f, 0}, {0.8f, 1.6f}}),
                           {.sprite = "$To",
                            .y = {{0, 0}, {0.25f, 0.16f}, {0.8f, 0, Ease::OutBounce}},
                            .rotation = Shiver(0.8f, 6, 2)}};
  return badge + Sparkles(0.3f, 6, 0.8f, 0.7f);
}

// The old badge drops and fades out until 0.9 while the new one fades in from 0.7, so the two
// overlap briefly. There are no rays, in keeping with a Rest that does not shine.
EffectLayers Demotion() {
  const EffectLayers badges{{.sprite = "$From",
                             .y = {{0.3f, 0}, {kChange + 0.2f, -0.3f, Ease::InQuad}},
                             .rotation = {{0, 0}, {0.3f, -8}, {kChange + 0.2f, 28}},
                             .alpha = {{0.45f, 1}, {kChange + 0.2f, 0}}},
                            {.sprite = "$To",
                             .from = kChange,
                             .y = {{kChange, 0.25f}, {kChange + 0.6f, 0, Ease::OutBounce}},
                             .alpha = {{kChange, 0}, {kChange + 0.2f, 1}}}};
  return badges + Smoke(kChange, 6, 0.5f);
}

struct Ceremony {
  const char* word;
  EffectLayers (*layers)();
};

// By the result, from a demotion up.
constexpr Ceremony kCeremonies[] = {{"Down", Demotion}, {"Same", Stay}, {"Up", Promotion}};

}  // namespace

Node* SpawnRankEffect(Node& parent, int result, int finishedTier, int nextTier) {
  // Keeps the index into kCeremonies within its three rows, and the template name from lacking a
  // tier. The caller gets null when there is nothing to play.
  if (result < SeasonResult::kDown || result > SeasonResult::kUp || TierWord(finishedTier).empty())
    return nullptr;
  const Ceremony& ceremony = kCeremonies[result - SeasonResult::kDown];
  const std::string name = fmt::format("FX_Rank{}{}", ceremony.word, TierWord(finishedTier));
  // A name such as FX_RankUpBronze holds the result and the finished tier, so each pair is defined
  // once and reused afterwards.
  if (!HasTemplate(name)) {
    DefineEffect(name,
                 {{.length = kSettled, .next = "Rest", .layers = ceremony.layers()},
                  Rest(result != SeasonResult::kDown)},
                 [](Node& effect) { effect.SetScale(kBadgeSize); });
  }
  Node& effect = Pool::Named(StageManager::kPool).Spawn(name, parent);
  // Set on every spawn, because the template's name says nothing of the next tier.
  effect.Get<Effect>()
      ->SetPicture("From", TierBadge(finishedTier))
      .SetPicture("To", TierBadge(nextTier));
  return &effect;
}
