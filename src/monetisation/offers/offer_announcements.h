#pragma once
#include <functional>

class Watched;

/// Brings offers to the player's notice without being asked.
namespace OfferAnnouncements {

/// Opens the window of offers at the given one, unless the app store is not ready. What players are doing goes first: a
/// new level may bring an offer while they buy a building, which they then want to place.
void OpenWindow(int offerId);
/// Refreshes the offers' column of icons on the main screen, and the badges.
void RefreshMainScreen();
/// Runs `step` at once or, during a load, at the end of the load: then only the last step runs that `owner` has asked
/// for.
void WhenWorldIsLoaded(const Watched& owner, std::function<void()> step);

}  // namespace OfferAnnouncements
