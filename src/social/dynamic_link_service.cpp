/*
 * Builds an invite link around the player's server id, has it shortened, and keeps the short form
 * for later calls. A call first records in the save that a link was shared, then answers from the
 * kept link or asks the link service. Received links go on to PlayerMessageSystem.
 */
#include "social/dynamic_link_service.h"

#include "engine/app/application.h"
#include "engine/core/log.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/lookups/texts.h"
#include "server/identity/authentification_manager.h"
#include "social/friends/player_message_system.h"
#include "social/friends/social_data_user_save.h"
#include "social/links/short_link_service.h"
#include "social/links/url_query.h"
#include "social/platform.h"
#include "social/social_data_manager.h"
#include "start/entry_point.h"

DynamicLinkService& DynamicLinkService::Get() {
    return SocialDataManager::DynamicLink();
}

void DynamicLinkService::CreateAndSaveInviteLink(std::function<void(const std::string&)> callback) {
    if (_save.HasSharedLink != true) {
        _save.HasSharedLink = true;
        _save.SetDirty();
        EntryPoint::ForceSyncToServer();  // until then the server keeps back the answer of friends who come by the link
    }
    const std::string player = AuthentificationManager::ServerId();
    // The id is part of the link, so the kept link serves only the id it was made for. After a
    // change of id, a new one is requested.
    if (!_dynamicLink.empty() && _playerOfLink == player) return callback(_dynamicLink);
    const DynamicLinkComponents components = CreateInviteDynamicLinkComponents();
    // The answer may come later: the Ref tells whether this object still exists, and player keeps
    // the id from the time of the request. Once the object is gone, callback does not run.
    const auto done = [self = Ref<DynamicLinkService>(this), player, longLink = components.LongDynamicLink(),
                       callback = std::move(callback)](const std::string& link, const std::string& error) {
        if (!self) return;
        if (!error.empty()) {
            CloudServicesManager::CrashReport.DoubleLog("Short link creation failed " + error);
            // The long link is not kept, so the next call tries again to get a short one.
            return callback(longLink);
        }
        self->_dynamicLink = link;
        self->_playerOfLink = player;
        callback(link);
    };
    SocialPlatform::ShortLinks().GetShortLink(components, done);
}

DynamicLinkComponents DynamicLinkService::CreateInviteDynamicLinkComponents() {
    const InviteLinkSettings settings = InviteLinkSettings::Read();
    const std::string invitation = PointerHelper::LoadLocale("flash:1563454953");
    // For the server id 42, message becomes invite_42.
    const std::string query = UrlQuery::Join({{"message", "invite_" + AuthentificationManager::ServerId()}});
    return {.Link = settings.DeepLinkPage + "?" + query,
            .DomainUriPrefix = settings.DynamicLinksDomain,
            .AndroidPackage = settings.PackageName,
            .IosBundle = settings.PackageName,
            .IosAppStoreId = settings.IosAppStoreId,
            .Source = "app",
            .Campaign = "direct_invites",
            .Content = invitation,
            .Title = Application::Get().Settings().Title,
            .Description = invitation};
}

void DynamicLinkService::OnDynamicLink(const std::string& address) {
    Log::Info("Receives dynamic link");  // the link itself stays out of the log: it names an account
    PlayerMessageSystem::LinkReceive(address);
}
