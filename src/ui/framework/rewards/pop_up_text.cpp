/*
 * Runs a rising text from pool to pool. `Initialize` makes it opaque again, and `StartAnimation`
 * places it and starts the one sequence that moves and fades it. The end of that sequence hands it
 * back to the pool, where `DestroyObject` strips it for the next use.
 */
#include "ui/framework/rewards/pop_up_text.h"

#include <algorithm>

#include "engine/render/renderer.h"
#include "engine/render/text/text_renderer.h"
#include "foundation/lookups/pictures.h"
#include "interaction/interaction_system.h"
#include "ui/framework/rewards/fitted_icon.h"
#include "world/map_system.h"

void PopUpTextBase::StartAnimation(Vec2 position, int sid, const std::string& text) {
    constexpr float AnimationTime = 2, Rise = 3, Margin = 0.2f;
    if (sid != 0) ShowFittedIcon(*_icon, IconHelper::LoadIcon(sid), _iconSize);
    _text->Text = text;
    // Leaves out the gap of one unit for the icon when the text has none.
    const float width = _text->Bounds().Size().x, gap = _icon->GetSprite() ? 0.f : 1.f;
    // The text begins one unit right of the object's origin: at x 10, a text 4 wide without an
    // icon puts the origin at 7 and itself from 8 to 12.
    float left = position.x - width / 2 - gap;
    // Moves a text at the screen's edge inwards, to be seen whole.
    const CameraControlBase& camera = InteractionSystem::CameraControl();
    const float first = camera.ScreenToWorldPoint({0, 0}).x;
    const float last = camera.ScreenToWorldPoint(Renderer::Get().ScreenSize()).x;
    // A place outside the view is left alone, so its text does not slide into sight.
    if (position.x > first && position.x < last)
        left = std::max(std::min(left, last - width - 1 - Margin), first - gap + Margin);
    GetObject().SetWorldPosition({left, position.y});

    _sequence = Sequence()
                    .Append(MoveWorldTo(*this, OnlyY(position.y + Rise), AnimationTime).Ease(Ease::InQuad))
                    .Join(FadeTo(_text, 0, AnimationTime).Ease(Ease::InCubic))
                    .Join(FadeTo(_icon, 0, AnimationTime).Ease(Ease::InCubic))
                    .Call([this] { PoolObjectsManager::DestroyInstance(this); })
                    .EndWith(*this);
}

void PopUpTextBase::InitialInitialize() {
    GetObject().SetParent(&MapSystem::Popups());
}

void PopUpTextBase::Initialize() {
    GetObject().SetActive(true);
    _text->Tint.A = _icon->Tint.A = 1;
}

void PopUpTextBase::DestroyObject() {
    _sequence.Kill();
    // `StartAnimation` leaves the icon alone for sid 0 and reads the gap from its sprite, so a
    // sprite kept here would show beside the next text.
    _icon->SetSprite(static_cast<const Sprite*>(nullptr));
    GetObject().SetActive(false);
}

void PopUpTextBase::Describe(Fields<PopUpTextBase>& f) {
    f("text", &PopUpTextBase::_text);
    f("icon", &PopUpTextBase::_icon);
    f("iconSize", &PopUpTextBase::_iconSize);
}
