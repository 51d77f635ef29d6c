/*
 * Binds each social interface to its simulated singleton, so that callers depend on the interfaces
 * alone and another implementation would be put in here.
 */
#include "social/platform.h"

#include "server/configuration/app_config_root.h"
#include "social/simulated/simulated_cloud.h"
#include "social/simulated/simulated_game_service.h"
#include "social/simulated/simulated_share_sheet.h"
#include "social/simulated/simulated_social_network.h"

namespace SocialPlatform {
ISocialNetwork& SocialNetwork() {
    return SimulatedSocialNetwork::Instance();
}
IGameService& GameService() {
    return SimulatedGameService::Instance();
}
IShareSheet& ShareSheet() {
    return SimulatedShareSheet::Instance();
}
IShortLinkService& ShortLinks() {
    return SimulatedCloud::Instance();
}

bool IsIos() {
    // The configured store decides, not the system that the build runs on.
    return AppConfigRoot::Get().CurrentAppStore == AppConfigRoot::AppStore::Apple;
}
}  // namespace SocialPlatform
