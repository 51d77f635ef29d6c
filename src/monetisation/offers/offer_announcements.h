#pragma once
#include <functional>

class Watched;

/// How offers come to the player's notice without being asked for.
namespace OfferAnnouncements {

/// Opens the window of offers at that one, unless the app store is not ready. What the player is doing goes first: a
/// new level may bring an offer while he buys a building, which he wants to place then.
void OpenWindow(int offerId);
/// The column of icons and the badges.
void RefreshMainScreen();
/// Now, or once at the end of the load, in place of what the owner has asked for before.
void WhenWorldIsLoaded(const Watched& owner, std::function<void()> step);

}  // namespace OfferAnnouncements
