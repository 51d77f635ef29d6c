#include "engine/app/drive.h"

#include <fmt/format.h>
#include <algorithm>
#include <charconv>
#include <istream>
#include <nlohmann/json.hpp>
#include <ostream>
#include <sstream>
#include <stdexcept>

#include "engine/app/application.h"
#include "engine/app/operations.h"
#include "engine/input/input.h"
#include "engine/render/renderer.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvases.h"
#include "engine/ui/label.h"

namespace {

constexpr double LongestWait = 600;  // for a condition, in the game's seconds

bool IsNumber(const std::string& word) {
    double value = 0;
    const auto end = word.data() + word.size();
    return std::from_chars(word.data(), end, value).ptr == end && !word.empty();
}
double Number(const std::vector<std::string>& words, std::size_t at) {
    if (at >= words.size() || !IsNumber(words[at])) throw std::runtime_error("expected a number");
    double value = 0;
    std::from_chars(words[at].data(), words[at].data() + words[at].size(), value);
    return value;
}
std::string Rest(const std::vector<std::string>& words, std::size_t from) {
    std::string text;
    for (std::size_t i = from; i < words.size(); ++i) text += (i > from ? " " : "") + words[i];
    return text;
}

/// The texts on an object and below, as a player reads them.
std::string TextOf(const Object& object) {
    std::string text;
    for (const Label* label : object.AllBelow<Label>())
        if (!label->Text().empty()) text += (text.empty() ? "" : " ") + label->Text();
    return text;
}

void PrintTree(std::ostream& out, const Object& object, int depth) {
    if (!object.IsActive()) return;
    out << std::string(std::size_t(depth) * 2, ' ') << object.Name;
    if (const Label* label = object.Get<Label>()) out << ": " << label->Text();
    out << '\n';
    for (const auto& child : object.Children()) PrintTree(out, *child, depth + 1);
}

/// Steps are separated by line ends and " ; "; '#' at the start of a word begins a comment; quotes keep blanks
/// together.
std::vector<std::vector<std::string>> StepsOf(const std::string& line) {
    std::vector<std::vector<std::string>> steps(1);
    std::string word;
    bool hasWord = false, isQuoted = false;
    const auto finish = [&] {
        if (hasWord && word == ";" && !isQuoted)
            steps.emplace_back();
        else if (hasWord)
            steps.back().push_back(word);
        word.clear();
        hasWord = false;
    };
    for (const char c : line) {
        if (c == '"') {
            isQuoted = !isQuoted;
            hasWord = true;
        } else if (c == ' ' && !isQuoted) {
            finish();
        } else if (c == '#' && !hasWord && !isQuoted) {
            break;
        } else {
            word += c;
            hasWord = true;
        }
    }
    finish();
    std::erase_if(steps, [](const auto& step) { return step.empty(); });
    return steps;
}

}  // namespace

Drive::Drive(Application& application, std::ostream& out, std::ostream& errors)
    : _application(application), _out(out), _errors(errors) {}

int Drive::Play(std::istream& script) {
    std::string line;
    for (int number = 1; std::getline(script, line); ++number) {
        for (const Words& step : StepsOf(line)) {
            try {
                Step(step);
                _out.flush();
            } catch (const std::exception& e) {
                _out.flush();
                _errors << "line " << number << ", " << Rest(step, 0) << ": " << e.what() << std::endl;
                return 1;
            }
            if (_application.Quits()) return 0;
        }
    }
    return 0;
}

void Drive::Step(const Words& words) {
    const std::string& command = words.front();
    Input& input = Input::Get();
    std::size_t next = 1;
    if (command == "wait") {
        Wait(words);
    } else if (command == "tap") {
        const Vec2 at = Point(words, next);
        Move(0, at, at, 0);
    } else if (command == "hold") {
        const Vec2 at = Point(words, next);
        Move(0, at, at, Number(words, next));
    } else if (command == "drag") {
        const Vec2 from = Point(words, next), to = Point(words, next);
        Move(0, from, to, Number(words, next));
    } else if (command == "pinch") {
        const Vec2 middle = Point(words, next);
        Pinch(middle, float(Number(words, next)), float(Number(words, next + 1)), Number(words, next + 2));
    } else if (command == "wheel") {
        input.PointAt(Point(words, next));
        input.Turn(float(Number(words, next)));
        Frames(Application::FrameLength);
    } else if (command == "type") {
        input.Type(Rest(words, 1));
        Frames(Application::FrameLength);
    } else if (command == "shot") {
        if (words.size() != 2) throw std::runtime_error("expected a file name");
        if (!_application.SavePicture(words[1])) throw std::runtime_error("the picture cannot be written");
    } else if (command == "tree") {
        PrintTree(_out, Find(Rest(words, 1)), 0);
    } else if (command == "get") {
        _out << Operations::Get().Run(words).dump() << '\n';
    } else if (command == "do") {
        Operations::Get().Run(words);
        Frames(Application::FrameLength);
    } else if (command == "pause") {
        const double away = Number(words, 1);
        _application.Focus(false);
        _application.Pause();
        _application.Resume(away);
        _application.Focus(true);
        Frames(Application::FrameLength);
    } else if (command == "focus") {
        _application.Focus(Rest(words, 1) != "off");
        Frames(Application::FrameLength);
    } else if (command == "kill") {
        _out.flush();
        _application.Kill();
    } else if (command == "expect") {
        Expect(words);
    } else if (Operations::Get().Knows(words)) {
        Operations::Get().Run(words);
    } else {
        throw std::runtime_error("there is no such step");
    }
}

