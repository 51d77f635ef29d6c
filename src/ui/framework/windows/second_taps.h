#pragma once
#include <deque>
#include <functional>
#include <map>
#include <vector>

#include "engine/input/input.h"
#include "engine/ui/canvas.h"
#include "foundation/scene/singletons.h"
#include "ui/framework/windows/purpose.h"

/// A tap means what its owner saw when he sent his finger off. Meanwhile a window may have opened or closed, a list may
/// have moved up or a row may stand for something else. So this remembers what lay where during the last moments, and
/// whatever has only just come under a finger takes no tap: everywhere alike, and without any window's help.
///
/// Where he has tapped last, it takes a little longer, since many tap twice, and where real money is asked for it takes
/// longest. What he brings about elsewhere, as by a tab or a cross, counts at once: he knows what will come. So it does
/// where he goes on with the same work, as who closes one window after another, but for a double tap.
///
/// When the finger is lifted, the window first shows what has changed behind it. If the tap would then get him
/// something else or cost more than he has seen, it does nothing. All that is known of things is their `Purpose`.
class SecondTaps : public HiddenSingleton<SecondTaps> {
public:
    /// From the first window on it watches all taps.
    static void WindowOpened(bool isLockingCity);

    // ---- for what a tap is about to do; where no finger asks, as in a lesson, nothing is in its way
    /// What was tapped has come to light by itself a moment ago, as when a window's time was up.
    static bool IsSurprised();
    /// It says that it costs real money.
    static bool IsForRealMoney();
    /// Its owner had the time to see what came up then, in the clock's real time.
    static bool CouldSee(double since);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    /// What takes the taps on an area of the screen.
    struct Thing {
        const Object* taker = nullptr;  // only compared in older pictures, since it may be gone
        std::size_t what = 0;           // of its purpose
        Rect area;                      // on the screen
        bool takesTaps = true, isBlock = false;
        friend bool operator==(const Thing&, const Thing&) = default;
        bool IsSame(const Thing& other) const { return taker == other.taker && what == other.what; }
    };
    struct Picture {
        double time;                // when it could be seen first
        std::vector<Thing> things;  // the uppermost last
    };
    void Look();
    /// Whoever waits behind an invisible block sees what lies there all the same.
    static Thing ThingAt(const Picture& picture, Vec2 point, bool isThroughBlock = false);

    /// A touch, and what it has met.
    struct Tap {
        ::Touch touch;
        const Object* taker = nullptr;  // only compared
        Purpose::Terms terms{};
        std::size_t work = 0;
        float aside = 0;              // from the middle of it
        double since = 0;             // when it has come to lie there
        bool isNew = false;           // the finger may have been meant for something else before
        bool isOwnDoing = false;      // it came after a tap or a drag of his own
        bool isClosing = false;       // it lies on a cross
        bool isAfterClosing = false;  // it came because of a tap on a cross
        bool isMistaken = false;
        double SeenFor() const { return touch.StartTime - since; }
    };
    /// A small button also takes a finger that has just missed it, which then counts as if it had met its edge.
    Vec2 Aim(Vec2 finger) const;
    Tap TapOf(const Touch& touch) const;
    bool IsMistaken(Touch touch);
    double SecondsToSee(const Tap& tap) const;
    void FollowTouches();
    static bool Allows(const std::function<bool(const Tap&)>& isRight);

    std::deque<Picture> _pictures;  // of what has changed, the newest last
    std::vector<Thing> _things;
    std::vector<Canvas::Target> _targets;
    double _lookedAt = 0, _windowTime = -1;
    std::map<int, Tap> _taps;                           // by each finger
    Tap _last{.touch = {.StartTime = -1, .Time = -1}};  // that has ended
};
