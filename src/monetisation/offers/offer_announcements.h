#pragma once
#include <functional>

class Watched;

/// Brings offers to the player's notice without being asked.
namespace OfferAnnouncements {

/// Opens the window of offers at the given one, if the app store is ready. What players are doing goes first: a new
/// level may bring an offer while they buy and place a building.
void OpenWindow(int offerId);
/// Refreshes the offers' column of icons on the main screen, and the badges.
void RefreshMainScreen();
/// Runs `step` at once, or after a running load: then only the last step of each `owner` runs.
void WhenWorldIsLoaded(const Watched& owner, std::function<void()> step);

}  // namespace OfferAnnouncements
