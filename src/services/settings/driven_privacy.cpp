#include "services/settings/driven_privacy.h"

#include "engine/app/application.h"
#include "engine/store/store.h"

namespace {
constexpr const char* PrivacyAskedKey = "PrivacyAsked_Device";
}

bool DrivenPrivacy::CountsAsAccepted() {
    return Application::Get().Settings().IsOffScreen && !Store::Get().Has(PrivacyAskedKey);
}

void DrivenPrivacy::SetAsked(bool isAsked) {
    isAsked ? Store::Get().SetInt(PrivacyAskedKey, 1) : Store::Get().Delete(PrivacyAskedKey);
}
