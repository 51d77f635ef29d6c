/*
 * Measures the friends window with a long list, when it opens and while it scrolls. Both
 * benchmarks first give the player two hundred friends and let the game fetch them. Opening starts
 * a new game in each iteration, so that the window is made afresh, and reports the worst frame;
 * scrolling keeps one window open and reports frame by frame.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <string>

#include "measured_game.h"
#include "social/social_data_manager.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/social/cards/social_friends_item_scroll.h"
#include "ui/social/social_window.h"

namespace {

void MakeTwoHundredFriends(MeasuredGame& game) {
    PlayerProfilesService::Ids ids;
    // Ids from 2000100 to 2000299.
    for (int i = 0; i < 200; ++i) ids.push_back(std::to_string(2000100 + i));
    SocialDataManager::PlayerProfiles().AddFriends(ids);
    game.Play("server crowd 200 ; do poll-friends ; wait 1");
}

/// The longest frame while the friends window opens for the first time.
void OpenFriendsWindow(benchmark::State& state) {
    for (auto _ : state) {
        MeasuredGame game;
        MakeTwoHundredFriends(game);
        const double start = MeasuredGame::ProcessorSeconds();
        WindowManager::AddUnique<SocialWindow>(WindowPriority::High);
        const double asking = MeasuredGame::ProcessorSeconds() - start;
        // The request and the frame after it count as one, as a player would wait for both
        // together.
        double longestFrame = asking + game.Frame().Seconds;
        for (int i = 0; i < 60; ++i) longestFrame = std::max(longestFrame, game.Frame().Seconds);
        state.SetIterationTime(longestFrame);
        game.Play("expect all/count Friends: 201");
    }
}
BENCHMARK(OpenFriendsWindow)->Unit(benchmark::kMillisecond)->Iterations(3)->UseManualTime();

/// One frame of a fast scroll through the whole list, with the making of its cards.
void ScrollFriends(benchmark::State& state) {
    constexpr int Frames = 600;
    MeasuredGame game;
    MakeTwoHundredFriends(game);
    game.Play("do open-friends 1 ; wait 1.5");
    ScrollView& list =
        WindowManager::Get<SocialWindow>()->GetObject().GetBelow<SocialFriendsItemScroll>()->ScrollRect();
    int frame = 0;
    for (auto _ : state) {
        // The position falls from just under 1 to 0. Frames has to equal the number of iterations
        // below: at 600 of 600 the list is at 0, and more would go beyond it.
        list.SetVerticalPosition(1 - float(++frame) / Frames);
        state.SetIterationTime(game.Frame().Seconds);
    }
}
BENCHMARK(ScrollFriends)->Unit(benchmark::kMillisecond)->Iterations(600)->UseManualTime();

}  // namespace
