#pragma once
#include <functional>
#include <string>

#include "engine/motion/sequence.h"
#include "engine/ui/rect_transform.h"

class Perch;
struct PointerParamsData;

/// The tutorial's one hand, which pokes at a button until the player has pressed it:
///
///     UISystem::PointerElement()->Initialize({.Direction = Left, .Preset = MdL, .Parent = &buy, ...});
///     UISystem::PointerElement()->Hide();
class PointerElement : public Component {
public:
    /// The side from which the hand points.
    enum class WayDirection { Top, Right, Bottom, Left };
    /// The point of the button at which the hand pokes: bottom, middle or top, and left, centre or right.
    enum class AnchorPreset { BtL, BtC, BtR, MdL, MdC, MdR, TpL, TpC, TpR };
    using Callback = Sequence::Callback;

    /// Moves the hand to another button.
    void Initialize(const PointerParamsData& paramsData);
    void ShowWithCallback(const PointerParamsData& paramsData);
    void ShowWithCallback(bool isMoveX, Callback completeCallback, Callback loopCallback);
    void Hide(const Callback& callback = {});
    bool ActiveSelf() const { return GetObject().IsActiveSelf(); }

    static void Describe(Fields<PointerElement>& f);

private:
    void SetDirection(WayDirection direction);
    void SetPreset(AnchorPreset preset);
    void ResetState();
    Sequence MoveX(WayDirection direction, const Callback& loopCallback);
    Sequence MoveY(const Callback& loopCallback);
    RectTransform& Area() const { return *Get<RectTransform>(); }

    Ref<Perch> _perch;
    Sequence _sequence;
};
inline auto Names(PointerElement::WayDirection) {
    using enum PointerElement::WayDirection;
    return EnumNames<PointerElement::WayDirection>{{"Top", Top}, {"Right", Right}, {"Bottom", Bottom}, {"Left", Left}};
}

struct PointerParamsData {
    PointerElement::WayDirection Direction{};
    PointerElement::AnchorPreset Preset{};
    std::function<void()> OnCompleteAction{};  // called once, when the poking begins
    Vec2 AnchoredPosition{0, 0};               // of the fingertip, from the point of `Preset`
    std::function<void()> LoopCallback{};      // called at each poke
    Ref<RectTransform> Parent{};               // the button; without one the hand stays at its last one
    bool IsShowImmediately = false;            // false: the hand waits, hidden, for `ShowWithCallback`
    bool IsMoveX = false;                      // true to poke sideways instead of up and down
};

/// The words and the button of a panel in which a guide speaks.
struct GuidePanelParamsData {
    std::string Text;
    bool IsShownextButton = false, IsTop = false;
    std::string ButtonText;
};
