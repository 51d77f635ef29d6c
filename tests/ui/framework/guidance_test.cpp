/*
 * Tests what leads the player to a place: the block with its spotlight, the poking hand, the
 * finger and the arrows. A confirmation window with a yes and a no button serves as the target,
 * and the last test points at a building in the city instead. The state of the guides is read as
 * JSON through Get, and touches go in as raw input, so that the blocker decides what they reach.
 * Most of the waits sit closely around a moment of an animation, so their sums matter more than
 * the single numbers.
 */
#include <nlohmann/json.hpp>

#include "engine/app/sight.h"
#include "engine/input/input.h"
#include "engine/scene/picking.h"
#include "support/game_test.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/guidance/arrows.h"
#include "ui/framework/guidance/finger_pointer.h"
#include "ui/framework/guidance/perch.h"
#include "ui/framework/guidance/pointer_element.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/guidance/tutorial_focus_v2.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "units/units_manager.h"

namespace {

/// What guides the player, over a window with two buttons.
class GuidanceTest : public GameTest {
protected:
    using Type = FingerPointer::FingerType;
    using Turn = FingerPointer::FingerTurn;

    // The window opens only after the game has had a second to settle, and each test then starts
    // with it open.
    GuidanceTest() {
        Play("do gifts quiet ; wait 1");
        OpenWindow();
    }
    void OpenWindow() { Play("do open ConfirmationRemovingUnitOnMapWindow ; wait 1.5"); }
    bool IsOpen() { return Sight::Find("ConfirmationRemovingUnitOnMapWindow"); }

