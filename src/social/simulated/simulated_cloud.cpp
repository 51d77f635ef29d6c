/*
 * Stands in for the cloud without a network by packing an invite link's query into the short link
 * itself, unpacking it when the link is opened, and holding links back while nobody listens.
 */
#include "social/simulated/simulated_cloud.h"

#include "engine/core/codec.h"
#include "engine/core/text/strings.h"
#include "social/links/url_query.h"

namespace {
/// The address that a short or a long invite link stands for; any other address stands for itself.
std::string DeepLinkOf(const std::string& address) {
    const InviteLinkSettings settings = InviteLinkSettings::Read();
    const std::string domain = settings.DynamicLinksDomain + "/";
    if (!address.starts_with(domain)) return address;
    if (!UrlQuery::Of(address).empty()) return UrlQuery::ValueOf(address, "link");
    // The path of a short link is its query in Base64: GetShortLink turns "a=1" into "YT0x", and
    // here it becomes the page with "?a=1" again. An undecodable path leaves the query empty.
    return settings.DeepLinkPage + "?" + FromBase64(address.substr(domain.size())).value_or("");
}
}  // namespace

void SimulatedCloud::CheckAndFixDependencies(std::function<void(DependencyStatus)> done) {
    done(DependencyStatus::Available);
    // Comes after `done`, which may subscribe to the links. The list is emptied first, since
    // OpenLink puts a link back while there is no subscriber.
    for (const std::string& address : std::exchange(_waitingLinks, {})) OpenLink(address);
}

void SimulatedCloud::OpenLink(const std::string& address) {
    if (DynamicLinkReceived.HasSubscribers())
        DynamicLinkReceived.Raise(DeepLinkOf(address));
    else
        _waitingLinks.push_back(address);
}

void SimulatedCloud::GetShortLink(const DynamicLinkComponents& components, Done done) {
    // Any answer but Succeed and Silent counts as a failure; with Silent, `done` is not called at
    // all.
    if (ShortLinks == SimulatedAnswer::Succeed)
        done(components.DomainUriPrefix + "/" + Replace(ToBase64(UrlQuery::Of(components.Link)), "=", ""), {});
    else if (ShortLinks != SimulatedAnswer::Silent)
        done({}, "the simulated service has failed");
}
