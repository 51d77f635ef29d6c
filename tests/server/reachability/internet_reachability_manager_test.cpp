/*
 * Tests how a verification names the cause of a network failure, when a recent success may stand
 * in for a new check, and how the server's version decides whether requests go out. A reused
 * answer looks the same as a new one from outside, so the tests count the requests that reached
 * the local server. The state of the network carries over from one step to the next within a test.
 */
#include "server/reachability/internet_reachability_manager.h"

#include "server/fixture.h"
#include "server/version/version_service.h"

namespace {
using enum NetVerificationResult;

TEST_F(ServerTest, FindsOutWhoseFaultItIs) {
    // In play a recent success is not reused, so the success of the first case cannot answer for
    // the next.
    play.SetPlaying();
    // The partial check tells a missing network from other failures but leaves those unidentified.
    // The full one goes on to tell a server at fault from a missing internet.
    const struct {
        const char* steps;
        NetVerificationResult partial, full;
    } cases[] = {{"server online", Success, Success},
                 {"network none", NoMedia, NoMedia},
                 {"network local ; server offline", UnidentifiedError, OutOfService},
                 {"server online ; server error 30", UnidentifiedError, OutOfService},
                 {"server internet off", UnidentifiedError, NoInternet},
                 {"server online", Success, Success}};
    for (const auto& c : cases) {
        Play(c.steps);
        for (const bool full : {false, true}) {
            Run(InternetReachabilityManager::Verification(false, full));
            const auto wanted = full ? c.full : c.partial;
            EXPECT_EQ(InternetReachabilityManager::LastCheckResult(), wanted) << c.steps;
            EXPECT_EQ(InternetReachabilityManager::IsOnline(), wanted == Success) << c.steps;
        }
    }
}

TEST_F(ServerTest, ChecksAtTheSameTimeAreOne) {
    Play("server offline ; server delay 1");
    int failures = 0;
    // The delay of a second keeps the first check pending while the others join it: one request,
    // three failure callbacks. The full check among them decides the result, OutOfService,
    // although a partial one comes after it.
    for (const bool full : {false, true, false})
        InternetReachabilityManager::CheckServerConnection([] { FAIL(); }, [&] { ++failures; }, false, full);
    Play("wait 3");
    EXPECT_EQ(failures, 3);
    EXPECT_EQ(server.Server().Requests(), std::vector<std::string>{"user/time"});
    EXPECT_EQ(InternetReachabilityManager::LastCheckResult(), OutOfService);
}

TEST_F(ServerTest, WhatHasJustSucceededAnswersTheNextStepOfALoad) {
    // Returns how many requests one full verification costs after the given steps.
    const auto asks = [&](const char* steps) {
        Play(steps);
        const std::size_t before = server.Server().Requests().size();
        Run(InternetReachabilityManager::Verification(false, true));
        return server.Server().Requests().size() - before;
    };
    EXPECT_EQ(asks("wait 1"), 1u);
    // A success one second old is reused; further down, one eleven seconds old is not.
    EXPECT_EQ(asks("wait 1"), 0u);
    EXPECT_EQ(asks("pause 60"), 1u);
    // A failed request ends the reuse, although the last success is still fresh.
    Play("server drop next");
    EXPECT_TRUE(Ask("user", "time").starts_with("timeout"));
    EXPECT_EQ(asks("wait 1"), 1u);
    EXPECT_EQ(asks("wait 11"), 1u);
    play.SetPlaying();
    EXPECT_EQ(asks("wait 1"), 1u);
}

TEST_F(ServerTest, ACheckThatHasSleptBeginsAnew) {
    Play("server delay forever");
    int successes = 0;
    InternetReachabilityManager::CheckServerConnection([&] { ++successes; }, [] { FAIL(); }, false, false);
    // The first check is stuck on an answer that never comes. The hour asleep must not turn into
    // its failure callback; it asks again once the delay is lifted.
    Play("wait 1 ; pause 3600 ; server delay 0");
    Run(InternetReachabilityManager::Verification(false, false));
    Play("wait 0.1");
    EXPECT_EQ(successes, 1);
    EXPECT_TRUE(InternetReachabilityManager::IsOnline());
}

TEST_F(ServerTest, AnOldApplicationFallsSilent) {
    config.AssetBundleVersion = 3, config.AppVersion = 5, config.ServerVersion = 7;
    // The application is 3.5.7. The first two numbers are compared together and the third on its
    // own: 2.10.7 passes because 2 is below 3, while 2.0.8 fails because 8 is above 7. A missing
    // third number passes.
    const std::pair<const char*, bool> versions[] = {{"3.5.7", true},  {"3.4.0", true},  {"2.9.7", true},
                                                     {"4.0.0", false}, {"3.6.0", false}, {"3.5.8", false},
                                                     {"2.0.8", false}, {"2.10.7", true}, {"3.5", true}};
    for (const auto& [version, isValid] : versions) {
        VersionService* service = Scene::Get().FindComponent<VersionService>();
        // The service keeps its answer, so it has to go before the next version can be asked for.
        if (service) service->GetObject().Destroy();
        application.Frame();
        Play("server version " + std::string(version));
        const std::size_t asked = server.Server().Requests().size();
        for (int i = 0; i < 2; ++i)
            EXPECT_EQ(Ask(WWWPostData("user", "time")), isValid ? "complete null" : "") << version;
        // One version/get and two requests make 3. An old application sends the version/get alone,
        // and both its requests end without a callback.
        EXPECT_EQ(server.Server().Requests().size() - asked, isValid ? 3u : 1u) << "the version is asked for once";
    }
}

TEST_F(ServerTest, AMissingVersionHoldsNobodyUp) {
    Play("server error 30 version/get");
    EXPECT_EQ(Ask(WWWPostData("user", "time")), "complete null");
    config.BuildProfile.BuildPlayerPipelineParams.IsNeedCheckVersion = false;
    EXPECT_EQ(Ask(WWWPostData("user", "time")), "complete null");
    // The error hits version/get alone, and the request behind it still goes out. With the check
    // off, the second adds just user/time.
    EXPECT_EQ(server.Server().Requests(), (std::vector<std::string>{"version/get", "user/time", "user/time"}));
}

}  // namespace
