// Ready-made layers for the board's effects, to be added up with `+`. `at` is when each begins, in
// seconds into its clip, and sizes are in cells.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/effect.h"

inline constexpr Color kFire = Color::Hex(0xffb43c);
inline constexpr Color kBright = Color::Hex(0xfff6c8);
inline constexpr std::array kRainbow{Color::Hex(0xff5d6c), Color::Hex(0xffa544),
                                     Color::Hex(0xffe45c), Color::Hex(0x7bd85a),
                                     Color::Hex(0x55b8ff), Color::Hex(0xb27af6)};

EffectLayers Flash(float at, float size, Color color = kBright, float seconds = 0.25f);
EffectLayers Ring(float at, float size, std::string sprite = "fx/hoop@*", float seconds = 0.3f);
// Bits that are thrown up and fall. All are gone after half a second.
EffectLayers Shards(float at, int count, std::string sprite = "fx/shard@*");
EffectLayers Sparkles(float at, int count, float reach, float seconds = 0.45f);
EffectLayers Smoke(float at, int count, float reach, float seconds = 0.6f);
// About two thirds of a second.
EffectLayers Explosion(float at, float size);

// Like shards, but slower, from all over the cell and of any size.
EffectLayer Spray(const char* sprite, int count, ParticleRecipe::Range size,
                  std::vector<Color> colors = {});
// The cover or stage that has just come off swells and fades.
EffectLayer Shed(std::string sprite);
// A rotation to and fro that ends upright.
Track Shiver(float seconds, float degrees, float swings);
// As an effect's `finish`, for what flies to the top bar.
void DrawOverInterface(Node& effect);

// A special that a swap has earned grows over its cell and waits there, in the clip "Hover"...
EffectClip Announcement(std::string trigger, std::string sprite);
EffectClip Hover(std::string sprite);
// ...until it slams down onto the board, after 0.3 seconds.
EffectClip DropIn(std::string trigger, std::string sprite);
