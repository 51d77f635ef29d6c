#pragma once
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/ui/graphic.h"

struct CollectionConfirmationParams {
    std::vector<const Sprite*> Icons;
};

/// A row of icons that may go with the bubble that asks before a tree or rock is cleared away. They rise one after the
/// other, and each lies in a holder of its own.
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
