#pragma once
#include "engine/motion/sequence.h"
#include "engine/ui/label.h"

/// A plain tip with a tab that slides out, filled and placed by its window. The tips of icons are `TipPanelV2`.
class TipPanel : public Component {
public:
    void Show();
    void Hide();
    void CleanUp();
    static void Describe(Fields<TipPanel>& f);

private:
    Ref<RectTransform> _tabRectTransform;
    Ref<Label> _titleTextMesh, _descriptionTextMesh, _amountTextMesh;
    bool _isTabVisibility = false;
    Sequence _sequence;
};
