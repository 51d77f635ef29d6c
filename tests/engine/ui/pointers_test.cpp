/*
 * Drives fingers, mouse and keys through whole frames and checks which objects hear of it, and how
 * buttons, scroll lists, text fields, toggles and sliders answer. What a test enters through input
 * is acted on in a later Step, so the order of these calls is part of each test. Listeners append
 * to one shared string, which is emptied whenever it is read, so a check covers only what happened
 * since the last one. The screen centre (960, 540) is the origin of the canvas, and a pixel is a
 * unit.
 */
#include "engine/ui/pointers.h"

#include "engine/render/camera.h"
#include "engine/render/components/sprite_renderer.h"
#include "engine/render/renderer.h"
#include "engine/scene/picking.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/progress_bar.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/controls/toggle_group.h"
#include "fixture.h"

namespace {

class PointersTest : public InterfaceTest {
protected:
    /// Writes down what an object hears.
    void Listen(Object& object, std::initializer_list<PointerKind> kinds) {
        // Indexed by the value of PointerKind, so the names must stay in the order of its
        // enumerators.
        static const char* names[] = {"press", "release", "click", "begin", "drag",
                                      "end",   "drop",    "wheel", "enter", "leave"};
        for (const PointerKind kind : kinds)
            object.GetOrAdd<PointerTriggers>().On(kind).Subscribe(
                this->screen,
                [this, &object, kind](const PointerEvent&) { heard += object.Name + " " + names[int(kind)] + ", "; });
    }
    std::string Heard() { return std::exchange(heard, {}); }
    std::string heard;
};
using enum PointerKind;

TEST_F(PointersTest, EventsGoToTheNearestObjectThatWantsTheirKind) {
    Object& list = Make(R"({ "name": "list", "size": [400, 400], "Image": {}, "children": [
        { "name": "card", "size": [200, 200], "Image": {}, "children": [ { "name": "icon", "size": [50, 50], "Image": {} } ] } ] })");
    Object& card = *list.Find("card");
    Listen(list, {Press, BeginDrag, Drag, EndDrag, Drop});
    Listen(card, {Press, Release, Click});
    // The icon is met first but wants nothing, so each event climbs to the card.
    TapAt({960, 540});
    EXPECT_EQ(Heard(), "card press, card release, card click, ");
    TapAt({960, 720});  // beside the card
    EXPECT_EQ(Heard(), "list press, ");

    PressAt({960, 540});
    // Eight pixels are not yet a drag; at 20 the list, which wants drags, takes the finger over.
    // The card is then released without a click, and at the end Drop comes before EndDrag.
    MoveTo({968, 540});
    EXPECT_EQ(Heard(), "card press, ");
    MoveTo({980, 540});
    EXPECT_EQ(Heard(), "card release, list begin, list drag, ");
    ReleaseAt({980, 540});
    EXPECT_EQ(Heard(), "list drop, list end, ");

    EXPECT_TRUE(pointers.Send(*card.Find("icon"), Click));
    EXPECT_EQ(Heard(), "card click, ");
    EXPECT_FALSE(pointers.Send(*screen, Click));
}

