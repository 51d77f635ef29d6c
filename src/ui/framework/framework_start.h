#pragma once

/// Registers the widgets and loads the pictures that all windows share, and adds the commands with which test scripts
/// control windows:
///
///     get windows                         # the open windows from the lowest up, and those that wait
///     get address                         # what the browser or the mail program was last asked to open
///     do open ExceptionsHandlerWindow High
///     do close ExceptionsHandlerWindow
///     do fail request 4                   # acts as if a request had failed; also: version, internet, ban, other
///     do dialog "A title" "Some words"
///     do create-templates windows         # creates each template of that folder once, to see its errors
///     do toast "Some words"
///     do tilt 0.5                         # the player leans the device to the right
void StartWindowFramework();
