/*
 * Loads the invite link settings from JSON, through the field names that Describe binds, and
 * builds the long form of a link by handing its parts to UrlQuery::Join.
 */
#include "social/links/short_link_service.h"

#include "engine/assets/files.h"
#include "engine/core/log.h"
#include "social/links/url_query.h"

InviteLinkSettings InviteLinkSettings::Read() {
    constexpr const char* File = "RuntimeModels/InviteLinks.json";
    InviteLinkSettings settings;
    // Without the file the error is logged and the fields keep their empty defaults, so the caller
    // still gets settings.
    if (const auto text = Files::Get().Read(File))
        FromJson(*text, settings);
    else
        Log::Error("{} is missing", File);
    return settings;
}

void InviteLinkSettings::Describe(Fields<InviteLinkSettings>& f) {
    using S = InviteLinkSettings;
    f("DynamicLinksDomain", &S::DynamicLinksDomain);
    f("DeepLinkPage", &S::DeepLinkPage);
    f("PackageName", &S::PackageName);
    f("IosAppStoreId", &S::IosAppStoreId);
}

std::string DynamicLinkComponents::LongDynamicLink() const {
    // The link travels as one encoded value, so its own "?" and "&" do not mix with the outer
    // query. Empty parts still appear, as in "title=".
    return DomainUriPrefix + "/?" +
           UrlQuery::Join({{"link", Link},
                           {"android", AndroidPackage},
                           {"ios", IosBundle},
                           {"ipad", IosBundle},
                           {"store", IosAppStoreId},
                           {"utm_source", Source},
                           {"utm_campaign", Campaign},
                           {"utm_content", Content},
                           {"title", Title},
                           {"description", Description}});
}
