#pragma once
#include "engine/ui/pointers.h"
#include "engine/ui/rect_transform.h"

/// A bar that shows a number between two others by how far it is filled, and by a knob.
class ProgressBar : public Component {
public:
    Event<> Changed;

    float Value() const { return _value; }
    void SetValue(float value);
    float Min() const { return _min; }
    float Max() const { return _max; }
    void SetRange(float min, float max);
    /// The filled part of the bar, from 0 to 1.
    float Part() const { return _max > _min ? (_value - _min) / (_max - _min) : 0; }

    static void Describe(Fields<ProgressBar>& f);

protected:
    void OnCreate() override { Show(); }
    virtual float Rounded(float value) const { return value; }

private:
    void Show();
    Ref<RectTransform> _fill, _knob;  // both hang on the part of their parent that stands for 0 to 1
    float _min = 0, _max = 1, _value = 0;
};

/// A bar whose value the player chooses.
class Slider : public ProgressBar, public PointerHandler {
public:
    bool IsInteractable = true;
    float Step = 0;  // 0: any value

    unsigned PointerKinds() const override;
    void OnPointer(const PointerEvent& event) override;
    static void Describe(Fields<Slider>& f);

protected:
    float Rounded(float value) const override;
};
