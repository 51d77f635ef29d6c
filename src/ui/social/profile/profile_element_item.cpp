/*
 * Draws one choice of the profile editor and answers taps on it. Initialize keeps the params,
 * which later decide whether a tap chooses the element or only shakes its lock, and what a press
 * tells the shared tip.
 */
#include "ui/social/profile/profile_element_item.h"

#include "ui/social/profile/custom_profile_element_tip.h"

void ProfileElementItem::Initialize(const Params& params) {
    _params = params;
    GetObject().Name = "element" + std::to_string(params.Sid);
    _view->SetSprite(params.View.Get());
    _view->SetGray(params.IsLocked && _isGrayWhenLocked);
    _lockGo->SetActive(params.IsLocked);
    _newGo->SetActive(params.IsNew);
}

void ProfileElementItem::Select() {
    // Brings a running animation to its end first, so that quick taps do not start a new punch
    // from a half-turned lock or a half-scaled picture.
    _animation.Complete();
    if (_params.IsLocked) {
        _animation = Sequence().Append(PunchRotation(_lockGo, 20, 0.5f));
        // Leaves before the callback, so a locked element can't become the chosen one.
        return;
    }
    _animation = Sequence().Append(PunchScale(_view, Vec2(0.1f), 0.4f, {.Vibrato = 5}));
    _params.Select(_params.Sid);
}

unsigned ProfileElementItem::PointerKinds() const {
    return KindBit(PointerKind::Press) | KindBit(PointerKind::Release);
}

void ProfileElementItem::OnPointer(const PointerEvent& event) {
    // The tip gets the sid of a locked element and 0 for an unlocked one; the release is passed on
    // in both cases.
    if (event.Kind == PointerKind::Press)
        _params.Tip->OnPointerDown(_params.IsLocked ? _params.Sid : 0, *Get<RectTransform>());
    else
        _params.Tip->OnPointerUp();
}

void ProfileElementItem::Describe(Fields<ProfileElementItem>& f) {
    f("view", &ProfileElementItem::_view);
    f("new", &ProfileElementItem::_newGo);
    f("lock", &ProfileElementItem::_lockGo);
    f("chosen", &ProfileElementItem::_chosen);
    f("grayWhenLocked", &ProfileElementItem::_isGrayWhenLocked);
    f.Method("Select", &ProfileElementItem::Select);
}
