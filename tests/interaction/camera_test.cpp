/*
 * Drives the camera with simulated fingers, a mouse wheel and timed aims, and compares where it
 * ends up. Input takes effect as frames run, so tests press, move or turn first, let frames or
 * time pass, and then read the position and the size. The size is half the height of the view in
 * world units and starts at 5.
 */
#include <glm/geometric.hpp>

#include "engine/device/device.h"
#include "engine/render/renderer.h"
#include "fixture.h"

namespace {

class CameraTest : public InteractionTest {};

TEST_F(CameraTest, AFingerHoldsThePointOfTheMapThatItTouches) {
    const Vec2 finger{400, 300};
    const Vec2 held = Camera().ScreenToWorldPoint(finger);
    Press(finger);
    Move(finger + Vec2(150, -40));
    ExpectAt(Camera().ScreenToWorldPoint(finger + Vec2(150, -40)), held.x, held.y);
    Release(finger + Vec2(150, -40));
    // The view must not glide on after the finger is lifted.
    const Vec2 left = Camera().Position();
    Wait(0.2);
    ExpectAt(Camera().Position(), left.x, left.y);

    Camera().SetMovementType(CameraMovementType::Block);
    Press(finger);
    Move(finger + Vec2(50, 0));
    ExpectAt(Camera().Position(), left.x, left.y);
}

TEST_F(CameraTest, TwoFingersZoomAtTheirMiddleAndStopAtTheLimits) {
    // Closing the fingers by 100 takes the size from 5 to 5.5. The pinches below would go past 8
    // and 4 and are held there.
    Pinch(Middle, 300, 200);
    EXPECT_NEAR(Camera().OrthographicSize(), 5.5f, 1e-4f);
    Pinch(Middle, 900, 200);
    EXPECT_NEAR(Camera().OrthographicSize(), 8, 1e-4f);
    int changes = 0;
    Camera().CameraScale.Subscribe([&](float) { ++changes; });
    const Vec2 at = Camera().Position();
    // The camera is already at its limit, so a pinch away from the middle must neither move it nor
    // tell subscribers of a change.
    Pinch({200, 200}, 500, 400);
    EXPECT_EQ(changes, 0);
    ExpectAt(Camera().Position(), at.x, at.y);
    Pinch(Middle, 100, 1200);
    EXPECT_NEAR(Camera().OrthographicSize(), 4, 1e-4f);

    Fingers().PointAt(Middle);
    // Two notches take the size from 4 to 5, so one is worth 0.5.
    Fingers().Turn(-2);
    Frame();
    EXPECT_NEAR(Camera().OrthographicSize(), 5, 1e-4f);
    const Vec2 pointer{800, 300}, seen = Camera().ScreenToWorldPoint(pointer);
    Fingers().PointAt(pointer);
    for (const float notches : {-1.0f, 2.0f}) {
        Fingers().Turn(notches);
        Frame();
        ExpectAt(Camera().ScreenToWorldPoint(pointer), seen.x, seen.y);
    }
    // The loop ended at 4.5; this notch returns to 5, the size that the blocked turn must leave
    // alone.
    Fingers().Turn(-1);
    Frame();
    Camera().SetIsScaleBlock(true);
    Fingers().Turn(-2);
    Frame();
    EXPECT_NEAR(Camera().OrthographicSize(), 5, 1e-4f);
}

TEST_F(CameraTest, TheLimitsFollowTheWidthOfTheGlass) {
    // Sizes 0 and 100 lie outside the limits, so clamping them gives the limits themselves. The
    // density is set before the scale is made.
    const auto limits = [](float dotsPerInch) {
        Device::Get().DotsPerInch = dotsPerInch;
        const ClampCameraScale scale(Camera().GetCamera());
        return std::pair(scale.GetClampedOrthographicSize(0), scale.GetClampedOrthographicSize(100));
    };
    // 1280 dots at this density are 10.82 inches of glass.
    EXPECT_NEAR(limits(1280 / 10.82f).second, 16, 1e-3f);
    EXPECT_EQ(limits(0), std::pair(3.0f, 10.0f)) << "of a screen that does not say how large it is";
}

TEST_F(CameraTest, TheCityLearnsOfAnotherScreenWhileTheTravelMapIsOpen) {
    CameraControlBase& city = Camera();
    auto travelMap = std::make_unique<CameraControlBase>(&Scene::Get().Create("travel map").Add<::Camera>());
    InteractionSystem::SetTravelMapControl(travelMap.get());
    Renderer::Get().Resize({2560, 720});
    Frame();
    // The system holds a plain pointer, so it is cleared before the travel map's control is
    // destroyed at the end of the test.
    InteractionSystem::SetTravelMapControl(nullptr);
    EXPECT_GT(city.OrthographicSize(), 5) << "a wider screen sees more";
}

TEST_F(CameraTest, TheViewStaysOnTheMap) {
    const float halfWidth = 5 * 1280 / 720.0f;
    // A unit is 720 / 10 = 72 dots here, so one drag of 600 dots moves the view about 8.3 down,
    // short of the 10 it can go.
    for (int i = 0; i < 4; ++i) {
        Press({100, 100});
        Move({1200, 700});
        Release({1200, 700});
    }
    // The centre stops half a view from the map's edge at -15: 8.89 across and 5 up. At size 8
    // these become 14.2 and 8.
    ExpectAt(Camera().Position(), -15 + halfWidth, -10);
    Pinch(Middle, 900, 100);
    ExpectAt(Camera().Position(), -15 + halfWidth * 8 / 5, -7);  // it would show what lies outside otherwise
}

TEST_F(CameraTest, ItScrollsAtTheEdgesWhileABuildingIsCarried) {
    Camera().SetMovementType(CameraMovementType::Boundary);
    const Vec2 nearEdge{1280 * 0.97f, 360}, edge{1280 * 0.99f, 360};
    Press(nearEdge);
    Wait(0.2);
    ExpectAt(Camera().Position(), 0, 0);  // it has only been lifted there
    Move(edge);
    EXPECT_NEAR(Camera().Position().x, 45 * 0.24f / 60, 1e-3f);
    Release(edge);
    const float x = Camera().Position().x;
    Wait(0.2);
    EXPECT_EQ(Camera().Position().x, x);
}

TEST_F(CameraTest, AnAimLeadsThereAndBack) {
    int arrivals = 0;
    const auto arrive = [&] { ++arrivals; };
    // Makes the size 5.5, so that the return at the end can be told from a reset to the starting
    // 5.
    Pinch(Middle, 300, 200);
    Camera().AimAll({{{3, 2}, 0.5f, true}, {4.5f, 0.5f, true}, arrive});
    Wait(0.2);
    Press(Middle);  // a hand on the screen does not stop it
    Release(Middle);
    Wait(0.4);
    EXPECT_EQ(arrivals, 1);
    ExpectAt(Camera().Position(), 3, 2);
    EXPECT_NEAR(Camera().OrthographicSize(), 4.5f, 1e-4f);
    EXPECT_TRUE(Camera().IsContainsTarget());

    Camera().AimMovement({{3, 2}, 0.5f}, arrive);
    Camera().AimMovement({{0, 0}, 0.5f}, arrive);
    Wait(0.6);
    EXPECT_EQ(arrivals, 1) << "there was nowhere to go";

    Camera().SetMovementType(CameraMovementType::Default);
    Camera().RestoreAimSize(0.5f);
    Wait(0.6);
    EXPECT_NEAR(Camera().OrthographicSize(), 5.5f, 1e-4f);
}

TEST_F(CameraTest, AnAimEndsAtTheEdgeOfTheMap) {
    Camera().AimMovement({{14, 14}, 0.5f});
    Wait(0.6);
    // The aim at 14, 14 ends where the view touches the edge: 15 - 8.89 = 6.11 across and 15 - 5 =
    // 10 up.
    ExpectAt(Camera().Position(), 15 - 5 * 1280 / 720.0f, 10);
    EXPECT_NEAR(Camera().AmountToTargetPosition(), 0, 1e-3f);
    int breaks = 0;
    Camera().BreakAimInProcessEvent.Subscribe([&] { ++breaks; });
    Press(Middle);
    // The aim has arrived, so a touch breaks nothing. ResetAim and the press after it then raise
    // the event twice between them.
    EXPECT_EQ(breaks, 0);
    Release(Middle);
    Camera().ResetAim();
    Press(Middle);
    EXPECT_EQ(breaks, 2);
}

}  // namespace
