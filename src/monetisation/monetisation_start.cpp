#include "monetisation/monetisation_start.h"

#include "engine/app/operations.h"
#include "monetisation/ads_manager.h"

namespace {

void SetNextVideo(const Words& words) {
    using enum RewardedAdService::Outcome;
    const std::string& word = words.Text(0);
    AdsManager::RewardedAd().SetNextOutcome(word == "none" ? std::nullopt
                                                           : std::optional(word == "watched" ? Watched : Skipped));
}

}  // namespace

void StartMonetisation() {
    Operations::Get().AddAction("video watched|skipped|none", SetNextVideo);
}
