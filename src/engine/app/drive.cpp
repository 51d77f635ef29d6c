/*
 * Reads a script line by line, splits it into steps of words, and runs each step against the
 * game's own operations first and then against a table that the constructor fills with callbacks.
 * Gestures, keys and waits all end in `Pass` or `Frames`, which move the game on. `Pass` counts
 * moments and plays a frame when `_pace` of them have gathered, so fingers can move between two
 * frames. After a step, overflowing texts are logged and logged errors are thrown; `Play` catches
 * the exception, reports the line and stops.
 */
#include "engine/app/drive.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <ctime>
#include <istream>
#include <nlohmann/json.hpp>
#include <optional>
#include <ostream>
#include <stdexcept>

#include "engine/app/application.h"
#include "engine/app/operations.h"
#include "engine/app/sight.h"
#include "engine/core/allocations.h"
#include "engine/core/log_book.h"
#include "engine/core/text/strings.h"
#include "engine/input/input.h"
#include "engine/render/renderer.h"
#include "engine/scene/scene.h"

namespace {

// How long steps of a script wait at most, in the game's seconds.
constexpr double LongestWait = 600, LongestWaitForObject = 60, FingersPatience = 3;

/// Turns seconds into moments, sixty to a second: a finger moves in each, however seldom the game draws. Whole moments,
/// so that ten times 0.1 seconds are as long as one second.
int MomentsIn(double seconds) {
    // The half rounds to the nearest moment: 0.1 seconds give 6.5 and so 6 moments, 0.004 seconds
    // give 0. The bounds turn a negative time into no moments and keep a huge one within an `int`.
    return int(std::clamp(seconds / Application::FrameLength + 0.5, 0.0, 1e9));
}

// Counts the processor time of the calling thread alone, so neither waiting nor the work of other
// threads shows in the cost of a frame.
double ProcessorSeconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

/// Splits a line of a script into steps, and each step into words. Steps are separated by " ; "; '#' at the start of a
/// word begins a comment; quotes keep blanks together, and '...' keeps quotes too.
std::vector<std::vector<std::string>> StepsOf(const std::string& line) {
    // Begins with one empty step, so that `steps.back()` exists before the first word is finished.
    std::vector<std::vector<std::string>> steps(1);
    std::string word;
    char quote = '\0';  // the quotation mark that is open
    bool hasWord = false;
    const auto finish = [&] {
        // A ";" separates steps as a word of its own; in "a;b" it is an ordinary character.
        if (hasWord && word == ";" && !quote)
            steps.emplace_back();
        else if (hasWord)
            steps.back().push_back(word);
        word.clear();
        hasWord = false;
    };
    for (const char c : line) {
        // An apostrophe opens a quotation only before a word, where it keeps the quotes of JSON.
        if (quote ? c == quote : c == '"' || (c == '\'' && !hasWord)) {
            // A mark closes the quotation that it opened. The other kind of mark is plain text
            // inside it, so '{"a":1}' keeps its double quotes.
            quote = quote ? '\0' : c;
            // Counts as a word even when nothing stands between the marks, so "" passes on an
            // empty word.
            hasWord = true;
        } else if (c == ' ' && !quote) {
            finish();
        } else if (c == '#' && !hasWord && !quote) {
            break;
        } else {
            word += c;
            hasWord = true;
        }
    }
    // The last word has no blank behind it to finish it.
    finish();
    // Blank lines, comments and a trailing ";" leave steps without words, and `Step` needs a first
    // word to read.
    std::erase_if(steps, [](const auto& step) { return step.empty(); });
    return steps;
}

/// Joins the two numbers of a place on the screen into one word, as in a step's usage: "drag PLACE PLACE SECONDS".
std::vector<std::string> JoinPlaces(std::vector<std::string> line, std::string_view usage) {
    // The usage tells which words are places. "drag 100 300 500 300 0.4" becomes "drag", "100
    // 300", "500 300", "0.4"; the loop stops at SECONDS, so the time is not joined to anything.
    const auto declared = Split(usage, " ");
    for (std::size_t at = 1; at < declared.size() && declared[at] == "PLACE"; ++at) {
        // `Words` is made anew in each round because the line shrinks when a pair is joined. An
        // object's path is one word already and is passed over.
        if (const Words words(line); !words.IsNumber(at) || !words.IsNumber(at + 1)) continue;
        line[at] += " " + line[at + 1];
        line.erase(line.begin() + std::ptrdiff_t(at) + 1);
    }
    return line;
}

/// Reads a place that is written as two numbers; no value when the place is an object's path.
std::optional<Vec2> PointIn(const std::string& place) {
    const auto parts = Split(place, " ");
    const Words numbers({parts.begin(), parts.end()});
    if (!numbers.IsNumber(0) || !numbers.IsNumber(1)) return std::nullopt;
    // Scripts count y from the top, the engine from the bottom: on a screen 720 pixels high, "640
    // 100" becomes (640, 620).
    return Vec2(numbers.Float(0), float(Renderer::Get().ScreenSize().y) - numbers.Float(1));
}

// Finds an object that is shown, or throws with a message that tells a hidden object from one that
// the scene does not have.
Object& ShownObject(const std::string& path) {
    if (Object* object = Sight::Find(path)) return *object;
    throw std::runtime_error(Scene::Get().Find(path) ? path + " is not shown" : "there is no " + path);
}

// Answers at once, without the patience of `Reach` and without asking whether something covers the
// object. It throws when the object is not shown.
Vec2 PointOf(const std::string& place) {
    const std::optional<Vec2> point = PointIn(place);
    return point ? *point : Sight::PlaceOf(ShownObject(place));
}

/// Compares an answer of the game with what a script expects: "65", ">= 65", or any other JSON, written without its
/// quotation marks, which are lost when a script is read.
bool IsAsWanted(const Json& value, const Words& wanted) {
    // Compares by value, so that 65 also matches an answer of 65.0.
    if (value.is_number() && wanted.Count() == 1 && wanted.IsNumber(0)) return value.get<double>() == wanted.Number(0);
    if (value.is_number() && wanted.Count() == 2) {
        // Two words after a number are read as a sign and a limit; a sign other than these four
        // matches nothing.
        const double is = value.get<double>(), limit = wanted.Number(1);
        const std::string& sign = wanted.Text(0);
        return (sign == "<" && is < limit) || (sign == "<=" && is <= limit) || (sign == ">" && is > limit) ||
               (sign == ">=" && is >= limit);
    }
    // A list that is dumped as ["a","b"] is compared as [a,b], without blanks. A missing member
    // arrives here as null and matches the word null.
    return (value.is_string() ? value.get<std::string>() : Replace(value.dump(), "\"", "")) == wanted.Rest();
}

// Puts all errors that were logged into one exception, so that a step which itself went well still
// fails.
void ThrowLoggedErrors() {
    std::string text;
    for (const std::string& error : LogBook::Get().TakeErrors()) text += "\n    " + error;
    if (!text.empty()) throw std::runtime_error("errors were logged (\"allow-error TEXT\" announces one):" + text);
}

}  // namespace

