/*
 * Switches a tab between its idle and highlighted look and keeps its badge up to date. `OnSelect`
 * and `OnDeselect` both go through `ShowState`, which ends the running outline animation;
 * selecting then starts a new loop.
 */
#include "ui/framework/elements/side_button_base.h"

#include "ui/framework/animations/attention_animations.h"

void SideButtonBase::Describe(Fields<SideButtonBase>& f) {
    using B = SideButtonBase;
    f("title", &B::_textMeshName);
    f("notification", &B::_gameObjectNotification);
    f("notificationAmount", &B::_textMeshNotificationAmount);
    f("notificationCounter", &B::_notificationCounter);
    f("outline", &B::_imageOutline);
    f("idle", &B::_gameObjectIdle);
    f("highlighted", &B::_gameObjectHighlighted);
    f("highlightedLook", &B::_materialHighlighted);
    f("defaultLook", &B::_materialDefault);
    f.Method("OnClick", &B::OnClick);
}

void SideButtonBase::OnCreate() {
    _canvasGroup = Get<CanvasGroup>();
}

void SideButtonBase::OnClick() {
    if (const auto onClick = _onClick) onClick();  // a copy, since the callback may fill this button anew
}

void SideButtonBase::OnSelect() {
    ShowState(true);
    // Must follow `ShowState`, which kills this sequence. One round takes 1.6 + 1.2 = 2.8 seconds
    // and ends at full opacity.
    _sequenceOutline = Sequence()
                           .Append(FadeTo(_imageOutline, 0.5f, 1.6f).Ease(Ease::InOutBack))
                           .Append(FadeTo(_imageOutline, 1, 1.2f).Ease(Ease::InOutCubic))
                           .Loop();
}

void SideButtonBase::OnDeselect() {
    ShowState(false);
}

void SideButtonBase::ShowState(bool isHighlighted) {
    _gameObjectIdle->SetActive(!isHighlighted);
    _gameObjectHighlighted->SetActive(isHighlighted);
    (isHighlighted ? _materialHighlighted : _materialDefault).ApplyTo(*_textMeshName);
    _sequenceOutline.Kill();
    // The killed fade may have left the outline half transparent.
    _imageOutline->SetColor({1, 1, 1});
}

void SideButtonBase::SetNotification(int count) {
    // The shown texts are compared, not the counts, so setting 3 twice in a row makes the badge
    // jump once at most.
    const std::string before = _textMeshNotificationAmount->Text();
    NotificationCounterHelper::ShowCount(*_textMeshNotificationAmount, count);
    _gameObjectNotification->SetActive(count > 0);
    if (count > 0 && before != _textMeshNotificationAmount->Text()) _notificationCounter->Play();
}
