#pragma once
#include <functional>

#include "engine/motion/sequence.h"
#include "ui/framework/elements/text_look.h"

class NotificationCounter;

/// Base of the tabs in a column at the side of a window ("parts/side_button"): a name, a badge, and an outline that
/// breathes while the tab is chosen.
class SideButtonBase : public Component {
public:
    static constexpr float PreferredHeight = 130;

    void OnClick();
    void OnSelect();
    void OnDeselect();
    /// Shows a number in the tab's badge, which jumps at each change and is hidden at 0.
    void SetNotification(int count);

    static void Describe(Fields<SideButtonBase>& f);

protected:
    void OnCreate() override;

    Ref<Label> _textMeshName;
    Ref<CanvasGroup> _canvasGroup;
    std::function<void()> _onClick;
    bool _wasInitialInitialized = false;

private:
    void ShowState(bool isHighlighted);

    Ref<Label> _textMeshNotificationAmount;
    Ref<NotificationCounter> _notificationCounter;
    Ref<Image> _imageOutline;
    Ref<Object> _gameObjectIdle, _gameObjectHighlighted, _gameObjectNotification;
    TextLook _materialHighlighted, _materialDefault;  // how the tab's name looks
    Sequence _sequenceOutline;
};
