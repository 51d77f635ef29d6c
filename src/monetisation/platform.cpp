/*
 * Both getters read the build profile again on each call and return a singleton's address, or null
 * when requests go to the production server, so callers must check the pointer.
 */
#include "monetisation/platform.h"

#include "monetisation/simulated/simulated_advertiser.h"
#include "monetisation/simulated/simulated_app_store.h"
#include "server/configuration/app_config_root.h"

namespace MonetisationPlatform {
namespace {
bool MaySimulate() {
    return AppConfigRoot::Get().BuildProfile.RequestUrl != ServerType::Production;
}
}  // namespace

IAppStore* AppStore() {
    return MaySimulate() ? &SimulatedAppStore::Instance() : nullptr;
}
IAdvertiser* Advertiser() {
    return MaySimulate() ? &SimulatedAdvertiser::Instance() : nullptr;
}
}  // namespace MonetisationPlatform
