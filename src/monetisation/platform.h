#pragma once

class IAdvertiser;
class IAppStore;

/// Provides a build's app store and advertiser, for as long as the application runs. So far both are simulated, and a
/// build for the production server gets neither, so that nobody buys for nothing there.
namespace MonetisationPlatform {
IAppStore* AppStore();
IAdvertiser* Advertiser();
}  // namespace MonetisationPlatform
