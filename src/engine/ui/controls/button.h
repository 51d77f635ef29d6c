#pragma once
#include <string>

#include "engine/ui/graphic.h"
#include "engine/ui/pointers.h"

/// A button. While a finger holds it, it is a little smaller and shows its pressed sprite; while it may not be used, it
/// shows its disabled sprite and turns gray with all that is on it.
class Button : public Component, public PointerHandler {
public:
    Event<> Clicked;
    std::string Sound = "Button2";  // "": silent
    std::string Work;               // what the button does, such as "close"; the same for all buttons that do so

    bool IsInteractable() const { return _isInteractable; }
    void SetInteractable(bool is);
    /// Changes the sprites of a button that changes its colour. Without a disabled sprite, `atRest` is shown in gray
    /// while the button may not be used.
    void SetSprites(const Sprite* atRest, const Sprite* pressed = nullptr);

    unsigned PointerKinds() const override;
    void OnPointer(const PointerEvent& event) override;
    static void Describe(Fields<Button>& f);

protected:
    void OnCreate() override;
    void OnDisable() override;

private:
    void SetPressed(bool isPressed);
    void ShowState();
    Routine Shrink();
    /// Gives the button its full size back at once: a finger lifted from the edge must still lie on it.
    void ShowWhole();

    Ref<Image> _image;
    std::string _pressedName, _disabledName;
    Ref<const Sprite> _atRest, _pressedSprite, _disabledSprite;
    Vec2 _restScale{1, 1}, _shownScale{1, 1};  // without a finger on the button, and as the button has last set it
    float _pressedScale = 0.95f, _scale = 1;
    RoutineHandle _shrinking;
    bool _isInteractable = true, _looksUsable = true, _isPressed = false, _isCreated = false;
};
