#pragma once
#include <functional>

#include "engine/motion/sequence.h"
#include "ui/framework/tips/floating_tip.h"

class Label;

/// A tip that asks the player to tap a spending button again; see `DoubleClickEventHandler`.
class CurrencyConfirmationTip : public FloatingTip {
public:
    /// Shows the tip at `anchor`. `callback` runs once when the tip goes, in whatever way.
    void Initialize(RectTransform& anchor, std::function<void()> callback);
    void CleanUp() override;
    static void Describe(Fields<CurrencyConfirmationTip>& f);

protected:
    void SetPosition(const Rect& target) override;

private:
    static constexpr float Gap = 10, Margin = 12;  // from the tip to its target, and to the screen's edge

    /// Where the tip stands at its target. `Side`: -1 below, 1 above, 0 to the right. `Edge`, for a tip above or below:
    /// -1 moved to the left, 1 to the right, 0 in the middle.
    struct Place {
        float Edge, Side;
    };
    /// Makes the tip as wide as its text, whose lines break at the width `longest`.
    void Fit(float longest);
    Rect AreaAt(const Rect& target, Place place) const;
    /// Finds a place where the tip covers no other button and no clock, and best no text either, since players decide
    /// by them.
    Place ChoosePlace(const RectTransform& target);

    Ref<RectTransform> _tail;
    Place _place{0, 1};
    std::function<void()> _callback;
    Sequence _sequence;
    Ref<Label> _text;
};
