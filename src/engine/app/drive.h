#pragma once
#include <cstddef>
#include <filesystem>
#include <functional>
#include <iosfwd>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/json.h"

class Application;
class Input;
class OperationTable;
class Words;

/// Plays a script of what a player does, off-screen and as fast as it can, on a stepped clock:
///
///     wait loaded ; wait 2.5 ; wait shown ShopWindow ; wait gone ShopWindow
///     tap 640 360 ; tap ShopWindow/close ; tap ShopWindow/card[2]/buy
///     hold 640 360 0.9 ; drag 100 300 500 300 0.4 ; pinch 640 360 300 200 0.5 ; wheel 640 360 -2
///     pace 10                                       # from here on the game draws only so many frames a second
///     type Annie ; erase 2 ; type a ; enter         # into the field that was tapped
///     press card ; move 500 300 0.4 ; lift          # one finger, step by step
///     key F1 ; key-down "Left Shift" ; key-up "Left Shift"
///     point 640 360 ; click 640 360 right ; pull 640 360 700 360 0.3 right    # the mouse, as developers use it
///     shot city.png ; tree MainInterface ; get wallet ; do give 101 50
///     pause 3600 ; focus off ; focus on
///     quit 60 ; kill ; wait ended                   # each ends the script; the last when the game ends by itself
///     expect MainDashboard/coins 1 200              # the texts on an object
///     expect-get wallet /101 65                     # one member of an answer; also: /101 >= 65
///     allow-error is damaged                        # from here on, errors with these words are expected
///
/// The step `get operations` lists all steps, with those that the game has added to `Operations`.
///
/// A place is two numbers, pixels from the upper left corner as one reads them off a picture, or an object that is
/// shown (`Sight::Find`). A finger waits a moment for its object, as a player waits for a window to open; the step
/// fails when the object stays hidden, covered or off the screen.
///
/// A step also fails when the game has ended before it, when an unannounced error was logged, or when a text on the
/// screen overflows its label after it.
class Drive {
public:
    /// `pictures` is the folder in which `shot FILE` saves, by default the one from which the program was started.
    Drive(Application& application, std::ostream& out, std::ostream& errors, std::filesystem::path pictures = {});
    ~Drive();
    /// Plays a script and answers the program's result: 0 when every step worked. Stops at the first step that fails,
    /// and reports its line.
    int Play(std::istream& script);

private:
    using Line = std::vector<std::string>;
    void AddGestures();
    void AddKeys();
    void AddWaits();
    void AddChecks();
    void AddDeviceSteps();

    void Step(const Line& line);
    Json Run(const Line& line);
    void CheckTexts();

    /// Lets moments pass: sixtieths of a second, in each of which a finger can move. The game may draw less often.
    void Pass(int moments);
    void Frames(int count);
    /// Plays frames until a condition holds; false when it does not within `seconds`.
    bool WaitUntil(const std::function<bool()>& holds, double seconds);

    /// Returns the point that a place in a script means: two numbers, or an object's name. Waits until a finger can
    /// reach the object, and throws when it never can.
    Vec2 Reach(const std::string& place);
    Input& Hand() const;
    void Press(int finger, Vec2 at);
    void Move(int finger, Vec2 to, double seconds);
    void Lift(int finger);
    Vec2 PlaceOfFinger(int finger) const;
    void Pinch(Vec2 middle, float from, float to, double seconds);

    void ExpectAnswer(const Words& words);
    Json TakeFrameCost();

    Application& _application;
    std::ostream &_out, &_errors;
    const std::filesystem::path _pictures;
    std::unique_ptr<OperationTable> _steps;
    int _pace = 1, _moments = 0;       // how many make a frame, and how many have passed since the last frame
    std::map<int, Vec2> _fingers;      // where each pressed finger is
    std::set<std::string> _overflows;  // complaints about texts that were logged already
    struct Cost {
        int frames = 0;
        double cpuSeconds = 0;
        std::size_t allocations = 0;
    } _cost;
    bool _isOver = false;  // the game has ended, as the script wanted
};
