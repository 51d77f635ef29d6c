#pragma once
#include "engine/motion/sequence.h"
#include "engine/ui/graphic.h"

/// The speaker of a dialog: a character slides in from the left, and a speech bubble pops up.
class SimpleDialogPanel : public Component {
public:
    /// Loads the character's picture in the clothes of the current world.
    Routine LoadDependency();
    void ReleaseDependency();
    void Show(std::function<void()> callback = {});
    void Hide(std::function<void()> callback = {});

    static void Describe(Fields<SimpleDialogPanel>& f);

private:
    static constexpr const char* AssetKey = "SimpleDialogPanel";

    Ref<Image> _personageImage;
    Ref<RectTransform> _personageTransform, _contentPanel;
    Ref<CanvasGroup> _group;
    Sequence _sequence;
};
