/*
 * Checks what becomes of a request for a window: whether it opens at once, waits or is dropped,
 * and what follows when a window closes, fails or is asked for again. Opened and Waiting give one
 * letter for each window, in order, so a state reads like "A CB". Heard lists the openings with
 * their parameters and then forgets them, so it tells only what is new. CleanUp closes a window,
 * and its end lets the next request in.
 */
#include "ui/framework/windows/window_manager.h"

#include "fixture.h"

namespace {

using Words = std::vector<std::string>;

/// While one window blocks all others, requests wait; then they open one after another.
TEST_F(WindowTest, RequestsOpenInTheOrderOfTheirPriorities) {
    struct Case {
        std::vector<WindowPriority> asked;  // for Apple, Berry, Cherry
        std::string order;
    };
    // In the third case Apple and Berry wait as AB; Cherry, being low, passes Berry at the end but
    // not the head, which gives ACB. A high one goes to the very front, as in the first case.
    // Equal priorities keep the order in which they were asked for, as with the two high ones of
    // the fourth.
    const Case cases[] = {
        {{Low, EndOfQueue, High}, "CAB"}, {{EndOfQueue, Low, Low}, "ABC"},  // the head is never passed by a low one
        {{High, EndOfQueue, Low}, "ACB"}, {{High, High, EndOfQueue}, "ABC"}, {{EndOfQueue, EndOfQueue, High}, "CAB"},
        {{Low, High, Low}, "BAC"},
    };
    for (const Case& c : cases) {
        WindowManager::AddQueue<WallWindow>(EndOfQueue);
        WindowManager::AddQueue<AppleWindow>(c.asked[0]);
        WindowManager::AddQueue<BerryWindow>(c.asked[1]);
        WindowManager::AddQueue<CherryWindow>(c.asked[2]);
        EXPECT_EQ(Opened() + " " + Waiting(), "W " + c.order);
        std::string order;
        // The first round closes the wall and lets the first request in. The fourth closes the
        // last window and adds no letter, so that the next case starts with nothing open.
        for (int i = 0; i < 4; ++i) {
            WindowManager::OpenedWindows().back()->Window->CleanUp();
            Wait(1);
            order += Opened();
        }
        EXPECT_EQ(order, c.order);
    }
}

TEST_F(WindowTest, AWindowOverAllOthersHidesThemAndTheyComeBack) {
    int closings = 0;
    WindowManager::CloseWindowEvent().Subscribe([&](const WindowQueue*) { ++closings; });
    WindowManager::AddQueue<GroundWindow>(EndOfQueue, TestParams("floor"));
    WindowManager::AddQueue<AppleWindow>(EndOfQueue, TestParams("red"));
    EXPECT_EQ(Opened(), "GA");
    // Throws away what was heard of the first openings, so that the list at the end begins with
    // Berry.
    Heard();

    WindowManager::AddQueue<BerryWindow>(OverOtherWindowsWithHide);
    EXPECT_EQ(Opened() + " " + Waiting(), "B GA");
    EXPECT_FALSE(Get<GroundWindow>().ActiveSelf() || Get<AppleWindow>().ActiveSelf());
    // Being hidden is not being closed: listeners must not take the two windows for finished.
    EXPECT_EQ(closings, 0);

    Get<BerryWindow>().CleanUp();
    EXPECT_EQ(Opened(), "GA");
    // Both windows are opened again with the parameters of their first requests, the lower one
    // first.
    EXPECT_EQ(Heard(), (Words{"B open", "B shown", "G open floor", "G shown", "A open red", "A shown"}));
}

TEST_F(WindowTest, AWindowThatFailsIsClosedAndTheNextOneOpens) {
    int opened = 0, waited = 0;
    WindowManager::OpenWindowEvent().Subscribe([&](const WindowQueue&) { ++opened; });
    // The pointer is a parameter and not a capture: a coroutine keeps its parameters until it
    // ends, but captures belong to the lambda and can be gone when it resumes.
    const auto wait = [](int* done) -> Routine {
        co_await WindowManager::WaitForWindowOpen<AppleWindow>();
        ++*done;
    };
    SceneNavigator::StartCoroutine(wait(&waited));
    TestWindow::Fails = "luck";
    WindowManager::AddQueue<WallWindow>(EndOfQueue);
    WindowManager::AddQueue<AppleWindow>(High, TestParams("luck"));
    WindowManager::AddQueue<BerryWindow>(EndOfQueue);
    // Apple is the first in the queue and fails, so this one closing has to bring up Berry as
    // well.
    Get<WallWindow>().CleanUp();
    Wait(0.1);
    EXPECT_EQ(Opened() + Waiting(), "B");
    // The wall and Berry; the window that failed is not announced.
    EXPECT_EQ(opened, 2);
    EXPECT_EQ(waited, 1);  // those who wait for the window must not wait for ever

    // Nothing stays blocked behind a window that did not open.
    Get<BerryWindow>().CleanUp();
    // An open window sets the camera to Block. It is set to Default here so that the check shows
    // what the failed opening alone has done.
    InteractionSystem::CameraControl().SetMovementType(CameraMovementType::Default);
    WindowManager::AddQueue<AppleWindow>(High, TestParams("luck"));
    EXPECT_EQ(InteractionSystem::CameraControl().MovementType(), CameraMovementType::Default);
}

/// Listeners that obey the last announcement, as the dashboard does, would follow the first window instead of the one
/// that is there.
TEST_F(WindowTest, AWindowThatLeadsOnToAnotherIsAnnouncedToNobody) {
    std::string announced;
    // Both events write into one text, so any letter other than B is an announcement that nobody
    // should have heard.
    const auto note = [&](const WindowQueue& request) { announced += request.Type->name.front(); };
    WindowManager::OpenWindowEvent().Subscribe(note);
    WindowManager::ShowWindowEvent().Subscribe(note);
    TestWindow::LeadsOn = "berries";
    for (const double loading : {0., 0.2}) {
        TestWindow::LoadingTime = loading;
        // Apple closes at once and Cherry takes a while, which with the two loading times makes
        // four ways for one window to give way to another.
        for (const auto& leaving : {&TypeOfComponent<AppleWindow>(), &TypeOfComponent<CherryWindow>()}) {
            WindowManager::AddQueue(*leaving, High, TestParams("berries"));
            Wait(1);
            EXPECT_EQ(Opened() + " " + Waiting(), "B ");
            EXPECT_EQ(announced.find_first_not_of('B'), std::string::npos) << announced << " after " << loading;
            // Berry itself must have been announced; emptying the text keeps the rounds apart.
            EXPECT_FALSE(std::exchange(announced, {}).empty());
            Get<BerryWindow>().CleanUp();
        }
    }
}

TEST_F(WindowTest, AWindowThatIsQueuedAgainWhileItIsOpenLeavesNoGhost) {
    WindowManager::AddQueue<GroundWindow>(EndOfQueue, TestParams("1"));
    WindowManager::AddQueue<GroundWindow>(EndOfQueue, TestParams("2"));
    EXPECT_EQ(Heard(), (Words{"G open 1", "G shown", "G open 2", "G shown"}));
    // A single CleanUp has to do for both requests, or a second entry would still count as open.
    Get<GroundWindow>().CleanUp();
    EXPECT_EQ(Opened() + Waiting(), "");

    // One that blocks itself waits for its own end.
    WindowManager::AddQueue<AppleWindow>(EndOfQueue, TestParams("1"));
    WindowManager::AddQueue<AppleWindow>(EndOfQueue, TestParams("2"));
    EXPECT_EQ(Opened() + " " + Waiting(), "A A");
    Get<AppleWindow>().CleanUp();
    EXPECT_EQ(Opened() + " " + Waiting(), "A ");
}

TEST_F(WindowTest, ARequestForAClosingWindowWaitsForItsEnd) {
    int told = 0, closings = 0;
    WindowManager::CloseWindowEvent().Subscribe([&](const WindowQueue*) { ++closings; });
    WindowManager::AddUnique<CherryWindow>(OverOtherWindows, TestParams("1"));
    Wait(1);
    Get<CherryWindow>().CleanUp([&] { ++told; });
    Wait(0.1);
    // The window is still closing, so this call joins the first one: both callbacks wait for the
    // same end, and the closing is announced once.
    Get<CherryWindow>().CleanUp([&] { ++told; });
    // The request is neither dropped nor served by the window on its way out, although it may go
    // over others: it waits and then opens with its own parameters.
    WindowManager::AddUnique<CherryWindow>(OverOtherWindows, TestParams("2"));
    EXPECT_EQ(Opened() + " " + Waiting(), "C C");
    EXPECT_EQ(told, 0);
    Wait(1);
    EXPECT_EQ(told, 2);
    EXPECT_EQ(closings, 1);
    EXPECT_EQ(Opened() + " " + Waiting(), "C ");
    EXPECT_EQ(Heard(), (Words{"C open 1", "C shown", "C open 2", "C shown"}));
}

TEST_F(WindowTest, AWindowThatIsClosedWhileItLoadsDoesNotOpen) {
    TestWindow::LoadingTime = 0.5;
    WindowManager::AddQueue<AppleWindow>(EndOfQueue);
    Wait(0.1);
    // Only 0.1 of the 0.5 s of loading have passed; when the loading ends, the window must not
    // appear after all.
    Get<AppleWindow>().CleanUp();
    Wait(1);
    EXPECT_FALSE(Get<AppleWindow>().ActiveSelf());
    EXPECT_EQ(Heard(), Words{});
    EXPECT_EQ(Opened() + Waiting(), "");
}

TEST_F(WindowTest, UniqueRequestsDoNotPileUp) {
    TestWindow::LoadingTime = 0.2;
    WindowManager::AddUnique<AppleWindow>(High, TestParams("1"));
    WindowManager::AddUnique<AppleWindow>(High, TestParams("2"));  // it is opening
    WindowManager::AddUnique<BerryWindow>(Low, TestParams("1"));
    // Berry is waiting already, so this adds no second place: the queue below holds a single B.
    WindowManager::AddUnique<BerryWindow>(EndOfQueue, TestParams("2"));
    WindowManager::AddQueue<CherryWindow>(High);
    EXPECT_EQ(Opened() + " " + Waiting(), "A CB");
    // A more urgent request takes the waiting one's place. Berry opens over Apple with "3", and no
    // B is left behind in the queue.
    WindowManager::AddUnique<BerryWindow>(OverOtherWindows, TestParams("3"));
    Wait(0.5);
    EXPECT_EQ(Opened() + " " + Waiting(), "AB C");
    EXPECT_EQ(Heard(), (Words{"A open 1", "A shown", "B open 3", "B shown"}));
}

/// Taps are kept off while the window opens, and come back however that ends.
TEST_F(WindowTest, TheInputBlockOfAnOpeningAlwaysEnds) {
    const Canvas& canvas = UISystem::Canvas().Canvas();
    TestWindow::LoadingTime = 0.2;
    WindowManager::AddUniqueWithBlock<AppleWindow>(High);
    EXPECT_FALSE(canvas.TakesPointers);
    // Its block must not last until Berry opens, or nobody could tap Apple to close it.
    WindowManager::AddUniqueWithBlock<BerryWindow>(High);  // has to wait for a tap on the first
    Wait(0.3);
    EXPECT_TRUE(canvas.TakesPointers);
    EXPECT_EQ(Opened() + " " + Waiting(), "A B");

    TestWindow::Fails = "luck";
    WindowManager::AddUniqueWithBlock<CherryWindow>(OverOtherWindows, TestParams("luck"));
    EXPECT_FALSE(canvas.TakesPointers);
    Wait(0.3);
    EXPECT_TRUE(canvas.TakesPointers);

    class NowhereWindow : public TestWindow {};  // has no template
    WindowManager::AddUniqueWithBlock<NowhereWindow>(OverOtherWindows);
    // Checked without a Wait, as nothing is loading here whose end could give the taps back later.
    EXPECT_TRUE(canvas.TakesPointers);
}

TEST_F(WindowTest, TheDefaultWindowReturnsWhenAllOthersHaveClosed) {
    CameraControlBase& camera = InteractionSystem::CameraControl();
    // Opens the default window without a request from the test.
    UISystem::Initialize();
    EXPECT_EQ(Opened(), "M");
    WindowManager::AddQueue<AppleWindow>(High);
    EXPECT_EQ(Opened(), "MA");
    EXPECT_EQ(camera.MovementType(), CameraMovementType::Block);
    Get<AppleWindow>().CleanUp();
    EXPECT_EQ(camera.MovementType(), CameraMovementType::Default);
    EXPECT_FALSE(camera.IsScaleBlock());

    // Closing the default window itself only brings it back, as there is no other that could take
    // its place.
    Get<MainInterfaceWindow>().CleanUp();
    EXPECT_EQ(Opened(), "M");

    // In a friend's city another window takes its place.
    UISystem::CleanUp();
    // The state has to be set before Initialize, which chooses the default window by it.
    play.SetLoading(GameState::LoadFriendWorld);
    UISystem::Initialize();
    EXPECT_EQ(Opened(), "G");
    EXPECT_FALSE(Get<MainInterfaceWindow>().ActiveSelf());
}

}  // namespace
