/*
 * Plays pretend videos and raises the events of a real advertiser in the order that the chosen
 * behaviour asks for. Showing a video uses up one of the ready ones, even if it then fails. A
 * coroutine carries it from opening to reward and closing, and no other video is available while
 * it plays.
 */
#include "monetisation/simulated/simulated_advertiser.h"

#include <limits>

#include "engine/app/application.h"
#include "monetisation/simulated/simulated_screens.h"

void SimulatedAdvertiser::OnCreate() {
    // Without a screen the count stays 0 until `Provide` is called.
    if (!Application::Get().Settings().IsOffScreen) _videos = std::numeric_limits<int>::max();
}

void SimulatedAdvertiser::Provide(Behaviour behaviour, int count) {
    _behaviour = behaviour;
    _videos = count;
    OnAvailabilityChanged.Raise(IsRewardedVideoAvailable());
}

void SimulatedAdvertiser::ShowRewardedVideo(const std::string& placementName) {
    if (!IsRewardedVideoAvailable()) return;
    _told.LastPlacement = placementName;
    --_videos;
    Start(Play(_behaviour));
}

void SimulatedAdvertiser::ValidateIntegration() {
    Log::Info("The advertiser is simulated: {} videos are ready", _videos);
}

Routine SimulatedAdvertiser::Play(Behaviour behaviour) {
    _isPlaying = true;
    // A placard starts as unwatched and counts as watched only once the player agrees to it.
    _isWatched = behaviour != Behaviour::Shown && behaviour != Behaviour::Skipped;
    co_await NextFrame();
    if (behaviour == Behaviour::Failed) {
        _isPlaying = false;
        co_return OnShowFailed.Raise(1, "it was told to fail");
    }
    OnOpened.Raise();
    OnStarted.Raise();
    if (behaviour == Behaviour::Shown) {
        SimulatedScreenParams placard;
        placard.OnAgreed = [this] { _isWatched = true; };
        co_await SimulatedScreen::Present(&TypeOfComponent<AdvertPlacard>(), std::move(placard));
    }
    OnEnded.Raise();
    // Cleared before the closing events, so that their listeners can already find the next video
    // available.
    _isPlaying = false;
    SimulatedScreen::LeaveAndReturn();

    // Built before those events, so that a listener that starts another video cannot change the
    // placement of this reward.
    const Placement reward{_told.LastPlacement, 1};
    if (behaviour == Behaviour::ClosedFirst) OnClosed.Raise();
    if (_isWatched) OnRewarded.Raise(reward);
    if (behaviour == Behaviour::Twice) OnRewarded.Raise(reward);
    if (behaviour != Behaviour::ClosedFirst) OnClosed.Raise();
}
