/*
 * Shows what a character says in one of several panels, and waits for the player's tap if the
 * message has an action. The window picks the panel by position, switches the others off, and
 * hands it the text, the portrait's sprite and whether there is an action. The action in
 * `_onClick` thus decides whether the window blocks pointers, whether the tap hint shows and what
 * `IsAwaitingTap` answers. Clean-up empties both stored callbacks.
 */
#include "tutorial/windows/tutorial_message_window.h"

#include "engine/ui/label.h"
#include "ui/framework/windows/window_manager.h"

// ---- the panel

Sequence TutorialMessagePanel::PopUp(Object& portrait, Object& cloud) {
    // Both scales become zero at once, so that neither element is seen at full size before its
    // turn. The steps run one after the other: the portrait settles after 0.4 seconds, the cloud
    // after 0.85.
    portrait.SetScale(0);
    cloud.SetScale(0);
    return Sequence()
        .Append(ScaleTo(portrait, 1.2f, 0.3f))
        .Append(ScaleTo(portrait, 1, 0.1f))
        .Append(ScaleTo(cloud, 1.2f, 0.3f))
        .Append(ScaleTo(cloud, 1, 0.15f));
}

void TutorialMessagePanel::Initialize(const std::string& message, const Image& portret, bool takesTaps) {
    _mainText->SetText(message);
    _portret->SetSprite(portret.Sprite());
    _tapHint->SetActive(takesTaps);
    // At the bottom of the screen, a message that needs no room for the tap hint lies lower and hides less of a list.
    constexpr float RoomForTapHint = 30;
    if (RectTransform& area = *Get<RectTransform>(); area.AnchorMax().y == 0)
        area.SetAnchoredPosition({area.AnchoredPosition().x, takesTaps ? RoomForTapHint : 0});
    _canvasGroup->SetAlpha(0);
    // A panel may be filled again while it still appears; two sequences would then drive the same
    // scales and alpha.
    _appearing.Kill();
    _appearing = PopUp(*_ziziz, *_cloud).Insert(0, FadeTo(_canvasGroup, 1, 0.5f));
}

void TutorialMessagePanel::Describe(Fields<TutorialMessagePanel>& f) {
    using P = TutorialMessagePanel;
    f("text", &P::_mainText);
    f("group", &P::_canvasGroup);
    f("cloud", &P::_cloud);
    f("frame", &P::_ziziz);
    f("portrait", &P::_portret);
    f("tapHint", &P::_tapHint);
}

// ---- the window

void TutorialMessageWindow::Initialize(Params* params) {
    if (!params) return CleanUp();  // nobody could dismiss an empty cloud
    const Params& message = *params;
    _onClick = message.OnClickAction;
    _onClose = message.CloseCallback;
    _group->BlocksPointers = bool(_onClick);
    _trigger->SetActive(_onClick && message.IsTapAnywhere);
    // The enum's value is the index, so the panels must be listed in the order of
    // `MessagePosition`, and the portraits in that of `Speaker`. `at` throws when an entry is
    // missing.
    TutorialMessagePanel& shown = *_panels.at(std::size_t(message.Position));
    for (const auto& panel : _panels) panel->GetObject().SetActive(panel.Get() == &shown);
    shown.Initialize(message.Message, *_portraits.at(std::size_t(message.Portret)), bool(_onClick));
    // The second tap of a double tap must not dismiss a message that the player has not seen yet.
    _deafness.Kill();
    _deafness = Sequence().Wait(0.5f).EndWith(*this);
}

void TutorialMessageWindow::OnClick() {
    // Runs a copy, since the action may close this window, and `OnCleanUp` empties `_onClick`
    // while the action is still running.
    if (const auto action = _onClick; action && !_deafness.IsPlaying()) action();
}

void TutorialMessageWindow::OnCleanUp() {
    _onClick = {};
    // The exchange empties `_onClose` before the callback is handed on, so a second clean-up
    // passes an empty one.
    CleanUp(std::exchange(_onClose, {}));
}

void TutorialMessageWindow::SetOnTop() {
    if (auto* window = WindowManager::Get<TutorialMessageWindow>(); window && window->ActiveSelf())
        window->GetObject().SetLast();
}

bool TutorialMessageWindow::IsAwaitingTap() {
    const auto* window = WindowManager::Get<TutorialMessageWindow>();
    return window && window->ActiveInHierarchy() && window->_onClick;
}

void TutorialMessageWindow::Describe(Fields<TutorialMessageWindow>& f) {
    using W = TutorialMessageWindow;
    f.Base<IWindow>();
    f("group", &W::_group);
    f("trigger", &W::_trigger);
    f("panels", &W::_panels);
    f("portraits", &W::_portraits);
    f.Method("OnClick", &W::OnClick);
}
