#pragma once
#include <cstddef>

/// Returns how often the calling thread has asked for memory; a steady frame does not ask at all. The count stays 0
/// under the address sanitizer, which has to hand out all memory itself.
std::size_t Allocations();
