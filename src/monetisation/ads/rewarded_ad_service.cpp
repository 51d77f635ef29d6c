/*
 * Connects the game's requests for videos with the advertiser's events. `Initialize` must run
 * before a video can be ready. `Show` pauses the sounds and marks that an outcome is awaited, and
 * the advertiser's later events lead to `End`, which resumes the sounds, raises one of the two
 * outcomes and drops the subscribers. `_awaitsOutcome` ties these together: it lets one outcome
 * through for each video.
 */
#include "monetisation/ads/rewarded_ad_service.h"

#include <stdexcept>
#include <utility>

#include "economy/audio/audio_manager.h"
#include "engine/assets/files.h"
#include "engine/core/log.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/lookups/texts.h"
#include "monetisation/ads/ad_places.h"
#include "monetisation/ads/advertiser.h"
#include "monetisation/ads_manager.h"
#include "monetisation/platform.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/wishes/citizen_ad_system.h"
#include "server/identity/authentification_manager.h"
#include "ui/framework/toast_message.h"
#include "ui/framework/windows/shows_world.h"

namespace {

struct AdvertiserSettings {
    std::string ApplicationKey;
    static void Describe(auto& f) { f("ApplicationKey", &AdvertiserSettings::ApplicationKey); }
};

void LogOutcome(const std::string& line) {
    CloudServicesManager::CrashReport.DoubleLog(line);
}

}  // namespace

void RewardedAdService::Initialize() {
    // This runs again for another save, so it remembers whether the events are subscribed already.
    // Subscribing twice would handle each of them twice.
    const bool isListening = _advertiser;
    _advertiser = MonetisationPlatform::Advertiser();
    if (!_advertiser) return;
    // The player is set before the advertiser starts, and again for each new save.
    _advertiser->SetUserId(AuthentificationManager::ServerId());
    if (!isListening) Listen();
    AdvertiserSettings settings;
    // A missing file is read as an empty object, so the settings keep their defaults.
    FromJson(Files::Get().Read("RuntimeModels/AdvertiserSettings.json").value_or("{}"), settings);
    _advertiser->Initialize(settings.ApplicationKey);
}

void RewardedAdService::ValidateIntegration() const {
    if (!_advertiser) throw std::runtime_error("this build has no advertiser");
    _advertiser->ValidateIntegration();
}

void RewardedAdService::Listen() {
    using Placement = IAdvertiser::Placement;
    _advertiser->OnRewarded.Subscribe(this, [this](const Placement& placement) {
        LogOutcome(fmt::format("I got RewardedVideoAdRewardedEvent, amount = {} name = {}", placement.RewardAmount,
                               placement.RewardName));
        // A close event that follows a reward finds no awaited outcome, so a rewarded video is not
        // also treated as skipped.
        End(OnComplete);
        CarsCitizenMoveManager::CitizenAdSystem().HideAds();
    });
    _advertiser->OnClosed.Subscribe(this, [this] {
        LogOutcome("I got RewardedVideoAdClosedEvent");
        End(OnSkipped);
    });
    _advertiser->OnShowFailed.Subscribe(this, [this](int code, const std::string& description) {
        LogOutcome(fmt::format("I got RewardedVideoAdShowFailedEvent, code : {}, description : {}", code, description));
        IsAdShowing = false;  // the game has not left the screen
        End(OnSkipped);
    });

    _advertiser->OnAvailabilityChanged.Subscribe(this, [](bool canShowAd) {
        Log::Info("I got RewardedVideoAvailabilityChangedEvent, value = {}", canShowAd ? "True" : "False");
        // Buttons for videos depend on `IsReady`, so they are refreshed when its answer may have
        // changed.
        WorldChanged(Shown::Offers);
    });
    _advertiser->OnClicked.Subscribe(this, [](const Placement& placement) {
        Log::Info("I got RewardedVideoAdClickedEvent, name = {}", placement.RewardName);
    });
    _advertiser->OnOpened.Subscribe(this, [] { Log::Info("I got RewardedVideoAdOpenedEvent"); });
    _advertiser->OnStarted.Subscribe(this, [] { Log::Info("I got RewardedVideoAdStartedEvent"); });
    _advertiser->OnEnded.Subscribe(this, [] { Log::Info("I got RewardedVideoAdEndedEvent"); });
}

bool RewardedAdService::IsReady() const {
    return _advertiser && _advertiser->IsRewardedVideoAvailable();
}

bool RewardedAdService::Show(AdsType type) {
    Log::Info("Try to show RewardedAd-{}", NameOf(type));
    if (!IsReady()) {
        Log::Info("No video is available");
        // While another video plays, these subscribers are waiting for its end, so a refused
        // request must leave them alone.
        if (!_awaitsOutcome) OnComplete.Clear(), OnSkipped.Clear();
        ToastMessage::Show(PointerHelper::LoadLocale("hub:no_film"));
        return false;
    }
    AudioManager::PauseAllSounds();
    // Both flags are set before the call, because `End` ignores an outcome that nobody awaits,
    // even one reported during the call.
    IsAdShowing = _awaitsOutcome = true;
    // Showing a video does not count it towards the daily limit. That takes a separate
    // `SetViewed`, as in `BonusVideoService::GetFoodBonus`.
    _advertiser->ShowRewardedVideo(AdPlace::Of(type).PlacementName);
    return true;
}

bool RewardedAdService::Show(int sid) {
    return Show(AdsManager::ConvertSidToBankAds(sid));
}

bool RewardedAdService::Show(AdsType type, const Watched* owner, std::function<void()> onComplete,
                             std::function<void()> onSkipped) {
    // Handlers are added only when a video is ready. Otherwise those of a refused request could
    // run at the end of a video that is still playing.
    if (IsReady()) OnComplete.Subscribe(owner, std::move(onComplete));
    // `onSkipped` may be left out, and calling an empty `std::function` would throw, so it is not
    // subscribed then.
    if (IsReady() && onSkipped) OnSkipped.Subscribe(owner, std::move(onSkipped));
    return Show(type);
}

void RewardedAdService::End(Event<>& outcome) {
    // The flag is cleared before the listeners run, so a further event for the same video stops
    // here, even if it comes while they run.
    if (!std::exchange(_awaitsOutcome, false)) return;
    AudioManager::ResumeAllSounds();
    try {
        outcome.Raise();
    } catch (const std::exception& e) {
        Log::Error("a listener of a video failed: {}", e.what());  // the next video must not call it again
    }
    // Both lists are emptied whichever outcome came, or the unused handlers would answer for the
    // next video.
    OnComplete.Clear();
    OnSkipped.Clear();
    WorldChanged(Shown::Offers);  // it may have been the last video
}
