#pragma once
#include <functional>
#include <vector>

#include "engine/ui/rect_transform.h"

/// What the interface's root holds beside the windows. These pieces do nothing yet; each gets its own file when it
/// does.

/// Lets only some things be dragged.
// TODO: tutorial: limits on dragging.
class UiDragBlocker : public Component {
public:
    void UiBlockAllExcept(bool /*isNeedRealDrop*/, std::function<void()> /*dropCallback*/,
                          std::vector<Ref<Object>> /*objects*/) {}
};