    // The path must lead to something that exists, because the result of Find is dereferenced.
    static RectTransform& Part(const char* path) { return *RectTransform::Of(*Sight::Find(path)); }
    /// With a finger, whatever lies over it.
    void Touch(const char* path) {
        // Press and release are each followed by a wait, so that frames pass between them and the
        // touch is seen as two events.
        const Vec2 at = Sight::PlaceOf(*Sight::Find(path));
        Input::Get().Press(0, at);
        Wait(0.05);
        Input::Get().Release(0, at);
        Wait(0.05);
    }
    bool IsSeen(const std::string& piece) { return Get("guide " + piece).at("seen"); }
    bool IsLit() { return Get("spotlight").at("on"); }
};

/// Any other tap only brings the spotlight onto the allowed button, which else comes by itself.
TEST_F(GuidanceTest, ABlockLetsOneButtonThrough) {
    int taps = 0;
    RaycastBlocker& blocker = UISystem::UiRaycastBlocker();
    // With isRealClick false a tap on the button is reported and goes no further. With true it is
    // reported and also presses the button.
    const auto allow = [&](const char* button, bool isRealClick) {
        blocker.UiBlockAllExcept(isRealClick, [&] { ++taps; }, RaycastBlocker::BlockMode::UiMode,
                                 {&Part(button).GetObject()});
    };
    allow("yes", false);
    Wait(0.3);     // the block has only just come
    Touch("yes");  // is told of, and does nothing to the window
    EXPECT_EQ(taps, 1);
    // Counted from the block, 0.3 + 0.1 + 4.4 = 4.8 s pass without a spotlight, and 0.8 s later it
    // must be there.
    Wait(4.4);
    EXPECT_TRUE(IsOpen() && !IsLit());
    Wait(0.8);
    EXPECT_TRUE(IsLit());
    blocker.Reset();
    EXPECT_FALSE(IsLit());

    allow("no", true);
    int refusals = 0;
    // A tap beside the allowed button goes to this callback and leaves the count of taps alone. It
    // also brings the spotlight at once, without the long wait.
    blocker.SetRefusalCallback([&] { ++refusals; });
    Touch("yes");
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(refusals, 1);
    const Json light = Get("spotlight");
    const Rect button = Perch::OnScreenCanvas(Part("no"));
    EXPECT_TRUE(light.at("on"));
    // The canvas counts from its middle and the spotlight from a corner, so half of 1920 by 1080
    // is added: a button in the middle would be at 960, 540.
    EXPECT_NEAR(light.at("_PosX"), button.Center().x + 960, 1);
    EXPECT_NEAR(light.at("_PosY"), button.Center().y + 540, 1);
    EXPECT_NEAR(light.at("_SizeX"), button.Size().x, 1);
    // This time the tap is a real click, so it is counted and closes the window as well.
    Touch("no");
    EXPECT_EQ(taps, 2);
    EXPECT_EQ(refusals, 1);
    Wait(2);
    EXPECT_FALSE(IsOpen());
    blocker.Reset();
}

/// The hand pokes every 1.1 s sideways, and every 1.2 s from above.
TEST_F(GuidanceTest, TheHandPokesAtOneButtonAfterAnother) {
    using enum PointerElement::AnchorPreset;
    int pokes = 0;
    PointerParamsData params{.Direction = PointerElement::WayDirection::Left,
                             .Preset = MdL,
                             .LoopCallback = [&] { ++pokes; },
                             .Parent = &Part("yes"),
                             .IsShowImmediately = true,
                             .IsMoveX = true};
    UISystem::PointerElement()->Initialize(params);
    // Two periods of 1.1 s end at 2.2, so two pokes by 2.15 show that the callback comes within a
    // period and not after it.
    Wait(2.15);
    EXPECT_EQ(pokes, 2);
    params.Parent = &Part("no");
    params.Preset = TpC;
    params.IsMoveX = false;
    // The same hand is given a new target while it is still poking. In 2.1 s just one more poke is
    // heard, so the old loop cannot be running on beside the new one.
    UISystem::PointerElement()->Initialize(params);
    Wait(2.1);
    EXPECT_EQ(pokes, 3);
    UISystem::PointerElement()->Hide();
    // A full period from above, in which a loop that Hide had left running would have poked again.
    Wait(1.2);
    EXPECT_EQ(pokes, 3);
    EXPECT_FALSE(IsSeen("guideHand"));
}

/// It sets out after 1.2 s and arrives 1.35 s later.
TEST_F(GuidanceTest, TheFingerDragsAGhost) {
    const Vec2 end = Perch::OnScreenCanvas(Part("no")).Center();
    FingerPointer::PlayAnimationDragWithTarget(*Part("yes").Get<Image>(), end, true);
    // The sums are 1.1, 1.25 and 2.6 s: just before it sets out at 1.2, just after, and past its
    // arrival at 1.2 + 1.35 = 2.55.
    Wait(1.1);
    EXPECT_FALSE(IsSeen("ghost"));
    Wait(0.15);
    EXPECT_TRUE(IsSeen("ghost"));
    Wait(1.35);
    EXPECT_NEAR(Get("guide ghost").at("x"), end.x, 1);
    FingerPointer::PlayAnimation(Type::Tap, Part("yes"), Turn::Bottom, true, 0.5f);
    // Cleaning up right after the start must also stop what has not yet appeared, so a second
    // passes before the check.
    FingerPointer::CleanUp();
    Wait(1);
    EXPECT_FALSE(IsSeen("fingerHand"));
}

TEST_F(GuidanceTest, AllOfThemOutliveWhatTheyPointAt) {
    // Sets the hand, the finger and the arrow on buttons of the same window. The finger and the
    // arrow are both static services, so they have no owner here that would end them with the
    // window.
    const auto point = [&] {
        UISystem::PointerElement()->Initialize({.Parent = &Part("yes"), .IsShowImmediately = true});
        FingerPointer::PlayAnimation(Type::DoubleTap, Part("no"), Turn::Left, true);
        UiArrowService::SetArrowOnTarget(ArrowTurn::Left, Part("no"));
        UiArrowService::SetArrowOnTarget(ArrowTurn::Top, Part("yes"));  // the same arrow moves on
        EXPECT_TRUE(UiArrowService::IsTarget(Part("yes")) && !UiArrowService::IsTarget(Part("no")));
        Wait(0.5);
        EXPECT_TRUE(IsSeen("guideHand") && IsSeen("fingerHand") && IsSeen("uiArrow"));
    };
    point();
    // Closing the window takes the targets away while all three are still pointing, and they have
    // to vanish by themselves.
    Play("do close ConfirmationRemovingUnitOnMapWindow ; wait 1");
    EXPECT_FALSE(IsSeen("guideHand") || IsSeen("fingerHand") || IsSeen("uiArrow"));
    OpenWindow();
    // They must also work again on the buttons of a new window, so nothing of the old targets may
    // be left in them.
    point();
}

/// In the city the finger's ring shows from each touch, 1.24 s into the tap, which begins every 4 s. The arrow keeps
/// its size on the screen, and leaves when the view has moved by more than 0.5.
TEST_F(GuidanceTest, BuildingsArePointedAtToo) {
    constexpr int TownHall = 302;
    Play("do close ConfirmationRemovingUnitOnMapWindow ; wait 1 ; do look -17 -33 5");
    UnitBase& unit = *UnitsManager::GetSingle.BySid(TownHall);
    SpriteRenderer& picture = *unit.GetObject().GetBelow<SpriteRenderer>();
    // The finger lives on the canvas, so the middle of the building's picture is first turned from
    // a place in the world into one on the canvas.
    FingerPointer::PlayAnimation(Type::Tap, UiHelper::WorldPositionToUiPosition(picture.Bounds().Center()),
                                 Turn::Bottom, true);
    // The waits add up to 1.1, 1.4, 5.1 and 5.4 s, on both sides of the touches at 1.24 and, one
    // round of 4 s later, 5.24.
    for (const auto& [wait, isTouching] : {std::pair{1.1, false}, {0.3, true}, {3.7, false}, {0.3, true}}) {
        Wait(wait);
        EXPECT_EQ(IsSeen("finger/ring"), isTouching);
    }
    FingerPointer::CleanUp();

    UISystem::TutorialFocus()->FocusOnWorldComponent(*unit.GetObject().GetBelow<Collider>(), 3, true, true);
    EXPECT_EQ(Get("spotlight").at("_SizeX"), 300);  // 100 + 720 / 1080 x 100 x 3
    UISystem::TutorialFocus()->DisableFocus();

    const auto point = [&] { WorldArrowService::SetArrowOnTarget(ArrowTurn::Top, picture); };
    point();
    EXPECT_EQ(Get("guide worldArrow").at("scale"), 0.5);
    // The pinch changes the zoom, and the arrow's scale in the world goes from 0.5 to 0.55 to make
    // up for it.
    Play("pinch 640 360 300 200 0.5 ; expect-get guide worldArrow /scale 0.55");
    // A drag of 25 pixels stays within the distance that the arrow allows, while the one of 60
    // below goes beyond it.
    Play("drag 800 420 825 420 0.3 ; wait 0.1 ; expect-get guide worldArrow /seen true");
    Play("drag 800 420 860 420 0.3 ; expect-get guide worldArrow /seen false");

    Play("do tutorial on");  // there it stays, until the world goes
    // Set again, as the last drag has removed it. The tutorial is off by the time of the next
    // drag, so what counts is that it was on when the arrow was set.
    point();
    Play("do tutorial off ; drag 100 100 300 100 0.3 ; expect-get guide worldArrow /seen true");
    Play("do new-save ; wait 1 ; wait loaded ; expect-get guide worldArrow /seen false");
}

}  // namespace
