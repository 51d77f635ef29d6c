#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "server/time/timer.h"
#include "tutorial/windows/tutorial_message_window.h"
#include "ui/framework/guidance/finger_pointer.h"

class UnitBase;

/// What the states of tutorials are written with. Each step lets the player touch only what it is about, and enters
/// the next state when he has. What a step still waits for ends with its state, and the callbacks that it has handed
/// out do nothing from then on, so no state is skipped or entered twice.
class TutorialSteps : public Watched {
public:
    using Action = std::function<void()>;
    using Position = TutorialMessageWindow::MessagePosition;
    using Speaker = TutorialMessageWindow::Portret;
    using Turn = FingerPointer::FingerTurn;

    /// How the finger shows a target, and whether the tap on it also does what it always does.
    struct Tap {
        Turn From = Turn::Bottom;
        float FingerDelay = 0;
        bool IsReal = false;
    };

    explicit TutorialSteps(int sid) : _currentUnitSid(sid) {}
    void StopWaiting();

    // ---- going on
    /// Callbacks that enter the next state, or the last one.
    Action Advance();
    Action Finish();
    /// The callback, for as long as the current state lasts.
    Action DuringState(Action action);
    void StartTimer(Action callback, float seconds);
    void StopTimer();
    void When(std::function<bool()> condition, Action action);
    /// Nothing can be touched until the window is open. A tutorial whose window does not come is over.
    template <class TWindow>
    void WhenOpen(Action action) {
        WhenOpen(TypeOfComponent<TWindow>(), std::move(action));
    }

    // ---- the screen
    /// The player cannot move the view during a tutorial. True when the place was off the screen and the view flies
    /// there; a busy finger is not interrupted.
    static bool BringIntoSight(Vec2 worldPoint);
    /// Takes finger, spotlight, arrows and all blocks away; the message stays.
    static void CleanUp();
    /// The same, but nothing can be touched.
    static void BlockAll();
    static void ShowMessage(const char* key, Position position = Position::Bottom, Action onTap = {},
                            bool isTapAnywhere = true, Speaker speaker = Speaker::Ziziz);
    static void ClearMessage();

    // ---- steps
    void ShowDialog(int dialogId, Action onClose);
    void ShowDialog(int dialogId) { ShowDialog(dialogId, Advance()); }
    /// The player first sees what was just collected or built.
    void ShowDialogAfterReward(int dialogId, Action onClose);
    void ShowDialogAfterReward(int dialogId) { ShowDialogAfterReward(dialogId, Advance()); }
    /// A message that goes on at a tap, or by itself after so many seconds.
    void Tell(const char* key, Position position = Position::Bottom, float seconds = 0);
    void TellLast(const char* key, Position position = Position::Bottom);
    /// `allow` has a window block all but one of its elements, and gets the callback for the tap there. The message
    /// keeps clear of that element; without a key the one that is shown stays. Without a delay no finger comes.
    void Ask(const char* key, Position position, const std::function<void(Action)>& allow,
             std::optional<float> fingerDelay = 0.5f);
    /// The camera flies to the unit, and the player taps it.
    void FocusOnUnit(UnitBase& unit, Tap tap, Action onTap);
    void AimAt(UnitBase& unit, Action onArrival, float flightSeconds = 1);
    void PointAt(UnitBase& unit, Tap tap);
    void AllowUnit(UnitBase& unit, Tap tap, Action onTap);
    void AllowElement(RectTransform& element, Tap tap);

    // ---- steps at the chapter's building
    /// Throws when the city has none.
    UnitBase& CurrentUnit() const;
    void WhenInCity(Action action);
    void WhenBuildingIsOpen(Action action);
    void FocusOnUnit() { FocusOnUnit(CurrentUnit(), {}, Advance()); }
    /// The first recipe is dragged onto it; words explain that after `craftMessageDelay` seconds.
    void UnitInteractionCraft(int craftMessageDelay, bool isNeedSpeedUp, int fingerDelay = 0);
    /// The upgrade is started, and ready at once. The camera stays, or goes back to where it came from.
    void UnitInteractionUpgrade(int fingerDelay = 0, bool isNeedRestoreCamera = false);
    /// What is ready is collected.
    void ReadyAction(float fingerDelay = 1);
    void FocusOnShopButton();
    /// It is bought, and placed at its preset cell, unless `onBuy` does something else.
    void ShopWindow(float fingerDelay = 5, float autoFocus = 12, Action onBuy = {});
    void HitOnMapUnitFromShop(int tapFingerDelay);
    /// It is being placed; if the player gets out of that, `tryAgain` runs.
    void ConfirmPlacement(int tapFingerDelay, Action tryAgain);
    /// The message may be null.
    void FocusOnQuestBubble(const char* messageKey, float fingerDelay = 0);
    void FindMission(int questId, int missionId, int fingerDelay);

private:
    void WhenOpen(const ComponentType& window, Action action);
    void OnRecipeDropped(bool isNeedSpeedUp);

    int _currentUnitSid;
    Ref<Timer::TimerData> _timerData;
    RoutineHost _routines;
};