TEST_F(PointersTest, OtherButtonsReachOnlyThoseWhoAskForThem) {
    Object& stage = Make(R"({ "name": "stage", "size": [400, 400], "Image": {}, "children": [
        { "name": "card", "size": [200, 200], "Image": {} } ] })");
    Object& card = *stage.Find("card");
    Listen(card, {Press, Release, Click, Drag});
    Listen(stage, {Press, Release, Click, Drag});
    // The card lies in front but has not asked for other buttons, so the right and the middle one
    // pass it by and reach the stage.
    stage.Get<PointerTriggers>()->TakesAllButtons = true;
    Vec2 dragged{0, 0};
    Key button = Key::None;
    stage.Get<PointerTriggers>()->On(Drag).Subscribe(screen, [&](const PointerEvent& e) {
        dragged += e.Delta;
        button = e.Button;
    });

    input.PointAt({960, 540});
    input.SetKey(Key::MouseRight, true), Step();
    EXPECT_FALSE(pointers.Owns(0));
    input.SetKey(Key::MouseRight, false), Step();
    EXPECT_EQ(Heard(), "stage press, stage release, stage click, ");

    input.SetKey(Key::MouseMiddle, true), Step();
    // The first 10 pixels are not yet a drag, but they are not lost: the two deltas that follow
    // add up to 1060 - 960 = 100. After a drag there is no click.
    for (float x : {970.0f, 1000.0f, 1060.0f}) input.PointAt({x, 540}), Step();
    input.SetKey(Key::MouseMiddle, false), Step();
    EXPECT_EQ(Heard(), "stage press, stage drag, stage drag, stage release, ");
    EXPECT_EQ(dragged, Vec2(100, 0));
    EXPECT_EQ(button, Key::MouseMiddle);
    TapAt({960, 540});
    EXPECT_EQ(Heard(), "card press, card release, card click, ");
}

TEST_F(PointersTest, TheMouseEntersAndLeavesWhileItIsFollowed) {
    Object& list = Make(R"({ "name": "list", "size": [400, 400], "Image": {}, "children": [
        { "name": "card", "size": [200, 200], "Image": {}, "children": [ { "name": "icon", "size": [50, 50], "Image": {} } ] } ] })");
    Listen(list, {Enter, Leave});
    Listen(*list.Find("card"), {Enter, Leave});
    const auto point = [&](float x) { input.PointAt({x, 540}), Step(); };
    point(960);
    EXPECT_EQ(Heard(), "");
    pointers.FollowsMouse = true;
    // Enter and Leave go to the nearest listener only: moving from the icon to the card changes
    // nothing, and the list is entered only when the card is left.
    point(960);
    point(1040);  // from the icon to the card
    point(1100);
    point(1500);
    EXPECT_EQ(Heard(), "card enter, card leave, list enter, list leave, ");
    point(960);
    // Step lets the pointers look before it sweeps, so the list is entered one Step later, and the
    // destroyed card hears no Leave.
    list.Find("card")->Destroy();
    Step();
    EXPECT_EQ(Heard(), "card enter, ");
    Step();
    EXPECT_EQ(Heard(), "list enter, ");
    list.SetActive(false);
    Step();
    EXPECT_EQ(Heard(), "list leave, ") << "it was hidden under the mouse";
}

TEST_F(PointersTest, BehindTheInterfaceLieTheCollidersOfACamera) {
    Picking picking;
    Renderer renderer({1920, 1080}, [] {});  // it never draws
    Object& eye = scene->Create("eye");
    eye.Add<Camera>().Size = 5.4f;  // 100 pixels for a unit
    const auto add = [&](const char* name, Vec2 size) -> Object& {
        Object& object = scene->Create(name);
        object.Add<BoxCollider>().Size = size;
        return object;
    };
    // Around the centre the button covers 50 pixels each way and the house 1 unit, or 100 pixels.
    // So 1040 meets the house beside the button, and 1100 only the ground.
    Object &ground = add("ground", {100, 100}), &house = add("house", {2, 2});
    house.Add<SpriteRenderer>();
    Listen(house, {Press, Click});
    Listen(ground, {Press, Click});
    Make(R"({ "name": "button", "size": [100, 100], "Image": {} })");
    TapAt({1040, 540});
    EXPECT_EQ(Heard(), "");
    eye.Add<ColliderPointers>();
    // Nobody listens on the button, but its image still keeps the tap from the house behind it.
    TapAt({960, 540});
    EXPECT_EQ(Heard(), "") << "the button is in front";
    TapAt({1040, 540});
    TapAt({1100, 540});
    EXPECT_EQ(Heard(), "house press, house click, ground press, ground click, ");
    EXPECT_FALSE(pointers.IsOverInterface({1040, 540}));

    // What drags the camera keeps the point of the world under the pointer.
    ground.Get<PointerTriggers>()->On(Drag).Subscribe(
        screen, [&](const PointerEvent& e) { eye.SetPosition(eye.Position() - e.Delta); });
    PressAt({1300, 540});
    // The finger goes 150 pixels in all, which is 1.5 units. It rests at 1500 for one step just
    // after the camera has moved, and this must not count as a drag although another point of the
    // world could seem to lie under it.
    for (const float x : {1400.0f, 1500.0f, 1500.0f, 1450.0f}) MoveTo({x, 540});
    EXPECT_NEAR(eye.Position().x, -1.5f, 1e-4f);
}

