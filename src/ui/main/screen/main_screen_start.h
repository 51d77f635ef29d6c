#pragma once

/// Registers the main screen, the dashboard, the bubble over trees and rocks, and their widgets, and the commands for
/// test scripts:
///
///     do element MapButton off            # as quests and tutorials switch the screen's parts
///     do rate-us                          # asks the player for a rating
///     get column                          # {"icons": ["TimeBonus", "Offer"]}
///     get help                            # {"arrow": true}
void StartMainScreen();
