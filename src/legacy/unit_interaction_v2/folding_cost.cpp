/*
 * Shows a cost column at once, or folds it away over time by fading it and shrinking its layout
 * height. The fold leaves the column inactive, transparent and with a negative margin, and
 * ShowCost resets all three.
 */
#include "legacy/unit_interaction_v2/folding_cost.h"

#include "engine/motion/motion.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"

namespace {
void SetBottomMargin(Object& column, float margin) {
    auto& group = *column.Get<VerticalGroup>();
    glm::vec4 padding = group.Padding();
    padding[3] = margin;
    group.SetPadding(padding);
}
}  // namespace

void ShowCost(Object& column, bool isShown) {
    SetBottomMargin(column, 0);
    column.Get<CanvasGroup>()->SetAlpha(1);
    column.SetActive(isShown);
}

Sequence FoldCost(Object& column, const CostFolding& folding) {
    const auto margin = [&column] { return column.Get<VerticalGroup>()->Padding()[3]; };
    const auto setMargin = [&column](float value) { SetBottomMargin(column, value); };
    // Measured once, before the margin moves. For a height of 120 the margin runs from 0 to -120,
    // which brings the column's total height to 0.
    const float height = column.Get<VerticalGroup>()->PreferredSize(0).y;
    return Sequence()
        .Append(FadeTo(column.Get<CanvasGroup>(), 0, folding.FadeTime))
        .Join(Change<float>(&column, margin, setMargin, -height, folding.FoldTime)
                  .Ease(Ease::InOutCubic)
                  .Delay(folding.FoldDelay))
        .OnComplete([&column] { column.SetActive(false); })
        .EndWith(column);
}