Drive::Drive(Application& application, std::ostream& out, std::ostream& errors, std::filesystem::path pictures)
    : _application(application),
      _out(out),
      _errors(errors),
      _pictures(std::move(pictures)),
      _steps(std::make_unique<OperationTable>()) {
    // The callbacks keep `this`, so the table must not outlive this object, nor may the object
    // move; `_steps` belongs to it for that reason.
    AddGestures();
    AddWaits();
    AddChecks();
    AddDeviceSteps();
}
// Defined here because the header only declares `OperationTable`, and `unique_ptr` needs the
// complete type to delete it.
Drive::~Drive() = default;

// ---- the steps

void Drive::AddGestures() {
    // Without `to` the finger stays where it is, and `Move` merely lets the time pass: that makes
    // a tap or a hold. The end is looked up before the press, so a missing target fails while no
    // finger is down.
    const auto stroke = [this](const std::string& from, const std::string* to, double seconds) {
        const Vec2 start = Reach(from), end = to ? PointOf(*to) : start;
        Press(0, start);
        Move(0, end, seconds);
        Lift(0);
    };
    const auto finger = [](const Words& words, std::size_t at) { return words.Has(at) ? words.Int(at) : 0; };
    _steps->AddCommand("tap PLACE", [=](const Words& words) { stroke(words.Text(0), nullptr, 0); });
    // Taps a point whatever lies there: for objects under an input block, or those that take no touches, such as a
    // guiding finger.
    _steps->AddCommand("tap-at PLACE [TIMES]", [this](const Words& words) {
        // Found once for all taps: if the first tap moves or hides the object, the others still go
        // to the same point.
        const Vec2 point = PointOf(words.Text(0));
        for (int left = words.Has(1) ? words.Int(1) : 1; left > 0; --left) {
            Press(0, point);
            Lift(0);
        }
    });
    // Unlike "drag", this starts without waiting for the object to be in reach, and looks up the
    // end after the press, when the game may already have reacted to it.
    _steps->AddCommand("drag-at PLACE PLACE SECONDS", [this](const Words& words) {
        Press(0, PointOf(words.Text(0)));
        Move(0, PointOf(words.Text(1)), words.Number(2));
        Lift(0);
    });
    _steps->AddCommand("hold PLACE SECONDS",
                       [=](const Words& words) { stroke(words.Text(0), nullptr, words.Number(1)); });
    _steps->AddCommand("drag PLACE PLACE SECONDS",
                       [=](const Words& words) { stroke(words.Text(0), &words.Text(1), words.Number(2)); });
    _steps->AddCommand("press PLACE [FINGER]",
                       [=, this](const Words& words) { Press(finger(words, 1), Reach(words.Text(0))); });
    // The target may be covered, since the finger is down already and is not to touch it anew.
    // Without SECONDS the finger arrives in a single step.
    _steps->AddCommand("move PLACE [SECONDS] [FINGER]", [=, this](const Words& words) {
        Move(finger(words, 2), PointOf(words.Text(0)), words.Has(1) ? words.Number(1) : 0);
    });
    _steps->AddCommand("lift [FINGER]", [=, this](const Words& words) { Lift(finger(words, 0)); });
    _steps->AddCommand("pinch PLACE FROM TO SECONDS", [this](const Words& words) {
        Pinch(PointOf(words.Text(0)), words.Float(1), words.Float(2), words.Number(3));
    });
    _steps->AddCommand("pace FRAMES", [this](const Words& words) {
        // Plays out the moments gathered at the old pace, so that the new one starts from zero.
        Frames(1);
        // Sixty moments are divided among the frames: "pace 10" makes a frame of 6 moments, "pace
        // 7" one of 8, as the division drops the rest. Anything above 60 is held at 1 moment, and
        // 0 or less counts as one frame a second.
        _pace = std::clamp(MomentsIn(1) / std::max(words.Int(0), 1), 1, MomentsIn(1));
    });
    _steps->AddCommand("wheel PLACE NOTCHES", [this](const Words& words) {
        Input::Get().PointAt(PointOf(words.Text(0)));
        Input::Get().Turn(words.Float(1));
        Frames(1);
    });
    _steps->AddCommand("type TEXT...", [this](const Words& words) {
        Input::Get().Type(words.Rest());
        Frames(1);
    });
    AddKeys();
}

