#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/ui/label.h"
#include "engine/ui/pointers.h"

/// A bar of buttons in three panels, which can sink out of the screen and come back, except during a tutorial.
class HideablePanel : public Component {
public:
    enum class Elements {
        Shop,
        UpdateView,
        LocationTransition,
        Friends,
        CollectionManager,
        Settings,
        RoadBuilder,
        Stock
    };

    void Show() { Slide(false); }
    void Hide() { Slide(true); }
    void AutoChangingState() { Slide(_state); }
    void EnableAll();
    void DisableAll();
    /// Shows or hides one button of the bar, except for those of the updates and of the road building, which only
    /// `DisableAll` hides.
    void SetActiveElement(Elements element, bool active);

    static void Describe(Fields<HideablePanel>& f);

private:
    void Slide(bool isHidden);

    std::vector<Ref<RectTransform>> _panels;
    std::vector<Ref<Object>> _elements;  // in the order of `Elements`
    Sequence _sequence;
    bool _state = false;  // flips with each slide; while true, `AutoChangingState` hides the panels
};

/// Turns the label on its object red while something, such as a price, is out of the player's reach.
class FieldStateElement : public Component {
public:
    void StateActive(bool isAccessible);

private:
    std::optional<Color> _accessibleColor;
};

/// A picture with a text.
class FieldContainerUI : public Component {
public:
    void Initialize(const Sprite* sprite, std::string_view text);
    void Clear();
    Label& TextMesh() const { return *_textMesh; }
    static void Describe(Fields<FieldContainerUI>& f);

private:
    Ref<Label> _textMesh;
    Ref<Image> _previewImage;
};

/// Notices quick flicks on its object: one upwards, then one downwards, and so on.
class UiSwapeElement : public Component, public PointerHandler {
public:
    static constexpr double TargetTime = 0.1;

    unsigned PointerKinds() const override;
    void OnPointer(const PointerEvent& event) override;

private:
    double _startTime = 0;
    bool _isNeedTop = true;
};
