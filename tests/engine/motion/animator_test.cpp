/*
 * Checks animations that are loaded from JSON and played on an object, its children and its
 * components. Curves and calls find their targets by name, using what the component describes
 * about itself. Frames move the clips on, and the tests compare the driven values, the letters
 * left by calls and the messages in the log. Triggers, replaced clips and timelines choose what is
 * played.
 */
#include "engine/motion/animator.h"

#include <filesystem>

#include "engine/assets/files.h"
#include "engine/motion/timeline.h"
#include "fixture.h"
#include "support/temporary_folder.h"

namespace {

// Gathers the calls in one text, so their order can be compared as well as their number.
class Chest : public Component {
public:
    void OnTrigger() { Said += 't'; }
    void Say(std::string text) { Said += text; }
    void AnimationEnd() {
        Said += 'e';
        // Starts a clip from inside a call of the clip that is still being played.
        if (Next) Next->Play("idle");
    }
    static void Describe(Fields<Chest>& f) {
        f("glow", &Chest::Glow);
        // Driven through a setter, while glow is written straight into its field.
        f("level", &Chest::SetLevel);
        f.Method("OnTrigger", &Chest::OnTrigger);
        f.Method("Say", &Chest::Say);
        f.Method("AnimationEnd", &Chest::AnimationEnd);
    }
    void SetLevel(float level) { Level = level; }
    float Glow = 0, Level = 0;
    std::string Said;
    Animator* Next = nullptr;
};

class AnimatorTest : public MotionTest {
protected:
    AnimatorTest() {
        // The clip open gives no length of its own; its last keys are at 1 second. Its curves for
        // shine and key have no target, as the chest has no such field and the constructor adds no
        // such child.
        folder.Write("animations/chest.json", R"({ "name": "chest", "clips": [
            { "name": "idle", "loop": true, "seconds": 2, "calls": [ { "at": 0.5, "method": "Say", "with": "i" } ] },
            { "name": "open", "when": "Open", "then": "idle",
              "curves": [ { "object": "lid", "property": "rotation", "keys": [[0, 0], [1, -70]] },
                          { "object": "lid", "property": "scale.y", "keys": [[0, 1], [1, 3]] },
                          { "property": "Chest.glow", "keys": [[0, 0], [1, 8]] },
                          { "property": "Chest.level", "keys": [[0, 0], [1, 4]] },
                          { "property": "Chest.shine", "keys": 1 }, { "object": "key", "property": "scale", "keys": 1 } ],
              "calls": [ { "at": 0.25, "method": "Chest.OnTrigger" }, { "at": 1, "method": "Chest.AnimationEnd" } ] },
            { "name": "left", "when": "Left", "seconds": 1 }, { "name": "right", "when": "Right", "seconds": 1 } ] })");
        // One replacement names a state that the base does not have and is expected in the log.
        folder.Write("animations/silver.json",
                     R"({ "name": "silver", "base": "chest", "replace": { "idle": "shine", "lost": "shine" } })");
        folder.Write(
            "animations/other.json",
            R"({ "name": "other", "clips": [ { "name": "shine", "loop": true, "frameSeconds": 0.2, "frames": ["a", "b", "c"] } ] })");
        folder.Write("animations/broken.json", R"({ "name": "broken", "clips": 7 })");
        // Nothing is bound to the output nobody, and the plays are not in the order of their
        // times.
        folder.Write(
            "timelines/show.json",
            R"({ "seconds": 3, "plays": [ { "at": 1, "output": "box", "state": "open" }, { "at": 0, "output": "nobody", "state": "open" } ] })");
        files.AddFolder(folder.Path());
        thing.AddChild("lid");
    }
    Object& Lid() { return *thing.Find("lid"); }

    const TemporaryFolder folder;
    Files files;
    Animations animations;
    Chest& chest = thing.Add<Chest>();
    Animator& animator = thing.Add<Animator>();
};