TEST_F(PointersTest, SmallControlsAreMetFromBesideButNotOnTheirNeighbours) {
    Make(R"({ "name": "panel", "size": [400, 400], "Image": {}, "children": [
        { "name": "left", "size": [40, 40], "Image": { "fingerSized": true } },
        { "name": "right", "size": [40, 40], "offset": [50, 0], "Image": { "fingerSized": true } } ] })");
    const auto met = [&](Vec2 at) { return pointers.At(canvas->ToScreen(at)).front()->Name; };
    // A small control reaches between 54 and 56 units from its centre. At 15 the enlarged areas of
    // both overlap, but the point lies within the left one's own 40 units, and this beats the
    // margin of the right one, although that comes later.
    EXPECT_EQ(met({-54, 54}), "left");
    EXPECT_EQ(met({-56, 0}), "panel");
    EXPECT_EQ(met({15, 0}), "left");
    EXPECT_EQ(met({35, 0}), "right");
    Make(R"({ "name": "shade", "anchor": "stretch", "Image": {} })");
    EXPECT_EQ(met({15, 0}), "shade");
}

TEST_F(PointersTest, HitsRespectOrderMasksAndGroups) {
    Make(R"({ "name": "below", "size": [400, 400], "Image": {} })");
    Object& window = Make(R"({ "name": "window", "size": [100, 100], "RectMask": {}, "CanvasGroup": {}, "children": [
        { "name": "long", "size": [100, 300], "Image": {} }, { "name": "ghost", "size": [50, 50], "Image": { "pointers": false } } ] })");
    const auto names = [&](Vec2 at) {
        std::string all;
        for (const Object* object : pointers.At(at)) all += object->Name + " ";
        return all;
    };
    // The window has no image and the ghost takes no pointers, so neither is listed. What lies in
    // front comes first.
    EXPECT_EQ(names({960, 540}), "long below ");
    EXPECT_EQ(names({960, 640}), "below ");  // the mask hides that part
    EXPECT_EQ(names({420, 280}), "");
    window.Get<CanvasGroup>()->BlocksPointers = false;
    EXPECT_EQ(names({960, 540}), "below ");
    // A canvas that takes no pointers is passed over in the general search, but one that is named
    // in the call is still searched.
    canvas->TakesPointers = false;
    EXPECT_FALSE(pointers.IsOverInterface({960, 540}));
    EXPECT_EQ(pointers.At({960, 540}, canvas).size(), 1u);
}

TEST_F(PointersTest, ButtonsAnswerWhileTheyMayBeUsed) {
    Object& object = Make(R"({ "name": "button", "size": [100, 50], "Image": {}, "Button": {} })");
    Button& button = *object.Get<Button>();
    int clicks = 0;
    std::string sound;
    button.Clicked.Subscribe([&] { ++clicks; });
    pointers.SoundWanted.Subscribe([&](const std::string& name) { sound = name; });
    PressAt({960, 540});
    for (int i = 0; i < 20; ++i) Step();
    EXPECT_LT(object.Scale().x, 1);
    EXPECT_TRUE(pointers.Owns(0));
    ReleaseAt({960, 540});
    for (int i = 0; i < 30; ++i) Step();
    EXPECT_EQ(object.Scale().x, 1);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(sound, "Button2");

    // A finger on the edge still lies on the button when it is lifted, although the button has shrunk under it.
    PressAt({1009, 540});
    for (int i = 0; i < 20; ++i) Step();
    object.SetScale({2, 2});  // an animation that changes the size meanwhile has the last word
    Step();
    ReleaseAt({1009, 540});
    // Two clicks so far. The count is set back to 1 so that the last check shows that none of the
    // three attempts below adds one: lifting the finger elsewhere, a tap while the button is not
    // interactable, and a tap under a group that is not.
    EXPECT_EQ(std::exchange(clicks, 1), 2);
    EXPECT_EQ(object.Scale().x, 2);
    object.SetScale({1, 1});
    PressAt({960, 540});
    ReleaseAt({1220, 540});  // thought better of it
    button.SetInteractable(false);
    pointers.Tap(object);
    button.SetInteractable(true);
    screen->Add<CanvasGroup>().IsInteractable = false;
    TapAt({960, 540});
    EXPECT_EQ(clicks, 1);
    TapAt({330, 190});
    EXPECT_FALSE(pointers.Owns(0));
}

