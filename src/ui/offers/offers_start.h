#pragma once

/// Registers the bank, the window of offers with its pages, and the windows of the VIP status and the food's video.
///
///     do bank 5            # opens it on the page of that currency
///     do offer-page 21     # opens the window of offers at that one
void StartOfferWindows();
