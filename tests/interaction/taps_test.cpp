/*
 * Checks which object a tap reaches, and when a press ends as a tap, a drag or a cancel. A
 * Listener on the raycast system's own object appends the calls it gets to one string. The tests
 * compare that whole string, so a call that is missing, doubled or out of order shows as well. The
 * fixture switches the system to the state that the Listener names in ActiveIn, and without that
 * match it would not be the one addressed.
 */
#include "engine/render/components/sprite_renderer.h"
#include "fixture.h"
#include "ui/framework/guidance/world_raycast_blocker.h"

namespace {

/// Writes down what it is told.
class Listener : public Component, public IRayCastHandler {
public:
    std::string Heard;

    RaycastState ActiveIn() const override { return RaycastState::PickUpManagerActive; }
    // No blank stands before the name, so two taps in a row read "nothing down upnothing down up".
    void SetUpClickedUnit(Object* object) override { Heard += object ? object->Name : "nothing"; }
    void MouseDown() override { Heard += " down"; }
    // The drag is asked for during the call, so the system must not forget it before it has told
    // its handlers.
    void MouseUp() override { Heard += RaycastSystem::Instance().IsDrag() ? " up after a drag" : " up"; }
    void MouseCancel(bool) override { Heard += " cancel"; }
};
class Wish : public Component, public ICitizenNotification {
public:
    int Clicks = 0;
    void NotificationClick() override { ++Clicks; }
};
class Bubble : public Component, public IUnitNotification {
public:
    Ref<Object> Building;
    Object* UnitBaseGo() const override { return Building.Get(); }
};

class TapsTest : public InteractionTest {
protected:
    TapsTest() : listener(RaycastSystem::Instance().GetObject().Add<Listener>()) {
        RaycastSystem::Instance().SetRaycastState(RaycastState::PickUpManagerActive);
    }
    /// Something round in the middle of the map.
    static Object& Put(const char* name, int order, int layer = Layers::Unit, const char* tag = "") {
        Object& object = Scene::Get().Create(name);
        object.Layer = layer;
        object.Tag = tag;
        object.Add<SpriteRenderer>().SetSorting(SortingLayers::Unit, order);
        object.Add<CircleCollider>().Radius = 1;
        return object;
    }
    // Reading empties the log, so a test sees just what was heard since it last asked.
    std::string Heard() { return std::exchange(listener.Heard, {}); }
    std::string Tap(Vec2 at = Middle) {
        Press(at);
        Release(at);
        return Heard();
    }
    Listener& listener;
};

TEST_F(TapsTest, OfWhatOverlapsTheUppermostIsMeant) {
    EXPECT_EQ(Tap(), "nothing down up");
    Put("behind", 100);
    Put("front", 200);
    Put("third", 150);
    // It has the highest order of all, but its layer is not one that taps look at, so "front" with
    // 200 still wins.
    Put("unseen", 900, Layers::Default);
    EXPECT_EQ(Tap(), "front down up");
    EXPECT_EQ(Tap(Middle + Vec2(200, 0)), "nothing down up");
    Put("shining", 300, Layers::Highlight);
    EXPECT_EQ(Tap(), "shining down up");
    Put("road", 10, Layers::Unit, "Road");
    // With order 10 it still wins over "shining" with 300, so the sorting order does not decide
    // alone.
    Put("zone", 10, Layers::Zones, "Zone");
    EXPECT_EQ(Tap(), "zone down up") << "nothing on it could be moved";
}

TEST_F(TapsTest, WishesAndBubblesAnswerForTheirOwn) {
    Object& house = Put("house", 100);
    Object& bubble = Put("bubble", 500, Layers::Unit, "NotificationView");
    // The bubble lies on top with 500 against 100, but the tap is reported for the building it
    // belongs to.
    bubble.Add<Bubble>().Building = &house;
    EXPECT_EQ(Tap(), "house down up");
    // Both leave the spot, so that the citizen is the only thing under the finger.
    bubble.SetActive(false);
    house.SetActive(false);

    Wish& wish = Put("citizen", 500, Layers::Unit, "Citizen").Add<Wish>();
    Press(Middle);
    // The click comes with the release, since until then the press may still become a drag.
    EXPECT_EQ(wish.Clicks, 0);
    Release(Middle);
    EXPECT_EQ(wish.Clicks, 1);
    Press(Middle);
    Move(Middle + Vec2(300, 0));
    Release(Middle + Vec2(300, 0));
    // The first tap is in the log too: the Listener hears "nothing" for a citizen, who is told
    // through NotificationClick instead.
    EXPECT_EQ(Heard(), "nothing down upnothing down up after a drag");
    EXPECT_EQ(wish.Clicks, 1) << "they only move the view";
}

TEST_F(TapsTest, AFingerThatComesBackDoesNotDrag) {
    Press(Middle);
    // A distance of 64 is still a tap and 65 is a drag. It is measured from where the finger went
    // down, not along its way, so coming back to 10 makes it a tap again.
    Move(Middle + Vec2(64, 0));
    EXPECT_FALSE(RaycastSystem::Instance().IsDrag());
    Move(Middle + Vec2(65, 0));
    EXPECT_TRUE(RaycastSystem::Instance().IsDrag());
    Move(Middle + Vec2(10, 0));
    EXPECT_FALSE(RaycastSystem::Instance().IsDrag());
    Release(Middle + Vec2(10, 0));
    EXPECT_EQ(Heard(), "nothing down up");
}

TEST_F(TapsTest, APressThatEndsUnseenIsNoTapAndLeavesNothingBehind) {
    Press(Middle);
    Press(Middle + Vec2(100, 0), 1);
    Wait(0.3);
    // This goes to Input without a frame, so both fingers lift within the same frame and the
    // system never sees one of them alone.
    Fingers().Release(0, Middle);
    Release(Middle + Vec2(100, 0), 1);
    Frame();
    EXPECT_EQ(Heard(), "nothing down cancel");

    Press(Middle);
    Fingers().Cancel();
    Frame();
    // The log begins with the rest of the cancelled press, and a complete new tap follows, so the
    // cancel has left no state behind.
    EXPECT_EQ(Tap(), "nothing down cancelnothing down up");

    PlayState::Get().SetReturning(true);
    EXPECT_EQ(Tap(), "nothing down up") << "the server may take long";
    PlayState::Get().SetLoading(GameState::TransitToNewWorld);
    // While a world is loading not even the press is reported.
    EXPECT_EQ(Tap(), "");
}

TEST_F(TapsTest, AnotherFingerDoesNotGoOnWithWhatTheFirstHasBegun) {
    Press(Middle);
    Press(Middle + Vec2(300, 0), 1);
    Wait(0.3);
    Release(Middle);
    EXPECT_EQ(Heard(), "nothing down cancel");
    // The second finger is still down, but its press was never reported, so its move and release
    // must stay silent too.
    Move(Middle + Vec2(200, 0), 1);
    Release(Middle + Vec2(200, 0), 1);
    EXPECT_EQ(Heard(), "");
}

TEST_F(TapsTest, TwoThumbsThatTapInTurnsBothTap) {
    const Vec2 right = Middle + Vec2(300, 0);
    Put("left", 100);
    Put("right", 100).SetPosition(Camera().ScreenToWorldPoint(right));
    // Each is down for 0.1 s, and a frame may last as long.
    const std::string each = "left down upright down up";
    // The same touches are played twice, once with a frame for each moment and once with six
    // moments in a frame of 0.1 s. Both must give the same log.
    for (const int momentsPerFrame : {1, 6}) {
        for (int moment = 0; moment < 60; ++moment) {
            // The events carry their own time within the frame. With six moments to a frame, the
            // right thumb's release at moment 11 and the left one's press at moment 10 arrive
            // together, and only these times tell their order.
            Fingers().SetTime(Clock::Get().RealTime() + (moment % momentsPerFrame) / 60.0);
            for (const int finger : {0, 1}) {
                // The right thumb runs five moments behind the left. Each presses at 0, 10, 20 and
                // 30 of its own count and lifts at 6, 16, 26 and 36, which makes four taps. The
                // right goes down at moment 5 while the left lifts at 6, so they overlap briefly,
                // yet the log must keep the taps apart.
                const int since = moment - finger * 5;
                if (since < 0 || since >= 40) continue;
                if (since % 10 == 6) Fingers().Release(finger, finger ? right : Middle);
                if (since % 10 == 0) Fingers().Press(finger, finger ? right : Middle);
            }
            if (moment % momentsPerFrame == momentsPerFrame - 1) Frame(momentsPerFrame / 60.0);
        }
        EXPECT_EQ(Heard(), each + each + each + each) << momentsPerFrame;
    }
    // Here both fingers go down in the same frame and move apart. The left one starts 50 beside
    // the middle, on "left", but its press must end as a cancel and not as a tap.
    Pinch(Middle, 100, 300);
    Wait(0.1);
    EXPECT_EQ(Heard(), "left down cancel");
}

TEST_F(TapsTest, ATutorialLetsOnlyItsOwnThroughAndOnce) {
    Object& house = Put("house", 100);
    Put("front", 200);
    int calls = 0;
    const auto allow = [&](bool isNeedRealClick) {
        WorldRaycastBlocker::BlockAllExcept(isNeedRealClick, [&] { ++calls; }, {&house});
    };
    allow(false);
    EXPECT_EQ(Tap(Middle + Vec2(300, 0)), "nothing down up");
    EXPECT_TRUE(WorldRaycastBlocker::IsActive());
    // The tap on the house is used up by the callback: without a real click the Listener hears
    // "nothing", and the block is lifted.
    EXPECT_EQ(Tap(), "nothing down up");
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(Tap(), "front down up");
    allow(true);
    // With a real click the house itself gets the tap, although "front" lies above it and won the
    // tap before.
    EXPECT_EQ(Tap(), "house down up");
    EXPECT_EQ(calls, 2);
}

}  // namespace
