/*
 * Lays invisible images over the game and passes permitted taps on by hand. UiBlockAllExcept
 * starts from a full block, then sets the permitted objects, the callback and the wait for the
 * spotlight. Clicks that land on an image reach OnPointerClick, which looks up what lies beneath.
 * Objects in _gaps work differently: the image does not take pointers there, so they get them
 * directly. A tap elsewhere or the end of the wait leads to FocusOnTarget, and Reset takes
 * everything down.
 */
#include "ui/framework/guidance/raycast_blocker.h"

#include <algorithm>

#include "engine/ui/canvases.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/pointers.h"
#include "foundation/debug/debug_options.h"
#include "tutorial/windows/tutorial_message_window.h"
#include "ui/framework/guidance/tutorial_focus_v2.h"
#include "ui/framework/ui_system.h"

// True means that the image takes the pointer at this point, false that there is a gap. Objects
// that are gone or inactive make no gap, so a closed element does not leave a hole in the block.
bool BlockGaps::Admits(Vec2 worldPoint) const {
    return std::ranges::none_of(Objects, [worldPoint](const Ref<Object>& one) {
        return one && one->IsActive() && RectTransform::Of(*one)->Contains(worldPoint);
    });
}

void RaycastBlocker::UiBlockAllExcept(bool isNeedRealClick, std::function<void()> clickCallback, BlockMode mode,
                                      Objects objects) {
    // Has to come first: it empties the list and drops the refusal callback of the step before.
    // SetRefusalCallback and LetThrough must therefore be called after this method, not before it.
    BlockAll();
    _canBeClicked = std::move(objects);
    _clickCallback = std::move(clickCallback);
    _isNeedRealClick = isNeedRealClick;
    _mode = mode;
    _isFocusing = false;
    UISystem::Canvas().CanvasGroup().BlocksPointers = true;
    _autoFocus.Stop();
    // With no permitted objects this is a full block, and there is nothing to scroll to or to
    // light.
    if (_canBeClicked.empty()) return;
    // Scrolls at once instead of waiting for the next late update.
    KeepTargetInSight();
    _autoFocus = Start(AutoFocusOnTarget());
}

void RaycastBlocker::BlockAll() {
    _canBeClicked.clear();
    _gaps->Objects.clear();
    _refusalCallback = {};
    SetBlocking(true);
    SetAsLastSibling();
}

void RaycastBlocker::Reset() {
    _canBeClicked.clear();
    _gaps->Objects.clear();
    SetBlocking(false);
    _clickCallback = _refusalCallback = {};
    _isFocusing = false;
    // The spotlight may be missing, for example while the interface is being taken down, so each
    // use here checks for it.
    if (TutorialFocusV2* focus = UISystem::TutorialFocus()) focus->DisableFocus();
    _autoFocus.Stop();
}

bool RaycastBlocker::IsActive() const {
    return _uiBlockRaycast->GetObject().IsActive();
}

// The order counts: among siblings each call lands above those before it, so the block ends up
// over the spotlight, and the message window is raised last.
void RaycastBlocker::SetAsLastSibling() {
    if (TutorialFocusV2* focus = UISystem::TutorialFocus()) focus->GetObject().SetLast();
    _uiBlockRaycast->GetObject().SetLast();
    if (_worldBlockRaycast) _worldBlockRaycast->GetObject().SetLast();
    TutorialMessageWindow::SetOnTop();
}

void RaycastBlocker::OnCreate() {
    // The image in the world is optional, while the one on the screen is required, as SetBlocking
    // and IsActive use it unchecked.
    for (Image* block : {_uiBlockRaycast.Get(), _worldBlockRaycast.Get()}) {
        if (!block) continue;
        block->GetObject().Add<BlockGaps>();
        auto& clicks = block->GetObject().GetOrAdd<PointerTriggers>().On(PointerKind::Click);
        clicks.Subscribe(this, [this](const PointerEvent& event) { OnPointerClick(event.ScreenPosition); });
        auto& presses = block->Get<PointerTriggers>()->On(PointerKind::Press);
        // Listens to presses and not clicks, so the refusal comes as soon as the finger goes down.
        // During a full block no object is permitted, and each press on the image counts as
        // refused.
        presses.Subscribe(this, [this](const PointerEvent& event) {
            if (_refusalCallback && !AllowedObjectAt(event.ScreenPosition)) _refusalCallback();
        });
    }
    _gaps = _uiBlockRaycast->Get<BlockGaps>();
    Pointers::Get().TypingChanged.Subscribe(this, [this](bool isTyping) {
        // Typing matters only when an object has been let through, since the spotlight would
        // otherwise disturb the player at that object.
        if (isTyping && !_canBeClicked.empty() && !_gaps->Objects.empty()) DelayFocus();
    });
}

/// Keeps the object that the player shall tap in sight: they cannot scroll while taps are blocked, and its list may
/// still be filled or arranged.
void RaycastBlocker::OnLateUpdate() {
    KeepTargetInSight();
}

