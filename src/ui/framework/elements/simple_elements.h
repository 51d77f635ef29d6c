#pragma once
#include <string>
#include <vector>

#include "engine/ui/graphic.h"
#include "engine/ui/label.h"

/// A button with a picture and words, for lists that reuse their buttons.
class ButtonElementUI : public Component {
public:
    ::Image* Image() const { return Get<::Image>(); }
    Label* Text() const { return GetObject().GetBelow<Label>(true); }
    void Clear();
};

/// A clock with a duration beside it: 3725 seconds are "01:02:05". Whole days are left out.
class ClockElement : public Component {
public:
    void InitializeByDefault(const Sprite* clock) { _clockImage->SetSprite(clock); }
    void Initialize(int secAmount);
    void Clear() { _formattedTimeText->SetText(""); }

    static void Describe(Fields<ClockElement>& f) {
        f("formattedTimeText", &ClockElement::_formattedTimeText);
        f("clockImage", &ClockElement::_clockImage);
    }

private:
    Ref<Label> _formattedTimeText;
    Ref<Image> _clockImage;
};

/// A heading that is as large as its text.
class HeadElement : public Component {
public:
    const std::string& Text() const { return GetObject().GetBelow<Label>(true)->Text(); }
    void SetText(std::string_view text);
};

/// Gives a graphic one of several colours.
class GraphicColorPalette : public Component {
public:
    void Initialize(int i);
    void CleanUp();
    /// The colour chosen for the graphic; transparent black while there is none.
    ::Color Color() const { return _i < 0 ? Nothing : _colors[std::size_t(_i)]; }

    static void Describe(Fields<GraphicColorPalette>& f) {
        f("component", &GraphicColorPalette::_component);
        f("colors", &GraphicColorPalette::_colors);
    }

private:
    static constexpr ::Color Nothing{0, 0, 0, 0};
    Ref<Graphic> _component;
    std::vector<::Color> _colors;
    int _i = -1;
};