TEST_F(PointersTest, HandlersMayDestroyWhatWasMet) {
    // Press arrives in one step, Release and Click together in a later one, so with Release the
    // object is destroyed while its Click is still due. The last check also makes sure that
    // nothing is left for the next round.
    for (const PointerKind kind : {Press, Release, Click}) {
        Object& object = Make(R"({ "name": "bomb", "size": [100, 50], "Image": {} })");
        Listen(object, {Press, Release, Click});
        object.Get<PointerTriggers>()->On(kind).Subscribe([&](const PointerEvent&) { object.Destroy(); });
        TapAt({960, 540});
        Step();
        EXPECT_TRUE(pointers.At({960, 540}).empty());
    }
}

TEST_F(PointersTest, ListsAreThrownAndComeBack) {
    Object& object = Make(
        R"({ "name": "list", "size": [200, 400], "Image": {}, "ScrollView": { "content": "#content", "verticalBar": "#bar" }, "children": [
        { "name": "content", "anchor": "stretch top", "size": [0, 1000], "children": [
            { "name": "button", "anchor": "stretch", "Image": {}, "Button": {} } ] },
        { "name": "bar", "anchor": "stretch right", "size": [10, 0], "ScrollBar": { "knob": "#knob" }, "children": [ { "name": "knob", "anchor": "stretch" } ] } ] })");
    ScrollView& list = *object.Get<ScrollView>();
    int clicks = 0, changes = 0;
    object.Find("button")->Get<Button>()->Clicked.Subscribe([&] { ++clicks; });
    Step();
    // The content is 1000 high in a view of 400, so it can move by 600. Position 1 is the top, at
    // offset 0, and position 0 the bottom, at offset 600.
    EXPECT_EQ(list.NormalizedPosition(), Vec2(0, 1));
    list.ValueChanged.Subscribe([&](Vec2) { ++changes; });
    Step();
    EXPECT_EQ(changes, 0);

    PressAt({960, 480});
    for (int y = 500; y <= 580; y += 20) MoveTo({960, float(y)});
    EXPECT_NEAR(list.Content()->AnchoredPosition().y, 100, 0.1f);
    ReleaseAt({960, 580});
    const float released = list.Content()->AnchoredPosition().y;
    for (int i = 0; i < 240; ++i) Step();
    EXPECT_GT(list.Content()->AnchoredPosition().y, released + 50);
    EXPECT_EQ(clicks, 0);

    list.SetVerticalPosition(0);
    EXPECT_EQ(list.Content()->AnchoredPosition().y, 600);
    changes = 0;
    // The content is moved without asking the list, which notices it in the next Step and tells of
    // it once. Offset 300 of 600 gives 0.5, and the knob, 400 / 1000 = 0.4 of the bar, begins at
    // 0.5 * (1 - 0.4) = 0.3.
    list.Content()->SetAnchoredPosition({0, 300});
    Step();
    EXPECT_EQ(changes, 1);
    EXPECT_NEAR(list.NormalizedPosition().y, 0.5f, 0.001f);
    EXPECT_NEAR(Area("bar/knob").AnchorMin().y, 0.3f, 0.001f);

    list.SetVerticalPosition(1);
    PressAt({960, 580});
    // The finger pulls 200 units past the top. The content follows only part of the way and is
    // back at 0 within two seconds of the release.
    for (int y = 560; y >= 380; y -= 20) MoveTo({960, float(y)});
    EXPECT_LT(list.Content()->AnchoredPosition().y, -30);   // pulled over the end,
    EXPECT_GT(list.Content()->AnchoredPosition().y, -120);  // but held back
    ReleaseAt({960, 380});
    for (int i = 0; i < 120; ++i) Step();
    EXPECT_NEAR(list.Content()->AnchoredPosition().y, 0, 0.01f);

    list.IsFrozen = true;
    PressAt({960, 480});
    MoveTo({960, 580});
    ReleaseAt({960, 580});
    EXPECT_NEAR(list.Content()->AnchoredPosition().y, 0, 0.01f);
}

