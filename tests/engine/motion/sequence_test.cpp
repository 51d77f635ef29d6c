/*
 * Checks sequences of tweens, waits and callbacks against exact times. The tests build a sequence,
 * step it with Frame, and compare the place of one object and the letters that callbacks add to a
 * string, whose order shows which ran and when. After the end they often check that the count of
 * running motions is back to 0. A Sequence is a handle: it turns false once its sequence is over,
 * and a sequence runs on without one.
 */
#include "engine/motion/sequence.h"

#include "fixture.h"

namespace {

class SequenceTest : public MotionTest {
protected:
    Sequence::Callback Say(char letter) {
        return [this, letter] { said += letter; };
    }
    // Linear, so that expected places can be worked out by plain proportion.
    Tween MoveX(float to, float seconds) { return MoveTo(thing, OnlyX(to), seconds).Ease(Ease::Linear); }
    float X() const { return thing.Position().x; }
    std::string said;
};

TEST_F(SequenceTest, TakesItsStepsInTurnEachFromWhereTheLastOneEnded) {
    thing.SetPosition({1, 7});
    Sequence s;
    s.Append(MoveX(3, 1))
        .Call(Say('a'))
        .Wait(1)
        .Append(MoveX(13, 1))
        .Join(ScaleTo(thing, 5, 1).Ease(Ease::Linear))
        .Call(Say('b'));
    s.CallAt(0.5f, Say('c')).OnComplete(Say('d')).OnEnd(Say('e'));
    // The move to 3 fills the first second, the wait the next, and the move to 13 with the joined
    // scaling the third. At 2.25 a quarter of the last part is done: x is 3 + 10 / 4 = 5.5 and the
    // scale 1 + 4 / 4 = 2.
    const std::tuple<double, float, float, const char*> frames[] = {{0, 1, 1, ""},          {0.5, 2, 1, "c"},
                                                                    {0.75, 3, 1, "ca"},     {1, 5.5f, 2, "ca"},
                                                                    {0.75, 13, 5, "cabde"}, {1, 13, 5, "cabde"}};
    for (const auto& [seconds, x, scale, heard] : frames) {
        Frame(seconds);
        EXPECT_FLOAT_EQ(X(), x);
        EXPECT_FLOAT_EQ(thing.Scale().y, scale);
        EXPECT_EQ(said, heard);
    }
    EXPECT_EQ(thing.Position().y, 7);  // only x was moved
    EXPECT_FALSE(s);
    EXPECT_EQ(motion.Count(), 0);
}

TEST_F(SequenceTest, LoopsWithAndWithoutGoingBack) {
    // A round takes 1 second from 0 to 2, and the checks fall a quarter into the second and third
    // rounds. There x has gone 0.5: FromStart gives 0.5, Onwards 2 + 0.5 and then 4 + 0.5,
    // ThereAndBack 2 - 0.5 on its way back. Three rounds leave ThereAndBack at the far end.
    const std::tuple<Repeat, float, float, float> cases[] = {
        {Repeat::FromStart, 0.5f, 0.5f, 2}, {Repeat::Onwards, 2.5f, 4.5f, 6}, {Repeat::ThereAndBack, 1.5f, 0.5f, 2}};
    for (const auto& [repeat, second, third, last] : cases) {
        thing.SetPosition({0, 0});
        Sequence s = Sequence().Append(MoveX(1, 0.5f)).Append(MoveX(2, 0.5f)).Loop(repeat, 3).Delay(1).OnEnd(Say('e'));
        Frame(1);
        EXPECT_EQ(X(), 0);
        Frame(1.25);
        EXPECT_FLOAT_EQ(X(), second) << int(repeat);
        Frame(1);
        EXPECT_FLOAT_EQ(X(), third) << int(repeat);
        Frame(1);
        EXPECT_FLOAT_EQ(X(), last) << int(repeat);
        EXPECT_FALSE(s);
    }
    EXPECT_EQ(said, "eee");

    Sequence endless = Motion::Play(RotateBy(thing, 720, 1).Ease(Ease::Linear)).Loop(Repeat::Onwards);
    for (int i = 0; i < 90; ++i) Frame(1.0 / 20);
    EXPECT_NEAR(thing.Rotation(), 4.5f * 720, 0.1f);
    // An endless one completes at the end of its current round: 4.5 turns of 720 become 5.
    endless.Complete();
    EXPECT_FLOAT_EQ(thing.Rotation(), 5 * 720);
    EXPECT_FALSE(endless);
}

TEST_F(SequenceTest, AKeptOnePlaysBackwardsAndAgain) {
    thing.SetScale(0);
    Sequence s = Sequence().Keep().Append(ScaleTo(thing, 1, 1).Ease(Ease::Linear)).Append(MoveX(4, 1));
    s.OnComplete(Say('o')).OnRewound(Say('c'));
    s.Pause();
    Frame(5);
    EXPECT_EQ(thing.Scale().x, 0);
    for (int round = 0; round < 2; ++round) {
        s.Play();
        Frame(0);
        Frame(3);
        EXPECT_EQ(X(), 4);
        // Being kept, it stays valid after its end, where another would have turned false.
        EXPECT_TRUE(s && !s.IsPlaying());
        s.PlayBackwards();
        Frame(0);
        // Back from the end at 2 seconds to 0.5: the move is undone wholly, the scaling by half.
        Frame(1.5);
        EXPECT_FLOAT_EQ(thing.Scale().x, 0.5f);
        EXPECT_EQ(X(), 0);
        Frame(1);
        EXPECT_EQ(thing.Scale().x, 0);
    }
    EXPECT_EQ(said, "ococ");
    s.Complete();
    EXPECT_EQ(X(), 4);
    s.Rewind();
    EXPECT_EQ(thing.Scale().x, 0);
    // A kept sequence has to be killed to be let go.
    s.Kill();
    Frame();
    EXPECT_EQ(motion.Count(), 0);
}

TEST_F(SequenceTest, AnInnerOneHasItsOwnClock) {
    Sequence inner = Sequence().Append(MoveX(1, 1)).Call(Say('i')).Loop(Repeat::ThereAndBack, 2).Ease(Ease::InQuad);
    Sequence outer = Sequence().Wait(1).Append(inner).Call(Say('o'));
    Frame(1.5);
    // Half a second into the inner one, InQuad makes 0.5 * 0.5 = 0.25. On the way back the ease
    // works on the mirrored time, so the same place shows again a second later.
    EXPECT_FLOAT_EQ(X(), 0.25f);
    Frame(1);
    EXPECT_FLOAT_EQ(X(), 0.25f);
    EXPECT_EQ(said, "ii");  // passed there and back
    Frame(1);
    EXPECT_EQ(said, "iio");
    EXPECT_FALSE(outer);
    EXPECT_EQ(motion.Count(), 0);
}

TEST_F(SequenceTest, CompletedFromInsideItsOwnCallbackRunsTheRestOnce) {
    for (const bool fromInner : {false, true}) {
        said.clear();
        thing.SetPosition({0, 0});
        Sequence s, inner;
        // Holds s by reference, because s gets its sequence only further down.
        const auto complete = [&] {
            said += '[';
            s.Complete();
            said += ']';
        };
        inner.Call(Say('1')).Call(complete).Call(Say('2')).Append(MoveX(1, 1)).Call(Say('3'));
        if (fromInner)
            s.Append(inner);
        else
            s = inner;
        s.Append(MoveX(9, 1)).Call(Say('4')).OnComplete(Say('c')).OnEnd(Say('e'));
        Frame();
        // The rest runs inside the call to Complete, hence between the brackets, and is not run
        // again when the callback returns.
        EXPECT_EQ(said, "1[234ce]") << fromInner;
        EXPECT_EQ(X(), 9);
        Frame(9);
        EXPECT_EQ(said, "1[234ce]");
        EXPECT_FALSE(s);
    }
}

TEST_F(SequenceTest, CallbacksMayKillDestroyAndStartOthers) {
    Sequence s;
    Object& other = scene->Create("other");
    // Killing skips the remaining steps and OnComplete, but OnEnd is still called.
    s.Call([&] { s.Kill(); }).Call(Say('x')).OnComplete(Say('x')).OnEnd(Say('k'));
    // The target goes during the first frame, and the end is noticed in the second, so the d comes
    // after the k.
    Motion::Play(MoveTo(other, {5, 0}, 1)).OnUpdate([&] { other.Destroy(); }).OnEnd(Say('d'));
    Sequence().Call([&] {
        for (int i = 0; i < 100; ++i) Motion::Play(MoveTo(thing, {float(i), 0}, 0));
    });
    Frame();
    EXPECT_EQ(said, "k");
    EXPECT_EQ(X(), 99);  // no length: applied in the same frame
    Frame();
    EXPECT_EQ(said, "kd");
    EXPECT_EQ(motion.Count(), 0);
}

TEST_F(SequenceTest, EndsWithItsTargetsOrItsOwner) {
    Object& other = scene->Create("other");
    Sequence one = Motion::Play(MoveTo(other, {1, 0}, 1)).OnComplete(Say('x'));
    Sequence both = Sequence().Append(MoveTo(other, {1, 0}, 1)).Append(MoveX(1, 1)).Call(Say('b'));
    Sequence owned = Sequence().Append(MoveX(1, 1)).Call(Say('x')).OnEnd(Say('x')).EndWith(other);
    Frame();
    other.Destroy();
    Frame();
    // The first has lost its only target, the third its owner although its target lives.
    EXPECT_FALSE(one.IsPlaying() || owned.IsPlaying());
    // One of its two targets is still there, which is enough to go on.
    EXPECT_TRUE(both.IsPlaying());
    Motion::Kill(thing);
    EXPECT_FALSE(both.IsPlaying());
    Frame(5);
    EXPECT_EQ(said, "");
    EXPECT_EQ(motion.Count(), 0);
}

TEST_F(SequenceTest, AFailingCallbackEndsOnlyItsOwn) {
    Sequence().Call([] { throw std::runtime_error("no such coin"); }).Call(Say('x'));
    Sequence().Call(Say('a'));
    Frame();
    EXPECT_EQ(said, "a");
    EXPECT_EQ(logged, std::vector<std::string>{"a sequence was ended by its callback: no such coin"});
    EXPECT_EQ(motion.Count(), 0);
}

class Waiter : public Component {
public:
    Routine Await(Sequence s) {
        co_await s.End();
        Done = true;
    }
    bool Done = false;
};

TEST_F(SequenceTest, RoutinesAwaitIt) {
    Waiter &completed = thing.Add<Waiter>(), &killed = thing.Add<Waiter>();
    // The second loops without end, so only Kill can wake its routine.
    Sequence a = Motion::Play(MoveX(1, 0.5f)), b = Motion::Play(MoveX(1, 9)).Loop();
    completed.Start(completed.Await(a));
    killed.Start(killed.Await(b));
    Frame(0.4);
    EXPECT_FALSE(completed.Done || killed.Done);
    Frame(0.1);
    b.Kill();
    // Routines step before motion within a frame, so they get one more frame to learn of the end.
    Frame();
    EXPECT_TRUE(completed.Done && killed.Done);
}

}  // namespace
