/*
 * Stores one value per type for the current run, in a table on the engine. The header's templates
 * turn a type into a slot number, which stays the same for the whole process, while the table
 * belongs to one engine.
 */
#include "engine/run.h"

#include <atomic>
#include <stdexcept>
#include <string>

#include "engine/engine.h"

struct RunStore {
  static void* Find(std::size_t slot) {
    const auto& slots = Engine::Current().runSlots;
    // A new engine's table can be shorter than a slot number taken earlier, which reads as nothing
    // provided.
    return slot < slots.size() ? slots[slot] : nullptr;
  }

  // A value that is replaced stays alive to the end of the run, for whoever still points at it.
  static void Store(std::size_t slot, std::shared_ptr<void> value) {
    Engine& engine = Engine::Current();
    if (slot >= engine.runSlots.size()) engine.runSlots.resize(slot + 1);
    // The plain pointer is taken before the move below empties value.
    engine.runSlots[slot] = value.get();
    engine.runValues.emplace_back(slot, std::move(value));
  }
};

std::size_t detail::NewRunSlot() {
  static std::atomic<std::size_t> slotsTaken = 0;
  return slotsTaken++;
}

void* detail::FindInRun(std::size_t slot) { return RunStore::Find(slot); }

void detail::StoreInRun(std::size_t slot, std::shared_ptr<void> value) {
  RunStore::Store(slot, std::move(value));
}

void detail::ThrowMissingService(const std::type_info& type) {
  throw std::logic_error(std::string("nobody provided the service ") + type.name());
}

Owner WholeRun() { return Engine::Current(); }

void RequestQuit() { Engine::Current().quitRequested = true; }

bool IsShuttingDown() { return Engine::Current().shuttingDown; }