void Drive::Frames(double seconds) {
    // Counted, so that ten times 0.1 seconds are as many frames as one second.
    for (int i = 0; i < std::max(1, int(seconds / Application::FrameLength + 0.5)) && !_application.Quits(); ++i)
        _application.Frame(Application::FrameLength);
}

void Drive::Wait(const Words& words) {
    if (words.size() > 1 && IsNumber(words[1])) return Frames(Number(words, 1));
    if (!Operations::Get().Knows(words)) throw std::runtime_error("there is no such condition");
    const double start = Clock::Get().RealTime();
    while (Operations::Get().Run(words) != true) {
        if (Clock::Get().RealTime() - start > LongestWait) throw std::runtime_error("waited in vain");
        if (_application.Quits()) throw std::runtime_error("the application ended");
        Frames(Application::FrameLength);
    }
}

void Drive::Move(int finger, Vec2 from, Vec2 to, double seconds) {
    Input& input = Input::Get();
    input.Press(finger, from);
    Frames(Application::FrameLength);
    const int steps = int(seconds / Application::FrameLength + 0.5);
    for (int i = 1; i <= steps; ++i) {
        if (from != to) input.Move(finger, from + (to - from) * (float(i) / float(steps)));
        Frames(Application::FrameLength);
    }
    input.Release(finger, to);
    Frames(2 * Application::FrameLength);
}

void Drive::Pinch(Vec2 middle, float from, float to, double seconds) {
    Input& input = Input::Get();
    const auto finger = [&](int side, float distance) { return middle + Vec2(distance * (float(side) - 0.5f), 0); };
    for (int side : {0, 1}) input.Press(side, finger(side, from));
    Frames(Application::FrameLength);
    const int steps = std::max(1, int(seconds / Application::FrameLength + 0.5));
    for (int i = 1; i <= steps; ++i) {
        for (int side : {0, 1}) input.Move(side, finger(side, from + (to - from) * float(i) / float(steps)));
        Frames(Application::FrameLength);
    }
    for (int side : {0, 1}) input.Release(side, finger(side, to));
    Frames(2 * Application::FrameLength);
}

void Drive::Expect(const Words& words) {
    if (words.size() < 3) throw std::runtime_error("expected an object and its text");
    const std::string text = TextOf(Find(words[1])), wanted = Rest(words, 2);
    if (text != wanted) throw std::runtime_error(fmt::format("it says \"{}\"", text));
}

Object& Drive::Find(const std::string& path) const {
    Object* object = Scene::Get().Find(path);
    if (!object) throw std::runtime_error("there is no " + path);
    return *object;
}

Vec2 Drive::Point(const Words& words, std::size_t& first) const {
    const float height = float(Renderer::Get().ScreenSize().y);
    if (first < words.size() && IsNumber(words[first])) {
        const Vec2 point{float(Number(words, first)), height - float(Number(words, first + 1))};
        first += 2;
        return point;
    }
    if (first >= words.size()) throw std::runtime_error("expected a place");
    Object& object = Find(words[first++]);
    if (!object.IsActive()) throw std::runtime_error(object.Name + " is not on the screen");
    if (const RectTransform* rect = object.Get<RectTransform>()) {
        const Canvas* canvas = object.GetAbove<Canvas>();
        if (!canvas) throw std::runtime_error(object.Name + " lies on no canvas");
        return canvas->ToScreen(rect->WorldBounds().Center());
    }
    const Camera* camera = Scene::Get().FindComponent<Camera>();
    if (!camera) throw std::runtime_error("no camera sees it");
    const Renderable* seen = object.GetBelow<Renderable>();
    return camera->WorldToScreen(seen ? seen->Bounds().Center() : object.WorldPosition());
}
