// Hours of bad luck with the network, in every order. Each seed is another run; a failing one is a bug. SOAK_SEEDS=500
// in the environment runs more of them.
#include <algorithm>

#include "engine/core/clock.h"
#include "engine/core/random.h"
#include "server/fixture.h"
#include "server/version/version_service.h"
#include "support/environment.h"

namespace {

// Draws its steps and their arguments from one random source seeded by the test parameter, so a
// seed repeats the same choices. Requests and timers leave a record whose callbacks are counted,
// and the test compares those counts once the network has recovered.
class ServerSoak : public ServerTest, public testing::WithParamInterface<int> {
protected:
    struct Sent {
        int callbacks = 0;
        // Waits for the version check first, and so may end without a callback if the version is
        // refused.
        bool isGated = false;
    };

    void Send() {
        static constexpr std::pair<const char*, const char*> asked[] = {
            {"user", "time"}, {"friend", "list"}, {"user", "sync"}, {"user", "fly"}};
        // The upper bound is left out: Int(0, 4) gives 0 to 3, an index into the four pairs.
        const auto& [ctr, act] = asked[luck.Int(0, 4)];
        WWWPostData request(ctr, act, luck.Int(0, 2) ? "{}" : "");
        request.Timeout = float(luck.Int(1, 20));
        request.IsNeedCheckVersion = luck.Int(0, 3) == 0;
        // Each record has its own place on the heap, so the reference held by the callbacks stays
        // good while the vector grows.
        Sent& one = *sent.emplace_back(std::make_unique<Sent>());
        one.isGated = request.IsNeedCheckVersion;
        isAskingVersion |= one.isGated;
        // Stands in for all three callbacks, whatever their arguments, so a request that ends
        // twice counts 2. It also tells WatchClock that the server may have moved the clock in
        // this frame.
        const auto note = [this, &one](auto&&...) { ++one.callbacks, ++answersThisFrame; };
        request.OnComplete = note;
        request.OnException = note;
        request.OnTimeout = note;
        WebRequestService::SendWebRequestAsync(std::move(request));
    }
    void StartTimer() {
        Sent& one = *timers.emplace_back(std::make_unique<Sent>());
        Timer::StartIn([&one] { ++one.callbacks; }, float(luck.Int(0, 300)));
    }

    void Disturb() {
        // "online" takes four of the twenty places, so about one disturbance in five lifts the
        // trouble.
        static constexpr const char* troubles[] = {"offline",   "drop next",    "repeat next",     "error 4 next",
                                                   "error 30",  "status 503",   "status 408 next", "body {} next",
                                                   "body []",   "body <html>",  "delay 5",         "delay 16",
                                                   "delay 0.3", "internet off", "delay forever",   "drop user/time",
                                                   "online",    "online",       "online",          "online"};
        Play("server " + std::string(troubles[luck.Int(0, int(std::size(troubles)))]));
    }
    void CutAnswer() {
        const std::string whole = R"({"error":0,"Time":1767600000,"Midnight":1767571200,"data":{"a":["b"]}})";
        Trouble damage;
        damage.What = Trouble::Kind::Body;
        // The length drawn is at most one less than the whole, so at least the last brace is
        // missing.
        damage.Body = whole.substr(0, std::size_t(luck.Int(0, int(whole.size()))));
        damage.IsOnce = true;
        server.Server().Add(damage);
    }

    void Verify() {
        // A verification asks the server without going through Send, so WatchClock has to be told
        // while it runs.
        isVerifying = true;
        Run(InternetReachabilityManager::Verification(false, luck.Int(0, 2) == 1));
        isVerifying = false;
    }

    void Step() {
        // Draws 0 to 9; 8 and 9 fall to the default, so two steps in ten send a request.
        switch (luck.Int(0, 10)) {
            case 0:
                return Disturb();
            case 1:
                return CutAnswer();
            case 2:
                return Leave(luck.Int(0, 3000));
            case 3:
                // The device's clock may jump anywhere from 1970 to 2033, with an offset of -12 to
                // 14 hours. The game's time must not go back because of it.
                return Clock::Get().SetWall(luck.Int(0, 2'000'000'000), luck.Int(-12, 15) * 3600);
            case 4:
                return StartTimer();
            case 5:
                return Verify();
            case 6:
                return Play("wait " + std::to_string(luck.Int(1, 30)));
            case 7:
                return Play("wait 0.2");
            default:
                return Send();
        }
    }

    /// Only the server may set the clock back.
    void WatchClock() {
        const std::int64_t now = UnixTime::NowTime();
        // Runs at the end of a frame. A step back is accepted if an answer came in this frame, a
        // verification is running, or a gated request was still waiting for the version.
        EXPECT_TRUE(now >= lastTime || answersThisFrame > 0 || isVerifying || isAskingVersion)
            << lastTime << " became " << now;
        lastTime = now;
        answersThisFrame = 0;
        // Worked out now for the next frame, because by then the callback may already have been
        // counted. A refused version leaves gated requests at 0 for good, which would excuse every
        // later step back, so it is ruled out first.
        isAskingVersion = VersionService::IsVersionValid() && std::ranges::any_of(sent, [](const auto& one) {
                              return one->isGated && one->callbacks == 0;
                          });
    }

    RandomSource luck{std::uint64_t(GetParam())};
    std::vector<std::unique_ptr<Sent>> sent, timers;
    std::int64_t lastTime = 0;
    int answersThisFrame = 0;
    bool isVerifying = false, isAskingVersion = false;  // which also asks the server
};

TEST_P(ServerSoak, EveryRequestEndsOnceAndTheClockGoesOn) {
    // One run in four gives the server another version, so that gated requests may be refused too.
    if (luck.Int(0, 4) == 0) Play("server version 9.0.0");
    Run(UnixTime::InitTime());
    application.FrameEnding.Subscribe([this] { WatchClock(); });
    // Stops at the first failure, so the log ends close to its cause.
    for (int step = 0; step < 300 && !HasFailure(); ++step) Step();

    // Timers wait 299 seconds at most and requests time out after 19 at most, so 400 outlast them
    // all.
    Play("server online ; wait 400");
    for (const auto& one : sent) {
        // A gated request that was answered has one callback; none is accepted only when the
        // version is refused.
        const bool isDropped = one->isGated && !VersionService::IsVersionValid();
        EXPECT_TRUE(one->callbacks == 1 || (isDropped && one->callbacks == 0)) << one->callbacks;
    }
    for (const auto& one : timers) EXPECT_EQ(one->callbacks, 1);
    EXPECT_EQ(Ask("user", "time"), "complete null");
    EXPECT_NEAR(double(UnixTime::NowTime()), double(ServerTime()), 1);
    EXPECT_LE(Routines::Get().Count(), 1) << "nothing waits for ever";
}

// Seeds 0 to 5, unless the environment asks for more.
INSTANTIATE_TEST_SUITE_P(Seeds, ServerSoak, testing::Range(0, Environment::Number("SOAK_SEEDS", 6)));

}  // namespace
