/*
 * Lends one citizen's wish bubble to an advert for a rewarded video. `_currentCitizen` is the
 * record of who carries it: `Initialize` sets it, `DropAd` clears it, and `IsHaveAds` compares
 * against it. `HideAds` goes through `DropAd`, so the bubble is hidden and its type put back in
 * one place.
 */
#include "roads/wishes/citizen_ad_system.h"

#include "economy/account/user_manager.h"
#include "foundation/lookups/pictures.h"
#include "monetisation/ads_manager.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/traffic/citizens/citizen_spawn_system.h"
#include "roads/wishes/citizen_wishes_system.h"
#include "roads/wishes/wish_notification.h"

namespace {
bool IsVideoOnOffer() {
    return AdsManager::RewardedAd().IsReady() && AdsManager::Limit().Check(AdsType::Ads);
}
}  // namespace

void CitizenAdSystem::Initialize() {
    constexpr int FirstLevel = 5;
    constexpr Vec2 AdIconPlace(-0.06f, 0.36f);
    // A citizen who still carries the advert keeps it, so calling this again changes nothing.
    if (_currentCitizen || UserManager::UserLevel() < FirstLevel || !IsVideoOnOffer()) return;
    for (CitizenEntityBase* walker : CarsCitizenMoveManager::CitizenSpawnedSystem().SpawnedCitizen()) {
        auto* citizen = dynamic_cast<CitizenEntity*>(walker);
        // The bubble must not be in use already, either under another type or for a wish.
        if (!citizen || citizen->WishNotification->Type != NotificationType::DefaultWish ||
            CarsCitizenMoveManager::CitizenWishSystem().IsHaveWish(*citizen))
            continue;
        _currentCitizen = citizen;
        WishNotification& bubble = *citizen->WishNotification;
        bubble.SetEnable(true);
        bubble.SetIcon(PointerHelper::LoadSprite("iconAdvertising", AtlasPackingTag::IC), AdIconPlace);
        bubble.Type = NotificationType::Ads;
        return;
    }
}

void CitizenAdSystem::HideAds() {
    if (_currentCitizen && !IsVideoOnOffer()) DropAd(*_currentCitizen);
}

bool CitizenAdSystem::IsHaveAds(const CitizenEntityBase& citizen) const {
    return _currentCitizen.Get() == &citizen;
}

void CitizenAdSystem::DropAd(const CitizenEntityBase& walker) {
    if (!IsHaveAds(walker)) return;
    _currentCitizen->WishNotification->SetEnable(false);
    // With the default type back, a later tap counts as one on a wish, and `Initialize` may choose
    // this citizen again.
    _currentCitizen->WishNotification->Type = NotificationType::DefaultWish;
    _currentCitizen = nullptr;
}