/// A list on which something can be pressed and something dragged, and what its buttons have heard.
TEST_F(PointersTest, ATouchOnAGlidingListStopsItAndPressesNothing) {
    Object& object = Make(
        R"({ "name": "list", "size": [200, 400], "Image": {}, "ScrollView": { "content": "#content" }, "children": [
        { "name": "content", "anchor": "stretch top", "size": [0, 4000], "children": [
            { "name": "button", "anchor": "stretch", "Image": {}, "Button": {} } ] } ] })");
    ScrollView& list = *object.Get<ScrollView>();
    int clicks = 0;
    object.Find("button")->Get<Button>()->Clicked.Subscribe([&] { ++clicks; });
    const auto flick = [&] {
        PressAt({960, 480});
        for (int y = 500; y <= 600; y += 20) MoveTo({960, float(y)});
        ReleaseAt({960, 600});
        Step();
    };
    flick();
    // The list is still gliding, so this tap is used up by stopping it and does not reach the
    // button as a click.
    TapAt({960, 540});
    const float stopped = list.Content()->AnchoredPosition().y;
    for (int i = 0; i < 30; ++i) Step();
    EXPECT_EQ(list.Content()->AnchoredPosition().y, stopped);
    EXPECT_EQ(clicks, 0);
    TapAt({960, 540});
    EXPECT_EQ(clicks, 1) << "at rest it is a button again";

    // A second finger neither adds to the first one's drag nor ends it.
    const auto y = [&] { return list.Content()->AnchoredPosition().y; };
    PressAt({960, 450});
    MoveTo({960, 500});
    input.Press(1, {960, 450}), Step();
    const float before = y();
    // Finger 0 goes from 500 to 550 and finger 1 from 450 to 550. Only the 50 of finger 0 may
    // count, not 100 or 150.
    for (const int finger : {0, 1}) input.Move(finger, {960, 550});
    Step();
    EXPECT_NEAR(y(), before + 50, 0.1f);
    input.Release(1, {960, 550}), Step();
    MoveTo({960, 560});
    EXPECT_NEAR(y(), before + 60, 0.1f);
    EXPECT_EQ(clicks, 1);
}

/// The same flick, by a hand that moves sixty times a second, carries a list equally far in short and in long frames.
TEST_F(PointersTest, AFlickIsAsStrongAtTenFramesASecond) {
    std::vector<float> ways;
    for (const int momentsPerFrame : {1, 6}) {
        Object& object = Make(
            R"({ "name": "list", "size": [200, 400], "Image": {}, "ScrollView": { "content": "#content" }, "children": [
            { "name": "content", "anchor": "stretch top", "size": [0, 9000] } ] })");
        for (int moment = 0; moment < 300; ++moment) {
            // Stamps each event with its moment inside the frame. With six moments in a frame, all
            // are handled in one Step of 0.1 seconds, and only these times tell how fast the hand
            // moved.
            input.SetTime(clock.RealTime() + (moment % momentsPerFrame) / 60.0);
            if (moment == 2) input.Press(0, {960, 480});
            if (moment > 2 && moment < 9) input.Move(0, {960, 480 + 20.0f * float(moment - 2)});
            if (moment == 9) input.Release(0, {960, 600});
            // Steps after the last moment of a frame. Both 1 and 6 divide 300, so both runs cover
            // the same five seconds.
            if (moment % momentsPerFrame == momentsPerFrame - 1) Step(momentsPerFrame / 60.0);
        }
        ways.push_back(object.Get<ScrollView>()->Content()->AnchoredPosition().y);
        object.Destroy();
        Step();
    }
    // The finger itself moved 120 units, so the rest is glide.
    EXPECT_GT(ways[0], 200);
    EXPECT_NEAR(ways[1], ways[0], 10);
}

