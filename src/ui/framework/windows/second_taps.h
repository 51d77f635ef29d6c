#pragma once
#include <deque>
#include <functional>
#include <map>
#include <vector>

#include "engine/input/input.h"
#include "engine/ui/canvas.h"
#include "foundation/scene/singletons.h"
#include "ui/framework/windows/purpose.h"

/// Refuses taps on what has only just come under a finger. A tap means what the player saw when they sent their finger
/// off; meanwhile a window may have opened or closed, a list may have moved up or a row may stand for something else.
/// So this class remembers what lay where during the last moments, everywhere alike and without any window's help.
///
/// Where the player has tapped last, a thing has to lie a little longer before it takes a tap, since many tap twice,
/// and where real money is asked for it has to lie longest. What the player brings about elsewhere, as by a tab or a
/// cross, can be tapped at once: they know what will come. So can a button with which they go on with the same work, as
/// when they close one window after another, but not by a double tap.
///
/// When the finger is lifted, the window first shows what has changed behind it. If the tap would then get the player
/// something else or cost more than they have seen, it does nothing. All that is known of things is their `Purpose`.
class SecondTaps : public HiddenSingleton<SecondTaps> {
public:
    /// Called when a window opens: the first one makes this class watch all taps.
    static void WindowOpened(bool isLockingCity);

    // ---- questions about the tap that is about to act; without one, as when the tutorial acts, nothing is refused
    /// Whether the tap was meant for a cross (or another way to close a window) that lay there until just now. False
    /// when the player has tapped a cross before: they know that it has gone.
    static bool IsMeantForCross();
    static bool IsForRealMoney();
    /// Whether the player had the time to see what came up at `since`, in the clock's real time.
    static bool CouldSee(double since);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    /// What takes the taps on an area of the screen.
    struct Thing {
        const Object* taker = nullptr;  // only compared in older pictures, since the object may be gone
        std::size_t what = 0;           // what the taker stands for, as its `Purpose` says
        Rect area;                      // on the screen
        bool takesTaps = true, isBlock = false;
        bool isCross = false;  // a tap on it closes a window
        friend bool operator==(const Thing&, const Thing&) = default;
        bool IsSame(const Thing& other) const { return taker == other.taker && what == other.what; }
    };
    struct Picture {
        double time;                // when the player could first see it
        std::vector<Thing> things;  // the uppermost last
    };
    void Look();
    /// The uppermost thing at a point. `isThroughBlock` skips the invisible areas that only keep taps away, since the
    /// player sees through them.
    static Thing ThingAt(const Picture& picture, Vec2 point, bool isThroughBlock = false);

    /// One touch of the screen, and what lay under the finger.
    struct Tap {
        ::Touch touch;
        const Object* taker = nullptr;  // only compared, never used
        Purpose::Terms terms{};
        std::size_t work = 0;
        float aside = 0;            // how far the tap is from the middle of the tapped thing
        double since = 0;           // when the tapped thing has come to lie there
        bool isNew = false;         // the finger may have been meant for what lay there before
        bool isOwnDoing = false;    // the thing came after the player's own tap or drag
        bool isOnCross = false;     // the tap closes a window
        bool isAfterCross = false;  // a cross lay there a moment ago, and no tap on a cross has taken it away
        bool isMistaken = false;
        double SeenFor() const { return touch.StartTime - since; }
    };
    /// Moves a finger that has just missed a small button onto its edge, since the button takes that tap too.
    Vec2 Aim(Vec2 finger) const;
    Tap TapOf(const Touch& touch) const;
    bool IsMistaken(Touch touch);
    double SecondsToSee(const Tap& tap) const;
    void FollowTouches();
    static bool Allows(const std::function<bool(const Tap&)>& isRight);

    std::deque<Picture> _pictures;  // one for each change of what lies where, the newest last
    std::vector<Thing> _things;
    std::vector<Canvas::Target> _targets;
    double _lookedAt = 0, _windowTime = -1;
    std::map<int, Tap> _taps;                           // the tap of each finger
    Tap _last{.touch = {.StartTime = -1, .Time = -1}};  // the last tap that has ended
};