void Drive::AddKeys() {
    // Changes all the keys before a single frame, so that the game sees them change together.
    const auto set = [this](const std::vector<Key>& keys, bool down) {
        for (const Key key : keys) Input::Get().SetKey(key, down);
        Frames(1);
    };
    const auto named = [](const std::string& name) {
        if (const auto key = KeyNamed(name)) return *key;
        throw std::runtime_error("no key is called " + name);
    };
    // Two frames, one with the keys down and one with them up, let the game see both states. The
    // helpers are captured by value because the commands run long after this method has returned.
    const auto strike = [set](std::vector<Key> keys) {
        set(keys, true);
        set(keys, false);
    };
    _steps->AddCommand("enter", [strike](const Words&) { strike({Key::Enter}); });
    _steps->AddCommand("erase COUNT", [strike](const Words& words) {
        for (int left = words.Int(0); left > 0; --left) strike({Key::Backspace});
    });
    _steps->AddCommand("key NAME", [=](const Words& words) { strike({named(words.Text(0))}); });
    _steps->AddCommand("key-down NAME", [=](const Words& words) { set({named(words.Text(0))}, true); });
    _steps->AddCommand("key-up NAME", [=](const Words& words) { set({named(words.Text(0))}, false); });

    // Adds the steps for what no finger can do: move the mouse pointer, or press its right or middle button.
    const auto button = [](const std::string& name) { return name == "right" ? Key::MouseRight : Key::MouseMiddle; };
    _steps->AddCommand("point PLACE", [this](const Words& words) {
        Input::Get().PointAt(PointOf(words.Text(0)));
        Frames(1);
    });
    _steps->AddCommand("click PLACE right|middle", [=, this](const Words& words) {
        Input::Get().PointAt(Reach(words.Text(0)));
        strike({button(words.Text(1))});
    });
    _steps->AddCommand("pull PLACE PLACE SECONDS right|middle", [=, this](const Words& words) {
        // Both places are found before the button goes down, so a wrong name leaves no button
        // pressed.
        const Vec2 from = Reach(words.Text(0)), to = PointOf(words.Text(1));
        const std::vector<Key> keys{button(words.Text(3))};
        Input::Get().PointAt(from);
        set(keys, true);
        // At least one step, so that a pull of 0 seconds still reaches its end.
        const int steps = std::max(1, MomentsIn(words.Number(2)));
        for (int i = 1; i <= steps; ++i) {
            Input::Get().PointAt(from + (to - from) * (float(i) / float(steps)));
            Frames(1);
        }
        set(keys, false);
    });
}

