/*
 * Asks for the video first and then reports the attempt with its reward, whether or not a video
 * was available. The result tells the caller which it was.
 */
#include "monetisation/ads/double_by_video.h"

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "monetisation/ads_manager.h"

bool DoubleByVideo(AdsType type, std::vector<ScriptableIntInt> reward, const Watched* owner,
                   std::function<void()> onWatched, std::function<void()> onSkipped) {
    const bool isShown = AdsManager::RewardedAd().Show(type, owner, std::move(onWatched), std::move(onSkipped));
    EventListener::OnDataUpdate(AdsEventData(EventType::StartWatchAds, std::move(reward), type));
    return isShown;
}
