#pragma once
#include <functional>
#include <string>

#include "engine/core/fields.h"

/// The addresses of a build's invite links: "RuntimeModels/InviteLinks.json".
struct InviteLinkSettings {
    std::string DynamicLinksDomain;  // of the short-link service
    std::string DeepLinkPage;        // what opens where the game is not installed
    std::string PackageName, IosAppStoreId;

    static InviteLinkSettings Read();
    static void Describe(Fields<InviteLinkSettings>& f);
};

/// A link as the short-link service wants it described.
struct DynamicLinkComponents {
    std::string Link;  // what the game gets when the link is opened
    std::string DomainUriPrefix;
    std::string AndroidPackage, IosBundle, IosAppStoreId;
    std::string Source, Campaign, Content;  // for analytics
    std::string Title, Description;         // of its preview

    /// Works without asking the service.
    std::string LongDynamicLink() const;
};

class IShortLinkService {
public:
    using Done = std::function<void(const std::string& link, const std::string& error)>;
    virtual ~IShortLinkService() = default;
    /// In the shortest form that it has. Answers on the main thread, with one of the two.
    virtual void GetShortLink(const DynamicLinkComponents& components, Done done) = 0;
};