void Drive::AddWaits() {
    _steps->AddCommand("wait SECONDS", [this](const Words& words) {
        // A "wait" whose word fits no condition, neither the game's nor one of those below, ends
        // up here, for instance when it is misspelt.
        if (!words.IsNumber(0)) throw std::runtime_error("there is no such condition");
        Pass(std::max(1, MomentsIn(words.Number(0))));
    });
    _steps->AddCommand("wait shown OBJECT", [this](const Words& words) {
        // The result is not needed: after a vain wait `ShownObject` throws and says whether the
        // object is hidden or missing.
        WaitUntil([&] { return Sight::Find(words.Text(0)) != nullptr; }, LongestWaitForObject);
        ShownObject(words.Text(0));
    });
    _steps->AddCommand("wait gone OBJECT", [this](const Words& words) {
        // An object that was not there in the first place counts as gone.
        if (!WaitUntil([&] { return !Sight::Find(words.Text(0)); }, LongestWaitForObject))
            throw std::runtime_error("it stays");
    });
    _steps->AddCommand("wait ended", [this](const Words&) {
        // `WaitUntil` tests the condition before it complains that the application ended, so here
        // the end is a success.
        if (!WaitUntil([this] { return _application.Quits(); }, LongestWaitForObject))
            throw std::runtime_error("the game goes on");
        _isOver = true;
    });
}

void Drive::AddChecks() {
    _steps->AddCommand("shot FILE", [this](const Words& words) {
        // An absolute FILE replaces the folder, as `operator/` of a path does.
        if (!_application.SavePicture(_pictures / words.Text(0)))
            throw std::runtime_error("the picture cannot be written");
    });
    _steps->AddCommand("tree OBJECT...",
                       [this](const Words& words) { Sight::PrintTree(_out, ShownObject(words.Rest())); });
    _steps->AddCommand("expect OBJECT TEXT [MORE...]", [](const Words& words) {
        if (const std::string text = Sight::TextOf(ShownObject(words.Text(0))); text != words.Rest(1))
            throw std::runtime_error(fmt::format("it says \"{}\", not \"{}\"", text, words.Rest(1)));
    });
    _steps->AddCommand("expect-get QUESTION /MEMBER VALUE [MORE...]",
                       [this](const Words& words) { ExpectAnswer(words); });
    _steps->AddCommand("allow-error TEXT...", [](const Words& words) { LogBook::Get().Allow(words.Rest()); });
    _steps->AddQuestion("frame", [this] { return TakeFrameCost(); });
    _steps->AddQuestion("time", [] {
        const Clock& clock = Clock::Get();
        // Times are rounded to milliseconds, which hides the tiny errors of adding up frame
        // lengths.
        return Json{{"unix", std::int64_t(clock.UnixTime())},
                    {"game", std::round(clock.GameTime() * 1000) / 1000},
                    {"real", std::round(clock.RealTime() * 1000) / 1000},
                    {"frame", clock.Frame()}};
    });
    _steps->AddQuestion("operations [BEGINNING...]", [this](const Words& words) {
        // Lists the steps of both tables that `Run` consults, sorted together.
        std::vector<std::string> usages = _steps->Usages(words.Rest());
        for (std::string& usage : Operations::Get().Usages(words.Rest())) usages.push_back(std::move(usage));
        std::ranges::sort(usages);
        return Json{{"operations", usages}};
    });
}

