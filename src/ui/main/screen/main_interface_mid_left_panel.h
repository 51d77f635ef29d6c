#pragma once
#include "engine/motion/sequence.h"
#include "engine/ui/rect_transform.h"
#include "ui/main/screen/quest_notification_button.h"

/// Carries the quest bubble at the left edge of the main screen, and lets the beginners' help point at it.
class MainInterfaceMidLeftPanel : public Component {
public:
    void Initialize();
    void QuestUpdates() { _questNotificationButton->UpdateQuestsCount(); }
    void Show() { SlideTo(-311); }
    void Hide();
    RectTransform& QuestBubbleRect() const { return *_questNotificationButton->Get<RectTransform>(); }

    static void Describe(Fields<MainInterfaceMidLeftPanel>& f);

private:
    void SlideTo(float x);

    Ref<QuestNotificationButton> _questNotificationButton;
    Sequence _animation;
};
