#pragma once
#include <functional>
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/ui/canvas.h"

/// Brings a window's parts in when it opens, and out when it closes: side panels slide in from their edge with their
/// elements after them, the central panel grows, and the background fades in.
class WindowBaseAnimationService {
public:
    enum class PanelSide { Left, Right, Top, Bottom, Central };  // a central panel fades instead of sliding
    struct PanelParams {
        Ref<Object> Panel;
        std::vector<Ref<Object>> Elements;  // slide in after the panel, one by one
        PanelSide Side = PanelSide::Left;
        static void Describe(Fields<PanelParams>& f) {
            f("panel", &PanelParams::Panel);
            f("elements", &PanelParams::Elements);
            f("side", &PanelParams::Side);
        }
    };

    void Initialize(std::vector<PanelParams> panels, Ref<CanvasGroup> background, Ref<CanvasGroup> centerPanel,
                    float panelOffset);
    void Play();
    /// Whether the opening animation has been played and not yet reversed.
    bool IsPlayed() const { return bool(_sequence); }
    /// Plays the opening animation backwards. Afterwards everything is exactly where it was before the first `Play`.
    void PlayBackwards(std::function<void()> callback);

private:
    void SetSequence();
    void PanelAnimation(const PanelParams& params);
    void SlideIn(Object& object, Vec2 way, float at);
    void FadeIn(CanvasGroup* group, float to, float seconds);
    void Restore();

    Sequence _sequence;
    std::vector<PanelParams> _panels;
    Ref<CanvasGroup> _background, _centerPanel;
    float _panelOffset = 0;
    std::vector<std::pair<Ref<Object>, Vec2>> _startPosition;
    std::vector<std::pair<Ref<CanvasGroup>, float>> _startAlpha;
};

inline auto Names(WindowBaseAnimationService::PanelSide) {
    using enum WindowBaseAnimationService::PanelSide;
    return EnumNames<WindowBaseAnimationService::PanelSide>{
        {"Left", Left}, {"Right", Right}, {"Top", Top}, {"Bottom", Bottom}, {"Central", Central}};
}
