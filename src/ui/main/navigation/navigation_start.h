#pragma once

/// Registers the components of the hub of gifts and offers, and what test scripts can do to it:
///
///     do hub PiggyBank            # opens the hub on a section; on an offer: do hub BannerPanel 11
///     do calendar 5               # ticks off the calendar's days up to 5, the last one today
///     get hub                     # {"section": ..., "tabs": [...], "calendar": 5}
void StartNavigationHub();
