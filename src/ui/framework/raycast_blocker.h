#pragma once
#include "engine/ui/graphic.h"

/// Keeps the player from touching anything while the game shows something or travels. It lies over all windows.
class RaycastBlocker : public Component {
public:
    void BlockAll();
    void Reset();
    bool IsActive() const;
    /// Whoever brings something to the front calls it, to stay below the block.
    void SetAsLastSibling();

    static void Describe(Fields<RaycastBlocker>& f) { f("block", &RaycastBlocker::_uiBlockRaycast); }

private:
    Ref<Image> _uiBlockRaycast;  // invisible, as large as the screen
};
