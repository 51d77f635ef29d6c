#pragma once
#include "engine/scene/component.h"

class NotificationCounter;

/// The quest bubble: it counts the quests that wait, and opens them.
// TODO: quests: count only those not looked at; the exclamation mark and the icon's animations; silence while a quest
// waits to be finished.
class QuestNotificationButton : public Component {
public:
    void UpdateQuestsCount();
    void OnPress();
    static void Describe(Fields<QuestNotificationButton>& f);

private:
    Ref<NotificationCounter> _questNewCounter;
};
