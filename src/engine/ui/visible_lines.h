#pragma once
#include "engine/ui/label.h"

/// Shows only a label's first lines, without dots, at the places that they have in the whole text. To be called again
/// when the label's text or size has changed.
inline void SetVisibleLines(Label& label, int count) {
    const TextLayout& layout = label.Layout();
    int letters = 0;
    for (int line = 0; line < count && letters < layout.CharacterCount(); ++line) {
        const float below = layout.CaretAt(letters).y - layout.FontSize() / 2;
        while (letters < layout.CharacterCount() && layout.CaretAt(letters).y > below) ++letters;
    }
    label.SetVisibleLetters(letters);
}
