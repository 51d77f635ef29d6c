#pragma once
#include "engine/ui/label.h"

/// The colours of a text's letters, for labels that change them with their state:
/// `{ "fill": "#fff", "edge": "#8a5316" }`
struct TextLook {
    Color Fill{1, 1, 1}, Edge{0, 0, 0, 0};

    void ApplyTo(Label& label) const {
        TextStyle style = label.Style();
        style.Fill = Fill;
        style.Edge = Edge;
        label.SetStyle(style);
    }
    static void Describe(Fields<TextLook>& f) {
        f("fill", &TextLook::Fill);
        f("edge", &TextLook::Edge);
    }
};
