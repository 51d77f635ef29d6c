#pragma once
#include <deque>
#include <map>
#include <vector>

#include "engine/ui/canvas.h"
#include "foundation/scene/singletons.h"
#include "ui/framework/lists/row.h"

struct Touch;

/// A tap means what its owner saw when he sent his finger off. Meanwhile a window may have opened or closed, a list may
/// have moved up or a row may stand for something else. So this remembers what lay where during the last moments, and
/// whatever has only just come under a finger takes no tap: everywhere alike, and without any window's help.
///
/// Where he has tapped last, it takes a little longer, since many tap twice, and where a price in real money is shown
/// it takes longest. What he brings about elsewhere, as by a tab or a cross, counts at once: he knows what will come.
///
/// When the finger is lifted, the window first shows what has changed behind it. If the tap would then get him
/// something else, another amount or a higher price than he has seen, it does nothing.
class SecondTaps : public HiddenSingleton<SecondTaps> {
public:
    /// From the first window on it watches all taps.
    static void WindowOpened(bool isLockingCity);
    /// For buttons that lead to real money: what is being tapped has come to light by itself a moment ago, as when a
    /// window's time was up.
    static bool IsSurprised();
    /// For prices in the city: whoever taps now had the time to see what came up then, in the clock's real time.
    static bool CouldSee(double since);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    /// What takes the taps on an area of the screen.
    struct Thing {
        const Object* taker = nullptr;  // only compared, since it may be gone
        std::size_t meaning = 0;
        Rect area;  // on the screen
        bool takesTaps = true, isBlock = false;
        friend bool operator==(const Thing&, const Thing&) = default;
        bool IsSame(const Thing& other) const { return taker == other.taker && meaning == other.meaning; }
    };
    struct Picture {
        double time;                // when it could be seen first
        std::vector<Thing> things;  // the uppermost last
    };
    void Look();
    /// Whoever waits behind an invisible block sees what lies there all the same.
    static Thing ThingAt(const Picture& picture, Vec2 point, bool isThroughBlock = false);
    struct Stay {
        double since = 0;
        bool isNew = false;  // a finger may have been meant for something else before
    };
    /// Of what lies there now.
    Stay StayAt(Vec2 screenPoint) const;
    /// It came after a tap or a drag of his own.
    bool IsOwnDoing(double since) const;
    bool IsMistaken(const Touch& touch);
    double SecondsToSee(const Touch& touch, double since) const;
    void FollowTouches();

    std::deque<Picture> _pictures;  // of what has changed, the newest last
    std::vector<Thing> _things;
    std::vector<Canvas::Target> _targets;
    double _lookedAt = 0;

    Vec2 _place{0, 0};  // of the last touch that has ended, on the screen
    double _touchStart = -1, _touchTime = -1, _windowTime = -1;
    bool _hasDragged = false;

    struct Pressed {
        const Object* taker;  // only compared
        Row::Terms terms;
    };
    std::map<int, Pressed> _pressed;  // by each finger
    double _mistakeTime = -1;         // when a touch that came too soon began
    double _pressedFor = 0;           // how long it had lain there by then
    bool _isPressExpected = false;
};
