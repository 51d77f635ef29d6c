#pragma once
#include <functional>

#include "engine/ui/label.h"
#include "ui/framework/fields/material_subscription.h"

class Countdown;
struct ActiveOrder;

/// One order on the post office's board: what it pays and whether it can be filled, or how long a skipped order keeps
/// its place.
class OrderCell : public Component {
public:
    void Initialize(const ActiveOrder& order, std::function<void()> cellSelect);
    void CleanUp();
    int Number() const { return _number; }

    void OnSelect();
    void SetSelected(bool isSelected) { _outline->SetActive(isSelected); }

    /// The client's face, or a stopwatch for an order that was skipped.
    static const Sprite* PictureOf(const ActiveOrder& order);
    static void Describe(Fields<OrderCell>& f);

private:
    void RefreshCheck();

    Ref<Image> _picture, _iconFirst, _iconSecond;
    Ref<Label> _materialCountFirst, _materialCountSecond;
    Ref<Countdown> _timerText;
    Ref<Object> _check, _outline, _activeView, _skippedView;

    int _number = 0;
    std::function<void()> _cellSelect;
    MaterialSubscription _stock;
};
