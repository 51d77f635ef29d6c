#pragma once

/// Registers the hub's components, and what drives do to it:
///
///     do hub PiggyBank            # opens it on a section; on an offer: do hub BannerPanel 11
///     do calendar 5               # marks days up to that count, the last one today
///     get hub                     # {"section": ..., "tabs": [...], "calendar": 5}
void StartNavigationHub();
