// The obstacles' animations and hit effects.
#pragma once

// From a popcorn's last hit to its burst.
inline constexpr float kPopcornSwells = 0.5f;
// From a hit on a jack-in-the-box until the jack flies off.
inline constexpr float kJackSprings = 0.617f;

// Bricks, buttons, shields, popcorn, pumpkins and yarn.
void DefineBreakageEffects();
// Jacks, fish, Nibs and the pogo stick.
void DefineCreatureEffects();
// Potions and pocket balls.
void DefineColouredEffects();
