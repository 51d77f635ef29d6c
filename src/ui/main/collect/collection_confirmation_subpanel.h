#pragma once
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/ui/graphic.h"

struct CollectionConfirmationParams {
    std::vector<const Sprite*> Icons;
};

/// A row of icons in the bubble that asks whether to clear away a tree or rock. They rise one after the other, and each
/// has a parent object of its own, which is hidden when there is no icon for it.
class CollectionConfirmationSubpanel : public Component {
public:
    void Initialize(const CollectionConfirmationParams& params);
    void CleanUp() { Initialize({}); }
    void SetVisibility(bool isVisible);
    static void Describe(Fields<CollectionConfirmationSubpanel>& f) {
        f("icons", &CollectionConfirmationSubpanel::_icons);
    }

private:
    std::vector<Ref<Image>> _icons;
    Sequence _rise;
};
