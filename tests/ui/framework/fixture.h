/*
 * Gives the framework tests a small application of their own: a temporary content folder, a root
 * canvas, the window manager and a few windows that write down what happens to them. WindowTest
 * writes the templates, starts the application, registers the types and then loads the manager, in
 * that order. Tests open windows, let frames pass with Wait and read the notes or the queues as
 * short strings. WidgetTest adds types for pieces of windows, which tests make from template text
 * with Make. The windows' settings are static and shared by all their classes, so each test begins
 * by resetting them.
 */
#pragma once
#include <gtest/gtest.h>

#include "economy/events/event_listener.h"
#include "engine/app/application.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointers.h"
#include "foundation/scene/scene_navigator.h"
#include "interaction/interaction_system.h"
#include "start/entry_point.h"
#include "support/temporary_folder.h"
#include "ui/framework/elements/changable_background.h"
#include "ui/framework/elements/masked_progress_bar.h"
#include "ui/framework/elements/simple_elements.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/main_interface_window.h"
#include "ui/visits/guest_friend_window.h"

// The word tells two requests for the same window apart, both in the notes and in Fails and
// LeadsOn. An empty one stands for none.
struct TestParams : IWindowParams {
    explicit TestParams(std::string word = "") : Word(std::move(word)) {}
    std::string Word;
};

/// Tells the test what happens to it.
class TestWindow : public Window<TestParams> {
public:
    static inline std::vector<std::string> Heard;  // emptied by the fixture
    // In seconds. At zero LoadDependency ends without waiting a frame.
    static inline double LoadingTime = 0;
    static inline std::string Fails;    // the word of the parameters with which it does
    static inline std::string LeadsOn;  // with this one, it opens Berry in its place

    bool IsNeedDisableCameraComponent() const override { return false; }
    void Show() override { Note("shown"); }

protected:
    Routine LoadDependency(Ref<TestParams>) override {
        if (LoadingTime > 0) co_await Seconds(LoadingTime);
    }
    // The failure is thrown before anything is noted, so a window that fails leaves no open in
    // Heard. Parameters that are null count as an empty word.
    void Initialize(TestParams* params) override {
        const std::string word = params ? params->Word : "";
        // The check for an empty Fails matters: without it, a window opened without a word would
        // match the empty default and throw.
        if (!Fails.empty() && word == Fails) throw std::runtime_error("no " + word);
        Note("open" + (word.empty() ? "" : " " + word));
        if (LeadsOn.empty() || word != LeadsOn) return;
        // Found by its name, as BerryWindow is declared only further down. It is requested before
        // this window cleans itself up, so the request is already made when this one goes.
        WindowManager::AddUnique(*ComponentTypes::Get().Find("BerryWindow"), WindowPriority::OverOtherWindows);
        CleanUp();
    }
    // The class is cut to its first letter, so an AppleWindow with the word x notes A open x. A
    // new test window needs a letter that no other in the same test has.
    void Note(const std::string& what) { Heard.push_back(std::string(Type().name.substr(0, 1)) + " " + what); }
};
// Three that nobody may cover, one that anyone may, and one that covers the city.
class AppleWindow : public TestWindow {};
class BerryWindow : public TestWindow {};
class CherryWindow : public TestWindow {};
class GroundWindow : public TestWindow {
public:
    bool IsCanBeOverriden() const override { return true; }
    bool IsNeedBlockCameraMovement() const override { return false; }
};
class WallWindow : public TestWindow {
public:
    bool IsNeedDisableCameraComponent() const override { return true; }
};

/// The window manager on the real engine, with windows of its own.
class WindowTest : public testing::Test {
protected:
    using enum WindowPriority;

    // The members are built before this body runs, so files, application and types are ready here.
    // The root must exist before the manager, as it holds the canvas and the UISystem that the
    // windows live on.
    WindowTest() {
        TestWindow::Heard.clear();
        TestWindow::LoadingTime = 0;
        TestWindow::Fails.clear();
        TestWindow::LeadsOn.clear();
        Templates::Get().Create("root");
        // Built here and not with the other members, which would be before the root is made.
        manager.emplace();
        // Loading is a coroutine, so it needs the frames that follow to get anywhere.
        SceneNavigator::StartCoroutine(manager->Load(GameState::LoadingFromStart));
        Wait(0.1);
    }