TEST_F(AnimatorTest, CurvesDriveNumbersAndCallsComeInTime) {
    animator.SetController("chest");
    EXPECT_EQ(animator.State(), "idle");
    Frame(1);
    animator.SetTrigger("Open");
    EXPECT_EQ(animator.State(), "open");
    Frame(0.5);
    // Half way through: -70 / 2 = -35, the height goes from 1 to 2 on its way to 3, and the width
    // stays untouched. Said holds i from idle at 0.5 and t from open at 0.25.
    EXPECT_FLOAT_EQ(Lid().Rotation(), -35);
    EXPECT_EQ(Lid().Scale(), Vec2(1, 2));
    EXPECT_FLOAT_EQ(chest.Glow, 4);
    EXPECT_FLOAT_EQ(chest.Level, 2);
    EXPECT_EQ(chest.Said, "it");
    animator.Speed = 0;
    Frame(5);
    EXPECT_FLOAT_EQ(animator.NormalisedTime(), 0.5f);
    animator.Speed = 2;
    // At double speed half a second counts as one, which carries the clip from 0.5 past its end.
    // The last key is still applied and the call at 1 still made before idle takes over.
    Frame(0.5);
    EXPECT_EQ(chest.Said, "ite");
    EXPECT_EQ(Lid().Rotation(), -70);
    EXPECT_EQ(animator.State(), "idle");
    Frame(2);  // four seconds of its own: two rounds
    EXPECT_EQ(chest.Said, "iteii");
    // What the clip wants and nobody has is told once a play, with the names.
    ASSERT_EQ(logged.size(), 4u);  // after two about the files
    EXPECT_EQ(logged[2], "thing: clip open drives Chest.shine of '', but there is no such field");
    EXPECT_EQ(logged[3], "thing: clip open drives scale of 'key', but there is no such object");
}

TEST_F(AnimatorTest, TriggersChooseClipsAndOthersTakeTheirPlace) {
    animator.SetController("chest");
    animator.SetTrigger("Left");
    EXPECT_EQ(animator.State(), "left");
    // Taken while left is playing, so a trigger does not have to wait for idle.
    animator.SetTrigger("Right");
    EXPECT_EQ(animator.State(), "right");
    EXPECT_EQ(animator.ClipLength("idle"), 2);
    animator.SetController("silver");
    // The state is kept by its name across the change, since silver has right from its base.
    EXPECT_EQ(animator.State(), "right");
    // Three frames of 0.2 seconds: idle now stands for shine, which comes from another file.
    EXPECT_FLOAT_EQ(animator.ClipLength("idle"), 0.6f);
    EXPECT_EQ(animator.ClipLength("lost"), 0);
    const Clip& shine = *animations.Find("other")->Find("shine")->Shown;
    // 0.3 / 0.2 = 1.5 falls into frame 1, and 0.59 is just short of the end of frame 2.
    for (const auto& [time, frame] : {std::pair{0.0f, 0}, {0.3f, 1}, {0.59f, 2}, {7.0f, 2}})
        EXPECT_EQ(shine.FrameAt(time), frame);
    animator.SetController("gone");
    Frame();
    EXPECT_EQ(animator.State(), "");
    ASSERT_EQ(logged.size(), 3u);
    EXPECT_EQ(logged[0].find("animations/broken.json: "), 0u);
    EXPECT_EQ(logged[1], "animations silver: cannot replace lost by shine, as there is no such state");
    EXPECT_EQ(logged[2], "there are no animations called gone");
}

TEST_F(AnimatorTest, ACallMayBeginAnotherClip) {
    animator.SetController("chest");
    chest.Next = &animator;
    // Starting at 0.9 makes the call at 0.25 at once, before a frame has passed; the one at 1 is
    // still to come.
    animator.Play("open", 0.9f);
    EXPECT_EQ(chest.Said, "t");  // passed on the way there
    Frame(1);
    EXPECT_EQ(animator.State(), "idle");
    // The rest of that long frame is not given to the clip begun by the call.
    EXPECT_EQ(animator.NormalisedTime(), 0);
}

TEST_F(AnimatorTest, ATimelinePlaysWhoIsBoundToIt) {
    animator.SetController("chest");
    Timeline& timeline = scene->Create("director").Add<Timeline>();
    timeline.Load("show");
    // Ties the name used in the timeline's file to an animator, before the timeline is played.
    timeline.Bind("box", &animator);
    Sequence playing = timeline.Play();
    Frame(0.5);
    EXPECT_EQ(animator.State(), "idle");
    Frame(0.5);
    // One second has passed in two halves, which is when the file plays open on the box.
    EXPECT_EQ(animator.State(), "open");
    EXPECT_TRUE(timeline.IsPlaying());
    // Together with the second before, this makes the three seconds of the timeline, so the
    // sequence is over.
    Frame(2);
    EXPECT_FALSE(playing);
}

}  // namespace
