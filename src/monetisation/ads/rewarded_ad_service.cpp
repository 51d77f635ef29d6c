#include "monetisation/ads/rewarded_ad_service.h"

#include <utility>

#include "economy/audio/audio_manager.h"
#include "engine/core/log.h"
#include "monetisation/ads_manager.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/wishes/citizen_ad_system.h"

void RewardedAdService::Show(AdsType type) {
    Log::Info("Try to show RewardedAd-{}", NameOf(type));
    if (!IsReady()) return Log::Info("No video is available");
    _video.Start(Play(*std::exchange(_nextOutcome, std::nullopt)));
}

void RewardedAdService::Show(int sid) {
    Show(AdsManager::ConvertSidToBankAds(sid));
}

bool RewardedAdService::Show(AdsType type, const Watched* owner, std::function<void()> onComplete,
                             std::function<void()> onSkipped) {
    const bool hasVideo = IsReady();
    if (hasVideo) OnComplete.Subscribe(owner, std::move(onComplete));
    if (hasVideo && onSkipped) OnSkipped.Subscribe(owner, std::move(onSkipped));
    Show(type);
    return hasVideo;
}

Routine RewardedAdService::Play(Outcome outcome) {
    AudioManager::PauseAllSounds();
    co_await NextFrame();
    AudioManager::ResumeAllSounds();
    (outcome == Outcome::Watched ? OnComplete : OnSkipped).Raise();
    OnComplete.Clear();
    OnSkipped.Clear();
    if (outcome == Outcome::Watched) CarsCitizenMoveManager::CitizenAdSystem().HideAds();
}