void Drive::AddDeviceSteps() {
    _steps->AddCommand("pause SECONDS", [this](const Words& words) {
        const double away = words.Number(0);
        // Follows a real interruption: focus goes first and returns last. The absence is handed to
        // `Resume` as a number and no frames are played for it, so "pause 3600" costs one frame.
        _application.Focus(false);
        _application.Pause();
        _application.Resume(away);
        _application.Focus(true);
        Frames(1);
    });
    _steps->AddCommand("focus on|off", [this](const Words& words) {
        _application.Focus(words.Text(0) == "on");
        Frames(1);
    });
    _steps->AddCommand("zone HOURS", [](const Words& words) {
        // Keeps the present time and changes only the offset, in seconds: 5.5 hours become 19800.
        Clock::Get().SetWall(Clock::Get().UnixTime(), int(words.Number(0) * 3600));
    });
    // Quits the game; the next run in the same data folder begins SECONDS later.
    _steps->AddCommand("quit SECONDS", [this](const Words& words) {
        // Captures the number by value, since neither the step's words nor this object need exist
        // when the game quits.
        _application.Quitting.Subscribe([away = words.Number(0)] { Clock::Get().Sleep(away); });
        _application.Quit();
        _isOver = true;
    });
    _steps->AddCommand("close", [this] {
        // Does not mark the script as over, unlike "quit"; a following "wait ended" can check that
        // the game really ends.
        _application.Close();
        Frames(1);
    });
    _steps->AddCommand("kill", [this] {
        // Must come first: nothing after `Kill` is played, so the check at the end of `Step` would
        // come too late.
        ThrowLoggedErrors();
        _application.Kill();
    });
}

// ---- playing

int Drive::Play(std::istream& script) {
    std::string text;
    for (int number = 1; std::getline(script, text); ++number) {
        // The whole line is split before its first step runs, and `_isOver` is looked at after its
        // last one, so "quit 60 ; wait ended" plays both steps.
        const std::vector<Line> steps = StepsOf(text);
        for (const Line& line : steps) {
            try {
                // Refuses steps after "kill" on the same line: they would never be played, and nobody would notice.
                if (line == Line{"kill"} && &line != &steps.back())
                    throw std::runtime_error("the next step on its line would never be played");
                Step(line);
                // Flushing after each step keeps answers and error messages in order, and saves
                // the output before a later "kill".
                _out.flush();
            } catch (const std::exception& e) {
                _out.flush();
                _errors << "line " << number << ", " << Words(line).Rest() << ": " << e.what() << std::endl;
                // Errors that were logged before the step failed often explain it, but are not
                // part of its exception.
                for (const std::string& error : LogBook::Get().TakeErrors())
                    _errors << "    logged meanwhile: " << error << std::endl;
                return 1;
            }
        }
        if (_isOver) return 0;
    }
    return 0;
}

void Drive::Step(const Line& line) {
    // Once the game has ended, "wait ended" is the one step that still makes sense.
    if (_application.Quits() && line != Line{"wait", "ended"}) throw std::runtime_error("the game has already ended");
    const std::string& verb = line.front();
    const Json answer = Run(line);
    if (verb == "allow-error") return;  // the next line may announce another error of the game's start
    if (verb == "get") _out << answer.dump() << '\n';
    // Gives the game a frame to show what the action did before the texts and errors are checked.
    if (verb == "do") Frames(1);
    // A condition of the game answers true or false at once; on false the same line is asked again
    // until it holds. The waits in this class do their waiting inside `Run`.
    if (verb == "wait" && answer == false && !WaitUntil([&] { return Run(line) == true; }, LongestWait))
        throw std::runtime_error("waited in vain");
    // Comes before the errors are thrown, because an overflow is logged as an error and has to
    // fail this very step.
    CheckTexts();
    ThrowLoggedErrors();
}