TEST_F(PointersTest, WhatIsHiddenOrTakenAwayLetsGo) {
    Object& card = Make(R"({ "name": "card", "size": [200, 200], "Image": {} })");
    Listen(card, {Press, Release, Click, BeginDrag, Drag, EndDrag, Drop});
    PressAt({960, 540});
    card.SetActive(false);
    // Hidden under the finger, the card is released at once; showing it again before the finger
    // lifts does not bring back the click.
    Step();
    card.SetActive(true);
    ReleaseAt({960, 540});
    EXPECT_EQ(Heard(), "card press, card release, ");

    bool isCancelled = false;
    Vec2 end{0, 0};
    card.Get<PointerTriggers>()->On(EndDrag).Subscribe(screen, [&](const PointerEvent& e) {
        isCancelled = e.IsCancelled;
        end = e.Position;
    });
    PressAt({960, 540});
    MoveTo({1000, 540});
    // The card takes the drag itself, so its Release comes only with the end. A cancelled drag
    // gives no Drop and reports as its position the start, (0, 0) in canvas units, instead of 40
    // to the right.
    input.Cancel(), Step();
    EXPECT_EQ(Heard(), "card press, card begin, card drag, card release, card end, ");
    EXPECT_TRUE(isCancelled);
    EXPECT_EQ(end, Vec2(0, 0)) << "where it began";
}

TEST_F(PointersTest, TypingStaysWithinTheLimit) {
    Object& object = Make(R"({ "size": [200, 50], "Image": {}, "InputField": { "limit": 6 } })");
    InputField& field = *object.Get<InputField>();
    std::vector<bool> keyboard;
    int submits = 0;
    pointers.TypingChanged.Subscribe([&](bool on) { keyboard.push_back(on); });
    field.Submitted.Subscribe([&] { ++submits; });
    const auto type = [&](std::string_view text, std::initializer_list<Key> keys = {}) {
        input.Type(text);
        for (const Key key : keys) input.SetKey(key, true);
        Step();
        return field.Text();
    };
    EXPECT_EQ(type("x"), "");
    TapAt({960, 540});
    EXPECT_EQ(type("Año"), "Año");
    field.IsMasked = true;  // which changes only what is seen
    EXPECT_EQ(type("", {Key::Left}), "Año");
    EXPECT_EQ(type("", {Key::Backspace}), "Ao");
    EXPECT_EQ(type("🐝"), "A🐝o");
    // The results fit a bee that counts as 2, as in UTF-16: 1 + 2 + 1 makes 4, b makes 5, and
    // another bee would make 7 of 6. What follows it is dropped too, though c alone would still
    // fit.
    EXPECT_EQ(type("b🐝c"), "A🐝bo");  // a whole bee no longer fits
    EXPECT_EQ(type("", {Key::Enter}), "A🐝bo");
    EXPECT_EQ(type("y"), "A🐝bo");
    EXPECT_EQ(submits, 1);
    // Leaving by a tap elsewhere ends the typing, but with an unchanged text it submits nothing.
    TapAt({960, 540});
    TapAt({330, 190});
    EXPECT_EQ(keyboard, (std::vector<bool>{true, false, true, false}));
    EXPECT_EQ(submits, 1);
}

