#pragma once
#include <string>

class IGameService;
class IShortLinkService;
class ISocialNetwork;

/// The device's share sheet, which hands a text to another application.
class IShareSheet {
public:
    virtual ~IShareSheet() = default;
    virtual void Share(const std::string& text, const std::string& subject) = 0;
};

/// Gives access to a build's social services. So far there are only simulated ones, which last as long as the
/// application.
namespace SocialPlatform {
ISocialNetwork& SocialNetwork();
IGameService& GameService();
IShareSheet& ShareSheet();
IShortLinkService& ShortLinks();

/// Whether the game treats the phone as an iOS device, as its app store suggests. Test scripts choose with `do platform
/// ios`.
bool IsIos();
}  // namespace SocialPlatform
