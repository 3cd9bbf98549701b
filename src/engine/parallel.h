// Spreads independent pieces of work over the processor's cores.
#pragma once

#include <cstddef>
#include <functional>

// Calls `work` once for each index below `count`, lowest first, and returns when all are done. It
// runs outside the game's thread, so it may touch nothing of the run.
void ParallelFor(std::size_t count, const std::function<void(std::size_t)>& work);