void RaycastBlocker::KeepTargetInSight() const {
    if (Object* target = Target(); target && target->IsActive()) ScrollView::RevealInAll(*target);
}

void RaycastBlocker::SetBlocking(bool isBlocking) {
    _uiBlockRaycast->GetObject().SetActive(isBlocking);
    // The image in the world stays active and merely stops taking pointers, whereas the one on the
    // screen is switched off as an object.
    if (_worldBlockRaycast) _worldBlockRaycast->TakesPointers = isBlocking;
}

void RaycastBlocker::OnPointerClick(Vec2 screenPoint) {
    Object* tapped = AllowedObjectAt(screenPoint);
    if (_canBeClicked.empty()) return;
    // A tap beside the permitted objects does not count as obeyed; it shows the player where to
    // tap.
    if (!tapped) return FocusOnTarget();
    ++_obeyedTaps;
    // Copies the callback, since the tap or the callback may begin the tutorial's next step, which replaces it.
    const auto callback = _clickCallback;
    // The block caught the original tap, so the object gets a new one, and it gets it before the
    // callback runs.
    if (_isNeedRealClick) Pointers::Get().Tap(*tapped);
    if (callback) callback();
}

bool RaycastBlocker::CanTargetBeTapped() const {
    return std::ranges::any_of(_canBeClicked, [](const Ref<Object>& one) { return one && IsWithinReach(*one); });
}

// Probes a grid of 5 by 5 points, so an object that is partly cut off still counts if one probe
// hits it. A missing rectangle or canvas, or an inactive object, gives false.
bool RaycastBlocker::IsWithinReach(const Object& object) {
    constexpr int Steps = 5;
    const RectTransform* area = object.IsActive() ? RectTransform::Of(object) : nullptr;
    const Canvas* canvas = area ? object.GetAbove<Canvas>() : nullptr;
    if (!canvas) return false;
    const Rect bounds = area->WorldBounds(), screen{{0, 0}, Canvases::Get().ScreenSize()};
    for (int i = 0; i < Steps * Steps; ++i) {
        // Adding 0.5 puts each probe in the middle of its cell: i = 7 is column 2, row 1, which
        // gives (0.5, 0.3) of the object's size.
        const Vec2 part = (Vec2(i % Steps, i / Steps) + 0.5f) / float(Steps);
        const Vec2 point = canvas->ToScreen(bounds.Min + bounds.Size() * part);
        // Looks through the whole list of hits and not just its first entry, because the block
        // itself may lie on top.
        if (screen.Contains(point) && std::ranges::count(Pointers::Get().At(point), &object) > 0) return true;
    }
    return false;
}

// Returns the first hit that is itself in the list. A hit on a child of a permitted object does
// not match, and hits on canvases of the other mode are passed over.
Object* RaycastBlocker::AllowedObjectAt(Vec2 screenPoint) const {
    for (Object* hit : Pointers::Get().At(screenPoint)) {
        const BlockMode mode = hit->GetAbove<Canvas>()->FillsScreen ? BlockMode::UiMode : BlockMode::WorldUiMode;
        if (mode != _mode || hit == &_uiBlockRaycast->GetObject()) continue;
        if (std::ranges::any_of(_canBeClicked, [hit](const auto& one) { return one == hit; })) return hit;
    }
    return nullptr;
}

void RaycastBlocker::FocusOnTarget() {
    // Both a stray tap and the end of the wait come here, and the flag keeps the second from
    // starting the reveal again. Objects on canvases in the world get no spotlight.
    if (_isFocusing || _mode == BlockMode::WorldUiMode) return;
    _isFocusing = true;
    if (_canBeClicked.empty() || !_canBeClicked.front()) return;
    RectTransform* target = RectTransform::Of(*_canBeClicked.front());
    if (TutorialFocusV2* focus = UISystem::TutorialFocus(); focus && target)
        focus->FocusOnUiComponent(*target, true, true);
}

/// Takes the spotlight off the tutorial's target when the player begins to type, and starts the wait for it anew.
void RaycastBlocker::DelayFocus() {
    if (TutorialFocusV2* focus = UISystem::TutorialFocus()) focus->DisableFocus();
    // Must be cleared, or FocusOnTarget would return at once when the new wait ends.
    _isFocusing = false;
    _autoFocus.Stop();
    _autoFocus = Start(AutoFocusOnTarget());
}

Routine RaycastBlocker::AutoFocusOnTarget() {
    // A value in the debug options wins over AutoFocus. With neither changed, the wait is 5
    // seconds.
    co_await Seconds(DebugOptions::Current().AutoFocusInTutorial.value_or(AutoFocus));
    while (!_gaps->Objects.empty() && Pointers::Get().Typing()) co_await NextFrame();  // not while the player is typing
    FocusOnTarget();
}

void RaycastBlocker::Describe(Fields<RaycastBlocker>& f) {
    f("block", &RaycastBlocker::_uiBlockRaycast);
    f("worldBlock", &RaycastBlocker::_worldBlockRaycast);
}
