#pragma once
#include "engine/ui/label.h"

/// Shows only the first lines of a label, where they stand in the whole text and without dots. That holds for the text
/// and the size that the label has now.
inline void SetVisibleLines(Label& label, int count) {
    const TextLayout& layout = label.Layout();
    int letters = 0;
    for (int line = 0; line < count && letters < layout.CharacterCount(); ++line) {
        const float below = layout.CaretAt(letters).y - layout.FontSize() / 2;
        while (letters < layout.CharacterCount() && layout.CaretAt(letters).y > below) ++letters;
    }
    label.SetVisibleLetters(letters);
}