Json Drive::Run(const Line& line) {
    if (line.front() == "do" && !Operations::Get().TakesActions)
        throw std::runtime_error("this build is for players and takes no such steps");
    // The game's operations take precedence over the steps here, and receive the line with its
    // places unjoined.
    if (Operations::Get().Knows(line)) return Operations::Get().Run(line);
    // Finds a usage such as "drag PLACE PLACE SECONDS" by its beginning. Steps whose first
    // argument is no place, such as "expect", give no match and keep their words as they are.
    const std::vector<std::string> gestures = _steps->Usages(line.front() + " PLACE");
    return _steps->Run(gestures.empty() ? line : JoinPlaces(line, gestures.front()));
}

// A text that is too long may stay on the screen for many steps. The set lets its complaint
// through once, so an overflow announced by "allow-error" is not logged after each step.
void Drive::CheckTexts() {
    for (const std::string& complaint : Sight::OverflowingTexts())
        if (_overflows.insert(complaint).second) Log::Error("{}", complaint);
}

void Drive::Pass(int moments) {
    // Moments left over count towards the next frame: at 6 moments a frame, 20 moments play 3
    // frames and leave 2.
    for (; moments > 0; --moments)
        if (++_moments >= _pace) Frames(1);
}

void Drive::Frames(int count) {
    const double cpuBefore = ProcessorSeconds();
    const std::size_t allocationsBefore = Allocations();
    // Stops early when the game quits, so callers cannot rely on `count` frames having been
    // played.
    for (; count > 0 && !_application.Quits(); --count, ++_cost.frames) {
        _application.Frame(_pace * Application::FrameLength);
        // A frame lasts the full `_pace` moments even when it is asked for early, so those
        // gathered so far are used up by it.
        _moments = 0;
    }
    _cost.cpuSeconds += ProcessorSeconds() - cpuBefore;
    _cost.allocations += Allocations() - allocationsBefore;
}

bool Drive::WaitUntil(const std::function<bool()>& holds, double seconds) {
    // The condition is tested before any time passes and once more after the last moment: 3
    // seconds give 180 moments and up to 181 tests.
    for (int left = MomentsIn(seconds); !holds(); --left) {
        if (left == 0) return false;
        if (_application.Quits()) throw std::runtime_error("the application ended");
        Pass(1);
        // Fails at the moment an error is logged, instead of after the whole patience has run out.
        ThrowLoggedErrors();
    }
    return true;
}

// ---- fingers

Vec2 Drive::Reach(const std::string& place) {
    // Bare numbers are taken as they are, without a look at what lies there.
    if (const std::optional<Vec2> point = PointIn(place)) return *point;
    const auto isInReach = [&] {
        Object* object = Sight::Find(place);
        return object && Sight::ObstacleOf(*object).empty();
    };
    if (!WaitUntil(isInReach, FingersPatience))
        throw std::runtime_error(place + " " + Sight::ObstacleOf(ShownObject(place)));
    // Asked after the wait, since the object may have moved meanwhile, as in a window that slides
    // in.
    return PointOf(place);
}

Input& Drive::Hand() const {
    // The clock moves with frames, so moments since the last one are added: 3 of them make 0.05
    // seconds. Without this, all touches between two frames would carry the same time. Get `Input`
    // through here for every touch.
    Input::Get().SetTime(Clock::Get().RealTime() + _moments * Application::FrameLength);
    return Input::Get();
}

void Drive::Press(int finger, Vec2 at) {
    Hand().Press(finger, at);
    _fingers[finger] = at;
    Pass(1);
}

void Drive::Move(int finger, Vec2 to, double seconds) {
    const Vec2 from = PlaceOfFinger(finger);
    // A finger that changes its place needs at least one step, even in 0 seconds; one that stays
    // may need none, as in a tap.
    const int steps = std::max(MomentsIn(seconds), from == to ? 0 : 1);
    for (int i = 1; i <= steps; ++i) {
        // Counted from the start in each step, so rounding does not add up and the last step lands
        // on `to`. A resting finger sends no movements, though its time passes.
        if (from != to) Hand().Move(finger, from + (to - from) * (float(i) / float(steps)));
        Pass(1);
    }
    _fingers[finger] = to;
}

