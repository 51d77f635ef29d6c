#pragma once

/// Registers the bank, the window of offers with its pages, and the windows of the VIP status and of food for a video.
///
///     do bank 5            # opens the bank on the page of currency 5
///     do offer-page 21     # opens the window of offers at offer 21
void StartOfferWindows();
