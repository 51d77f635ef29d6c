#pragma once
#include <iosfwd>
#include <string>
#include <vector>

#include "engine/core/geometry.h"

class Application;
class Object;

/// Plays a script of what a player does, off-screen and as fast as it can, on a stepped clock:
///
///     wait loaded ; wait 2.5          # a condition, or seconds
///     tap 640 360 ; tap ShopWindow/close
///     hold 640 360 0.9 ; drag 100 300 500 300 0.4 ; pinch 640 360 300 200 0.5 ; wheel 640 360 -2 ; type Anna
///     shot city.png ; tree MainInterface ; get wallet ; do give 101 50
///     pause 3600 ; focus off ; focus on ; kill
///     expect MainDashboard/coins 1 200
///
/// Points are pixels from the upper left corner, as one reads them off a picture.
class Drive {
public:
    Drive(Application& application, std::ostream& out, std::ostream& errors);
    /// The program's result: 0 when every step worked. Ends at the first that does not, and tells its line.
    int Play(std::istream& script);

private:
    using Words = std::vector<std::string>;
    void Step(const Words& words);
    void Frames(double seconds);
    void Wait(const Words& words);
    void Move(int finger, Vec2 from, Vec2 to, double seconds);
    void Pinch(Vec2 middle, float from, float to, double seconds);
    void Expect(const Words& words);

    Object& Find(const std::string& path) const;
    /// The place that the words from `first` on name: two numbers or an object. `first` moves behind them.
    Vec2 Point(const Words& words, std::size_t& first) const;

    Application& _application;
    std::ostream &_out, &_errors;
};
