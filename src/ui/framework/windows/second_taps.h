#pragma once
#include "foundation/scene/singletons.h"

class RectTransform;

/// What has just come under a finger takes no tap that was meant for what was there before. For a moment after a tap,
/// whatever else lies at that place by now is covered: a window that has opened, the next row, or what a closed window
/// has laid bare, the city too. A window that has just opened is covered for the time that it takes to see it. Taps
/// elsewhere, and more taps on the same thing, count at once. Where that was gone in between, as with a row of benches,
/// only a double tap counts once.
class SecondTaps : public HiddenSingleton<SecondTaps> {
public:
    /// From the first window on it watches all taps.
    static void WindowOpened(bool isLockingCity);
    static void WindowCloses(const Object& window);
    /// A tap may still be meant for the cross of a window that has just closed by itself, as when its job was done.
    /// What leads to real money waits for the next one.
    static bool IsMeantForGoneWindow();
    /// The thing under the finger stays and means something else from now on, as a row that is filled anew.
    static void Renew() { Instance()._isRenewed = true; }

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    /// Who would get a tap there; null for the city. Only to be compared, since it may be gone.
    const Object* TargetAt(Vec2 screenPoint) const;
    void FollowTouches();
    bool IsCovered(Vec2 screenPoint) const;
    /// What was tapped last, and it still means the same.
    bool IsSameAgain(Vec2 screenPoint) const;
    /// False when nothing is.
    bool CoverWhatIsNew();
    void Cover(const Rect& area);

    Ref<RectTransform> _cover;
    const Object* _target = nullptr;  // of the last tap
    Vec2 _place{0, 0};                // on the screen
    double _tapTime = -1, _windowTime = -1, _surpriseTime = -1;
    int _finger = -1;  // that is down for it
    bool _isRenewed = false, _wasGone = false;
};
