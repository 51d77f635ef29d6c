/*
 * Plays a comic as a ring of frames, one of which is active at a time. `OnUpdate` counts the
 * active frame's time and decides when to leave it, either by the player's wish or because its
 * time is up. `ChangeFrame` then picks the neighbour and joins the old frame's `Hide` with the new
 * one's `Show` into one sequence. Both get the same change type, so that the frames move as a
 * pair. The current index moves on only when that sequence completes, and no further change starts
 * while it plays.
 */
#include "tutorial/windows/comics_panel.h"

#include <utility>

#include "engine/core/clock.h"

namespace {
FrameChangeType Reversed(FrameChangeType type) {
    using enum FrameChangeType;
    // Looked up by the enum's number, as is the table in `PlaceOutside`. A change to the order of
    // `FrameChangeType` has to be made in both.
    constexpr FrameChangeType Reverses[] = {None, Right, Left, Down, Up, Alpha};
    return Reverses[int(type)];
}
}  // namespace

// ---- a frame

Vec2 ComicsFrameElement::PlaceOutside(::FrameChangeType type) const {
    const Vec2 directions[] = {{0, 0}, {-1, 0}, {1, 0}, {0, 1}, {0, -1}, {0, 0}};
    // Gives the spot one full frame size away: for a frame of 800 by 600, the direction (-1, 0)
    // gives (-800, 0). A zero direction leaves the frame in its place.
    return directions[int(type)] * Get<RectTransform>()->Size();
}

Sequence ComicsFrameElement::Show(::FrameChangeType type) {
    // `None` from the caller means that the frame uses its own change type.
    if (type == ::FrameChangeType::None) type = FrameChangeType;
    Object& frame = GetObject();
    CanvasGroup& group = frame.GetOrAdd<CanvasGroup>();
    frame.SetActive(true);
    // Scale, alpha and position are all reset, since the frame may have been hidden before: a
    // fading `Hide` leaves it transparent and at double size, a sliding one beside the panel.
    frame.SetScale(1);
    group.SetAlpha(type == ::FrameChangeType::Alpha ? 0 : 1);
    Get<RectTransform>()->SetAnchoredPosition(PlaceOutside(type));
    return Sequence()
        .Append(MoveAnchoredTo(frame, Vec2(0), CompulsoryPlayingTime))
        .Join(FadeTo(group, 1, CompulsoryPlayingTime));
}

Sequence ComicsFrameElement::Hide(::FrameChangeType type) {
    if (type == ::FrameChangeType::None) type = FrameChangeType;
    Object& frame = GetObject();
    const float seconds = CompulsoryPlayingTime;
    if (type == ::FrameChangeType::Alpha)
        return Sequence().Append(FadeTo(frame.GetOrAdd<CanvasGroup>(), 0, seconds)).Join(ScaleTo(frame, 2, seconds));

    // This is where the next frame comes in, so the present one leaves by the opposite side,
    // towards `-next`.
    const Vec2 next = PlaceOutside(type);
    _fadeStrip->GetObject().SetRotation(next.y != 0 ? 90 : 0);
    // Half the way to the next frame is the edge where the two meet: for (-800, 0) the strip sits
    // at (-400, 0). It is turned by 90 degrees for a vertical move.
    _fadeStrip->Area().SetAnchoredPosition(next / 2.0f);
    // With a time of 1 second the strip fades in until 0.5 and is gone again at 0.75, before the
    // move ends.
    return Sequence()
        .Append(MoveAnchoredTo(frame, -next, seconds))
        .Insert(0, FadeTo(_fadeStrip, 1, seconds / 2))
        .Insert(seconds / 2, FadeTo(_fadeStrip, 0, seconds / 4));
}

void ComicsFrameElement::Describe(Fields<ComicsFrameElement>& f) {
    f("fadeStrip", &ComicsFrameElement::_fadeStrip);
    f("compulsoryTime", &ComicsFrameElement::CompulsoryPlayingTime);
    f("overallTime", &ComicsFrameElement::OverallPlayingTime);
    f("change", &ComicsFrameElement::FrameChangeType);
}

// ---- the comic

void ComicsPanel::OnCreate() {
    // Starts at 1, so that the first frame stays as it is and opens the comic.
    for (std::size_t i = 1; i < _comicsFrameElements.size(); ++i) _comicsFrameElements[i]->GetObject().SetActive(false);
}

void ComicsPanel::OnUpdate() {
    if (_comicsFrameElements.size() < 2) return;
    const ComicsFrameElement& active = *_comicsFrameElements[_currentStageIndex];
    _currentTimeProgress += float(Clock::Get().FrameTime());
    // A wish that comes too early is not dropped: it stays in `_wantedStep` until the compulsory
    // time is over and the last change has finished.
    if (_currentTimeProgress <= active.CompulsoryPlayingTime || _sequence.IsPlaying()) return;
    // Taking the wish also clears it. With no wish the value is 0, which counts as forward, so a
    // frame whose time is up gives way to the next.
    if (_wantedStep != 0 || _currentTimeProgress > active.OverallPlayingTime)
        ChangeFrame(std::exchange(_wantedStep, 0) >= 0);
}

void ComicsPanel::ChangeFrame(bool isForward) {
    const std::size_t count = _comicsFrameElements.size();
    // Going back adds `count - 1`, since the index is unsigned and must not fall below zero. With
    // four frames, back from 0 gives 3, and forward from 3 gives 0.
    const std::size_t index = (_currentStageIndex + (isForward ? 1 : count - 1)) % count;
    ComicsFrameElement &active = *_comicsFrameElements[_currentStageIndex], &next = *_comicsFrameElements[index];
    // Going back undoes the way in which the active frame came in, so its own type is reversed and
    // not that of the frame that returns.
    const FrameChangeType type = isForward ? next.FrameChangeType : Reversed(active.FrameChangeType);
    _currentTimeProgress = 0;
    _sequence = Sequence().Append(active.Hide(type)).Join(next.Show(type)).EndWith(*this);
    // The old frame is switched off only now, since it has to stay visible while it moves out.
    _sequence.OnComplete([this, index] {
        _comicsFrameElements[std::exchange(_currentStageIndex, index)]->GetObject().SetActive(false);
    });
}

void ComicsPanel::Describe(Fields<ComicsPanel>& f) {
    f("frames", &ComicsPanel::_comicsFrameElements);
    f.Method("Forward", &ComicsPanel::OnChangeFrameForwardButtonAction);
    f.Method("Back", &ComicsPanel::OnChangeFrameBackButtonAction);
}
