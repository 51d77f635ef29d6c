/*
 * Declares a button that reacts to the mouse with motion and a cursor change, and the menu's
 * variant, which carries the section it opens. The base receives the pointer events, and the
 * variant adds a click that resets the look and calls a function. Both get their dependencies
 * after creation, and skip a cursor service or function that is not set.
 */
#pragma once
#include <functional>

#include "engine/ui/label.h"
#include "engine/ui/pointers.h"
#include "tools/units_constructor/framework/cursor_service.h"

namespace UnitsConstructor {

/// A button whose text appears only while the mouse is on it.
class PointedButton : public Component, public PointerHandler {
public:
    void SetDependency(CursorService* cursorService) { _cursorService = cursorService; }

    // `OnPointer` treats whatever is not Leave as Enter, so a further kind added here would
    // animate like Enter.
    unsigned PointerKinds() const override { return KindBit(PointerKind::Enter) | KindBit(PointerKind::Leave); }
    void OnPointer(const PointerEvent& event) override;
    static void Describe(Fields<PointedButton>& f);

protected:
    /// Gives the button the look that it has while the mouse is elsewhere.
    void Rest();

private:
    void Animate(float ownScale, float ownSeconds, float textScale, float textAlpha);
    Ref<Label> _buttonText;
    Ref<CursorService> _cursorService;
};

enum class SectionType { Assembly, Marking, Security, Serialize, Settings };
inline auto Names(SectionType) {
    using enum SectionType;
    return EnumNames<SectionType>{{"Assembly", Assembly},
                                  {"Marking", Marking},
                                  {"Security", Security},
                                  {"Serialize", Serialize},
                                  {"Settings", Settings}};
}

class MenuButton : public PointedButton {
public:
    // Hides the base's overload, but calls it to pass on the cursor service.
    void SetDependency(std::function<void(SectionType)> openSection, CursorService* cursorService);
    void OnClick();
    static void Describe(Fields<MenuButton>& f);

private:
    SectionType _sectionType{};
    std::function<void(SectionType)> _openSection;
};

}  // namespace UnitsConstructor
