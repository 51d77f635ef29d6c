#pragma once
#include <string>

class IGameService;
class IShortLinkService;
class ISocialNetwork;

/// The device's sheet that hands a text to another application.
class IShareSheet {
public:
    virtual ~IShareSheet() = default;
    virtual void Share(const std::string& text, const std::string& subject) = 0;
};

/// Where a build's social services come from. So far there are only the simulated ones; they last as long as the
/// application.
namespace SocialPlatform {
ISocialNetwork& SocialNetwork();
IGameService& GameService();
IShareSheet& ShareSheet();
IShortLinkService& ShortLinks();

/// Which kind of phone the game takes itself for: that of its app store. Drives choose with `do platform ios`.
bool IsIos();
}  // namespace SocialPlatform
