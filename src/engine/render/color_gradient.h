#pragma once
#include <algorithm>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/geometry.h"

/// Colours that change along a way from 0 to 1. In content: { "keys": [{ "at": 0, "color": "#fff" }, ...] }, in rising
/// order.
struct ColorGradient {
    struct Key {
        float At = 0;
        Color Value;
        friend bool operator==(const Key&, const Key&) = default;
        static void Describe(Fields<Key>& f) {
            f("at", &Key::At);
            f("color", &Key::Value);
        }
    };
    std::vector<Key> Keys;
    bool IsStepped = false;  // each colour holds up to its key, without blending

    /// The colour at a place from 0 to 1. White without keys; beyond the outer keys their colours stay.
    Color At(float place) const {
        if (Keys.empty()) return {};
        const auto next = std::find_if(Keys.begin(), Keys.end(), [&](const Key& key) { return key.At >= place; });
        if (next == Keys.end()) return Keys.back().Value;
        if (next == Keys.begin() || IsStepped) return next->Value;
        const Key& last = next[-1];
        return Mix(last.Value, next->Value, (place - last.At) / (next->At - last.At));
    }

    friend bool operator==(const ColorGradient&, const ColorGradient&) = default;
    static void Describe(Fields<ColorGradient>& f) {
        f("keys", &ColorGradient::Keys);
        f("stepped", &ColorGradient::IsStepped);
    }
};
