/*
 * Fills and empties small reusable elements.
 */
#include "ui/framework/elements/simple_elements.h"

#include "foundation/text/string_extension.h"

void ButtonElementUI::Clear() {
    Image()->SetMaterial(nullptr);
    Image()->SetSprite(nullptr);
    Text()->SetColor({});
    Text()->SetText("");
}

void ClockElement::Initialize(int secAmount) {
    _formattedTimeText->SetText(StringExtension::ToClock(secAmount));
}

void HeadElement::SetText(std::string_view text) {
    GetObject().GetBelow<Label>(true)->SetText(text);
    // The area is laid out anew so that it follows the new text.
    if (auto* area = Get<RectTransform>()) area->Rebuild();
}

void GraphicColorPalette::Initialize(int i) {
    // `Color()` reads `_i`, so the index comes first; it must be below the size of `_colors`.
    _i = i;
    _component->SetColor(Color());
}
void GraphicColorPalette::CleanUp() {
    _i = -1;
    _component->SetColor(Color());
}
