#pragma once
#include "engine/ui/graphic.h"
#include "engine/ui/pointers.h"

/// A check box or a switch: a click turns it on or off. While on, it shows its mark, another sprite, and its knob on
/// the right, as far as each of these is given.
class Toggle : public Component, public PointerHandler {
public:
    Event<> Changed;
    std::string Sound = "Switch";
    bool IsInteractable = true;

    bool IsOn() const { return _isOn; }
    /// Switches the toggle on or off. Raises `Changed` only for a change.
    void SetOn(bool isOn);
    void Flip() { SetOn(!_isOn); }

    unsigned PointerKinds() const override { return KindBit(PointerKind::Click); }
    void OnPointer(const PointerEvent& event) override;
    static void Describe(Fields<Toggle>& f);

protected:
    void OnCreate() override;
    void OnDisable() override { ShowAt(_isOn ? 1 : 0); }

private:
    void ShowAt(float part);
    Routine Slide();

    Ref<Object> _mark;
    Ref<RectTransform> _knob;
    std::string _onSprite, _offSprite;
    float _part = 0;  // where the knob stands, 1 is on
    RoutineHandle _sliding;
    bool _isOn = false;
};
