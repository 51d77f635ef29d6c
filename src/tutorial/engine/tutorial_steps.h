#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "server/time/timer.h"
#include "tutorial/windows/tutorial_message_window.h"
#include "ui/framework/guidance/finger_pointer.h"

class UnitBase;

/// The steps from which the states of tutorials are made. Each step lets the player touch only what it is about, and
/// then enters the next state. Its waits and callbacks end with its state, so no state is skipped or entered twice.
class TutorialSteps : public Watched {
public:
    using Action = std::function<void()>;
    using Position = TutorialMessageWindow::MessagePosition;
    using Speaker = TutorialMessageWindow::Portret;
    using Turn = FingerPointer::FingerTurn;

    /// How the tutorial's finger shows a target, and whether the player's tap on it has its usual effect, too.
    struct Tap {
        Turn From = Turn::Bottom;
        float FingerDelay = 0;
        bool IsReal = false;
    };

    explicit TutorialSteps(int sid) : _currentUnitSid(sid) {}
    void StopWaiting();

    // ---- going on
    /// `Advance` returns the callback that enters the tutorial's next state, `Finish` the one that enters its last
    /// state.
    Action Advance();
    Action Finish();
    /// Wraps a callback, so that it does nothing once the tutorial's current state has ended.
    Action DuringState(Action action);
    void StartTimer(Action callback, float seconds);
    void StopTimer();
    void When(std::function<bool()> condition, Action action);
    /// Runs `action` once the window is open; nothing can be touched until then. Ends the tutorial if no window comes.
    template <class TWindow>
    void WhenOpen(Action action) {
        WhenOpen(TypeOfComponent<TWindow>(), std::move(action));
    }

    // ---- the screen
    /// Flies the camera to a place off the screen, since the player cannot move the view during a tutorial. True when
    /// the flight has begun; a player who is touching the screen is not interrupted.
    static bool BringIntoSight(Vec2 worldPoint);
    /// Removes the tutorial's finger, spotlight, arrows and all blocks of touches; the message stays.
    static void CleanUp();
    /// Removes the tutorial's pointers like `CleanUp`, and then blocks all touches.
    static void BlockAll();
    static void ShowMessage(const char* key, Position position = Position::Bottom, Action onTap = {},
                            bool isTapAnywhere = true, Speaker speaker = Speaker::Ziziz);
    static void ClearMessage();

    // ---- steps
    void ShowDialog(int dialogId, Action onClose);
    void ShowDialog(int dialogId) { ShowDialog(dialogId, Advance()); }
    /// Waits a moment before the dialog, so that the player first sees what they have just collected or built.
    void ShowDialogAfterReward(int dialogId, Action onClose);
    void ShowDialogAfterReward(int dialogId) { ShowDialogAfterReward(dialogId, Advance()); }
    /// Shows a message. The tutorial goes on at a tap, or by itself after `seconds`, unless they are 0.
    void Tell(const char* key, Position position = Position::Bottom, float seconds = 0);
    void TellLast(const char* key, Position position = Position::Bottom);
    /// Asks the player to tap an element of a window. `allow` has the window block all its other elements, and gets the
    /// callback for the tap. The message of `key` keeps clear of the element; without a key the last message stays.
    /// Without a delay no finger points at the element.
    void Ask(const char* key, Position position, const std::function<void(Action)>& allow,
             std::optional<float> fingerDelay = 0.5f);
    /// Flies the camera to the unit, and lets the player tap only that unit.
    void FocusOnUnit(UnitBase& unit, Tap tap, Action onTap);
    void AimAt(UnitBase& unit, Action onArrival, float flightSeconds = 1);
    void PointAt(UnitBase& unit, Tap tap);
    void AllowUnit(UnitBase& unit, Tap tap, Action onTap);
    void AllowElement(RectTransform& element, Tap tap);

    // ---- steps at the chapter's building
    /// The building that this chapter of the tutorial is about. Throws when the city has none of its kind.
    UnitBase& CurrentUnit() const;
    void WhenInCity(Action action);
    void WhenBuildingIsOpen(Action action);
    void FocusOnUnit() { FocusOnUnit(CurrentUnit(), {}, Advance()); }
    /// Has the player drag the first recipe onto the building; a message explains it after `craftMessageDelay` seconds.
    void UnitInteractionCraft(int craftMessageDelay, bool isNeedSpeedUp, int fingerDelay = 0);
    /// Has the player start the building's upgrade, which is ready at once. The camera stays, or goes back to where it
    /// came from.
    void UnitInteractionUpgrade(int fingerDelay = 0, bool isNeedRestoreCamera = false);
    /// Has the player tap the building to collect what is ready.
    void ReadyAction(float fingerDelay = 1);
    void FocusOnShopButton();
    /// Has the player buy the building, and places it at its preset cell, unless `onBuy` does something else.
    void ShopWindow(float fingerDelay = 5, float autoFocus = 12, Action onBuy = {});
    void HitOnMapUnitFromShop(int tapFingerDelay);
    /// Has the player confirm the place of the new building. Runs `tryAgain` if they leave the placement instead.
    void ConfirmPlacement(int tapFingerDelay, Action tryAgain);
    /// Has the player tap the quests' button. `messageKey` may be null, for no message.
    void FocusOnQuestBubble(const char* messageKey, float fingerDelay = 0);
    void FindMission(int questId, int missionId, int fingerDelay);

private:
    void WhenOpen(const ComponentType& window, Action action);
    void OnRecipeDropped(bool isNeedSpeedUp);

    int _currentUnitSid;
    Ref<Timer::TimerData> _timerData;
    RoutineHost _routines;
};
