// The play scene's pools.
#pragma once

#include "engine/pool.h"

inline Pool& BlockPool() { return Pool::Named("Ingame_Block"); }
// Cells and what is fixed to them.
inline Pool& BoardInterfacePool() { return Pool::Named("Ingame_UI"); }
inline Pool& SpecialEffectPool() { return Pool::Named("Ingame_Special"); }
inline Pool& CollectEffectPool() { return Pool::Named("Ingame_Collect"); }
inline Pool& GameEffectPool() { return Pool::Named("Ingame_Effect"); }
