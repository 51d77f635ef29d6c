#pragma once
#include "engine/scene/component.h"

class Animator;
class Label;
class QuestIconExclamation;

/// The quest bubble: it counts the quests that the player has not looked at, calls for attention when there are more,
/// and opens the quest viewer.
class QuestNotificationButton : public Component {
public:
    void UpdateQuestsCount();
    void OnPress();
    static void Describe(Fields<QuestNotificationButton>& f);

protected:
    void OnEnable() override;
    void OnDisable() override { _idle.Stop(); }

private:
    void RestartIdle();
    // `Idle` and `AnnounceNewQuests` run on the scene's host, so that new quests are announced even if a window has
    // hidden the bubble.
    static Routine Idle(Ref<QuestNotificationButton> self);
    static Routine AnnounceNewQuests(Ref<QuestNotificationButton> self);

    Ref<Animator> _animator;
    Ref<QuestIconExclamation> _exclamationPoint;
    Ref<Object> _questNewCounter;  // the badge around the number
    Ref<Label> _questNewCount;
    RoutineHandle _idle, _newQuest;
    int _newQuestCount = 0;
    bool _isFirstInitialize = true;  // true until the quest viewer has been open
    bool _isListening = false;
};
