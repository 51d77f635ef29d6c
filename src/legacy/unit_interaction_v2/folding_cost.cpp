#include "legacy/unit_interaction_v2/folding_cost.h"

#include "engine/ui/layout.h"

namespace {
constexpr float CostTopMargin = 18;

void SetTopMargin(IconFieldPanel& panel, float margin) {
    glm::vec4 padding = panel.VerticalLayoutGroup()->Padding();
    padding[1] = margin;
    panel.VerticalLayoutGroup()->SetPadding(padding);
}
}  // namespace

void ShowCost(IconFieldPanel& panel, bool hasBegun) {
    SetTopMargin(panel, CostTopMargin);
    panel.CanvasGroup()->SetAlpha(1);
    if (hasBegun) panel.GetObject().SetActive(false);
}

Sequence FoldCost(IconFieldPanel& panel, const CostFolding& folding) {
    const float height = panel.VerticalLayoutGroup()->PreferredSize(0).y;
    const auto margin = [&panel] { return panel.VerticalLayoutGroup()->Padding()[1]; };
    const auto setMargin = [&panel](float value) { SetTopMargin(panel, value); };
    return Sequence()
        .Append(FadeTo(panel.CanvasGroup(), 0, folding.FadeTime))
        .Join(Change<float>(&panel, margin, setMargin, CostTopMargin - height, folding.FoldTime)
                  .Ease(Ease::InOutCubic)
                  .Delay(folding.FoldDelay))
        .OnComplete([&panel] { panel.GetObject().SetActive(false); })
        .EndWith(panel);
}
