/*
 * Stores the consent as the presence of one key. A missing key means that no consent is known, and
 * the text written is not read here.
 */
#include "monetisation/ads/privacy_consent_service.h"

#include "engine/core/log.h"
#include "monetisation/ads/advertiser.h"
#include "monetisation/platform.h"
#include "save/save_system.h"

namespace {
constexpr const char* ConsentKey = "PrivacyConsent_Device";
}

void PrivacyConsentService::Initialize() const {
    Log::Info("Data privacy consent: {}", IsGranted() ? "Granted" : "Unknown");
}

bool PrivacyConsentService::IsGranted() const {
    return SaveSystem::Has(ConsentKey);
}

void PrivacyConsentService::GrantData() const {
    SaveSystem::WriteText(ConsentKey, "true");
    // The consent is saved before this, so it is also kept in a build without an advertiser.
    if (IAdvertiser* advertiser = MonetisationPlatform::Advertiser()) advertiser->SetConsent(true);
}
