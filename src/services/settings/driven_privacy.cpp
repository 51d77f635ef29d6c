/*
 * Decides whether the terms count as accepted without asking the player.
 */
#include "services/settings/driven_privacy.h"

#include "engine/app/application.h"
#include "engine/store/store.h"
#include "server/configuration/app_config_root.h"

namespace {
constexpr const char* PrivacyAskedKey = "PrivacyAsked_Device";
}

bool DrivenPrivacy::CountsAsAccepted() {
    if (AppConfigRoot::Get().IsMapEditorEnabled()) return true;
    return Application::Get().Settings().IsOffScreen && !Store::Get().Has(PrivacyAskedKey);
}

void DrivenPrivacy::SetAsked(bool isAsked) {
    // `CountsAsAccepted` tests only whether the key exists, so false must delete it; a stored 0
    // would still count as asked.
    isAsked ? Store::Get().SetInt(PrivacyAskedKey, 1) : Store::Get().Delete(PrivacyAskedKey);
}
