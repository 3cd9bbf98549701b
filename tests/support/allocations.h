// Counts what this thread takes from the heap. Only AddressSanitizer can tell; without it the
// count stays 0.
#pragma once

#include <sanitizer/allocator_interface.h>

#include <cstddef>

inline int AllocationsSoFar() {
  static thread_local int count = 0;
#if __has_feature(address_sanitizer)
  [[maybe_unused]] static const int installed = __sanitizer_install_malloc_and_free_hooks(
      [](const volatile void*, std::size_t) { ++count; }, [](const volatile void*) {});
#endif
  return count;
}
