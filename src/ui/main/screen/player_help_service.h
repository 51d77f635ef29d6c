#pragma once
#include "engine/core/event.h"
#include "foundation/scene/singletons.h"

class RectTransform;

/// Helps beginners who do not know what to do: after a few idle seconds an arrow points at the quest bubble, and
/// leads on from there.
class PlayerHelpService : public HiddenSingleton<PlayerHelpService> {
public:
    enum class HelpState { OpenQuestViewer, OpenUnitInteraction, OpenShopWindow };
    static constexpr int QuestArrowInactivityTime = 5;
    /// The id of a quest: beginners are helped for as long as it is unavailable.
    static constexpr int QuestIdForArrowMechanicEnd = 20;

    static bool IsHelpActive();
    static bool IsArrowActive() { return Instance()._isArrowActive; }
    static void StartArrowWait(RectTransform& questBubble);
    static void StopArrowWait();
    /// Called when the player has tapped what the arrow points at. The arrow that leads on from there goes at the
    /// player's next touch.
    static void SetHelpState(HelpState state);

private:
    Routine WaitForIdle();
    void RestartWait();
    void BreakHelpAtNextTouch();

    Ref<RectTransform> _questBubbleRect;
    RoutineHandle _wait;
    Subscription _onTouch = 0, _onWindow = 0, _breakHelp = 0;
    bool _isArrowActive = false;
};
