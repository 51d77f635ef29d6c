#pragma once
#include <functional>

#include "engine/core/current.h"
#include "engine/core/frame_slice.h"
#include "engine/scene/routine.h"

namespace UnitsConstructor {

/// Builds and filters the tool's long lists without holding it up. All that are under way share what a frame may take.
class ListWork : public Current<ListWork> {
public:
    /// Does `work` for 0 to `count` - 1, over as many frames as that takes.
    static Routine ForEach(std::size_t count, std::function<void(std::size_t)> work);

private:
    static constexpr double SecondsInAFrame = 0.05;  // as much again goes into laying the new rows out
    FrameSlice _slice{SecondsInAFrame};
};

inline Routine ListWork::ForEach(std::size_t count, std::function<void(std::size_t)> work) {
    for (std::size_t i = 0; i < count; ++i) {
        work(i);
        if (Get()._slice.IsOver()) co_await EndOfFrame();
    }
}

}  // namespace UnitsConstructor
