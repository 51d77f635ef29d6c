#pragma once
#include <cstddef>

/// How often the program has asked for memory: a steady frame does not.
extern std::size_t allocations;
