#pragma once
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/ui/graphic.h"

/// How a frame of a comic comes in: from one side, or by fading in.
enum class FrameChangeType { None, Left, Right, Up, Down, Alpha };
inline auto Names(FrameChangeType) {
    using enum FrameChangeType;
    return EnumNames<FrameChangeType>{{"None", None}, {"Left", Left}, {"Right", Right},
                                      {"Up", Up},     {"Down", Down}, {"Alpha", Alpha}};
}

class ComicsFrameElement : public Component {
public:
    float CompulsoryPlayingTime = 0.5f;  // seconds that the frame takes to come in, and the least that it is shown
    float OverallPlayingTime = 4;        // seconds until the next frame comes by itself
    ::FrameChangeType FrameChangeType = ::FrameChangeType::Alpha;

    /// Brings the comic's frame in as `type` says; with `None` in the frame's own way.
    Sequence Show(::FrameChangeType type);
    Sequence Hide(::FrameChangeType type);
    static void Describe(Fields<ComicsFrameElement>& f);

private:
    /// Where the comic's frame waits before it comes in.
    Vec2 PlaceOutside(::FrameChangeType type) const;

    Ref<Image> _fadeStrip;  // hides the seam between two sliding frames
};

/// Shows a comic's frames, which are in the panel's template, round and round; buttons go forwards and back.
class ComicsPanel : public Component {
public:
    void OnChangeFrameForwardButtonAction() { _wantedStep = 1; }
    void OnChangeFrameBackButtonAction() { _wantedStep = -1; }
    std::size_t CurrentStageIndex() const { return _currentStageIndex; }
    static void Describe(Fields<ComicsPanel>& f);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void ChangeFrame(bool isForward);

    std::vector<Ref<ComicsFrameElement>> _comicsFrameElements;
    std::size_t _currentStageIndex = 0;
    float _currentTimeProgress = 0;
    int _wantedStep = 0;
    Sequence _sequence;
};
