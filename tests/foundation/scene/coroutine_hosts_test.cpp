/*
 * Checks a singleton component made on demand and the guards around routines. The test routines
 * write words into a Journal as they go, so one string shows what ran, in which order, and what
 * was stopped. Frame moves on those that wait for the next frame.
 */
#include "foundation/scene/coroutine_hosts.h"

#include "engine/scene/fixture.h"

namespace {

class Lamp : public MonoSingleton<Lamp> {};

struct Journal {
    std::string text;
};

// The word is taken by value: a coroutine keeps its own copy, while a reference to a temporary
// could dangle after a suspension. The journal is only pointed to and must outlive the routine.
Routine Write(Journal* journal, std::string word) {
    journal->text += word + " ";
    co_return;
}
Routine Later(Journal* journal) {
    co_await NextFrame();
    journal->text += "later ";
}
Routine Fails(Journal* journal) {
    journal->text += "begins ";
    co_await NextFrame();
    throw std::runtime_error("broken");
}
/// Stops its own host through the handler, runs on to its next wait, and starts nothing there.
Routine StopsItself(RoutineHost* host, Journal* journal) {
    host->StopAll();
    journal->text += "runs on ";
    co_await host->Run(Write(journal, "never"));
    journal->text += "never ";
}

}  // namespace

using SingletonTest = SceneTest;

TEST_F(SingletonTest, IsMadeOnFirstUseAndAgainWhenItIsGone) {
    Lamp& lamp = Lamp::Instance();
    EXPECT_EQ(&Lamp::Instance(), &lamp);
    EXPECT_EQ(lamp.GetObject().Name, "(singleton) Lamp");
    EXPECT_EQ(scene->Roots().size(), 1u);

    lamp.GetObject().Destroy();
    Frame();
    // With the first lamp gone, one placed by hand becomes the instance.
    Lamp& placed = scene->Create("lamp of the scene").Add<Lamp>();
    EXPECT_EQ(&Lamp::Instance(), &placed);
}

using GuardTest = SceneTest;

TEST_F(GuardTest, EndsAFailureAndTellsIt) {
    auto& host = scene->Create("host").Add<CoroutineStarter>();
    Journal journal;
    const auto done = [&](std::exception_ptr failure) { journal.text += failure ? "failed " : "finished "; };
    CoroutineUtils::HandlingCoroutine(host, Write(&journal, "word"), done);
    const RoutineHandle guarded = CoroutineUtils::HandlingCoroutine(host, Fails(&journal), done);
    Frame();
    EXPECT_EQ(journal.text, "word finished begins failed ");
    // The guard catches the exception and hands it to done, so the guarded routine itself ends as
    // finished, not as failed.
    EXPECT_EQ(guarded.End(), RoutineEnd::Finished);
}

TEST_F(GuardTest, WhatIsStoppedFromInsideStartsNothingMore) {
    auto& host = scene->Create("host").Add<CoroutineStarter>();
    Journal journal;
    const RoutineHandle stopped = host.Start(StopsItself(&host, &journal));
    Frame();
    EXPECT_EQ(journal.text, "runs on ");
    EXPECT_EQ(stopped.End(), RoutineEnd::Stopped);
}

TEST_F(GuardTest, OneFailureStopsAllOfTheCoroutineManager) {
    Journal journal;
    const auto handler = [&] { journal.text += "handled "; };
    CoroutineManager::HandlingCoroutine(Fails(&journal), handler);
    const RoutineHandle other = CoroutineManager::StartNewCoroutine(Later(&journal));
    Frame();
    // A second frame gives Later another chance to write, had it not been stopped.
    Frame();
    EXPECT_EQ(journal.text, "begins handled ");
    EXPECT_EQ(other.End(), RoutineEnd::Stopped);
}
