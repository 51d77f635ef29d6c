#pragma once

class IAdvertiser;
class IAppStore;

/// Provides a build's app store and advertiser. So far there are only simulated ones, and a build for the production
/// server gets neither, so that nobody buys for nothing there. Both last as long as the application.
namespace MonetisationPlatform {
IAppStore* AppStore();
IAdvertiser* Advertiser();
}  // namespace MonetisationPlatform