/// Players who type quickly hit several keys between two frames, and then tap elsewhere.
TEST_F(PointersTest, KeysComeInTheirOrder) {
    InputField& field = *Make(R"({ "size": [200, 50], "Image": {}, "InputField": {} })").Get<InputField>();
    TapAt({960, 540});
    input.Type("Nana");
    // Everything up to the Step falls into one frame and is applied in order: "Nana", three times
    // Backspace to "N", then "Nin", the caret before the last n, and "Ninn". The press elsewhere
    // came after the keys and ends the typing only in the next Step.
    for (int i = 0; i < 3; ++i)
        for (const bool down : {true, false}) input.SetKey(Key::Backspace, down);
    input.Type("in");
    input.SetKey(Key::Left, true);
    input.Type("n");
    input.Press(0, {330, 190});
    Step();
    EXPECT_EQ(field.Text(), "Ninn");
    EXPECT_TRUE(field.IsTyping());
    Step();
    EXPECT_FALSE(field.IsTyping());
}

TEST_F(PointersTest, AFieldTellsTheBeginningAndTheEndOfTyping) {
    InputField& field = *Make(R"({ "size": [200, 50], "Image": {}, "InputField": {} })").Get<InputField>();
    std::string told;
    field.Selected.Subscribe([&] {
        told += "selected ";
        // A text set while the field is being selected counts as the one it started with, so
        // leaving submits nothing. Enter submits even without a change.
        field.SetText("Anna");
    });
    field.Submitted.Subscribe([&] { told += "submitted "; });
    field.EndedEdit.Subscribe([&] { told += "ended "; });
    TapAt({960, 540});
    TapAt({330, 190});
    EXPECT_EQ(std::exchange(told, {}), "selected ended ");  // the text that came with the tap is no change
    TapAt({960, 540});
    input.SetKey(Key::Enter, true);
    Step();
    EXPECT_EQ(told, "selected submitted ended ");
}

TEST_F(PointersTest, OneToggleOfAGroupAtMostIsOn) {
    Object& object = Make(R"({ "size": [200, 50], "ToggleGroup": { "toggles": ["#a", "#b"] },
        "children": [ { "name": "a", "Toggle": {} }, { "name": "b", "Toggle": {} } ] })");
    Toggle &a = *object.Find("a")->Get<Toggle>(), &b = *object.Find("b")->Get<Toggle>();
    // Switching b on turns a off within the call, and the group also allows that none is on.
    a.SetOn(true);
    b.SetOn(true);
    EXPECT_TRUE(!a.IsOn() && b.IsOn());
    object.Get<ToggleGroup>()->SetAllOff();
    EXPECT_FALSE(b.IsOn());
}

TEST_F(PointersTest, SwitchesAndSliders) {
    Object& toggle = Make(
        R"({ "size": [92, 48], "Image": {}, "Toggle": { "knob": "#knob" }, "children": [ { "name": "knob", "size": [44, 46] } ] })");
    TapAt({960, 540});
    for (int i = 0; i < 20; ++i) Step();
    EXPECT_TRUE(toggle.Get<Toggle>()->IsOn());
    // The toggle ends at 46, so the knob of 44 units rests 3 units inside the right edge.
    EXPECT_EQ(Area("knob").InParent().Max.x, 43);
    toggle.Destroy();

    Object& object = Make(
        R"({ "size": [220, 20], "Image": {}, "Slider": { "max": 10, "step": 1, "fill": "#fill" }, "children": [ { "name": "fill", "anchor": "stretch" } ] })");
    Slider& slider = *object.Get<Slider>();
    // Measured over the full 220 units this would be 142 / 220 * 10 = 6.45. The expected 7 fits a
    // track that stops short of both ends: with 10 units off each it is 132 / 200 * 10 = 6.6, and
    // the nearest step is 7.
    PressAt({960 + 32, 540});
    EXPECT_EQ(slider.Value(), 7);
    // Past the end the value stops at the maximum of 10. Narrowing the range pulls it in to 5, and
    // a value below the range hides the fill.
    MoveTo({2320, 540});
    EXPECT_EQ(slider.Value(), 10);
    ReleaseAt({2320, 540});
    slider.SetRange(0, 5);
    EXPECT_EQ(slider.Value(), 5);
    slider.SetValue(-3);
    EXPECT_FALSE(object.Find("fill")->IsActive());
}

}  // namespace
