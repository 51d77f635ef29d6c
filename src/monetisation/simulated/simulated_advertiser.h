#pragma once
#include "foundation/scene/singletons.h"
#include "monetisation/ads/advertiser.h"

/// An advertiser that reaches no network: its video is a placard of our own. A player always finds a video ready;
/// without a screen, only the videos are ready that a test script provides.
class SimulatedAdvertiser : public MonoSingleton<SimulatedAdvertiser>, public IAdvertiser {
public:
    enum class Behaviour {
        Shown,    // the placard, which can be closed early
        Watched,  // this and the following ones end at once
        Skipped,
        Failed,
        Twice,       // reports its reward two times
        ClosedFirst  // reports its reward after its closing
    };
    /// Makes `count` videos ready, in place of earlier ones.
    void Provide(Behaviour behaviour, int count);

    /// What the game has told the advertiser, such as the player's consent.
    struct Told {
        std::string UserId, ApplicationKey, LastPlacement;
        bool HasConsent = false;
    };
    const Told& Heard() const { return _told; }

    void SetUserId(const std::string& id) override { _told.UserId = id; }
    void Initialize(const std::string& applicationKey) override { _told.ApplicationKey = applicationKey; }
    void SetConsent(bool isGranted) override { _told.HasConsent = isGranted; }
    bool IsRewardedVideoAvailable() const override { return _videos > 0 && !_isPlaying; }
    void ShowRewardedVideo(const std::string& placementName) override;
    void ValidateIntegration() override;

protected:
    void OnCreate() override;

private:
    Routine Play(Behaviour behaviour);

    Behaviour _behaviour = Behaviour::Shown;
    int _videos = 0;
    bool _isPlaying = false, _isWatched = false;
    Told _told;
};

inline auto Names(SimulatedAdvertiser::Behaviour) {
    using B = SimulatedAdvertiser::Behaviour;
    return EnumNames<B>{{"shown", B::Shown},   {"watched", B::Watched}, {"skipped", B::Skipped},
                        {"failed", B::Failed}, {"twice", B::Twice},     {"closed-first", B::ClosedFirst}};
}
