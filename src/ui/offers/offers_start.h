#pragma once

/// Registers the bank, the windows of offers and of the VIP status, and the one that gives food for a video.
///
///     do bank 5            # opens the bank on the page of currency 5
///     do offer-page 21     # opens the window of offers at offer 21
void StartOfferWindows();
