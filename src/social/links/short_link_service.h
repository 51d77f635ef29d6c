#pragma once
#include <functional>
#include <string>

#include "engine/core/fields.h"

/// The addresses of a build's invite links: "RuntimeModels/InviteLinks.json".
struct InviteLinkSettings {
    std::string DynamicLinksDomain;  // of the short-link service
    std::string DeepLinkPage;        // the page that opens where the game is not installed
    std::string PackageName, IosAppStoreId;

    static InviteLinkSettings Read();
    static void Describe(Fields<InviteLinkSettings>& f);
};

/// What the short-link service has to know of a link that it shortens.
struct DynamicLinkComponents {
    std::string Link;  // what the game gets when the link is opened
    std::string DomainUriPrefix;
    std::string AndroidPackage, IosBundle, IosAppStoreId;
    std::string Source, Campaign, Content;  // for analytics
    std::string Title, Description;         // of the link's preview

    /// The link in its long form, which needs no answer from the short-link service.
    std::string LongDynamicLink() const;
};

class IShortLinkService {
public:
    using Done = std::function<void(const std::string& link, const std::string& error)>;
    virtual ~IShortLinkService() = default;
    /// Makes the shortest link that the service can. `done` runs on the main thread, with a link or an error.
    virtual void GetShortLink(const DynamicLinkComponents& components, Done done) = 0;
};
