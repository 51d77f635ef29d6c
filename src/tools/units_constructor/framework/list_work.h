#pragma once
#include <functional>

#include "engine/core/current.h"
#include "engine/core/frame_slice.h"
#include "engine/scene/routine.h"

namespace UnitsConstructor {

/// Builds and filters the units constructor's long lists without holding it up. All such lists share the time that they
/// may take in a frame.
class ListWork : public Current<ListWork> {
public:
    /// Calls `work` with 0 to `count` - 1, over as many frames as that takes.
    static Routine ForEach(std::size_t count, std::function<void(std::size_t)> work);

private:
    static constexpr double SecondsInAFrame = 0.05;  // laying out the new rows takes as much again
    FrameSlice _slice{SecondsInAFrame};
};

inline Routine ListWork::ForEach(std::size_t count, std::function<void(std::size_t)> work) {
    for (std::size_t i = 0; i < count; ++i) {
        work(i);
        if (Get()._slice.IsOver()) co_await EndOfFrame();
    }
}

}  // namespace UnitsConstructor
