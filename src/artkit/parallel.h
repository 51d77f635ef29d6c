#pragma once

// Spreads independent pieces of work over the cores: drawing pictures, packing atlases, copying files.

#include <algorithm>
#include <atomic>
#include <cstddef>
#include <thread>
#include <vector>

namespace artkit {

/// Calls work(i) for every i below count, in no particular order; work must not throw.
template <typename Work>
void ParallelFor(std::size_t count, const Work& work) {
    std::atomic<std::size_t> next = 0;
    auto run = [&] {
        for (std::size_t i = next++; i < count; i = next++) work(i);
    };
    std::size_t helpers = std::min<std::size_t>(count, std::max(1u, std::thread::hardware_concurrency()));
    std::vector<std::jthread> threads;
    for (std::size_t i = 1; i < helpers; ++i) threads.emplace_back(run);
    run();
}

}  // namespace artkit
