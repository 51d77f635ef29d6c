#pragma once
#include <functional>

#include "engine/motion/sequence.h"
#include "ui/framework/tips/floating_tip.h"

class Label;

/// Asks the player to tap a spending button again; see `DoubleClickEventHandler`.
class CurrencyConfirmationTip : public FloatingTip {
public:
    /// `callback` runs once when this showing ends, in whatever way.
    void Initialize(RectTransform& anchor, std::function<void()> callback);
    void CleanUp() override;
    static void Describe(Fields<CurrencyConfirmationTip>& f);

protected:
    void SetPosition(const Rect& target) override;

private:
    static constexpr float Gap = 10, Margin = 12;  // to its target, and to the screen's edge

    /// Of the tip and its target, from the middle: -1 left or below, 1 right or above. Without a side it stands to the
    /// right of its target.
    struct Place {
        float Edge, Side;
    };
    /// As wide as its text, which is broken at `longest`.
    void Fit(float longest);
    Rect AreaAt(const Rect& target, Place place) const;
    /// One at which it covers no other button and no clock, and best no text either, since one decides by them.
    Place ChoosePlace(const RectTransform& target);

    Ref<RectTransform> _tail;
    Place _place{0, 1};
    std::function<void()> _callback;
    Sequence _sequence;
    Ref<Label> _text;
};
