#pragma once
#include <string>

#include "engine/ui/graphic.h"
#include "engine/ui/pointers.h"

/// Something to press. While a finger holds it, it shows its pressed sprite and is a little smaller; while it may not
/// be used, it shows its disabled sprite and all that is on it turns gray.
class Button : public Component, public PointerHandler {
public:
    Event<> Clicked;
    std::string Sound = "Button2";  // "": silent
    std::string Work;               // what all buttons do that say the same, such as "close"

    bool IsInteractable() const { return _isInteractable; }
    void SetInteractable(bool is);
    /// The sprite at rest, for buttons that change their colour; without a disabled sprite the same one turns gray.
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
    /// At once: a finger that is lifted from its edge must still lie on it.
    void ShowWhole();

    Ref<Image> _image;
    std::string _pressedName, _disabledName;
    Ref<const Sprite> _atRest, _pressedSprite, _disabledSprite;
    Vec2 _restScale{1, 1};
    float _pressedScale = 0.95f, _scale = 1;
    RoutineHandle _shrinking;
    bool _isInteractable = true, _looksUsable = true, _isPressed = false, _isCreated = false;
};
