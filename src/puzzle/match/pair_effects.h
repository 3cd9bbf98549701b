// The effects that only a pair of specials shows.
#pragma once

void DefinePairEffects();
