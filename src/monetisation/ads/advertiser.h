#pragma once
#include <string>

#include "engine/core/event.h"

/// The network that delivers rewarded videos, as `RewardedAdService` needs it.
class IAdvertiser {
public:
    virtual ~IAdvertiser() = default;

    struct Placement {
        std::string RewardName;
        int RewardAmount = 0;
    };
    /// Raised for the outcomes of a video, which may raise several of these events, in any order and more than once.
    Event<const Placement&> OnRewarded;
    Event<> OnClosed;
    Event<int, const std::string&> OnShowFailed;  // code and description

    Event<bool> OnAvailabilityChanged;
    Event<const Placement&> OnClicked;
    Event<> OnOpened, OnStarted, OnEnded;

    virtual void SetUserId(const std::string& id) = 0;
    /// Starts the advertiser, for rewarded videos only.
    virtual void Initialize(const std::string& applicationKey) = 0;
    virtual void SetConsent(bool isGranted) = 0;
    virtual bool IsRewardedVideoAvailable() const = 0;
    virtual void ShowRewardedVideo(const std::string& placementName) = 0;
    /// For developers: logs whether the advertiser is built in and set up as it should be.
    virtual void ValidateIntegration() = 0;
};
