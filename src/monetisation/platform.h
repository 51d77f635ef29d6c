#pragma once

class IAdvertiser;
class IAppStore;

/// Where a build's app store and advertiser come from. So far there are only the simulated ones, and a build for the
/// production server gets neither, so that nobody buys for nothing there. They last as long as the application.
namespace MonetisationPlatform {
IAppStore* AppStore();
IAdvertiser* Advertiser();
}  // namespace MonetisationPlatform
