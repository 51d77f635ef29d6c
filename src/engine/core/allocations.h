#pragma once
#include <cstddef>

/// How often the calling thread has asked for memory: a steady frame does not. Drives and benchmarks read it.
/// Stays 0 under the address sanitizer, which has to hand out all memory itself.
std::size_t Allocations();