/// Lifts a finger, and plays enough frames for the game to see the touch's press, movement and end one after another.
void Drive::Lift(int finger) {
    Hand().Release(finger, PlaceOfFinger(finger));
    _fingers.erase(finger);
    // At full pace `Press` has already played a frame; at a slower one the press may still await
    // its first, which takes one frame more.
    Frames(_pace > 1 ? 3 : 2);
}

/// Returns where a pressed finger is. `Input` shows no fingers while touches are hidden from the game, but also knows
/// those that an earlier `Drive` has pressed.
Vec2 Drive::PlaceOfFinger(int finger) const {
    if (const auto own = _fingers.find(finger); own != _fingers.end()) return own->second;
    for (const Touch& touch : Input::Get().Touches())
        if (touch.Finger == finger) return touch.Position;
    throw std::runtime_error("the finger is not pressed");
}

void Drive::Pinch(Vec2 middle, float from, float to, double seconds) {
    // The distance is the whole gap, half on each side: around x = 640, a distance of 300 puts the
    // fingers at 490 and 790.
    const auto finger = [&](int side, float distance) { return middle + Vec2(distance * (float(side) - 0.5f), 0); };
    for (int side : {0, 1}) Hand().Press(side, finger(side, from));
    Pass(1);
    const int steps = std::max(1, MomentsIn(seconds));
    for (int i = 1; i <= steps; ++i) {
        // Both fingers move before the moment passes, so the game does not see a frame in which
        // one of them lags behind. They are not entered in `_fingers`, as the pinch also lifts
        // them.
        for (int side : {0, 1}) Hand().Move(side, finger(side, from + (to - from) * float(i) / float(steps)));
        Pass(1);
    }
    for (int side : {0, 1}) Hand().Release(side, finger(side, to));
    Frames(_pace > 1 ? 3 : 2);
}

// ---- answers

/// Checks one member of the game's answer to a question such as `get wallet`, which ends where the member's path
/// ("/101") begins. A missing member is null.
void Drive::ExpectAnswer(const Words& words) {
    const Line& all = words.All();
    // The first word with a slash divides the line: "wallet /101 >= 65" asks "get wallet", looks
    // up /101 and expects ">= 65".
    const auto path = std::ranges::find_if(all, [](const std::string& word) { return word.starts_with('/'); });
    // Covers both a missing path, where the difference is 0, and a path without a value, where it
    // is 1.
    if (all.end() - path < 2) throw WrongWords("expected a path such as /open/0, and a value");
    Line question{"get"};
    question.insert(question.end(), all.begin(), path);
    const Json answer = Run(question);
    // A lone "/" stands for the whole answer, which a JSON pointer writes as an empty text; "/"
    // itself would mean a member with an empty name.
    const Json::json_pointer member(*path == "/" ? "" : *path);
    const Json value = answer.contains(member) ? answer.at(member) : Json();
    if (const Words wanted({path + 1, all.end()}); !IsAsWanted(value, wanted))
        throw std::runtime_error(fmt::format("it is {}, not {}{}", value.dump(), wanted.Rest(),
                                             value.is_null() ? "; the answer is " + answer.dump() : ""));
}

/// Returns the average cost of a frame since the last call. Off-screen frames are not drawn, so one is drawn now to
/// count its draw calls.
Json Drive::TakeFrameCost() {
    // Takes the sums and starts new ones before the extra drawing below, which therefore counts in
    // neither average.
    const auto cost = std::exchange(_cost, {});
    // Divides by at least 1, so a call before any frame has been played gives 0. Results are
    // rounded to thousandths.
    const auto average = [&](double sum) { return std::round(sum / std::max(cost.frames, 1) * 1000) / 1000; };
    Renderer::Get().Frame();
    return {{"cpuMs", average(cost.cpuSeconds * 1000)},
            {"drawCalls", Renderer::Get().LastFrame().drawCalls},
            {"allocations", average(double(cost.allocations))}};
}
