/*
 * Counts, for each thread, the calls of the global operator new, which it replaces together with
 * delete; freeing memory leaves the count as it is.
 */
#include "engine/core/allocations.h"

#include <cstdlib>
#include <new>

namespace {
thread_local std::size_t allocationCount = 0;
}

std::size_t Allocations() {
    return allocationCount;
}

#ifndef __SANITIZE_ADDRESS__
[[gnu::noinline]] void* operator new(std::size_t size) {
    ++allocationCount;
    // malloc(0) may return null, which would pass for a failure here.
    if (void* memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept {
    std::free(memory);
}
[[gnu::noinline]] void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}
#endif
