#include "ui/framework/window.h"

#include "fixture.h"

namespace {

/// What a window covers is not drawn, once it does.
TEST_F(WindowTest, TheCityIsDrawnAgainAsSoonAsNothingCoversIt) {
    Camera& camera = InteractionSystem::Instance().GetObject().GetOrAdd<Camera>();
    InteractionSystem::CameraControl() = CameraControlBase(&camera);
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

TEST_F(WindowTest, AClosingWindowTakesNoMoreTaps) {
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
    Wait(1);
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
