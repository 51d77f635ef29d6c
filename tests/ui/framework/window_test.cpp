#include "ui/framework/windows/window.h"

#include "engine/input/input.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/label.h"
#include "fixture.h"
#include "ui/framework/windows/purpose.h"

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

/// Taps the middle of the screen with a finger, and tells how many of these taps an object there has taken.
class FingerTest : public WindowTest {
protected:
    void Count(Object& object) {
        object.GetOrAdd<Image>();
        object.GetOrAdd<PointerTriggers>().On(PointerKind::Click).Subscribe([this](const PointerEvent&) { ++taps; });
    }
    int Tap(Vec2 at = {640, 360}) {
        Input::Get().Press(0, at);
        Wait(0.05);
        Input::Get().Release(0, at);
        Wait(0.05);
        return std::exchange(taps, 0);
    }
    int taps = 0;
};

TEST_F(FingerTest, AWindowTakesTapsFromWhenItIsSeenUntilItCloses) {
    WindowManager::AddQueue<CherryWindow>(High);
    Wait(1);
    Count(Find("page"));
    Wait(0.7);
    EXPECT_EQ(Tap(), 1);
    EXPECT_EQ(Tap(), 1) << "it is the same as before";
    Get<CherryWindow>().CleanUp();
    EXPECT_EQ(Tap(), 0);
    Wait(1);
    WindowManager::AddQueue<CherryWindow>(High);
    EXPECT_EQ(Tap(), 0) << "it was meant for what was there a moment ago";
    Wait(1);
    EXPECT_EQ(Tap(), 1);
}

TEST_F(FingerTest, WhatChangesUnderAFingerTakesNoTapForAMoment) {
    WindowManager::AddQueue<AppleWindow>(High);
    Object& row = Make(R"({ "size": [400, 200], "Image": {}, "Button": {} })");
    constexpr int Bench = 605, Fountain = 606, Clock = 607;
    Purpose::Say(row, Bench);
    Purpose::SayPrice(row, 15);
    Count(row);
    Wait(1);
    EXPECT_EQ(Tap(), 1);
    Purpose::SayPrice(row, 14);  // it falls with the time
    EXPECT_EQ(Tap(), 1);
    Purpose::Say(row, Fountain);
    EXPECT_EQ(Tap(), 0);
    Wait(0.3);
    EXPECT_EQ(Tap(), 0) << "many tap twice, half a second apart";
    Wait(0.5);
    EXPECT_EQ(Tap(), 1);

    // When the row has moved elsewhere, it takes taps once the player has had time to see it there.
    Wait(4);
    row.Get<RectTransform>()->SetAnchoredPosition({600, 0});
    EXPECT_EQ(Tap({1040, 360}), 0);
    row.Get<RectTransform>()->SetAnchoredPosition({-600, 0});
    Wait(4);
    EXPECT_EQ(Tap({240, 360}), 1);

    // What the player presses comes to mean something else, or to cost more, before they lift their finger.
    const std::function<void()> changes[] = {[&] { Purpose::Say(row, Clock); }, [&] { Purpose::SayPrice(row, 900); }};
    for (const auto& change : changes) {
        Wait(1);
        Input::Get().Press(0, {240, 360});
        Wait(0.1);
        change();
        Wait(0.1);
        Input::Get().Release(0, {240, 360});
        Wait(0.1);
        EXPECT_EQ(taps, 0);
    }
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
