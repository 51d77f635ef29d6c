#include "ui/framework/windows/window.h"

#include "fixture.h"

namespace {

/// The page grows, the panel slides in, and what is on it follows; closing leaves everything exactly as it was.
TEST_F(WindowTest, PartsComeInOneAfterAnotherAndGoBackToTheirPlaces) {
    const auto x = [](const char* name) { return Find(name).Position().x; };
    const auto alpha = [](const char* name) { return Find(name).Get<CanvasGroup>()->Alpha(); };
    constexpr float Edge = -960;
    // How far each part still is from its place. All of it lasts 0.7 seconds, fast at first.
    struct Moment {
        double wait;
        float side, one, three;
    };
    constexpr Moment moments[] = {
        {0.05, -46, -100, -100}, {0.15, 0, -73, -100}, {0.1, 0, -18, -58}, {0.15, 0, 0, -9}, {0.3, 0, 0, 0}};
    for (const int reopenings : {0, 2}) {
        WindowManager::AddQueue<CherryWindow>(High);
        EXPECT_EQ(alpha("back"), 0);
        EXPECT_EQ(Find("page").Scale(), Vec2(0.1f));
        for (const Moment& m : moments) {
            Wait(m.wait);
            EXPECT_NEAR(x("side"), Edge + m.side, 2);
            EXPECT_NEAR(x("one"), m.one, 2);
            EXPECT_NEAR(x("three"), m.three, 2);
            EXPECT_EQ(x("two"), 0) << "it is switched off";
        }
        EXPECT_FLOAT_EQ(alpha("back"), 0.8f);
        for (int i = 0; i < reopenings; ++i) {  // the second one in the middle of the first
            WindowManager::AddQueue<CherryWindow>(OverOtherWindows);
            Wait(0.1);
        }
        Get<CherryWindow>().CleanUp();
        Wait(1);
        EXPECT_FALSE(Get<CherryWindow>().ActiveSelf());
        EXPECT_EQ(Find("side").Position(), Vec2(Edge, 0));
        EXPECT_EQ(Find("one").Position(), Vec2(0, 50));
        EXPECT_EQ(Find("three").Position(), Vec2(0, -50));
        EXPECT_EQ(alpha("back"), 0.8f);
        EXPECT_EQ(alpha("page"), 1);
        EXPECT_EQ(Find("page").Scale(), Vec2(1));
    }
}

/// What a window covers is not drawn, once it does.
TEST_F(WindowTest, TheCityIsDrawnAgainAsSoonAsNothingCoversIt) {
    const Camera& camera = *InteractionSystem::CameraControl().GetCamera();
    WindowManager::AddQueue<WallWindow>(High);
    Wait(0.9);
    EXPECT_TRUE(camera.IsEnabled());
    Wait(0.2);
    EXPECT_FALSE(camera.IsEnabled());
    Get<WallWindow>().CleanUp();
    EXPECT_TRUE(camera.IsEnabled());

    WindowManager::AddQueue<WallWindow>(High);  // closed before that
    Wait(0.5);
    Get<WallWindow>().CleanUp();
    Wait(1);
    EXPECT_TRUE(camera.IsEnabled());

    WindowManager::AddQueue<WallWindow>(High);  // hidden by one that does not cover it
    Wait(1.1);
    WindowManager::AddQueue<AppleWindow>(OverOtherWindowsWithHide);
    EXPECT_TRUE(camera.IsEnabled());
}

TEST_F(WindowTest, AWindowTakesTapsFromWhenItIsSeenUntilItCloses) {
    WindowManager::AddQueue<CherryWindow>(High);
    Wait(1);
    Object& page = Find("page");
    page.Add<Image>();
    int taps = 0;
    page.Add<PointerTriggers>().On(PointerKind::Click).Subscribe([&](const PointerEvent&) { ++taps; });
    const auto hit = [&] {
        Wait(0.02);
        Object* at = Pointers::Get().At({640, 360}).front();
        Pointers::Get().Tap(*at);
        return at->Name;
    };
    EXPECT_EQ(hit(), "page");
    Get<CherryWindow>().CleanUp();
    EXPECT_EQ(hit(), "shield");
    EXPECT_EQ(taps, 1);
    Wait(1);
    WindowManager::AddQueue<CherryWindow>(High);
    EXPECT_EQ(hit(), "secondTaps");  // meant for what was there a moment ago
    Wait(0.3);
    EXPECT_EQ(hit(), "page");
}

TEST_F(WindowTest, ParametersOfAnotherWindowAreRefused) {
    struct Others : IWindowParams {};
    WindowManager::AddQueue<AppleWindow>(High, Others());
    EXPECT_EQ(Heard(), std::vector<std::string>{});
    EXPECT_EQ(Opened(), "");
}

TEST_F(WindowTest, AToastStaysASecondAndDropsOthersMeanwhile) {
    Label& toast = *Find("toast").Get<Label>();
    ToastMessage::Show("one");
    Wait(0.6);
    ToastMessage::Show("two");
    EXPECT_EQ(toast.Text(), "one");
    EXPECT_EQ(Find("toast").Get<CanvasGroup>()->Alpha(), 1);
    Wait(0.7);
    EXPECT_FALSE(toast.GetObject().IsActive());
    ToastMessage::Show("three");
    EXPECT_EQ(toast.Text(), "three");
}

}  // namespace
