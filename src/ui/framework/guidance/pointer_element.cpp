/*
 * Places the hand on a perch over a button and runs a looping poke made of scaling and moving.
 * Initialize turns and places the hand, and with IsShowImmediately it also leads to
 * ShowWithCallback; otherwise the caller does that later. One sequence, _sequence, holds first the
 * short start and then the poke, so stopping it stops whichever is running. Hide frees the perch
 * and puts the hand back into its resting state.
 */
#include "ui/framework/guidance/pointer_element.h"

#include "economy/audio/audio_manager.h"
#include "engine/motion/motion.h"
#include "ui/framework/guidance/perch.h"

namespace {
constexpr float PokeLength = 50;
}

// The position has to be set before the poke is built, because MoveX and MoveY read it as the
// point to which the hand returns.
void PointerElement::Initialize(const PointerParamsData& paramsData) {
    AudioManager::SfxPlayer.Play("Button2");
    ResetState();
    SetDirection(paramsData.Direction);
    if (paramsData.Parent) _perch->SitOn(*paramsData.Parent);
    SetPreset(paramsData.Preset);
    Area().SetAnchoredPosition(paramsData.AnchoredPosition);
    if (!paramsData.IsShowImmediately) return;

    // Runs `OnCompleteAction` only at the next update of the animations, when the function that called this one has
    // ended.
    _sequence = Sequence().Append(ScaleTo(this, 1, 0));
    // The parameters are captured by value, since the caller's object may be gone when the
    // sequence completes.
    _sequence.OnComplete([this, paramsData] { ShowWithCallback(paramsData); }).EndWith(*this);
    GetObject().SetActive(true);
}

void PointerElement::ShowWithCallback(const PointerParamsData& paramsData) {
    if (paramsData.OnCompleteAction) paramsData.OnCompleteAction();
    Sequence poke =
        paramsData.IsMoveX ? MoveX(paramsData.Direction, paramsData.LoopCallback) : MoveY(paramsData.LoopCallback);
    // The new loop is stored before the old sequence is killed, because that old one may be the
    // very sequence whose completion is running this method.
    std::exchange(_sequence, poke.Loop()).Kill();
    GetObject().SetActive(true);
}

// Left here only chooses which way a sideways poke goes. The hand keeps the rotation that
// Initialize gave it.
void PointerElement::ShowWithCallback(bool isMoveX, Callback completeCallback, Callback loopCallback) {
    ShowWithCallback({.Direction = WayDirection::Left,
                      .OnCompleteAction = std::move(completeCallback),
                      .LoopCallback = std::move(loopCallback),
                      .IsMoveX = isMoveX});
}

void PointerElement::Hide(const Callback& callback) {
    _perch->Leave();
    ResetState();
    // Called last, so that the callback can show the hand again without the reset undoing it.
    if (callback) callback();
}

void PointerElement::SetDirection(WayDirection direction) {
    // Indexed by WayDirection in its declared order: Top, Right, Bottom, Left. The unturned
    // picture therefore serves Left.
    constexpr float degrees[] = {-90, 180, 90, 0};
    GetObject().SetRotation(degrees[int(direction)]);
}

void PointerElement::SetPreset(AnchorPreset preset) {
    // The presets are numbered row by row from the bottom left. MdR is 5, which gives column 2 and
    // row 1, so the anchor is (1, 0.5).
    const Vec2 point = Vec2(int(preset) % 3, int(preset) / 3) * 0.5f;
    Area().SetAnchors({point, point});
}

// Animations are killed before the scale is restored, or they could go on changing it.
void PointerElement::ResetState() {
    _sequence.Kill();
    Motion::Kill(GetObject());
    GetObject().SetScale(1);
    GetObject().SetActive(false);
}

Sequence PointerElement::MoveX(WayDirection direction, const Callback& loopCallback) {
    // From x = 0 a hand with direction Left moves to 50 and back; with the other directions it
    // moves to -50 and back.
    const float x = Area().AnchoredPosition().x, way = direction == WayDirection::Left ? PokeLength : -PokeLength;
    Sequence poke;
    poke.Append(ScaleTo(this, Axes(1.2f, 0.95f), 0.8f).Ease(Ease::OutQuart))
        .Join(MoveAnchoredTo(this, OnlyX(x + way), 0.6f).Delay(0.2f).Ease(Ease::InQuad))
        .Append(ScaleTo(this, 1, 0.3f))
        .Join(MoveAnchoredTo(this, OnlyX(x), 0.3f).Ease(Ease::OutSine));
    // The way out ends at 0.8 seconds and the way back at 1.1, so the callback comes just after
    // the hand has turned round.
    if (loopCallback) poke.CallAt(0.9f, loopCallback);
    return poke;
}

Sequence PointerElement::MoveY(const Callback& loopCallback) {
    const float y = Area().AnchoredPosition().y;
    Sequence poke;
    poke.Append(ScaleTo(this, Axes(0.85f, 1.05f), 0.4f).Ease(Ease::OutQuart))
        .Append(ScaleTo(this, 1, 0.2f))
        .Join(MoveAnchoredTo(this, OnlyY(y + PokeLength), 0.6f).Ease(Ease::OutQuint))
        .Append(MoveAnchoredTo(this, OnlyY(y), 0.2f).Ease(Ease::OutSine));
    // The move out starts at 0.4 seconds and lasts 0.6, so the callback comes at its farthest
    // point.
    if (loopCallback) poke.CallAt(1, loopCallback);
    return poke;
}

void PointerElement::Describe(Fields<PointerElement>& f) {
    f("perch", &PointerElement::_perch);
}