    void Wait(double seconds) {
        // Sixty frames count as a second, rounded to the nearest: 0.1 gives 6. Even a wait of zero
        // runs one frame.
        for (int frames = std::max(1, int(seconds * 60 + 0.5)); frames > 0; --frames) application.Frame();
    }
    /// What this template makes, on the canvas.
    Object& Make(const std::string& text) {
        // Each call overwrites the same file, so the reload has to come between writing and
        // creating. It also picks up other templates that a test has written before the call.
        // Objects made earlier stay on the canvas.
        content.Write("templates/widget.json", text);
        Templates::Get().Reload();
        return *Templates::Get().Create("widget", &UISystem::Canvas().GameObject());
    }
    template <class T>
    static T& Get() {
        // The window must exist, since the pointer is not checked. The same goes for Find below.
        return *WindowManager::Get<T>();
    }
    static Object& Find(const char* name) { return *Scene::Get().Find(name); }
    // Turns a queue into one letter for each request, in the queue's order: Apple and then Berry
    // give AB.
    static std::string ClassesOf(const WindowManager::Queue& requests) {
        std::string letters;
        for (const auto& request : requests) letters += request->Type->name.front();
        return letters;
    }
    static std::string Opened() { return ClassesOf(WindowManager::OpenedWindows()); }
    static std::string Waiting() { return ClassesOf(WindowManager::WaitingWindows()); }
    // Hands over the notes and empties the list, so each call returns just what came since the
    // last one.
    static std::vector<std::string> Heard() { return std::exchange(TestWindow::Heard, {}); }

    // The base opens the folder, and this constructor fills it. As the first member, it is
    // complete before the application reads its path, and it is removed last.
    struct Content : TemporaryFolder {
        Content() {
            std::string labels;
            const auto window = [&](const std::string& file, const std::string& name, const std::string& more) {
                // The text opens the braces of the component but closes just those of the root, so
                // what is passed as more has to close the component itself. A lone brace gives an
                // empty component, and a longer text can go on with children beside it.
                Write("templates/windows/" + file + ".json",
                      "{ \"anchor\": \"stretch\", \"" + name + "\": {" + more + " }");
                // Builds a quoted list with commas between the entries, so the first one gets none
                // in front.
                labels += (labels.empty() ? "\"windows/" : ", \"windows/") + file + "\"";
            };
            for (const auto& [file, name] : {std::pair{"apple_window", "AppleWindow"},
                                             {"berry_window", "BerryWindow"},
                                             {"ground_window", "GroundWindow"},
                                             {"wall_window", "WallWindow"}})
                window(file, name, "}");
            // Three that come in from the left, the second of them switched off, and a page that fades in.
            window("cherry_window", "CherryWindow",
                   R"( "background": "#back", "centerPanel": "#page", "panelsOffset": 100,
                "sidePanels": [ { "panel": "#side", "elements": ["#one", "#two", "#three"], "side": "Left" } ] },
                "children": [ { "name": "back", "anchor": "stretch", "CanvasGroup": { "alpha": 0.8 } },
                    { "name": "page", "size": [400, 300], "CanvasGroup": {} },
                    { "name": "side", "anchor": "left", "pivot": [0.5, 0.5], "size": [90, 300], "children": [ { "name": "one", "offset": [0, 50] },
                        { "name": "two", "active": false, "offset": [0, 0] }, { "name": "three", "offset": [0, -50] } ] } ])");
            window("main_interface_window", "MainInterfaceWindow", "\"state\": \"Default\" }");
            window("guest_friend_window", "GuestFriendWindow", "\"state\": \"Default\" }");
            // Comes after the last window, since the labels are gathered as the windows are
            // written.
            Write("labels.json", "{ \"UI_Prefabs\": [" + labels + "] }");
            // The UISystem refers to its parts by name, so a renamed child has to be renamed in
            // its references too. The blocking image starts switched off.
            Write("templates/root.json", R"({ "name": "Root", "layer": "UI", "Camera": {}, "Canvas": {},
                "UISystem": { "canvas": "#Root", "raycastBlocker": "#block", "toast": "#toast" }, "children": [
                    { "name": "toast", "anchor": "center", "CanvasGroup": {}, "Label": {}, "ToastMessage": { "text": "#toast", "group": "#toast" } },
                    { "name": "block", "RaycastBlocker": { "block": "#blockImage" } },
                    { "name": "blockImage", "active": false, "anchor": "stretch", "Image": {} } ] })");
        }
    } content;

    Application application{{.Title = "", .Version = "1", .Content = content.Path(), .Data = content / "data"}};
    // Registers in its constructor, so that as a member it does so after the application is there
    // and before the root template, which names these types, is created.
    struct Types {
        Types() {
            ComponentTypes::Get()
                .Register<UISystem, RaycastBlocker, ToastMessage, AppleWindow, BerryWindow, CherryWindow, GroundWindow,
                          WallWindow, MainInterfaceWindow, GuestFriendWindow>();
        }
    } types;
    EventListener events;
    PlayState play;
    // Declared last, so it is destroyed first, while the application, events and play state it
    // runs on still exist.
    std::optional<WindowManager> manager;
};

/// Pieces of windows, each made of a template of the test's own.
class WidgetTest : public WindowTest {
protected:
    // The base has already made the root by now, which is early enough: these types are needed
    // just by the templates a test makes itself.
    WidgetTest() {
        ComponentTypes::Get().Register<MaskedProgressBar, ClockElement, GraphicColorPalette, ChangableBackground>();
    }
    Object& MakeImage() { return Make(R"({ "anchor": "center", "size": [100, 100], "Image": {} })"); }
    // Measured from the object's anchor, not from the middle of the screen.
    static Vec2 PlaceOf(const Object& object) { return object.Get<RectTransform>()->AnchoredPosition(); }
};
